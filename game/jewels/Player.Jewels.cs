namespace Gloamhold;

// The jewels in the hero's gear, and how lesser ones become better.
public sealed partial class Player
{
    public static uint SocketStone => (uint)DataManager.Instance().GetGameConfig()._fixOpenGemSlotItemID.data;

    /// <summary>True if the hero wears gear with an empty socket and has a loose jewel.</summary>
    public bool HasJewelToSet => _equipPackage.Items.Any(static gear => gear.HasEmptySocket) && ReachableItems.Any(static item => item._itemData!.isGem());

    /// <summary>Opens the next socket of a piece of gear for an Artisan Stone. Returns false if there is no stone or no closed socket.</summary>
    public bool OpenSocket(Item gear)
    {
        if (gear._itemData?.isEquipment() != true || gear._uGemSlotCnt >= Item.MaxSockets || !Pay(SocketStone, 1, nameof(OpenSocket)))
            return false;
        gear._uGemSlotCnt++;
        Did(Deed.OpenedSocket);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Sets a jewel into each open socket; 0 leaves the socket as it is. Replaced jewels go back into the bag. Returns false if none was set.</summary>
    public bool SetJewels(Item gear, IReadOnlyList<uint> jewels)
    {
        bool set = false;
        for (int socket = 0; socket < gear._uGemSlotCnt && socket < Item.MaxSockets; socket++)
            if (jewels[socket] is > 0 and var jewel && jewel != gear._arrGem[socket] && _itemPackage.GetItemOverlayAmount(jewel, onlyOpen: false) > 0)
                set |= ChangeJewel(gear, socket, jewel);
        if (!set)
            return false;
        Did(Deed.SetJewel);
        OnGearChanged();
        return true;
    }

    /// <summary>True if the hero has a loose jewel that is better than one in the gear he wears.</summary>
    public bool HasBetterJewels => _equipPackage.Items.Any(gear => gear._arrGem.Any(jewel => FindBetterJewel(jewel) != 0));

    /// <summary>Replaces jewels in the worn gear with better loose ones.</summary>
    public void SetBetterJewels()
    {
        foreach (var gear in _equipPackage.Items)
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                if (FindBetterJewel(gear._arrGem[socket]) is > 0 and var better)
                    ChangeJewel(gear, socket, better);
        OnGearChanged();
    }

    /// <summary>Takes a jewel out of its socket. Returns false if there is none, or no room for it.</summary>
    public bool TakeOutJewel(Item gear, int socket)
    {
        if (!gear.UnmountGem(this, socket, tryTemp: true))
            return false;
        OnGearChanged();
        return true;
    }

    /// <summary>Swaps the jewels of two pieces of gear. Each socket that the second one lacks costs an Artisan Stone. Returns false if there are too few.</summary>
    public bool MoveJewels(Item from, Item to)
    {
        uint missing = CountMissingSockets(from, to);
        if (!Pay(SocketStone, missing, nameof(MoveJewels)))
            return false;
        to._uGemSlotCnt += missing;
        for (int socket = 0; socket < Item.MaxSockets; socket++)
            if (from._arrGem[socket] != 0)
                (from._arrGem[socket], to._arrGem[socket]) = (to._arrGem[socket], from._arrGem[socket]);
        foreach (var gear in (ReadOnlySpan<Item>)[from, to])
        {
            uint[] jewels = [.. gear._arrGem.OrderBy(static jewel => jewel == 0)]; // empty sockets last
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                gear._arrGem[socket] = jewels[socket];
            gear.ReCalaculateAttr(this);
        }
        OnGearChanged();
        return true;
    }

    /// <summary>Returns the best loose jewel that has more power and raises one of the same attributes further; 0 if there is none.</summary>
    uint FindBetterJewel(uint jewel)
    {
        if (DataManager.Instance().GetItemData(jewel) is not { } own)
            return 0;
        var best = own;
        foreach (var item in ReachableItems.Concat(_tempPackage.Items))
            if (item._itemData is { } other && other.isGem() && CalaculateFightValue(other._attrBase, bEquipment: true) > CalaculateFightValue(best._attrBase, bEquipment: true)
                && ItemPackage.JewelAttributes.Any(value => own._attrBase.GetVal(value) is > 0 and var gives && other._attrBase.GetVal(value) > gives))
                best = other;
        return best == own ? 0 : best._id;
    }

    /// <summary>Returns how many sockets the second piece of gear has fewer than the first; 0 if it has as many or more.</summary>
    public static uint CountMissingSockets(Item from, Item to) => from._uGemSlotCnt > to._uGemSlotCnt ? from._uGemSlotCnt - to._uGemSlotCnt : 0;

    /// <summary>The kinds of loose jewels that the hero can use where he is.</summary>
    public IEnumerable<ItemData> LooseJewels => ReachableItems.Select(static item => item._itemData!).Where(static data => data.isGem()).DistinctBy(static data => data._id);

    /// <summary>Returns how many loose jewels of a kind the hero can use: at home all, on a layer only those in the bag.</summary>
    public long CountLoose(uint jewel) => GetItemAmount(jewel, onlyOpen: GameApplication.Instance.IsInGame);

    /// <summary>Returns how many jewels of the next grade the loose ones of a kind make. In a jewel's row, the columns for property levels hold that grade's id and the number needed.</summary>
    public long CountMerges(ItemData jewel) => jewel.isGem() && jewel._uRandomAttrLevMax > 0 && DataManager.Instance().GetItemData(jewel._uRandomAttrLevMin) is not null
        ? CountLoose(jewel._id) / jewel._uRandomAttrLevMax : 0;

    /// <summary>Merges jewels into the next grade the given number of times, or as often as possible. Returns the number made.</summary>
    public long MergeJewels(ItemData jewel, long times)
    {
        times = Math.Min(times, CountMerges(jewel));
        if (times <= 0 || !Pay(jewel._id, times * jewel._uRandomAttrLevMax, nameof(MergeJewels)))
            return 0;
        Did(Deed.MergedJewels, times);
        GetReward(jewel._uRandomAttrLevMin, times, nameof(MergeJewels), GainKind.Promised);
        return times;
    }

    public bool CanFuse(ItemData jewel, Fusion fusion) => fusion.Partner == jewel._id
        ? CountLoose(jewel._id) >= fusion.OwnCount + fusion.PartnerCount
        : CountLoose(jewel._id) >= fusion.OwnCount && CountLoose(fusion.Partner) >= fusion.PartnerCount;

    /// <summary>Fuses two kinds of jewels into one. Returns false if the hero has too few.</summary>
    public bool FuseJewels(ItemData jewel, Fusion fusion)
    {
        if (DataManager.Instance().GetItemData(fusion.Result) is null || !CanFuse(jewel, fusion) || !Pay([(jewel._id, fusion.OwnCount), (fusion.Partner, fusion.PartnerCount)], nameof(FuseJewels)))
            return false;
        GetReward(fusion.Result, 1, nameof(FuseJewels), GainKind.Promised);
        return true;
    }

    void OnGearChanged()
    {
        _changeSnapshot = true;
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }
}
