namespace Gloamhold;

/// <summary>An item in a slot of a package: a stack, or a piece of gear with its own properties and jewels. An empty slot holds an empty item.</summary>
public sealed partial class Item
{
    public const int MaxSockets = CommonDefine._itemGemSlotAmount, MaxProperties = CommonDefine._itemRandomPropertyAmount;

    RandomData._UINT _count, _unlockedProperties;

    public readonly ArrayTemplate_UINT _arrGem = new(MaxSockets);

    /// <summary>The random properties of gear: their attributes, and how often each was recast. Each has a value or a percentage; if both are 0, there is none.</summary>
    public readonly uint[] _arrRandomType = new uint[MaxProperties], _arrRandomFlashTimes = new uint[MaxProperties];
    public readonly ArrayTemplate_FLOAT _arrRandomVal = new(MaxProperties), _arrRandomPercent = new(MaxProperties);

    /// <summary>The attributes that the item gives, with and without its jewels.</summary>
    public readonly RoleAttr _itemAttr = new(), _itemAttrNoGem = new();

    public uint _idData { get; private set; }

    public ItemData? _itemData { get; private set; }

    /// <summary>The number of items in the stack.</summary>
    public uint _uOverlayCnt
    {
        get => _count.data;
        set => _count.data = value;
    }

    public uint _uGemSlotCnt { get; set; }

    public uint _uRightId { get; private set; }

    /// <summary>The server time at which the item expires, in seconds; 0 for never.</summary>
    public uint _uDisappearTime { get; set; }

    /// <summary>The id by which builds and recasts find this piece of gear; 0 if it has none yet.</summary>
    public uint _uInstanceID { get; set; }

    /// <summary>1 if the player has locked the item, so that it can't be sold; otherwise 0.</summary>
    public int _nEquitLock { get; set; }

    public bool _bSelect { get; set; }

    /// <summary>True if the hero has got the item since the player last looked into the bag or the storage.</summary>
    public bool IsNew { get; set; }

    /// <summary>True if this is only a preview of gear. Its properties are drawn when the hero gets it.</summary>
    public bool IsPreview { get; private set; }

    /// <summary>The least number of properties that the gear will have, if this is a preview.</summary>
    public uint LeastProperties { get; private init; }

    public bool IsEmpty => _idData == 0;

    /// <param name="expiryTime">The expiry time of the item; 0 for any.</param>
    public bool HasIdAndExpiry(uint id, uint expiryTime) => _idData == id && (expiryTime == 0 || _uDisappearTime == expiryTime);

    /// <summary>Returns a preview of an item or a currency that the hero doesn't have yet.</summary>
    /// <param name="leastProperties">The least number of properties that gear will have.</param>
    public static Item CreatePreview(uint id, long count = 1, uint leastProperties = 0)
    {
        var item = new Item { LeastProperties = leastProperties };
        item.Create(id, null);
        item._uOverlayCnt = Player.IsCountAnId(id) ? 1 : (uint)Math.Clamp(count, 1, uint.MaxValue);
        item.IsPreview = item._itemData?.isEquipment() == true;
        return item;
    }

    /// <summary>Returns an item for sale. Unlike in a preview, the properties of gear are already drawn, but the player doesn't see them.</summary>
    public static Item CreateForSale(uint id, long count = 1)
    {
        var item = CreatePreview(id, count);
        if (item._itemData?.isEquipment() == true)
            item.GenerateRandomAttr(MaxProperties, null);
        return item;
    }

    /// <summary>True if a jewel can be set without taking another one out.</summary>
    public bool HasEmptySocket => _arrGem.Take((int)_uGemSlotCnt).Contains(0u);

    /// <summary>Returns the colour level, from 0 for white to 6 for gold. For gear it is the number of properties.</summary>
    public uint GetItemColorLev()
    {
        if (_itemData is not { } data)
            return 0;
        if (!data.isEquipment())
            return data._uNoEquipColorLev;
        if (IsPreview)
            return LeastProperties;
        uint used = 0;
        for (int i = 0; i < MaxProperties; i++)
            used += HasProperty(i) ? 1u : 0;
        return used;
    }

    public void Clear()
    {
        (_idData, _itemData, _uOverlayCnt, _uGemSlotCnt, _bSelect, IsNew) = (0, null, 0, 0, false, false);
        (_uDisappearTime, _nEquitLock, _uRightId, _uInstanceID, _unlockedProperties.data) = (0, 0, 0, 0, 0);
        for (int i = 0; i < MaxSockets; i++)
            _arrGem[i] = 0;
        for (int i = 0; i < MaxProperties; i++)
            (_arrRandomType[i], _arrRandomFlashTimes[i], _arrRandomVal[i], _arrRandomPercent[i]) = (0, 0, 0, 0);
        _itemAttr.Clear();
        _itemAttrNoGem.Clear();
    }

    /// <summary>Turns this into a new item of a kind. If it has an owner, its lifetime begins now.</summary>
    public void Create(uint idItem, IPlayer? player)
    {
        (_idData, _itemData, _uOverlayCnt) = (idItem, DataManager.Instance().GetItemData(idItem), 1);
        if (_itemData is not { } data)
            return;
        ReCalaculateAttr(player);
        if (player is not null && data._uExistTimeSec != 0)
            _uDisappearTime = GameApplication.Instance.GetServerTime() + data._uExistTimeSec;
        var chance = GameApplication.Instance.Chance;
        if (data.isEquipment() && data._strRight.Length > 0 && chance.Between(0, 1) < data._rightRate)
            _uRightId = data._strRight[chance.Whole(0, data._strRight.Length)];
    }

