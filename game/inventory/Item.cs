namespace Gloamhold;

/// <summary>A thing in a place of a package: a stack, or one piece of gear with all that makes it different. An empty place holds an empty one.</summary>
public sealed partial class Item
{
    public const int Sockets = CommonDefine._itemGemSlotAmount, Properties = CommonDefine._itemRandomPropertyAmount;

    RandomData._UINT _overlay, _unlocked;

    public readonly ArrayTemplate_UINT _arrGem = new(Sockets);

    /// <summary>The rolled properties. A property is a value or a percent bonus; one with neither is none.</summary>
    public readonly uint[] _arrRandomType = new uint[Properties], _arrRandomFlashTimes = new uint[Properties];
    public readonly ArrayTemplate_FLOAT _arrRandomVal = new(Properties), _arrRandomPercent = new(Properties);

    /// <summary>What it gives its wearer, also without its jewels.</summary>
    public readonly RoleAttr _itemAttr = new(), _itemAttrNoGem = new();

    public uint _idData { get; private set; }

    public ItemData? _itemData { get; private set; }

    /// <summary>How many lie here.</summary>
    public uint _uOverlayCnt
    {
        get => _overlay.data;
        set => _overlay.data = value;
    }

    public uint _uGemSlotCnt { get; set; }

    public uint _uRightId { get; private set; }

    /// <summary>When it is gone, in seconds of the server's time; 0 for never.</summary>
    public uint _uDisappearTime { get; set; }

    /// <summary>The number by which presets know this very piece.</summary>
    public uint _uInstanceID { get; set; }

    /// <summary>The player's own lock: it is not sold by accident.</summary>
    public int _nEquitLock { get; set; }

    public bool _bSelect { get; set; }

    /// <summary>He has found it since he last looked into his bag or storage.</summary>
    public bool IsNew { get; set; }

    /// <summary>It stands for gear that nobody has yet: its properties are drawn when he gets it.</summary>
    public bool IsPromise { get; private set; }

    /// <summary>How many properties a promise has at least.</summary>
    public uint Promised { get; private init; }

    public bool IsEmpty => _idData == 0;

    /// <param name="perishes">One that is gone then; 0 for any.</param>
    public bool Is(uint id, uint perishes) => _idData == id && (perishes == 0 || _uDisappearTime == perishes);

    /// <summary>So many of a thing that is nobody's yet.</summary>
    /// <param name="promised">How many properties gear will have at least.</param>
    public static Item Of(uint id, long count = 1, uint promised = 0)
    {
        var item = new Item { Promised = promised };
        item.Create(id, null);
        item._uOverlayCnt = Player.IsNamed(id) ? 1 : (uint)Math.Clamp(count, 1, uint.MaxValue);
        item.IsPromise = item._itemData?.isEquipment() == true;
        return item;
    }

    /// <summary>The same as it lies for sale: what gear can do is settled, though nobody knows it yet.</summary>
    public static Item ForSale(uint id, long count = 1)
    {
        var item = Of(id, count);
        if (item._itemData?.isEquipment() == true)
            item.GenerateRandomAttr(Properties, null);
        return item;
    }

    /// <summary>A jewel could be set without taking another one out.</summary>
    public bool HasEmptySocket => _arrGem.Take((int)_uGemSlotCnt).Contains(0u);

    /// <summary>0 white to 6 gold: for gear the number of its properties.</summary>
    public uint GetItemColorLev()
    {
        if (_itemData is not { } data)
            return 0;
        if (!data.isEquipment())
            return data._uNoEquipColorLev;
        if (IsPromise)
            return Promised;
        uint used = 0;
        for (int i = 0; i < Properties; i++)
            used += IsUsed(i) ? 1u : 0;
        return used;
    }

    public void Clear()
    {
        (_idData, _itemData, _uOverlayCnt, _uGemSlotCnt, _bSelect, IsNew) = (0, null, 0, 0, false, false);
        (_uDisappearTime, _nEquitLock, _uRightId, _uInstanceID, _unlocked.data) = (0, 0, 0, 0, 0);
        for (int i = 0; i < Sockets; i++)
            _arrGem[i] = 0;
        for (int i = 0; i < Properties; i++)
            (_arrRandomType[i], _arrRandomFlashTimes[i], _arrRandomVal[i], _arrRandomPercent[i]) = (0, 0, 0, 0);
        _itemAttr.Clear();
        _itemAttrNoGem.Clear();
    }

    /// <summary>Becomes one of this kind. With an owner the time of a thing that perishes begins to run.</summary>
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

