/*
 * Lets the player try jewels in the sockets of a chosen piece of gear and see the change in power
 * before a jewel is used. The trials live in _triedJewels, apart from the gear's own _arrGem,
 * until OnClickMakeEmbed hands them to Hero.SetJewels. TryOn fills the socket in _socket and moves
 * on to the next empty one, while Refresh redraws the window from the hero, the gear and the
 * trials. Opening a socket and taking out a jewel change the gear at once. Choosing gear or hiding
 * the window drops the trials.
 */
namespace Gloamhold;

/// <summary>The window for setting jewels into gear. Jewels that the player clicks are only tried on; one button sets them all.</summary>
[Window(eUIGameWndType.eDialogEquipmentEmbedType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentEmbed : GearBench
{
    readonly Widget _stones = null!, _now = null!, _then = null!, _way = null!, _hint = null!, _none = null!;
    readonly Widget[] _places = null!;
    readonly ListView _jewels = null!;
    readonly Button _set = null!, _takeOut = null!, _packs = null!;

    /// <summary>
    /// Indexed by socket; 0 means that nothing is tried there. SetJewels reads 0 the same way and
    /// leaves that socket as it is.
    /// </summary>
    readonly uint[] _triedJewels = new uint[Item.MaxSockets];
    readonly List<ItemData> _loose = [];
    /// <summary>
    /// The socket that the next tried jewel goes into, and the one that OnExtractionGem empties.
    /// </summary>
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
            window.TryOn(Data.GetItemData(301005)!);
            Windows.Show(window);
        }),
    ];

    protected override (string, string) Explanation => ("1152", "1153");

    bool IsTrying => Array.Exists(_triedJewels, static jewel => jewel != 0);

    public override void Refresh()
    {
        base.Refresh();
        // Loose jewels may have been used up since the last refresh, so trials without a jewel
        // behind them are dropped before the sockets are drawn. With one loose jewel tried in two
        // sockets, the count is 1 - 2 = -1: the first trial goes, the count becomes 0, and the
        // second stays.
        for (int socket = 0; socket < Item.MaxSockets; socket++)
            if (_triedJewels[socket] != 0 && CountUntried(_triedJewels[socket]) < 0)
                _triedJewels[socket] = 0;
        _stones.Text = Hero.GetItemAmount(Player.SocketStone).ToString();
        for (int socket = 0; socket < Item.MaxSockets; socket++)
            ShowSocket(socket);
        ShowPower();
        _loose.Clear();
        _loose.AddRange(Hero.LooseJewels.OrderByDescending(static data => IPlayer.CalaculateFightValue(data._attrBase, bEquipment: true)));
        _jewels.Count = _loose.Count;
        _none.Active = _loose.Count == 0;
        _packs.LeadToPack(static thing => thing == Player.SocketStone ? Hero.GetItemAmount(thing) == 0 : Data.GetItemData(thing)?.isGem() == true);
        bool waits = _loose.Count > 0;
        foreach (var (place, slot) in _worn.Index())
        {
            bool takes = waits && Hero.GetEquipPackage().GetItemByIdx(place) is { HasEmptySocket: true };
            slot.Mark("has", takes);
            waits &= !takes; // marks only the first piece with an empty socket
        }
        _set.Enabled = IsTrying;
        // Looks at the jewel really set, not at a tried one. Without gear the comparison with null
        // is false.
        _takeOut.Enabled = Gear?._arrGem[_socket] > 0;
    }

    protected override bool CanWorkOn(Item gear) => true;

    protected override Item? GetDefaultGear(IEnumerable<Item> fitting) =>
        fitting.FirstOrDefault(static gear => gear.HasEmptySocket && Hero.GetEquipPackage().SlotOf(gear) >= 0) ?? fitting.FirstOrDefault();

    protected override void OnGearChosen()
    {
        // The trials must go first, because NextEmpty counts a tried jewel as filling its socket.
        // If no socket is empty, -1 becomes 0, so that _socket stays a valid index.
        Array.Clear(_triedJewels);
        _socket = Math.Max(0, NextEmpty());
    }

    public override void Hide()
    {
        base.Hide();
        Array.Clear(_triedJewels);
    }

    protected override void OnLaidOut()
    {
        _jewels.FillCell = (index, cell) =>
        {
            var (jewel, slot) = (_loose[index], (Slot)cell["slot"]);
            slot.Show(jewel._id, CountUntried(jewel._id));
            slot.Count = CountUntried(jewel._id).ToString();
            slot.Alpha = CountUntried(jewel._id) > 0 ? 1 : .4f;
            slot.Clicked = () => TryOn(jewel);
            cell["brings"].Text = JewelText.Of(jewel, " ");
        };
        foreach (var (socket, place) in _places.Index())
            ((Slot)place["slot"]).LongPressed = () => Windows.ShowItemDescInfo(Item.CreatePreview(JewelShownIn(socket)));
    }

    /// <summary>Returns how many loose jewels of a kind are not tried on here.</summary>
    long CountUntried(uint jewel) => Hero.CountLoose(jewel) - _triedJewels.Count(tried => tried == jewel);

    uint JewelShownIn(int socket) => _triedJewels[socket] != 0 ? _triedJewels[socket] : Gear?._arrGem[socket] ?? 0;

    /// <summary>Returns how much more power the tried jewel gives than the one in the socket; 0 if none is tried.</summary>
    long PowerGain(int socket) => _triedJewels[socket] == 0 ? 0 : PowerOf(_triedJewels[socket]) - PowerOf(Gear?._arrGem[socket] ?? 0);

    static long PowerOf(uint jewel) => Data.GetItemData(jewel) is { } data ? IPlayer.CalaculateFightValue(data._attrBase, bEquipment: true) : 0;

    /// <summary>
    /// Without gear the comparison with null is false, so no socket counts as open.
    /// </summary>
    bool IsOpen(int socket) => socket < Gear?._uGemSlotCnt;

    /// <summary>
    /// The lowest open socket with neither a set nor a tried jewel. The appended -1 is what First
    /// returns when there is none: with two open sockets and only socket 0 filled the result is 1,
    /// with both filled -1.
    /// </summary>
    int NextEmpty() => Enumerable.Range(0, Item.MaxSockets).Where(socket => IsOpen(socket) && JewelShownIn(socket) == 0).Append(-1).First();

    void ShowSocket(int socket)
    {
        var (place, slot, jewel) = (_places[socket], (Slot)_places[socket]["slot"], Data.GetItemData(JewelShownIn(socket)));
        slot.Show(jewel is null ? null : Item.CreatePreview(jewel._id));
        slot.Mark("slotlock", !IsOpen(socket));
        slot.Mark("add", IsOpen(socket) && jewel is null);
        slot.Mark("select", IsOpen(socket) && socket == _socket);
        slot.Mark("better", PowerGain(socket) > 0);
        slot.Clicked = () => OnSocketClicked(socket);
        place["brings"].Text = jewel is not null ? JewelText.Of(jewel) : IsOpen(socket) ? Records.Text(1221000) : "<icon=artisanstone> 1";
        place["brings"].TextColour = PowerGain(socket) != 0 ? SignalColours.Of(PowerGain(socket)) : !IsOpen(socket) && Hero.GetItemAmount(Player.SocketStone) == 0 ? SignalColours.Bad : null;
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
        _now.Text = GameApplication.GetWholeTxt(IPlayer.CalaculateFightValue(Gear._itemAttr, bEquipment: true));
        if (!IsTrying)
            return;
        var trial = Gear.WithJewels([.. Enumerable.Range(0, Item.MaxSockets).Select(JewelShownIn)], Hero);
        // The cast to long below lets a loss come out negative: 80 against 100 gives -20, where
        // unsigned subtraction would wrap to a huge number.
        uint power = IPlayer.CalaculateFightValue(trial._itemAttr, bEquipment: true);
        (_then.Text, _then.TextColour) = (GameApplication.GetWholeTxt(power), SignalColours.Of((long)power - IPlayer.CalaculateFightValue(Gear._itemAttr, bEquipment: true)));
    }

    void TryOn(ItemData jewel)
    {
        // Trials use up loose jewels: with two of a kind held and both tried, 0 are left, and a
        // third click does nothing.
        if (Gear is null || CountUntried(jewel._id) <= 0)
            return;
        if (!IsOpen(_socket))
        {
            AskToOpen();
            return;
        }
        // Trying the jewel that is already set there cancels the trial, since SetJewels would skip
        // it anyway.
        _triedJewels[_socket] = Gear._arrGem[_socket] == jewel._id ? 0 : jewel._id;
        Game.Sound.Interface.Play("uiChangeResCount");
        // Stays put when no socket is empty, so that another click replaces this trial.
        _socket = NextEmpty() is >= 0 and var next ? next : _socket;
        Windows.Changed();
    }

    /// <summary>Handles a click on a socket. A closed one can be opened; an open one gives back its tried jewel and is filled next.</summary>
    void OnSocketClicked(int socket)
    {
        if (Gear is null)
            return;
        if (!IsOpen(socket))
        {
            AskToOpen();
            return;
        }
        _triedJewels[socket] = 0;
        _socket = socket;
    }

    void AskToOpen()
    {
        if (!Hero.Lacks(Player.SocketStone, 1))
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsOpenGemSlot, () =>
            {
                // Runs only once the player has answered, so the gear is checked again here;
                // OpenSocket itself checks for a closed socket and pays.
                if (Gear is null || !Hero.OpenSocket(Gear))
                    return;
                // Sockets open in order, so the newest has the index count - 1: going from 1 to 2
                // selects socket 1.
                _socket = (int)Gear._uGemSlotCnt - 1;
                ShowSuccess("uiEmbed", Hero.GetFightVaule());
            });
    }

    void OnClickMakeEmbed()
    {
        // Read before SetJewels, which recalculates the hero's attributes.
        long before = Hero.GetFightVaule();
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchEmbed) || Gear is null || !Hero.SetJewels(Gear, _triedJewels))
            return;
        // Runs before the trials are cleared, because they tell which sockets to animate.
        for (int socket = 0; socket < Item.MaxSockets; socket++)
            if (_triedJewels[socket] != 0)
                _places[socket].ScaleBackFrom(1.35f, .35f, Ease.OutSine);
        Array.Clear(_triedJewels);
        ShowSuccess("uiEmbed", before);
    }

    void OnExtractionGem()
    {
        long before = Hero.GetFightVaule();
        // False for an empty socket or a lack of room; then there is neither sound nor message.
        if (Gear is null || !Hero.TakeOutJewel(Gear, _socket))
            return;
        Game.Sound.Interface.Play("uiclosewindow");
        Windows.Of<uiNotify>().ShowFightValueChange(before);
    }
}
