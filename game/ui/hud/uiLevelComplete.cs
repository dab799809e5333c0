using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>Shows what the run has brought so far, and leads back to the town.</summary>
[Window(eUIGameWndType.eDialogLevelCompleteType)]
public sealed class uiLevelComplete : uiGameWnd
{
    const int CountersPerRow = 5;
    const float BaseHeight = 350, RowHeight = 116; // units: the card without its counters, and a row of these
    const float CountSeconds = .6f;

    /// <summary>The kind of foe for each counter, as the block on which he stood.</summary>
    static readonly eBlockFuncType[] _foeKinds = [eBFTypeMonsterNormal, eBFTypeMonsterElite, eBFTypeMonsterRare, eBFTypeMonsterBoss, eBFTypeMonsterDoor];

    readonly Widget _rays = null!, _card = null!, _about = null!, _uiExp = null!, _uiGold = null!;
    readonly Widget _film = null!, _bonus = null!;
    readonly Widget[] _arrRune = null!, _arrKill = null!, _arrChest = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("film", () =>
        {
            Game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;1"); // a film doubles the gold, for a hero of any level
            Game.EnterGame(5);
            Hero.OnKillTarget(new Monster(Data.GetMonsterData(MonsterId.OfBoss(10))!)); // a film only adds to what foes leave
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        ShowGains(1);
        bool done = Game.GetGameMap() is { IsWayOpen: true } map && map.Layer < Hero.GetMaxMapLev();
        _about.Text = done ? Game.Texts.Format("@goHomeOn", Hero.GetMaxMapLev()) : Game.Texts["@goHome"];
        for (int kind = 0; kind < Player.CountedKinds; kind++)
        {
            _arrRune[kind]["icon"].Icon = Data.GetStatusData(MapLevelConfig.FirstRune + (uint)kind)?._icon;
            Show(_arrRune[kind], Hero._arrRuneTypeAmount[kind]);
            Show(_arrKill[kind], Hero._arrMonsterTypeAmount[kind]);
            Show(_arrChest[kind], Hero._arrChestTypeAmount[kind]);
        }
        int shownCounters = _arrRune.Concat(_arrKill).Concat(_arrChest).Count(static place => place.Active);
        _card.Height = BaseHeight + (shownCounters + CountersPerRow - 1) / CountersPerRow * RowHeight;
        _bonus.Text = BonusText(Hero.RunBonus);
        _film.Active = _bonus.Text.Length > 0 && !Hero.IsBuyADVIP();
    }

    public override void Show()
    {
        base.Show();
        Root.Tween(0, 1, CountSeconds, ShowGains).Ease(Ease.OutCubic).Real();
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        foreach (var (place, foe) in _arrKill.Zip(_foeKinds))
            (place["kind/txt"].TextId, place["kind"].Skin) = FoePanel.KindOf(foe);
    }

    /// <summary>Returns a text with what a film would add; empty if there is nothing.</summary>
    public static string BonusText((int Exp, int Gold, int Food) bonus)
    {
        (uint Text, int More)[] parts = [(1433, bonus.Exp), (1530, bonus.Gold), (1434, bonus.Food)];
        return string.Join("  ", parts.Where(static part => part.More > 0).Select(static part => Records.Text(part.Text) + GameApplication.GetKMBTxt(part.More)));
    }

    void ShowGains(float share)
    {
        _uiExp.Text = GameApplication.GetWholeTxt((long)(share * Hero.RunExp));
        _uiGold.Text = GameApplication.GetWholeTxt((long)(share * Hero.RunGold));
    }

    static void Show(Widget place, uint count)
    {
        place.Active = count > 0;
        place["txt"].Text = count.ToString();
    }

    void OnClickFilm() => Windows.Of<uiVideo>().Watch(Hero.TakeRunBonus);

    void OnClickReturnCity()
    {
        Close();
        if (Game.Run is null)
            return;
        Hero.LeaveWithBonus();
        Game.LeaveGame(bDead: false);
    }
}
