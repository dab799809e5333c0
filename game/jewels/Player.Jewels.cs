namespace Gloamhold;

// The jewels in his gear, and what lesser ones become.
public sealed partial class Player
{
    public static uint SocketStone => (uint)DataManager.Instance().GetGameConfig()._fixOpenGemSlotItemID.data;

    /// <summary>Something that he wears has an empty socket, and a jewel lies idle.</summary>
    public bool HasJewelToSet => _equipPackage.Items.Any(static gear => gear.HasEmptySocket) && Reach.Any(static item => item._itemData!.isGem());

    /// <summary>Opens the next socket of a piece of gear for an Artisan Stone. False if either is missing.</summary>
    public bool OpenSocket(Item gear)
    {
        if (gear._itemData?.isEquipment() != true || gear._uGemSlotCnt >= Item.Sockets || !Pay(SocketStone, 1, nameof(OpenSocket)))
            return false;
        gear._uGemSlotCnt++;
        Did(Deed.OpenedSocket);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Sets one jewel for each open socket; 0 leaves one as it is. What was there before comes back to him. False if nothing could be set.</summary>
    public bool SetJewels(Item gear, IReadOnlyList<uint> jewels)
    {
        bool set = false;
        for (int socket = 0; socket < gear._uGemSlotCnt && socket < Item.Sockets; socket++)
            if (jewels[socket] is > 0 and var jewel && jewel != gear._arrGem[socket] && _itemPackage.GetItemOverlayAmount(jewel, false) > 0)
                set |= ChangeJewel(gear, socket, jewel);
        if (!set)
            return false;
        Did(Deed.SetJewel);
        Rework();
        return true;
    }

    /// <summary>Jewels lie idle that are better than some in the gear that he wears.</summary>
    public bool HasBetterJewels => _equipPackage.Items.Any(gear => gear._arrGem.Any(jewel => BetterThan(jewel) != 0));

    /// <summary>Sets them, and puts away those that they take the place of.</summary>
    public void SetBetterJewels()
    {
        foreach (var gear in _equipPackage.Items)
            for (int socket = 0; socket < Item.Sockets; socket++)
                if (BetterThan(gear._arrGem[socket]) is > 0 and var better)
                    ChangeJewel(gear, socket, better);
        Rework();
    }

    /// <summary>Takes a jewel back out of its socket. False if there is none, or no room for it anywhere.</summary>
    public bool TakeOutJewel(Item gear, int socket)
    {
        if (!gear.UnmountGem(this, socket, tryTemp: true))
            return false;
        Rework();
        return true;
    }

    /// <summary>Lets the jewels of two pieces of gear change places. Each socket that the second one lacks takes an Artisan Stone. False if he has too few.</summary>
    public bool MoveJewels(Item from, Item to)
    {
        uint missing = LackingSockets(from, to);
        if (!Pay(SocketStone, missing, nameof(MoveJewels)))
            return false;
        to._uGemSlotCnt += missing;
        for (int socket = 0; socket < Item.Sockets; socket++)
            if (from._arrGem[socket] != 0)
                (from._arrGem[socket], to._arrGem[socket]) = (to._arrGem[socket], from._arrGem[socket]);
        foreach (var gear in (ReadOnlySpan<Item>)[from, to])
        {
            uint[] jewels = [.. gear._arrGem.OrderBy(static jewel => jewel == 0)]; // no gaps
            for (int socket = 0; socket < Item.Sockets; socket++)
                gear._arrGem[socket] = jewels[socket];
            gear.ReCalaculateAttr(this);
        }
        Rework();
        return true;
    }

    /// <summary>The best idle jewel that gives more of what another one gives, and is worth more in all; 0 if there is none.</summary>
    uint BetterThan(uint jewel)
    {
        if (DataManager.Instance().GetItemData(jewel) is not { } own)
            return 0;
        var best = own;
        foreach (var item in Reach.Concat(_tempPackage.Items))
            if (item._itemData is { } other && other.isGem() && CalaculateFightValue(other._attrBase, true) > CalaculateFightValue(best._attrBase, true)
                && ItemPackage.JewelValues.Any(value => own._attrBase.GetVal(value) is > 0 and var gives && other._attrBase.GetVal(value) > gives))
                best = other;
        return best == own ? 0 : best._id;
    }

    /// <summary>How many sockets the second piece of gear has fewer than the first.</summary>
    public static uint LackingSockets(Item from, Item to) => from._uGemSlotCnt > to._uGemSlotCnt ? from._uGemSlotCnt - to._uGemSlotCnt : 0;

    /// <summary>The kinds of jewels that he can reach.</summary>
    public IEnumerable<ItemData> LooseJewels => Reach.Select(static item => item._itemData!).Where(static data => data.isGem()).DistinctBy(static data => data._id);

    /// <summary>How many jewels of a kind he can reach where he is: at home also those that are still in his bag.</summary>
    public long CountLoose(uint jewel) => GetItemAmount(jewel, onlyOpen: GameApplication.Instance.IsInGame);

    /// <summary>How many of the next better jewel he could make of those of a kind.</summary>
    public long CountMerges(ItemData jewel) => jewel.isGem() && jewel._uRandomAttrLevMax > 0 && DataManager.Instance().GetItemData(jewel._uRandomAttrLevMin) is not null
        ? CountLoose(jewel._id) / jewel._uRandomAttrLevMax : 0;

    /// <summary>Makes so many of the next better jewel, or as many as he can. Gives how many.</summary>
    public long MergeJewels(ItemData jewel, long times)
    {
        times = Math.Min(times, CountMerges(jewel));
        if (times <= 0 || !Pay(jewel._id, times * jewel._uRandomAttrLevMax, nameof(MergeJewels)))
            return 0;
        Did(Deed.MergedJewels, times);
        GetReward(jewel._uRandomAttrLevMin, times, nameof(MergeJewels), GainKind.Promised);
        return times;
    }

    public bool CanFuse(ItemData jewel, Fusion way) => way.Partner == jewel._id
        ? CountLoose(jewel._id) >= way.Own + way.Partners
        : CountLoose(jewel._id) >= way.Own && CountLoose(way.Partner) >= way.Partners;

    /// <summary>Lets two jewels become one. False if he has too few of them.</summary>
    public bool FuseJewels(ItemData jewel, Fusion way)
    {
        if (DataManager.Instance().GetItemData(way.Result) is null || !CanFuse(jewel, way) || !Pay([(jewel._id, way.Own), (way.Partner, way.Partners)], nameof(FuseJewels)))
            return false;
        GetReward(way.Result, 1, nameof(FuseJewels), GainKind.Promised);
        return true;
    }

    /// <summary>Something about his gear is different now: his own attributes, and the build that he wears.</summary>
    void Rework()
    {
        _changeSnapshot = true;
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }
}
