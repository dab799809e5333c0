namespace Gloamhold;

// Saved builds to which the hero can change back.
public sealed partial class Player
{
    /// <summary>True if the hero has changed gear, skills or points since he last saved or put on a build.</summary>
    [Saved("changeSnapshot")] public bool _changeSnapshot;

    [Saved("snapshot")] public readonly List<Snapshot> _arrSnapshot = [];

    /// <summary>The index of the build that the hero last saved or put on.</summary>
    [Saved("curSnapshot")] public RandomData._UINT _curSnapshot;

    /// <summary>The last id given to a piece of gear. Builds find their gear by it, wherever it lies.</summary>
    [Saved("snapshotItemID")] RandomData._UINT _snapshotItemID;

    /// <summary>True if the hero has been deep enough for builds, and is at home, where all of his gear is.</summary>
    public bool CanHaveSnapshots =>
        GameSwitch._snapshotSwitch && !GameApplication.Instance.IsInGame && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._SnapshotUnlockLV.data;

    /// <summary>True if this is the hero's current build, and he has changed since he saved it.</summary>
    public bool HasChangedSince(int index) => _changeSnapshot && _curSnapshot.data == index && index < _arrSnapshot.Count;

    /// <summary>The price of another build in gems; null if the hero has as many as possible.</summary>
    public int? PriceOfSnapshot => _arrSnapshot.Count < CommonDefine._snapshot_max ? DataManager.Instance().GetGameConfig()._UnLockSnapshot[_arrSnapshot.Count] : null;

    /// <summary>Buys another build and saves the hero in it. Returns false if he can't pay or has as many as possible.</summary>
    public bool BuySnapshot()
    {
        if (PriceOfSnapshot is not { } price || !Pay(price, nameof(BuySnapshot)))
            return false;
        KeepSnapshot(_arrSnapshot.Count);
        return true;
    }

    /// <summary>The price for renaming a build, in gems.</summary>
    public static int PriceOfSnapshotName => DataManager.Instance().GetGameConfig()._SnapshotRename.data;

    /// <summary>Renames a build. Returns false if the hero can't pay.</summary>
    public bool NameSnapshot(Snapshot build, string name)
    {
        if (!Pay(PriceOfSnapshotName, nameof(NameSnapshot)))
            return false;
        build._name = name;
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Saves the hero as he is now in a build. An index behind the last one adds a build.</summary>
    public void KeepSnapshot(int index)
    {
        if (index == _arrSnapshot.Count)
            _arrSnapshot.Add(new() { _name = $"{index + 1}" });
        UpdatePetTraining();
        _arrSnapshot[index].Capture(this);
        if (_changeSnapshot) // without changes this is only a copy, and the current build stays the current one
            (_curSnapshot.data, _changeSnapshot) = ((uint)index, false);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Changes the hero back to a saved build. Returns false if the overflow bag can't be emptied.</summary>
    /// <param name="missingText">The id of a message about what the hero no longer has; null if the build is complete.</param>
    public bool UseSnapshot(int index, out string? missingText)
    {
        CleanupToStorepackage();
        UpdatePetTraining();
        if (!_arrSnapshot[index].ApplyTo(this, out missingText))
            return false;
        _curSnapshot.data = (uint)index;
        CleanupToStorepackage();
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Returns the name of what still needs a piece of gear: a build, or a recast that is not decided yet. Null if nothing does.</summary>
    public string? GetNeededBy(Item item) => _arrSnapshot.Find(build => build.Needs(item)) is { } build ? build.Title
        : PendingRecast?.Gear == item ? GameApplication.Instance.Texts["@undecidedRecast"] : null;

    /// <summary>Returns the id of a piece of gear, and gives it one if it has none.</summary>
    internal uint GetGearId(Item gear)
    {
        if (gear._uInstanceID == 0)
            gear._uInstanceID = ++_snapshotItemID.data;
        return gear._uInstanceID;
    }

    internal Item? FindGear(uint gearId) => gearId == 0 ? null
        : _equipPackage.Items.Concat(_itemPackage.Items).Concat(_tempPackage.Items).FirstOrDefault(item => item._uInstanceID == gearId && item._itemData?.isEquipment() == true);

    internal void TakeOff(int slot)
    {
        if (_itemPackage.GetEmptySlotIdx() is >= 0 and var place)
            SwapGear(_itemPackage, place, slot);
        else if (_tempPackage.GetEmptySlotIdx() is >= 0 and var other)
            SwapGear(_tempPackage, other, slot);
    }

    /// <summary>Puts on the gear with this id. Returns null if the hero doesn't have it any more.</summary>
    internal Item? PutOn(uint gearId)
    {
        if (FindGear(gearId) is not { _itemData: { } data } gear)
            return null;
        int slot = (int)data._subType;
        if (_itemPackage.SlotOf(gear) is >= 0 and var place)
            SwapGear(_itemPackage, place, slot);
        else if (_tempPackage.SlotOf(gear) is >= 0 and var other)
            SwapGear(_tempPackage, other, slot);
        return _equipPackage.GetItemByIdx(slot) is { } worn && worn._uInstanceID == gearId ? worn : null;
    }

    /// <summary>Makes a socket hold this jewel, wherever it is now; 0 empties the socket. Returns false if that is impossible.</summary>
    internal bool ChangeJewel(Item gear, int socket, uint jewel)
    {
        if (gear._arrGem[socket] == jewel)
            return true;
        if (gear._arrGem[socket] != 0 && !gear.UnmountGem(this, socket, tryTemp: true))
            return false;
        if (jewel == 0)
            return true;
        if (!TakeJewel(jewel, gear))
            return false;
        gear._arrGem[socket] = jewel;
        gear.ReCalaculateAttr(this);
        return true;
    }

    /// <summary>Updates the pets of the current build, so that their training isn't lost even if the hero saves nothing else.</summary>
    void UpdatePetTraining()
    {
        if (_arrSnapshot.ElementAtOrDefault((int)_curSnapshot.data) is not { } worn)
            return;
        worn.CapturePets(this);
        if (!_changeSnapshot)
            worn._uFightVal = GetFightVaule(); // the smith and others can raise the power of an unchanged build
    }

    bool TakeJewel(uint jewel, Item taker)
    {
        foreach (var package in new[] { _itemPackage, _tempPackage })
            if (package.GetItemOverlayAmount(jewel, onlyOpen: false) > 0)
                return package.DelItem(jewel, 1);
        foreach (var gear in _itemPackage.Items.Concat(_tempPackage.Items))
            for (int socket = Item.MaxSockets - 1; socket >= 0 && gear != taker; socket--)
                if (gear._arrGem[socket] == jewel)
                {
                    gear._arrGem[socket] = 0;
                    gear.ReCalaculateAttr(this);
                    return true;
                }
        return false;
    }
}
