/*
 * Draws the hero's TowerChests and turns clicks into Hero.OpenTowerChest, which takes the price,
 * draws the prize and hands it over. Refresh reads the chests anew each time, so the window keeps
 * no state of its own about them. The player can leave only once a chest is open; leaving drops
 * the TowerChests and, after the top floor, hides the tower window too.
 */
namespace Gloamhold;

/// <summary>Shows the three chests behind a beaten floor of the tower. The first one is free; those still closed are lost when the hero goes on.</summary>
public sealed class uiTowerChests : uiGameWnd
{
    readonly Widget _left = null!, _rays = null!;
    readonly Button[] _arrChest = null!;
    readonly Slot[] _prizes = null!;
    readonly Button _onward = null!;

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            // Today's floor must equal the floor that is won, or WinTowerFloor would only raise
            // the record and leave today's floor alone.
            Hero.SetTowerPveLev(5);
            Hero.WinTowerFloor(Hero.Tower!, 5);
            Hero.OpenTowerChest(1);
            Windows.Show(this);
        }),
    ];

    public override bool CanOnPressBack() => false;

    public override void Refresh()
    {
        if (Hero.TowerChests is not { } chests)
            return;
        // One price serves for all closed chests, since it depends on how many are open and not on
        // which; it is 0 until the first is opened.
        long price = chests.PriceFor(Hero);
        foreach (var (i, chest) in _arrChest.Index())
        {
            bool open = chests[i] != TowerChests.Closed;
            (chest["closed"].Active, chest["open"].Active, chest["slot"].Active, chest["price"].Active) = (!open, open, open, !open);
            if (open)
                chest.Get<Slot>("slot").Show(chests.Prize(chests[i]));
            chest["price/gem"].Active = price > 0;
            chest["price/txt"].Text = price > 0 ? price.ToString() : Game.Texts["1071003"];
            _prizes[i].Show(chests.Prize(i));
        }
        (_onward.Grey, _left.Active) = (chests.OpenedCount == 0, chests.OpenedCount is > 0 and < TowerPveData.TOWERPVE_REWARD_MAX);
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        foreach (var (i, chest) in _arrChest.Index())
            chest.Clicked = () => OnClickOpenChest(i);
    }

    void OnClickOpenChest(int idx)
    {
        if (Hero.TowerChests is not { } chests || chests[idx] != TowerChests.Closed)
            return;
        if (chests.PriceFor(Hero) is > 0 and var price)
        {
            // Open runs from a callback, so OpenTowerChest checks the chest again and works out
            // the price anew.
            Windows.Of<uiTip>().Ask(TipLook.All[eCommonTipType.eCommonTipsTowerOpenChest].WithFilmsLeft(chests.FilmsLeft), () => Open(film: false), price: price);
            Windows.Of<uiTip>().OfferFilm("@towerFilm", chests.FilmsLeft, () => Open(film: true), "@towerFilmsLeft");
        }
        else
            Open(film: false);

        void Open(bool film)
        {
            if (Hero.OpenTowerChest(idx, film) is not null)
                Game.Sound.Interface.Play("slotget");
        }
    }

    void OnClickCloseWinWnd()
    {
        if (Hero.TowerChests is { OpenedCount: 0 })
        {
            Windows.HintText("1120", bad: true);
            return;
        }
        Hero.LeaveTowerChests();
        Close();
        // Beating floor 15 sets the next floor to 16, which counts as cleared.
        if (!Hero.HasClearedTower)
            return;
        Windows.HintText("1111");
        Windows.Hide(Windows.Of<uiTowerPve>());
    }
}
