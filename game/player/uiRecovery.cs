namespace Gloamhold;

/// <summary>The heroes whom the town hall keeps: the one who plays with the code that brings him back, those who have played here, and a place for the code of another.</summary>
public sealed class uiRecovery : uiGameWnd
{
    readonly Widget _about = null!, _code = null!, _alone = null!;
    readonly Button _copy = null!, _bring = null!, _new = null!;
    readonly TextField _other = null!;
    readonly ListView _heroes = null!;

    KnownHero[] _known = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Game.Preferences.Set(DataManager.RecoveryKey, "100001@mw7kq2zgxh");
            KnownHero.Note("100002@qq2zgxhmw7", Hero);
            KnownHero.Note("100003@zgxhmw7qq2", Hero);
            Windows.Show<uiRecovery>();
        }),
        ("alone", static () => Windows.Show<uiRecovery>()),
    ];

    public override void Show()
    {
        base.Show();
        _other.Text = Network.FormerCode;
        Game.Network?.RequestUploadData(); // the code shall bring back who he is now
    }

    public override void Refresh()
    {
        _about.Text = Game.Texts.Format("@heroCopyAbout", DataFolder.Path);
        _copy.Enabled = Network.RecoveryCode.Length > 0;
        _code.Say(_copy.Enabled ? Network.RecoveryCode : "@noCopyYet");
        _bring.Enabled = Game.Network is not null;
        _new.Enabled = _bring.Enabled;
        _known = [.. KnownHero.All];
        _heroes.Count = _known.Length;
        _alone.Active = _known.Length == 0;
    }

    protected override void OnLaidOut()
    {
        _other.Finished = _ => OnClickBring();
        _heroes.FillCell = ShowHero;
    }

    void ShowHero(int index, Widget line)
    {
        var hero = _known[index];
        line["name"].Text = Markup.Plain(hero.Title);
        line["about"].Text = $"{Phrases.Level(hero.Level)}   {Phrases.Layer(hero.Layer)}";
        ((Button)line["play"]).Clicked = () => FromHome(() => Bring(hero.Code));
        ((Button)line["play"]).Enabled = _bring.Enabled;
        line["delete"].Clicked = () => Windows.Of<uiFarewell>().Ask(hero);
    }

    void OnClickCopy() => Windows.Copy(Network.RecoveryCode, "@codeCopied");

    void OnClickNew() => FromHome(() => Windows.Of<uiTowns>().Ask(Begin));

    void Begin(uint town)
    {
        if (Game.IsAtTitle && Game.GetPlayer() is not { HasName: true })
        {
            (Game.GetPlayer() ?? Game.SetUp())._idServer = town; // nobody makes room for him; who has no name yet only moves
            Data.SaveUserData();
            Settle(true);
            if (uiAgreement.IsAgree) // else that question leads him in
                Windows.Of<uiHome>().Enter();
            return;
        }
        Windows.ShowWaitingWnd(true);
        Game.Network!.BeginAnew(town, come =>
        {
            Settle(come);
            if (come)
                uiHome.Greet();
        });
    }

    void OnClickBring()
    {
        string code = _other.Text.Trim();
        if (code.Length == 0)
            Windows.HintText("@nobodyCame", bad: true);
        else if (Game.GetPlayer() is not { } hero)
            Bring(code); // nobody makes room for him
        else
            FromHome(() => Windows.Of<uiTip>().Ask(new("@bringBack", "@bringBackReally", TipAnswer.YesOrNo, "@yes", "@no"), () => Bring(code), words: hero.GetName()));
    }

    void Bring(string code)
    {
        Windows.ShowWaitingWnd(true); // his copy would lack what he did now
        Game.Network!.RequestRecoveryData(code, back =>
        {
            if (back)
                Windows.HintText("@heIsBack");
            Settle(back);
        });
    }

    void Settle(bool come)
    {
        Windows.ShowWaitingWnd(false);
        if (come)
        {
            Close();
            Windows.Of<uiSetting>().Close();
        }
        Windows.Changed();
    }

    /// <summary>Goes on if the one who plays is at home. At the title he can be called back from the layer on which he would wake up: that happens once somebody takes his place.</summary>
    static void FromHome(Action then)
    {
        if (!Game.IsOut)
            then();
        else if (!Game.IsAtTitle)
            Windows.HintText("@swapAtHome", bad: true);
        else
            Windows.Of<uiTip>().Ask(new("@callHome", "@callHomeReally", TipAnswer.YesOrNo, "@callHome", "@no", Loses: true), then, words: Game.GetPlayer()!.GetName());
    }
}
