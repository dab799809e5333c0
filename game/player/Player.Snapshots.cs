namespace Gloamhold;

// Builds that he can go back to.
public sealed partial class Player
{
    /// <summary>What he wears or has learned is no longer as he last put it by.</summary>
    [Saved("changeSnapshot")] public bool _changeSnapshot;

    [Saved("snapshot")] public readonly List<Snapshot> _arrSnapshot = [];

    /// <summary>The one that he wears, as long as he has changed nothing.</summary>
    [Saved("curSnapshot")] public RandomData._UINT _curSnapshot;

    /// <summary>The number that a piece of gear got last: it is known by that wherever it lies.</summary>
    [Saved("snapshotItemID")] RandomData._UINT _snapshotItemID;

    /// <summary>He has been deep enough, and is at home, where his other gear lies.</summary>
    public bool CanHaveSnapshots =>
        GameSwitch._snapshotSwitch && !GameApplication.Instance.IsInGame && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._SnapshotUnlockLV.data;

    /// <summary>He wears that build, but is no longer as he was when he kept it.</summary>
    public bool HasChangedSince(int index) => _changeSnapshot && _curSnapshot.data == index && index < _arrSnapshot.Count;

    /// <summary>The gems for one more; null if he has all that there can be.</summary>
    public int? PriceOfSnapshot => _arrSnapshot.Count < CommonDefine._snapshot_max ? DataManager.Instance().GetGameConfig()._UnLockSnapshot[_arrSnapshot.Count] : null;

    /// <summary>Keeps what he is now as one more. False if he lacks the gems, or has all that there can be.</summary>
    public bool BuySnapshot()
    {
        if (PriceOfSnapshot is not { } price || !Pay(price, nameof(BuySnapshot)))
            return false;
        KeepSnapshot(_arrSnapshot.Count);
        return true;
    }

    /// <summary>The gems for another name of a build.</summary>
    public static int PriceOfSnapshotName => DataManager.Instance().GetGameConfig()._SnapshotRename.data;

    /// <summary>Calls a build by a name that only he reads. False if he lacks the gems.</summary>
    public bool NameSnapshot(Snapshot build, string name)
    {
        if (!Pay(PriceOfSnapshotName, nameof(NameSnapshot)))
            return false;
        build._name = name;
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Keeps what he is now in place of another one; behind the last one it is one more.</summary>
    public void KeepSnapshot(int index)
    {
        if (index == _arrSnapshot.Count)
            _arrSnapshot.Add(new() { _name = $"{index + 1}" });
        KeepTraining();
        _arrSnapshot[index].Set(this);
        if (_changeSnapshot) // else it is a copy of the one that he wears, and he still wears that
            (_curSnapshot.data, _changeSnapshot) = ((uint)index, false);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Becomes one of them again. False if what found no room before still finds none.</summary>
    /// <param name="gone">What he no longer has of it, as a text; null if all is there.</param>
    public bool UseSnapshot(int index, out string? gone)
    {
        CleanupToStorepackage();
        KeepTraining();
        if (!_arrSnapshot[index].Recover(this, out gone))
            return false;
        _curSnapshot.data = (uint)index;
        CleanupToStorepackage();
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>What would miss a piece of gear if it were gone: one of them, or a recast that waits for his decision. Null if nothing would.</summary>
    public string? NeederOf(Item item) => _arrSnapshot.Find(build => build.Needs(item)) is { } build ? build.Title
        : Undecided?.Gear == item ? GameApplication.Instance.Texts["@undecidedRecast"] : null;

    /// <summary>The number of a piece of gear; it gets one if it has none yet.</summary>
    internal uint NumberOf(Item gear)
    {
        if (gear._uInstanceID == 0)
            gear._uInstanceID = ++_snapshotItemID.data;
        return gear._uInstanceID;
    }

    internal Item? FindGear(uint number) => number == 0 ? null
        : _equipPackage.Items.Concat(_itemPackage.Items).Concat(_tempPackage.Items).FirstOrDefault(item => item._uInstanceID == number && item._itemData?.isEquipment() == true);

    internal void TakeOff(int slot)
    {
        if (_itemPackage.GetEmptySlotIdx() is >= 0 and var place)
            Dress(_itemPackage, place, slot);
        else if (_tempPackage.GetEmptySlotIdx() is >= 0 and var other)
            Dress(_tempPackage, other, slot);
    }

    /// <summary>Puts on the piece of gear with this number; null if he has it no more.</summary>
    internal Item? PutOn(uint number)
    {
        if (FindGear(number) is not { _itemData: { } data } gear)
            return null;
        int slot = (int)data._subType;
        if (_itemPackage.PlaceOf(gear) is >= 0 and var place)
            Dress(_itemPackage, place, slot);
        else if (_tempPackage.PlaceOf(gear) is >= 0 and var other)
            Dress(_tempPackage, other, slot);
        return _equipPackage.GetItemByIdx(slot) is { } worn && worn._uInstanceID == number ? worn : null;
    }

    /// <summary>Sees to it that a socket holds this jewel, wherever it is now; 0 for none. False if it can't be.</summary>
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

    /// <summary>The build that he wears has the good of all that his pets have learned in it, whether he keeps the rest or not.</summary>
    void KeepTraining()
    {
        if (_arrSnapshot.ElementAtOrDefault((int)_curSnapshot.data) is not { } worn)
            return;
        worn.SetPet(this);
        if (!_changeSnapshot)
            worn._uFightVal = GetFightVaule(); // the smith and others have made him stronger in it
    }

    bool TakeJewel(uint jewel, Item taker)
    {
        foreach (var package in new[] { _itemPackage, _tempPackage })
            if (package.GetItemOverlayAmount(jewel, false) > 0)
                return package.DelItem(jewel, 1);
        foreach (var gear in _itemPackage.Items.Concat(_tempPackage.Items))
            for (int socket = Item.Sockets - 1; socket >= 0 && gear != taker; socket--)
                if (gear._arrGem[socket] == jewel)
                {
                    gear._arrGem[socket] = 0;
                    gear.ReCalaculateAttr(this);
                    return true;
                }
        return false;
    }
}
