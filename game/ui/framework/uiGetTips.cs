namespace Gloamhold;

/// <summary>Shows the items that the hero has just got. More items can join them while the window is open.</summary>
[Window(eUIGameWndType.eDialogGetRewardTips)]
public sealed class uiGetTips : uiGameWnd
{
    const int VisibleRows = 2;
    const float SlotSize = 112, BaseHeight = 330, PeekHeight = 36;

    readonly Widget _box = null!, _title = null!, _rays = null!, _change = null!, _nameRow = null!, _about = null!;
    readonly Widget[] _names = null!;
    readonly ListView _items = null!;
    readonly Slot _from = null!, _to = null!;

    readonly List<Item> _shownItems = [];
    readonly Queue<(uint Duplicate, uint Becomes, long Count)> _exchanged = [];
    GiftBoxData? _service; // a service that came with the items
    bool _announcesVipLevel; // true if a new VIP level is announced when the window closes

    public override int Floor => 4;

    public override bool Overshoots => true;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowRewards([new(Resource.Gems, 120), new(Resource.Gold, 48200), new(101001, 1), new(401001, 5)])),
        ("many", () => ShowRewards(Enumerable.Range(101001, 24).Select(static id => new CItemInfo((uint)id, 1)))),
        ("exchange", () => ShowItemExchange(101001, Resource.Gems, 50)),
        ("service", static () =>
        {
            if (Data.GetVipGiftBox() is { } vip)
                Game.IAPBuy(vip._sProductId);
        }),
    ];

    /// <summary>Shows rewards that the hero has got. Simple ones only fly to where he keeps them.</summary>
    /// <param name="box">The store product that contained the rewards.</param>
    public void ShowRewards(IEnumerable<CItemInfo> rewards, GiftBoxData? box = null)
    {
        CItemInfo[] all = [.. rewards];
        if (all.Length > 0 && !Root.Active && Array.TrueForAll(all, uiGains.IsPlain))
        {
            Windows.Of<uiGains>().ShowRewards(all);
            return;
        }
        _announcesVipLevel |= box is not null;
        ShowItems(all.Select(gift => PrizeLines.ToItem(gift, box)));
    }

    /// <summary>Shows items that the hero has got, as they are in his bag.</summary>
    public void ShowItems(IEnumerable<Item> items, string fanfare = "uiareanwin")
    {
        if (!Root.Active)
            _shownItems.Clear();
        _shownItems.AddRange(items.Where(static item => item._itemData is not null));
        if (_shownItems.Count == 0)
            return;
        if (Windows.IsOpen<uiVipUpgrade>())
        {
            Windows.Of<uiVipUpgrade>().Close(); // it opens again after the items
            _announcesVipLevel = true;
        }
        Windows.Show(this);
        Game.Sound.Interface.Ring(fanfare);
    }

    /// <summary>Adds the description of a service that came with the shown items.</summary>
    public void Explain(GiftBoxData service)
    {
        _service = Root.Active ? service : null; // a closed window would show it with the next items
        Windows.Changed();
    }

    /// <summary>Shows what the hero got in place of something that he had already. Waits until the window is free.</summary>
    public void ShowItemExchange(uint duplicate, uint becomes, long count)
    {
        _exchanged.Enqueue((duplicate, becomes, count));
        if (!Root.Active)
            ShowNextExchange();
    }

    public override void Refresh()
    {
        _shownItems.RemoveAll(static item => item._itemData is null); // sold or used from their details
        if (_shownItems.Count == 0 && !_change.Active)
        {
            Close();
            return;
        }
        _title.Say(_change.Active ? "@twin" : "@youGot");
        _items.Active = !_change.Active;
        _items.Count = _shownItems.Count;
        float peek = _items.Active && _shownItems.Count > VisibleRows * _items.Columns ? PeekHeight : 0; // part of the next row shows that there are more
        _box.Height = BaseHeight + peek;
        (_items.Width, _items.Height) = (LengthOf(Math.Min(_items.Columns, _shownItems.Count)), LengthOf(_shownItems.Count > _items.Columns ? VisibleRows : 1) + peek); // a few items stand in the middle
        _nameRow.Active = _items.Active && _shownItems.Count <= _names.Length; // more items leave no room for names
        _about.Text = _nameRow.Active ? _service?.GetDesc(index: 0) ?? "" : "";
        _names.Fill(_shownItems, static (name, thing) => name.Text = thing._itemData!.getName());
    }

    public override void Hide()
    {
        base.Hide();
        bool more = _change.Active && _shownItems.Count > 0; // items that came during the exchange
        _service = more ? _service : null;
        _change.Active = false;
        if (more)
            Windows.Show(this);
        else
            ShowNextExchange();
        if (Root.Active || !_announcesVipLevel)
            return;
        _announcesVipLevel = false; // announced once: after that the new level waits in the store
        if (Game.GetPlayer()?.NextVipLevel is not null)
            Windows.ShowDialog(eUIGameWndType.eDialogVipUpgrade);
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        _items.FillCell = (index, cell) => ((Slot)cell).Show(_shownItems[index]);
    }

    float LengthOf(int places) => places * (SlotSize + _items.Gap.X) - _items.Gap.X;

    void ShowNextExchange()
    {
        if (!_exchanged.TryDequeue(out var next))
            return;
        _shownItems.Clear();
        _items.Count = 0;
        _change.Active = true;
        _from.Show(next.Duplicate, 1);
        _to.Show(next.Becomes, next.Count);
        Windows.Show(this);
    }
}
