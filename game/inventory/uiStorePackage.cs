/*
 * Shows what the hero has in storage, lets him mark things and sell them together, and lists his
 * soul dusts on a second tab. Refresh draws it all anew from the Hero; what is being chosen lives
 * in _isChoosing and in the _bSelect mark of each item. The steps of Refresh need their order:
 * ShowRoom settles whether more slots are on offer, ShowThings counts its cells by that and finds
 * out whether the shelves are bare, and ShowSale reads that last result. In the dungeon the window
 * gives way to the bag, and Refresh does nothing.
 */
using static Gloamhold.eItemType;

namespace Gloamhold;

/// <summary>The storage in town, with Lid as its keeper: here the player sells items and buys more slots.</summary>
[Window(eUIGameWndType.eDialogStorePackageType, Layer = 1)]
public sealed class uiStorePackage : uiGameWnd
{
    const float EmptySlotAlpha = .45f;
    const float CountUpSeconds = .05f;

    /// <summary>
    /// The index of the toggle that is on in _kinds picks the filter, so both must keep the same
    /// order: everything, materials with gems and demon items, consumables, gear.
    /// </summary>
    static readonly Func<ItemData, bool>[] _filters =
    [
        static _ => true,
        static data => data._type is eItemTypeMaterial or eItemTypeGem or eItemTypeDemon,
        static data => data._type == eItemTypeConsume,
        static data => data.isEquipment(),
    ];

    readonly Widget _things = null!, _filter = null!, _room = null!, _empty = null!, _emptyText = null!, _offers = null!, _choosing = null!, _brings = null!, _sums = null!;
    readonly Widget _gold = null!, _gems = null!, _obsidian = null!, _dust = null!;
    readonly Toggle[] _kinds = null!;
    readonly Tab[] _tabs = null!;
    readonly ListView _grid = null!, _dusts = null!;
    readonly Button _sell = null!, _goDown = null!, _more = null!;

