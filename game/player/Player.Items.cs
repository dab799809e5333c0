namespace Gloamhold;

// The bag and the storage, which share one package, and the overflow bag for items without room.
public sealed partial class Player
{
    [Saved("normalitems")] readonly ItemPackage _itemPackage;
    [Saved("tempitems")] readonly ItemPackage _tempPackage;

    /// <summary>The seconds until items of a cooldown group can be used again.</summary>
    [Saved("itemcool")] readonly ArrayTemplate_FLOAT _arrItemCoolTimeGroup = new(CommonDefine._CoolTimeGroupMax);

    /// <summary>The number of slots that the hero can use in his bag and in his storage.</summary>
    [Saved(Needed = true)] public RandomData._UINT _uPackageCnt, _uStoreCnt;

    /// <summary>All artifacts of the hero, by instance id.</summary>
    [Saved("artifacts")] public readonly Dictionary<uint, Artifact> _dicArtifacts = [];

    /// <summary>The instance id of the next artifact.</summary>
    [Saved("artifactIDParam")] public RandomData._UINT _uArtifactInsIDParam = 1u.Guarded();

    public ItemPackage GetItemPackage() => _itemPackage;

    public ItemPackage GetTempPackage() => _tempPackage;

    public float GetItemCoolTime(uint idGroup) => idGroup < CommonDefine._CoolTimeGroupMax ? _arrItemCoolTimeGroup[idGroup] : 0;

    /// <summary>Returns the seconds until an item can be used. Potions have a short cooldown outside fights, so a longer one from a fight is cut.</summary>
    public float GetItemCoolTime(ItemData thing)
    {
        float left = Math.Min(GetItemCoolTime(thing._uCoolGroupID), thing.GetCoolDownTimeSed());
        SetItemCoolTime(thing._uCoolGroupID, left);
        return left;
    }

    public void SetItemCoolTime(uint idGroup, float fSec)
    {
        if (idGroup < CommonDefine._CoolTimeGroupMax)
            _arrItemCoolTimeGroup[idGroup] = fSec;
    }

    public uint GetPackageSize() => _uPackageCnt.data;

    public uint GetStorePackageSize() => _uStoreCnt.data;

    /// <summary>Sets where new items go: into the bag in the dungeon, into the storage at home.</summary>
    public void ResetPackageOpenFlag(bool bInGame)
    {
        var config = DataManager.Instance().GetGameConfig();
        _uPackageCnt.data = Math.Clamp(_uPackageCnt.data, (uint)config._packageStartSize, CommonDefine._packageSize);
        _uStoreCnt.data = Math.Clamp(_uStoreCnt.data, (uint)config._storeStartSize, CommonDefine._storeSize);
        for (int slot = 0; slot < _uPackageCnt.data; slot++)
            _itemPackage.SetOpen(slot, bInGame);
        for (int slot = 0; slot < _uStoreCnt.data; slot++)
            _itemPackage.SetOpen(CommonDefine._packageSize + slot, !bInGame);
    }

    /// <summary>Adds slots to the bag or the storage, up to its maximum.</summary>
    public void ExtendItempackage(bool bItempackage, uint amount)
    {
        if (bItempackage)
            _uPackageCnt.data += amount;
        else
            _uStoreCnt.data += amount;
        ResetPackageOpenFlag(GameApplication.Instance.IsInGame);
        Did(bItempackage ? Deed.ExtendedBag : Deed.ExtendedStorage);
    }

    /// <summary>Swaps two items. Gear that is put on must fit its slot.</summary>
    /// <param name="bSrcEquipmentPackage">True if the first index is a gear slot, not a slot of the bag.</param>
    /// <param name="bTagEquipmentPackage">True if the second index is a gear slot.</param>
    public void SpawnItem(bool bSrcEquipmentPackage, int idxSrc, bool bTagEquipmentPackage, int idxTarget)
    {
        if (!bSrcEquipmentPackage && !bTagEquipmentPackage)
            _itemPackage.Spawn(idxSrc, idxTarget);
        else if (!bTagEquipmentPackage)
            SwapGear(_itemPackage, idxTarget, idxSrc);
        else if (!bSrcEquipmentPackage && _itemPackage.GetItemByIdx(idxSrc) is { IsEmpty: false })
            SwapGear(_itemPackage, idxSrc, idxTarget);
    }

    /// <summary>Moves items into the storage at home, those of the overflow bag first. The loot of a sweep stays in the bag until the player has seen it.</summary>
    public void CleanupToStorepackage()
    {
        for (int slot = 0; slot < _tempPackage.Items.Count; slot++)
            if (!_tempPackage.Items[slot].IsEmpty && !_itemPackage.TakeOver(_tempPackage, slot, CommonDefine._packageSize, CommonDefine._storeSize))
                return;
        if (!Sweep.IsRunningOrOver)
            _itemPackage.CleanupToStorepackage();
    }

    public override void MountArtifact(Artifact? art)
    {
        _changeSnapshot = true;
        base.MountArtifact(art);
        if (art is not null)
            _dicArtifacts[art._insID] = art;
    }

    /// <summary>Creates an artifact of a kind and colour for the hero. Returns null if there is none of this id.</summary>
    public Artifact? OnGetArtifact(uint id, uint order)
    {
        if (Artifact.Create(id, order, _uArtifactInsIDParam.data) is not { } artifact)
            return null;
        _uArtifactInsIDParam.data++;
        _dicArtifacts[artifact._insID] = artifact;
        return artifact;
    }

    /// <summary>Puts new items into the bag, or else into the overflow bag. Returns null if both are full or the item doesn't exist.</summary>
    Item? AddItem(uint id, uint count, out uint placed, uint expiryTime = 0, bool bought = false)
    {
        var item = _itemPackage.CreateNewItem(id, count, out placed, expiryTime: expiryTime) ?? _tempPackage.CreateNewItem(id, count, out placed, expiryTime: expiryTime);
        if (item?._itemData!.isEquipment() == true)
        {
            item.GenerateRandomAttr(Item.MaxProperties, this);
            if (item.GetItemColorLev() == Item.MaxProperties)
                Count(Treasure.GoldGear, placed, bought);
        }
        AddGameItemRecord(id, placed, bought);
        if (item is null)
            return null;
        item.IsNew |= item._uOverlayCnt == placed; // a stack that has only grown isn't new
        Did(Deed.GotItem, what: id);
        return item;
    }

    void UpdateCooldowns(float dt)
    {
        for (int group = 0; group < CommonDefine._CoolTimeGroupMax; group++)
            _arrItemCoolTimeGroup[group] = _arrItemCoolTimeGroup[group] > dt ? _arrItemCoolTimeGroup[group] - dt : 0;
    }

    void SwapGear(ItemPackage bag, int bagSlot, int gearSlot)
    {
        if (bag.GetItemByIdx(bagSlot) is not { } item || _equipPackage.GetItemByIdx(gearSlot) is not { } worn)
            return;
        if (!item.IsEmpty && (item._itemData?.isEquipment() != true || item._itemData._subType != gearSlot))
            return;
        _changeSnapshot = true;
        bag.SetItem(bagSlot, worn);
        _equipPackage.SetItem(gearSlot, item);
        item.IsNew = false;
        ShowEquip(gearSlot);
        ShowStrengthenEffect();
        CalaculatePlayerAttr();
        if (item._itemData?._idSuit is > 0 and var suit)
            Did(Deed.WoreSuit, GetSuitCount(suit), suit);
    }
}