    /// <summary>One of the same, with all that makes it different.</summary>
    public Item Clone(IPlayer? player)
    {
        var copy = new Item();
        copy.Create(_idData, player);
        (copy._uGemSlotCnt, copy._uRightId, copy._unlocked) = (_uGemSlotCnt, _uRightId, _unlocked);
        copy._uDisappearTime = copy._uDisappearTime == 0 ? _uDisappearTime : copy._uDisappearTime;
        for (int i = 0; i < Sockets; i++)
            copy._arrGem[i] = _arrGem[i];
        for (int i = 0; i < Properties; i++)
            (copy._arrRandomType[i], copy._arrRandomFlashTimes[i], copy._arrRandomVal[i], copy._arrRandomPercent[i]) =
                (_arrRandomType[i], _arrRandomFlashTimes[i], _arrRandomVal[i], _arrRandomPercent[i]);
        copy.ReCalaculateAttr(player);
        return copy;
    }

    /// <summary>A copy with these jewels in it, only to be looked at.</summary>
    public Item With(IReadOnlyList<uint> jewels, IPlayer owner)
    {
        var copy = Clone(owner);
        for (int i = 0; i < Sockets; i++)
            copy._arrGem[i] = jewels[i];
        copy.ReCalaculateAttr(owner);
        return copy;
    }

    public bool IsSame(Item other)
    {
        bool same = _itemData is not null && other._itemData is not null && _idData == other._idData && _uOverlayCnt == other._uOverlayCnt
            && _uGemSlotCnt == other._uGemSlotCnt && _uRightId == other._uRightId && _unlocked.data == other._unlocked.data
            && _uDisappearTime == other._uDisappearTime && _uInstanceID == other._uInstanceID;
        for (int i = 0; same && i < Sockets; i++)
            same = _arrGem[i] == other._arrGem[i];
        for (int i = 0; same && i < Properties; i++)
            same = _arrRandomType[i] == other._arrRandomType[i] && _arrRandomFlashTimes[i] == other._arrRandomFlashTimes[i]
                && Near(_arrRandomVal[i], other._arrRandomVal[i]) && Near(_arrRandomPercent[i], other._arrRandomPercent[i]);
        return same;
    }

    /// <summary>Works out anew what it gives.</summary>
    public void ReCalaculateAttr(IPlayer? player)
    {
        _itemAttr.Clear();
        if (_itemData is { } data && data.isEquipment())
        {
            _itemAttr.Equip(data._attrBase);
            if (GetEquipmentStrengthen(player) is not 0 and var level)
                DataManager.Instance().GetStrengthenData(data._subType, level)?.AddTo(_itemAttr);
            var (type, value) = Charm(player);
            _itemAttr._arrAttrVal[type] += value;
            for (int i = 0; i < Properties; i++)
            {
                _itemAttr._arrAttrVal[_arrRandomType[i]] += _arrRandomVal[i];
                _itemAttr._arrAttrPercent[_arrRandomType[i]] += _arrRandomPercent[i];
            }
        }
        _itemAttrNoGem.Clear();
        _itemAttrNoGem.Equip(_itemAttr);
        for (int i = 0; _itemData?.isEquipment() == true && i < Sockets; i++)
            if (_arrGem[i] != 0 && DataManager.Instance().GetItemData(_arrGem[i]) is { } gem)
                _itemAttr.Equip(gem._attrBase);
    }

    /// <summary>The step of its place, as far as this piece can make use of it.</summary>
    public uint GetEquipmentStrengthen(IPlayer? owner) =>
        owner is not null && _itemData is { } data && data.isEquipment() ? Math.Min(owner.GetEquipmentStrengthen(data._subType), data._strengthenMax) : 0;

    /// <summary>What the charm on its place adds to it.</summary>
    public (uint Type, float Value) Charm(IPlayer? owner) =>
        owner is not null && _itemData is { } data && data.isEquipment() && owner.GetEquimentDemon(data._subType, out uint level, out uint path)
        && DataManager.Instance().GetDemonData(data._subType, level) is { } step ? path switch
        {
            0 => (step._AttrType1, step._AttrAddon1.data),
            1 => (step._AttrType2, step._AttrAddon2.data),
            _ => (0, 0),
        } : (0, 0);

    /// <summary>The units that can be used.</summary>
    public uint GetOverlayCnt() => Math.Max(1, _uOverlayCnt);

    public bool HaveGem() => _arrGem.Any(static jewel => jewel != 0);

    /// <summary>Takes a jewel out of its socket, if there is room for it.</summary>
    /// <param name="tryTemp">The bag for what found no room will do.</param>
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

    bool IsUsed(int property) => _arrRandomVal[property] != 0 || _arrRandomPercent[property] != 0;

    static bool Near(float a, float b) => Math.Abs(a - b) < .00005f;
}
