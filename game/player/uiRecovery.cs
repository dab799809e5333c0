namespace Gloamhold;

/// <summary>The window for changing heroes: the current hero's recovery code, the other heroes on this machine, and a field for another code.</summary>
public sealed class uiRecovery : uiGameWnd
{
    readonly Widget _about = null!, _code = null!, _alone = null!;
    readonly Button _copy = null!, _bring = null!, _new = null!;
    readonly TextField _other = null!;
    readonly ListView _heroes = null!;

    KnownHero[] _known = [];
    string _formerCode = "";

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Game.Preferences.Set(DataManager.RecoveryKey, "100001@mw7kq2zgxh");
            KnownHero.UpdateCurrent("100002@qq2zgxhmw7", Hero);
            KnownHero.UpdateCurrent("100003@zgxhmw7qq2", Hero);
            Windows.Show<uiRecovery>();
        }),
        ("alone", static () => Windows.Show<uiRecovery>()),
    ];

    public override void Show()
    {
        base.Show();
        _other.Text = Network.FormerCode;
        Game.Network?.RequestUploadData(); // so that the code brings back the hero as he is now
    }

    public override void Refresh()
    {
        _about.Text = Game.Texts.Format("@heroCopyAbout", DataFolder.Path);
        _copy.Enabled = Network.RecoveryCode.Length > 0;
        _code.Say(_copy.Enabled ? Network.RecoveryCode : "@noCopyYet");
        _bring.Enabled = Game.Network is not null;
        _new.Enabled = _bring.Enabled;
        if (_other.Text == _formerCode && _formerCode != Network.FormerCode)
            _other.Text = Network.FormerCode; // the hero with the code in the field was deleted
        _formerCode = Network.FormerCode;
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
        line["name"].Text = Markup.Escape(hero.DisplayName);
        line["about"].Text = $"{Phrases.Level(hero.Level)}   {Phrases.Layer(hero.Layer)}";
        ((Button)line["play"]).Clicked = () => RunIfHome(() => RecoverHero(hero.Code));
        (((Button)line["play"]).Enabled, ((Button)line["delete"]).Enabled) = (_bring.Enabled, _bring.Enabled);
        line["delete"].Clicked = () => Windows.Of<uiFarewell>().Ask(hero);
    }

    void OnClickCopy() => Windows.Copy(Network.RecoveryCode, "@codeCopied");

    void OnClickNew() => RunIfHome(() => Windows.Of<uiTowns>().Ask(BeginNewHero));

    void BeginNewHero(uint town)
    {
        if (Game.IsAtTitle && Game.GetPlayer() is not { HasName: true })
        {
            (Game.GetPlayer() ?? Game.CreateHero())._idServer = town; // no hero is replaced: one without a name only moves to the town
            Data.SaveUserData();
            FinishChange(true);
            if (uiAgreement.IsAgree) // if not, the agreement window leads into the town
                Windows.Of<uiHome>().Enter();
            return;
        }
        Windows.ShowWaitingWnd(true);
        Game.Network!.ReplaceWithNewHero(town, succeeded =>
        {
            FinishChange(succeeded);
            if (succeeded)
                uiHome.GreetNewHero();
        });
    }

    void OnClickBring()
    {
        string code = _other.Text.Trim();
        if (code.Length == 0)
            Windows.HintText("@nobodyCame", bad: true);
        else if (Game.GetPlayer() is not { } hero)
            RecoverHero(code); // no current hero is replaced, so there is nothing to ask
        else
            RunIfHome(() => Windows.Of<uiTip>().Ask(new("@bringBack", "@bringBackReally", TipAnswer.YesOrNo, "@yes", "@no"), () => RecoverHero(code), words: hero.GetName()));
    }

    void RecoverHero(string code)
    {
        Windows.ShowWaitingWnd(true); // blocks all input, because the copy of the current hero would lack what he does now
        Game.Network!.RequestRecoveryData(code, succeeded =>
        {
            if (succeeded)
                Windows.HintText("@heIsBack");
            FinishChange(succeeded);
        });
    }

    void FinishChange(bool succeeded)
    {
        Windows.ShowWaitingWnd(false);
        if (succeeded)
        {
            Close();
            Windows.Of<uiSetting>().Close();
        }
        Windows.Changed();
    }

    /// <summary>Runs an action if the current hero is at home. At the title, the player can also agree to end the hero's run: another hero replaces him then.</summary>
    static void RunIfHome(Action then)
    {
        if (!Game.IsHeroAway)
            then();
        else if (!Game.IsAtTitle)
            Windows.HintText("@swapAtHome", bad: true);
        else
            Windows.Of<uiTip>().Ask(new("@callHome", "@callHomeReally", TipAnswer.YesOrNo, "@callHome", "@no", IsLoss: true), then, words: Game.GetPlayer()!.GetName());
    }
}
