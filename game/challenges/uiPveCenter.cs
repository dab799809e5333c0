/*
 * Shows a card for the tower and one for the ladder, each locked until the hero's deepest layer
 * reaches the one that Door.LayerOf gives for its window. Refresh only paints the cards; the click
 * handlers test the layer again and either show a hint or open the window.
 */
namespace Gloamhold;

/// <summary>The hall of trials, which leads to the tower and to the training ladder.</summary>
[Window(eUIGameWndType.eDialogPveCenter)]
public sealed class uiPveCenter : uiGameWnd
{
    readonly Button _tower = null!, _train = null!;

    static uint TowerLayer => Door.LayerOf(typeof(uiTowerPve));

    static uint LadderLayer => Door.LayerOf(typeof(uiTrainPve));

    /// <summary>True if the hero has nothing left to do in the tower until tomorrow.</summary>
    static bool IsTowerDone => Hero is { HasClearedTower: true, TowerChests: null };

    public override void Refresh()
    {
        ShowLock(_tower, TowerLayer);
        ShowLock(_train, LadderLayer);
        _tower["about"].TextId = IsTowerDone ? "1111" : "@towerAbout";
        _tower["new"].Active = News.HasReachableNews(typeof(uiTowerPve));
    }

    static void ShowLock(Widget door, uint layer)
    {
        // Reaching the layer itself is enough: with layer 20, a hero at 20 finds the door open and
        // one at 19 sees the lock.
        Door.StyleCard(door, Hero.GetMaxMapLev() >= layer);
        door["lock"].Active = Hero.GetMaxMapLev() < layer;
        door["lock/txt"].Text = layer.ToString();
    }

    void OnClickTower()
    {
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchTower))
            return;
        // A cleared tower still opens while chests wait, since IsTowerDone also needs TowerChests
        // to be null.
        if (Hero.GetMaxMapLev() < TowerLayer)
            Windows.HintText(Game.Texts.Format("40090057", TowerLayer), bad: true);
        else if (IsTowerDone)
            Windows.HintText("1111");
        else
            Windows.Show<uiTowerPve>();
    }

    void OnClickTrain()
    {
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchTrain))
            return;
        if (Hero.GetMaxMapLev() < LadderLayer)
            Windows.HintText(Game.Texts.Format("40090057", LadderLayer), bad: true);
        else
            Windows.Show<uiTrainPve>();
    }

    void OnClickShowTowerExplain() => Windows.Of<uiTowerPve>().OnClickShowSystemExplain();

    void OnClickShowTrainExplain() => Windows.Of<uiTrainPve>().OnClickShowSystemExplain();
}
