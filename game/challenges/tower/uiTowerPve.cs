/*
 * Shows the climb as the hero's saved fields have it and starts the next fight through
 * Game.ClimbTower, whose end comes back through ShowResultWnd. Refresh first calls OpenTowerPVE,
 * which sets up a new climb as long as no floor is beaten, and then fills the header, stones,
 * monster, prizes and bars. Show also opens the chest window while chests are waiting, so a won
 * fight leads straight to them.
 */
namespace Gloamhold;

/// <summary>The tower, whose fifteen floors the hero can climb each day. Shows the next monster, its prizes, and the hero's remaining health and mana.</summary>
[Window(eUIGameWndType.eDialogTowerPve, Home = eUIGameWndType.eDialogPveCenter)]
public sealed class uiTowerPve : uiGameWnd
{
    const float ModelSize = .8f;
    const uint GatekeeperInterval = 5; // every fifth floor has a gatekeeper

    readonly Widget _txtHeader = null!, _name = null!, _level = null!;
    readonly Widget[] _floors = null!;
    readonly ListView _lines = null!;
    readonly ProgressBar _hpbar = null!, _mpbar = null!;
    readonly Slot[] _slots = null!;
    readonly Countdown _time = null!;
    readonly CameraPicture _cameraPlayView = null!;
    readonly Button _go = null!;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () => Example(6)), ("done", static () => Example(TowerPveData.TOWERPVE_MAX + 1))];

    public void ShowResultWnd(bool bWin)
    {
        Game.Sound.Interface.Play(bWin ? "towerwin" : "uiareanlose");
        Windows.Show(this);
        if (!bWin)
            Windows.Of<uiTip>().Ask(new("@defeat", "@towerLost"));
    }

    public override void Refresh()
    {
        Hero.OpenTowerPVE();
        // After floor 15 the next floor is 16, which has no monster, so the last floor stays on
        // show.
        uint next = Hero.GetTowerPveLev(), floor = Math.Min(next, TowerPveData.TOWERPVE_MAX);
        _txtHeader.Text = Game.Texts.Format(Hero.HasClearedTower ? "1111" : "90080", floor, TowerPveData.TOWERPVE_MAX);
        _go.EnableIf(!Hero.HasClearedTower);
        _time.Remaining = Player.GetNextDayTimeSec();
        foreach (var (i, stone) in _floors.Reverse().Index()) // the first floor is at the bottom
        {
            // With next at 6, stones 1 to 5 are green, 6 is gold and those above are dark; at 16
            // no stone is gold.
            stone.Skin = i + 1 == next ? "pill-gold" : i + 1 < next ? "pill-green" : "pill-dark";
            stone["crown"].Active = (i + 1) % GatekeeperInterval == 0;
        }
        if (Hero.Tower is { } tower && tower.MonsterOf(floor) is { } monster)
            ShowMonster(monster, [.. Enumerable.Range(0, TowerPveData.TOWERPVE_REWARD_MAX).Select(prize => tower.Prize(floor, prize))]);
        Fill(_hpbar, Hero._uTowerPVEHP.data, Hero.GetTowerMaxHp());
        Fill(_mpbar, Hero._uTowerPVEMP.data, Hero.GetTowerMaxMp());
    }

    /// <summary>Also shows the chests that the hero has not left yet, even from an earlier session.</summary>
    public override void Show()
    {
        base.Show();
        if (Hero.TowerChests is not null)
            Windows.Show<uiTowerChests>();
    }

    static void Fill(ProgressBar bar, long left, long all)
    {
        // The saved amount could exceed the maximum if that has dropped since the last floor, so
        // it is capped for the bar and the text. Dividing by at least 1 covers a maximum of 0.
        left = Math.Min(left, all);
        (bar.Fill, bar.Text) = (left / MathF.Max(1, all), $"{GameApplication.GetWholeTxt(left)} / {GameApplication.GetWholeTxt(all)}");
    }

    void ShowMonster(MonsterData monster, CItemInfo[] prizes)
    {
        FoeLook.Show(monster, _cameraPlayView, ModelSize, _name, _lines);
        _level.Text = Phrases.Level(monster._uLevel);
        PrizeLines.Show(_slots, prizes);
    }

    void OnClickVS() => Game.ClimbTower();

    internal void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1150", "991030");

    static void Example(uint floor)
    {
        // Both samples use a floor above 1, because OpenTowerPVE would otherwise refill the health
        // that is set to a third here.
        Hero.SetTowerPveLev(floor);
        (Hero._uTowerPVEHP.data, Hero._uTowerPVEMP.data) = (Hero.GetTowerMaxHp() / 3, Hero.GetTowerMaxMp());
        Windows.Show<uiTowerPve>();
    }
}
