namespace Gloamhold;

/// <summary>The window for setting jewels into gear. Jewels that the player clicks are only tried on; one button sets them all.</summary>
[Window(eUIGameWndType.eDialogEquipmentEmbedType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentEmbed : GearBench
{
    readonly Widget _stones = null!, _now = null!, _then = null!, _way = null!, _hint = null!, _none = null!;
    readonly Widget[] _places = null!;
    readonly ListView _jewels = null!;
    readonly Button _set = null!, _takeOut = null!, _packs = null!;

    readonly uint[] _tried = new uint[Item.Sockets];
    readonly List<ItemData> _loose = [];
    int _socket;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Show<uiEquipmentEmbed>()),
        ("tried", static () =>
        {
            foreach (uint jewel in (ReadOnlySpan<uint>)[301003, 301005, 301018, 301033, 301034, 301048, 301073])
                Hero.GetReward(jewel, 4, "sample", shows: false);
            Hero.GetReward(Player.SocketStone, 3, "sample", shows: false);
            var window = Windows.Of<uiEquipmentEmbed>();
            if (Hero.GetEquipPackage().Items.FirstOrDefault(static item => !item.IsEmpty) is { } gear)
            {
                gear._uGemSlotCnt = 2;
                window.Choose(gear);
            }
            window.Try(Data.GetItemData(301005)!);
            Windows.Show(window);
        }),
    ];

    protected override (string, string) Explanation => ("1152", "1153");

    bool IsTrying => Array.Exists(_tried, static jewel => jewel != 0);

    public override void Refresh()
    {
        base.Refresh();
        for (int socket = 0; socket < Item.Sockets; socket++)
            if (_tried[socket] != 0 && Left(_tried[socket]) < 0)
                _tried[socket] = 0;
        _stones.Text = Hero.GetItemAmount(Player.SocketStone).ToString();
        for (int socket = 0; socket < Item.Sockets; socket++)
            ShowSocket(socket);
        ShowPower();
        _loose.Clear();
        _loose.AddRange(Hero.LooseJewels.OrderByDescending(static data => IPlayer.CalaculateFightValue(data._attrBase, true)));
        _jewels.Count = _loose.Count;
        _none.Active = _loose.Count == 0;
        _packs.LeadToPack(static thing => thing == Player.SocketStone ? Hero.GetItemAmount(thing) == 0 : Data.GetItemData(thing)?.isGem() == true);
        bool waits = _loose.Count > 0;
        foreach (var (place, slot) in _worn.Index())
        {
            bool takes = waits && Hero.GetEquipPackage().GetItemByIdx(place) is { HasEmptySocket: true };
            slot.Mark("has", takes);
            waits &= !takes; // marks only one piece, because a jewel fills only one socket
        }
        _set.Enabled = IsTrying;
        _takeOut.Enabled = Gear?._arrGem[_socket] > 0;
    }

    protected override bool Fits(Item gear) => true;

    protected override Item? Favourite(IEnumerable<Item> fitting) =>
        fitting.FirstOrDefault(static gear => gear.HasEmptySocket) ?? fitting.FirstOrDefault();

    protected override void OnChosen()
    {
        Array.Clear(_tried);
        _socket = Math.Max(0, NextEmpty());
    }

    public override void Hide()
    {
        base.Hide();
        Array.Clear(_tried);
    }

    protected override void OnLaidOut()
    {
        _jewels.FillCell = (index, cell) =>
        {
            var (jewel, slot) = (_loose[index], (Slot)cell["slot"]);
            slot.Show(jewel._id, Left(jewel._id));
            slot.Count = Left(jewel._id).ToString();
            slot.Alpha = Left(jewel._id) > 0 ? 1 : .4f;
            slot.Clicked = () => Try(jewel);
            cell["brings"].Text = JewelText.Of(jewel, " ");
        };
        foreach (var (socket, place) in _places.Index())
            ((Slot)place["slot"]).LongPressed = () => Windows.ShowItemDescInfo(Item.Of(Wears(socket)));
    }

    /// <summary>Returns how many loose jewels of a kind are not tried on here.</summary>
    long Left(uint jewel) => Hero.CountLoose(jewel) - _tried.Count(tried => tried == jewel);

    uint Wears(int socket) => _tried[socket] != 0 ? _tried[socket] : Gear?._arrGem[socket] ?? 0;

    /// <summary>Returns how much more power the tried jewel gives than the one in the socket; 0 if none is tried.</summary>
    long Gain(int socket) => _tried[socket] == 0 ? 0 : Worth(_tried[socket]) - Worth(Gear?._arrGem[socket] ?? 0);

    static long Worth(uint jewel) => Data.GetItemData(jewel) is { } data ? IPlayer.CalaculateFightValue(data._attrBase, true) : 0;

    bool IsOpen(int socket) => socket < Gear?._uGemSlotCnt;

    int NextEmpty() => Enumerable.Range(0, Item.Sockets).Where(socket => IsOpen(socket) && Wears(socket) == 0).Append(-1).First();

    void ShowSocket(int socket)
    {
        var (place, slot, jewel) = (_places[socket], (Slot)_places[socket]["slot"], Data.GetItemData(Wears(socket)));
        slot.Show(jewel is null ? null : Item.Of(jewel._id));
        slot.Mark("slotlock", !IsOpen(socket));
        slot.Mark("add", IsOpen(socket) && jewel is null);
        slot.Mark("select", IsOpen(socket) && socket == _socket);
        slot.Mark("better", Gain(socket) > 0);
        slot.Clicked = () => Touch(socket);
        place["brings"].Text = jewel is not null ? JewelText.Of(jewel) : IsOpen(socket) ? Records.Text(1221000) : "<icon=artisanstone> 1";
        place["brings"].TextColour = Gain(socket) != 0 ? Ink.Of(Gain(socket)) : !IsOpen(socket) && Hero.GetItemAmount(Player.SocketStone) == 0 ? Ink.Bad : null;
    }

    void ShowPower()
    {
        _way.Active = _then.Active = IsTrying;
        _hint.Say(Gear is null ? "@nothingFits" : Gear._uGemSlotCnt == 0 ? "@noSocketYet" : IsTrying ? "@jewelsTried" : "@tapAJewel");
        if (Gear is null)
        {
            _now.Text = "";
            return;
        }
        _now.Text = GameApplication.GetWholeTxt(IPlayer.CalaculateFightValue(Gear._itemAttr, true));
        if (!IsTrying)
            return;
        var trial = Gear.With([.. Enumerable.Range(0, Item.Sockets).Select(Wears)], Hero);
        uint power = IPlayer.CalaculateFightValue(trial._itemAttr, true);
        (_then.Text, _then.TextColour) = (GameApplication.GetWholeTxt(power), Ink.Of((long)power - IPlayer.CalaculateFightValue(Gear._itemAttr, true)));
    }

    void Try(ItemData jewel)
    {
        if (Gear is null || Left(jewel._id) <= 0)
            return;
        if (!IsOpen(_socket))
        {
            AskToOpen();
            return;
        }
        _tried[_socket] = Gear._arrGem[_socket] == jewel._id ? 0 : jewel._id;
        Game.Sound.Interface.Play("uiChangeResCount");
        _socket = NextEmpty() is >= 0 and var next ? next : _socket;
        Windows.Changed();
    }

    /// <summary>Handles a click on a socket. A closed one can be opened; an open one gives back its tried jewel and is filled next.</summary>
    void Touch(int socket)
    {
        if (Gear is null)
            return;
        if (!IsOpen(socket))
        {
            AskToOpen();
            return;
        }
        _tried[socket] = 0;
        _socket = socket;
    }

    void AskToOpen()
    {
        if (!Hero.Lacks(Player.SocketStone, 1))
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsOpenGemSlot, () =>
            {
                if (Gear is null || !Hero.OpenSocket(Gear))
                    return;
                _socket = (int)Gear._uGemSlotCnt - 1;
                Celebrate("uiEmbed", Hero.GetFightVaule());
            });
    }

    void OnClickMakeEmbed()
    {
        long before = Hero.GetFightVaule();
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchEmbed) || Gear is null || !Hero.SetJewels(Gear, _tried))
            return;
        for (int socket = 0; socket < Item.Sockets; socket++)
            if (_tried[socket] != 0)
                _places[socket].Leap(1.35f, .35f, Ease.OutSine);
        Array.Clear(_tried);
        Celebrate("uiEmbed", before);
    }

    void OnExtractionGem()
    {
        long before = Hero.GetFightVaule();
        if (Gear is null || !Hero.TakeOutJewel(Gear, _socket))
            return;
        Game.Sound.Interface.Play("uiclosewindow");
        Windows.Of<uiNotify>().ShowFightValueChange(before);
    }
}