    /// <summary>Returns a single item with the same properties and jewels.</summary>
    public Item Clone(IPlayer? player)
    {
        var copy = new Item();
        copy.Create(_idData, player);
        (copy._uGemSlotCnt, copy._uRightId, copy._unlockedProperties) = (_uGemSlotCnt, _uRightId, _unlockedProperties);
        copy._uDisappearTime = copy._uDisappearTime == 0 ? _uDisappearTime : copy._uDisappearTime;
        for (int i = 0; i < MaxSockets; i++)
            copy._arrGem[i] = _arrGem[i];
        for (int i = 0; i < MaxProperties; i++)
            (copy._arrRandomType[i], copy._arrRandomFlashTimes[i], copy._arrRandomVal[i], copy._arrRandomPercent[i]) =
                (_arrRandomType[i], _arrRandomFlashTimes[i], _arrRandomVal[i], _arrRandomPercent[i]);
        copy.ReCalaculateAttr(player);
        return copy;
    }

    /// <summary>Returns a copy with other jewels, for a preview.</summary>
    public Item WithJewels(IReadOnlyList<uint> jewels, IPlayer owner)
    {
        var copy = Clone(owner);
        for (int i = 0; i < MaxSockets; i++)
            copy._arrGem[i] = jewels[i];
        copy.ReCalaculateAttr(owner);
        return copy;
    }

    public bool IsSame(Item other)
    {
        bool same = _itemData is not null && other._itemData is not null && _idData == other._idData && _uOverlayCnt == other._uOverlayCnt
            && _uGemSlotCnt == other._uGemSlotCnt && _uRightId == other._uRightId && _unlockedProperties.data == other._unlockedProperties.data
            && _uDisappearTime == other._uDisappearTime && _uInstanceID == other._uInstanceID;
        for (int i = 0; same && i < MaxSockets; i++)
            same = _arrGem[i] == other._arrGem[i];
        for (int i = 0; same && i < MaxProperties; i++)
            same = _arrRandomType[i] == other._arrRandomType[i] && _arrRandomFlashTimes[i] == other._arrRandomFlashTimes[i]
                && AreClose(_arrRandomVal[i], other._arrRandomVal[i]) && AreClose(_arrRandomPercent[i], other._arrRandomPercent[i]);
        return same;
    }

    public void ReCalaculateAttr(IPlayer? player)
    {
        _itemAttr.Clear();
        if (_itemData is { } data && data.isEquipment())
        {
            _itemAttr.Equip(data._attrBase);
            if (GetEquipmentStrengthen(player) is not 0 and var level)
                DataManager.Instance().GetStrengthenData(data._subType, level)?.AddTo(_itemAttr);
            var (type, value) = GetEnchantmentGain(player);
            _itemAttr._arrAttrVal[type] += value;
            for (int i = 0; i < MaxProperties; i++)
            {
                _itemAttr._arrAttrVal[_arrRandomType[i]] += _arrRandomVal[i];
                _itemAttr._arrAttrPercent[_arrRandomType[i]] += _arrRandomPercent[i];
            }
        }
        _itemAttrNoGem.Clear();
        _itemAttrNoGem.Equip(_itemAttr);
        for (int i = 0; _itemData?.isEquipment() == true && i < MaxSockets; i++)
            if (_arrGem[i] != 0 && DataManager.Instance().GetItemData(_arrGem[i]) is { } gem)
                _itemAttr.Equip(gem._attrBase);
    }

    /// <summary>Returns the strengthening step of the item's gear slot, or the highest one that this gear can use.</summary>
    public uint GetEquipmentStrengthen(IPlayer? owner) =>
        owner is not null && _itemData is { } data && data.isEquipment() ? Math.Min(owner.GetEquipmentStrengthen(data._subType), data._strengthenMax) : 0;

    /// <summary>Returns the attribute that the enchantment of the gear slot adds.</summary>
    public (uint Type, float Value) GetEnchantmentGain(IPlayer? owner) =>
        owner is not null && _itemData is { } data && data.isEquipment() && owner.GetEquimentDemon(data._subType, out uint level, out uint path)
        && DataManager.Instance().GetDemonData(data._subType, level) is { } step ? path switch
        {
            0 => (step._AttrType1, step._AttrAddon1.data),
            1 => (step._AttrType2, step._AttrAddon2.data),
            _ => (0, 0),
        } : (0, 0);

    /// <summary>Returns the number of items in the stack, at least 1.</summary>
    public uint GetOverlayCnt() => Math.Max(1, _uOverlayCnt);

    public bool HaveGem() => _arrGem.Any(static jewel => jewel != 0);

    /// <summary>Takes a jewel out of its socket. Returns false if there is none, or no room for it.</summary>
    /// <param name="tryTemp">True if the jewel may go into the overflow bag.</param>
    public bool UnmountGem(Player player, int idx, bool tryTemp)
    {
        if (_arrGem[idx] is not (> 0 and var gem))
            return false;
        if ((player.GetItemPackage().CreateNewItem(gem, 1, out _) ?? (tryTemp ? player.GetTempPackage().CreateNewItem(gem, 1, out _) : null)) is null)
        {
            uiManager.Instance.HintText("1064", bad: true);
            return false;
        }
        _arrGem[idx] = 0;
        ReCalaculateAttr(player);
        return true;
    }

    bool HasProperty(int property) => _arrRandomVal[property] != 0 || _arrRandomPercent[property] != 0;

    static bool AreClose(float a, float b) => Math.Abs(a - b) < .00005f;
}
