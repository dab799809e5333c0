namespace Gloamhold;

// His bag and his storage, which lie in one row, and the bag for what found no room in them.
public sealed partial class Player
{
    [Saved("normalitems")] readonly ItemPackage _itemPackage;
    [Saved("tempitems")] readonly ItemPackage _tempPackage;

    /// <summary>Seconds until he can use the next thing of a group.</summary>
    [Saved("itemcool")] readonly ArrayTemplate_FLOAT _arrItemCoolTimeGroup = new(CommonDefine._CoolTimeGroupMax);

    /// <summary>How much of the bag and of the storage he can use.</summary>
    [Saved(Needed = true)] public RandomData._UINT _uPackageCnt, _uStoreCnt;

    /// <summary>All artifacts that he owns, by the numbers of their own.</summary>
    [Saved("artifacts")] public readonly Dictionary<uint, Artifact> _dicArtifacts = [];

    /// <summary>The number of the next artifact.</summary>
    [Saved("artifactIDParam")] public RandomData._UINT _uArtifactInsIDParam = 1u.Guarded();

    public ItemPackage GetItemPackage() => _itemPackage;

    public ItemPackage GetTempPackage() => _tempPackage;

    public float GetItemCoolTime(uint idGroup) => idGroup < CommonDefine._CoolTimeGroupMax ? _arrItemCoolTimeGroup[idGroup] : 0;

    /// <summary>Seconds until he can use such a thing. Potions are ready soon outside of a fight: what the last one has left of their rest is cut short.</summary>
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

    /// <summary>New things go into the bag in the dungeon, and into the storage at home.</summary>
    public void ResetPackageOpenFlag(bool bInGame)
    {
        var config = DataManager.Instance().GetGameConfig();
        _uPackageCnt.data = Math.Clamp(_uPackageCnt.data, (uint)config._packageStartSize, CommonDefine._packageSize);
        _uStoreCnt.data = Math.Clamp(_uStoreCnt.data, (uint)config._storeStartSize, CommonDefine._storeSize);
        for (int place = 0; place < _uPackageCnt.data; place++)
            _itemPackage.SetOpen(place, bInGame);
        for (int place = 0; place < _uStoreCnt.data; place++)
            _itemPackage.SetOpen(CommonDefine._packageSize + place, !bInGame);
    }

    /// <summary>Makes the bag or the storage larger, as far as that goes.</summary>
    public void ExtendItempackage(bool bItempackage, uint amount)
    {
        if (bItempackage)
            _uPackageCnt.data += amount;
        else
            _uStoreCnt.data += amount;
        ResetPackageOpenFlag(GameApplication.Instance.IsInGame);
        Did(bItempackage ? Deed.ExtendedBag : Deed.ExtendedStorage);
    }

    /// <summary>Lets two places change their things. Gear that is put on must fit there.</summary>
    /// <param name="bSrcEquipmentPackage">The first place is on his body, not in his bag.</param>
    /// <param name="bTagEquipmentPackage">The same for the second one.</param>
    public void SpawnItem(bool bSrcEquipmentPackage, int idxSrc, bool bTagEquipmentPackage, int idxTarget)
    {
        if (!bSrcEquipmentPackage && !bTagEquipmentPackage)
            _itemPackage.Spawn(idxSrc, idxTarget);
        else if (!bTagEquipmentPackage)
            Dress(_itemPackage, idxTarget, idxSrc);
        else if (!bSrcEquipmentPackage && _itemPackage.GetItemByIdx(idxSrc) is { IsEmpty: false })
            Dress(_itemPackage, idxSrc, idxTarget);
    }

    /// <summary>At home, puts away what found no room before, and then what he need not carry about. What a sweep has brought waits in his bag until he has seen it.</summary>
    public void CleanupToStorepackage()
    {
        for (int place = 0; place < _tempPackage.Items.Count; place++)
            if (!_tempPackage.Items[place].IsEmpty && !_itemPackage.TakeOver(_tempPackage, place, CommonDefine._packageSize, CommonDefine._storeSize))
                return;
        if (!Sweep.IsOut)
            _itemPackage.CleanupToStorepackage();
    }

    public override void MountArtifact(Artifact? art)
    {
        _changeSnapshot = true;
        base.MountArtifact(art);
        if (art is not null)
            _dicArtifacts[art._insID] = art;
    }

    /// <summary>Gives him a new artifact of a kind and colour. Null if there is none of it.</summary>
    public Artifact? OnGetArtifact(uint id, uint order)
    {
        if (Artifact.Create(id, order, _uArtifactInsIDParam.data) is not { } artifact)
            return null;
        _uArtifactInsIDParam.data++;
        _dicArtifacts[artifact._insID] = artifact;
        return artifact;
    }

    /// <summary>Puts something new into the bag, or into the one for what finds no room there. Null if both are full, or there is no such thing.</summary>
    Item? PutIn(uint id, uint count, out uint placed, uint perishes = 0, bool bought = false)
    {
        var item = _itemPackage.CreateNewItem(id, count, out placed, perishes: perishes) ?? _tempPackage.CreateNewItem(id, count, out placed, perishes: perishes);
        if (item?._itemData!.isEquipment() == true)
        {
            item.GenerateRandomAttr(Item.Properties, this);
            if (item.GetItemColorLev() == Item.Properties)
                Count(Treasure.GoldGear, placed, bought);
        }
        AddGameItemRecord(id, placed, bought);
        if (item is null)
            return null;
        item.IsNew |= item._uOverlayCnt == placed; // not what he has had some of
        Did(Deed.Got, what: id);
        return item;
    }

    void CoolDown(float dt)
    {
        for (int group = 0; group < CommonDefine._CoolTimeGroupMax; group++)
            _arrItemCoolTimeGroup[group] = _arrItemCoolTimeGroup[group] > dt ? _arrItemCoolTimeGroup[group] - dt : 0;
    }

    void Dress(ItemPackage bag, int place, int slot)
    {
        if (bag.GetItemByIdx(place) is not { } item || _equipPackage.GetItemByIdx(slot) is not { } worn)
            return;
        if (!item.IsEmpty && (item._itemData?.isEquipment() != true || item._itemData._subType != slot))
            return;
        _changeSnapshot = true;
        bag.SetItem(place, worn);
        _equipPackage.SetItem(slot, item);
        item.IsNew = false;
        ShowEquip(slot);
        ShowStrengthenEffect();
        CalaculatePlayerAttr();
        if (item._itemData?._idSuit is > 0 and var suit)
            Did(Deed.WoreSuit, GetSuitCount(suit), suit);
    }
}