    Item[] _shownItems = [];
    uint _shownSlotCount; // the number of slots on the screen, which counts up to new ones
    bool _isChoosing;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("empty", () =>
        {
            foreach (var item in Hero.GetItemPackage().Items)
                item.Clear();
            Windows.Show(this);
        }),
        ("choosing", () =>
        {
            SampleHero.FillBag(Hero, Data);
            // Marks just what has a price, by the same test as Choose, so that the sample can't
            // show a choice the player couldn't make.
            foreach (var item in Hero.StoredItems.Take(16))
                item._bSelect = Hero.GetSellPrice(item).Most > 0;
            _isChoosing = true;
            Windows.Show(this);
        }),
        ("dust", () =>
        {
            for (uint tier = Player.LowestDustGrade; tier < Player.LowestDustGrade + 4; tier++)
                Hero.AddSoulOfDust(tier, 7 * tier);
            _tabs[1].On = true;
            Windows.Show(this);
        }),
    ];

    /// <summary>Shows the bag instead if the hero is in the dungeon.</summary>
    public override void Show()
    {
        if (Game.IsInGame)
        {
            Windows.Show<uiBackPackage>();
            return;
        }
        base.Show();
        while (Hero.OpenReachedSlots(bag: false)) // after the window has opened, so that the number on the screen counts up
            Windows.HintText("8078");
        Windows.Changed();
    }

    /// <summary>
    /// The next opening starts afresh: nothing is marked, and the first tab and the first kind are
    /// on again.
    /// </summary>
    public override void Hide()
    {
        base.Hide();
        StopChoosing();
        Hero.GetItemPackage().SetSeen();
        (_tabs[0].On, _kinds[0].On) = (true, true);
    }

    public override void Refresh()
    {
        if (Game.IsInGame)
            return;
        // Comes first, so that the lists and counts below are read from the tidied storage.
        Hero.TidyStorage();
        uint[] dusts = [.. Hero.KnownSoulDusts];
        // Without dust the second tab disappears, so the first is turned on; otherwise the player
        // could be left on a tab he can't see.
        _tabs[1].Active = dusts.Length > 0;
        if (dusts.Length == 0)
            _tabs[0].On = true;
        (_things.Active, _dusts.Active) = (_tabs[0].On, _tabs[1].On);
        // Set at each refresh, because it captures the array made above; an older one would fill
        // the lines with dusts that no longer match the count.
        _dusts.FillCell = (index, cell) => FillDust(cell, dusts[index]);
        _dusts.Count = dusts.Length;
        // The purse shows the last dust of the list; with none it gets 0, which hides it.
        ShowPurses(dusts.LastOrDefault());
        ShowRoom();
        ShowThings();
        ShowSale();
    }

    protected override void OnLaidOut()
    {
        _grid.FillCell = (index, cell) => FillSlot((Slot)cell, index);
        _kinds[0].On = true;
    }

    void ShowPurses(uint dust)
    {
        _gold.Text = GameApplication.GetKMBTxt(Hero.GetMoney());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _obsidian.Text = GameApplication.GetKMBTxt(Hero.GetObsidian());
        _dust.Active = dust != 0;
        _dust["icon"].Icon = $"r{dust}";
        _dust["txt"].Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(dust));
    }

    void ShowRoom()
    {
        uint size = Hero.GetStorePackageSize();
        // A closed window takes the true size at once. An open one that shows 20 of 25 slots sets
        // a timer; CountUp then adds one and reports a change, and the next refresh sets the timer
        // again until 25 is reached. Pending keeps a refresh in between from starting a second
        // timer.
        if (!Root.Active)
            _shownSlotCount = size;
        else if (_shownSlotCount < size && !Pending("count"))
            Later("count", CountUpSeconds, CountUp, real: true);
        _room.Text = $"{Hero.StorageSlotsUsed}/{_shownSlotCount}";
        // Goes by the true size, not by the number that may still be counting up.
        _room.RedIf(Hero.StorageSlotsUsed >= size);
        _more.OfferMoreSlots(bag: false);
        // OfferMoreSlots decides first, and choosing can only take the offer away. ShowThings
        // relies on the result for its cell count.
        _more.Active &= !_isChoosing;
    }

    void ShowThings()
    {
        // Stored things come first, then the filled places among the first _packageSize of the
        // package. Empty places are left out here, which is why the filters may rely on _itemData.
        var all = Hero.StoredItems.Concat(Hero.GetItemPackage().Items.Take(CommonDefine._packageSize).Where(static item => item._itemData is not null)).ToArray();
        // FindIndex gives -1 when no toggle is on; Max turns that into 0, the filter that lets
        // everything through.
        _shownItems = [.. all.Where(item => _filters[Math.Max(0, Array.FindIndex(_kinds, static kind => kind.On))](item._itemData!))];
        _empty.Active = _shownItems.Length == 0;
        _goDown.Active = all.Length == 0;
        _emptyText.Text = all.Length == 0 ? Game.Texts.Format("@emptyShelves", Hero.GetStorePackageSize()) : Game.Texts["@noneOfThese"];
        // There is a cell for each slot, but never fewer than there are things: 5 things in 30
        // slots make 30 cells, 35 things make 35. Cells for one more step are added while slots
        // are on offer. If nothing is shown there are no cells at all, and the message takes their
        // place.
        int slotCount = Math.Max(_shownItems.Length, (int)Hero.GetStorePackageSize());
        _grid.Count = _shownItems.Length == 0 ? 0 : slotCount + (_more.Active ? (int)Player.SlotsPerStep : 0);
    }

    void ShowSale()
    {
        (_offers.Active, _choosing.Active) = (!_isChoosing && !_goDown.Active, _isChoosing);
        _filter.Active = !_isChoosing; // the filter could hide chosen items
        var chosen = Chosen();
        _sums.ShowSaleSums(chosen);
        _brings.TextId = chosen.Length > 0 ? "@sellBrings" : "@sellWhat";
        _sell.Enabled = chosen.Length > 0;
    }

    void FillSlot(Slot slot, int index)
    {
        // Cells past the last thing get null and are drawn as empty.
        slot.Show(_shownItems.ElementAtOrDefault(index));
        slot.Mark("new", _shownItems.ElementAtOrDefault(index)?.IsNew == true);
        if (index < _shownItems.Length && _isChoosing)
            slot.Clicked = () => Choose(_shownItems[index]);
        else if (index >= Math.Max(_shownItems.Length, Hero.GetStorePackageSize()))
            slot.OfferSlot(bag: false);
        // A cell that does nothing on a click is disabled and faded, so Clicked must be settled
        // before this.
        slot.Enabled = slot.Clicked is not null;
        slot.Alpha = slot.Enabled ? 1 : EmptySlotAlpha;
    }

    void FillDust(Widget line, uint dust)
    {
        var (held, price) = (Hero.GetItemAmount(dust), Hero.GetDustPrice(dust));
        ((Slot)line["slot"]).Show(dust, held);
        line["name"].Text = Data.GetItemData(dust)!.getName();
        var sell = (Button)line["sell"];
        sell.Active = price.Amount > 0;
        sell["icon"].Icon = $"r{price.Id}";
        sell["txt"].Text = GameApplication.GetKMBTxt(price.Amount);
        // Nothing is sold by the click itself: SellDust is handed to the question, which names the
        // dust and the amount held when the line was filled.
        sell.Clicked = () => Windows.Of<uiTip>().Ask(SaleQuestions.AboutItem, () => Hero.SellDust(dust), words: [Data.GetItemData(dust)!.getName(), held]);
    }

    void Choose(Item item)
    {
        // Something without a price is refused here, so it never gets a mark by a click; a second
        // click on a marked thing takes the mark off.
        if (Hero.GetSellPrice(item).Most > 0)
            item._bSelect ^= true;
        else
            Windows.HintText("@notForSale", bad: true);
    }

    /// <summary>
    /// The marks sit on the items and not in this window, so they outlast a refresh, and
    /// ClearSelectStatus is needed to drop them.
    /// </summary>
    Item[] Chosen() => [.. Hero.GetItemPackage().Items.Where(static item => item._bSelect)];

    void StopChoosing()
    {
        _isChoosing = false;
        Hero.GetItemPackage().ClearSelectStatus();
    }

    void CountUp()
    {
        _shownSlotCount++;
        Game.Sound.Interface.Play("count");
        Windows.Changed();
    }

    void OnClickChoose() => _isChoosing = true;

    void OnClickCancel() => StopChoosing();

    void OnClickSell() => SaleQuestions.Ask(Hero, Chosen(), agreed =>
    {
        // Hero.Sell is false if not everything went; the coins still sound as long as something
        // was agreed on. Choosing ends either way.
        bool all = Hero.Sell(agreed);
        if (agreed.Length > 0)
            Game.Sound.Interface.Play("getcoin");
        if (!all)
            Windows.HintText("1238", bad: true);
        StopChoosing();
        Windows.Changed();
    });
}
