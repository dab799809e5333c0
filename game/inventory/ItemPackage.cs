using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A row of slots for items: the gear that a hero wears, his bag with the storage behind it, or the overflow bag.</summary>
public sealed partial class ItemPackage(IPlayer owner, int size) : ISavedPart<JsonArray>
{
    readonly Item[] _arrItem = [.. Enumerable.Range(0, size).Select(static _ => new Item())];
    readonly bool[] _arrOpen = new bool[size];
    readonly UnknownEntries _unknownItems = new();

    public IReadOnlyList<Item> Items => _arrItem;

    /// <summary>Returns the item in a slot, which can be an empty one; null beyond the last slot.</summary>
    public Item? GetItemByIdx(int idx) => (uint)idx < (uint)_arrItem.Length ? _arrItem[idx] : null;

    /// <summary>Returns the slot of an item; -1 if it isn't in this package.</summary>
    public int SlotOf(Item? item) => Array.IndexOf(_arrItem, item);

    public void RemoveItemBySlot(uint idx) => GetItemByIdx((int)idx)?.Clear();

    public void SetItem(int idx, Item item)
    {
        if ((uint)idx < (uint)_arrItem.Length)
            _arrItem[idx] = item;
    }

    public bool IsOpen(int idx) => (uint)idx < (uint)_arrOpen.Length && _arrOpen[idx];

    /// <summary>Opens or closes a slot for new items. In the dungeon the bag is open, at home the storage.</summary>
    public void SetOpen(int idx, bool bOpen) => _arrOpen[idx] = bOpen;

    public int GetEmptySlotIdx()
    {
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i].IsEmpty)
                return i;
        return -1;
    }

    public uint GetEmptySlotAmount() => (uint)_arrItem.Where((item, i) => _arrOpen[i] && item.IsEmpty).Count();

    /// <summary>True if one of the stacks can take this many more of an item.</summary>
    public bool HasStackFor(uint idItem, int count) => _arrItem.Where((item, i) => _arrOpen[i] && item._idData == idItem && CanStack(item, count)).Any();

    /// <summary>True if at least one of these items has room, in a free slot or on a stack.</summary>
    public bool HasRoomForAny(Dictionary<uint, uint> things)
    {
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i] is var item && (item.IsEmpty || things.ContainsKey(item._idData) && CanStack(item, 1)))
                return true;
        return false;
    }

    public int FindSameItemSlot(Item sameItem)
    {
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i].IsSame(sameItem))
                return i;
        return -1;
    }

    /// <summary>Returns how many of an item the package holds.</summary>
    public uint GetItemOverlayAmount(uint idItem, bool onlyOpen)
    {
        uint amount = 0;
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrItem[i]._idData == idItem && (_arrOpen[i] || !onlyOpen))
                amount += _arrItem[i].GetOverlayCnt();
        return amount;
    }

    /// <summary>Adds items to a stack or a free slot, at most one full stack. Returns that stack; null if there is no room or no such item.</summary>
    /// <param name="realCount">The number of items added. Call the method again for the rest.</param>
    /// <param name="idxFixSlot">The slot for a new stack; -1 for the first free one.</param>
    /// <param name="expiryTime">The server time at which the items expire; 0 for the lifetime of their kind. Items only stack if they expire together.</param>
    public Item? CreateNewItem(uint idItem, uint tryCount, out uint realCount, int idxFixSlot = -1, uint expiryTime = 0)
    {
        realCount = 0;
        if (tryCount == 0 || DataManager.Instance().GetItemData(idItem) is not { } data)
            return null;
        for (int i = 0; data._uOverlayCnt > 1 && i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i] is var stack && stack._uDisappearTime == expiryTime && stack._idData == idItem && stack._uOverlayCnt < data._uOverlayCnt)
            {
                realCount = Math.Min(data._uOverlayCnt - stack._uOverlayCnt, tryCount);
                stack._uOverlayCnt += realCount;
                return stack;
            }
        int place = idxFixSlot >= 0 ? idxFixSlot : GetEmptySlotIdx();
        if (GetItemByIdx(place) is not { } item)
            return null;
        item.Clear();
        item.Create(idItem, owner);
        if (expiryTime != 0)
            item._uDisappearTime = expiryTime;
        item._uOverlayCnt = realCount = Math.Min(tryCount, Math.Max(1, data._uOverlayCnt));
        return item;
    }

    /// <summary>Removes items, first from open slots, and the last ones first. Returns false if there were too few; then all of them are gone.</summary>
    /// <param name="disappearTime">The expiry time of the items; 0 for any.</param>
    public bool DelItem(uint idItem, int amount, uint disappearTime = 0)
    {
        foreach (bool open in new[] { true, false })
            for (int i = _arrItem.Length - 1; i >= 0 && amount > 0; i--)
                if (_arrOpen[i] == open && _arrItem[i] is var item && item.HasIdAndExpiry(idItem, disappearTime))
                {
                    int taken = (int)Math.Min(amount, item._uOverlayCnt);
                    amount -= taken;
                    item._uOverlayCnt -= (uint)taken;
                    if (item._uOverlayCnt == 0)
                        item.Clear();
                }
        return amount <= 0;
    }

    /// <summary>Removes items if there are enough. Otherwise returns false and removes none.</summary>
    public bool TakeIfEnough(uint idItem, long amount) => GetItemOverlayAmount(idItem, onlyOpen: false) >= amount && DelItem(idItem, (int)amount);

    /// <summary>Swaps the items of two slots.</summary>
    public void Spawn(int idxSrc, int idxTag)
    {
        if (GetItemByIdx(idxSrc) is { } a && GetItemByIdx(idxTag) is { } b)
            (_arrItem[idxSrc], _arrItem[idxTag]) = (b, a);
    }

    /// <summary>Removes expired items.</summary>
    public void ClearnTimeOverItem()
    {
        foreach (var item in _arrItem)
            if (item._uDisappearTime != 0 && item._uDisappearTime <= GameApplication.Instance.GetServerTime())
                item.Clear();
    }

    public void UpdateEquipmentAttr()
    {
        foreach (var item in _arrItem)
            item.ReCalaculateAttr(owner);
    }

    public JsonArray PackJsonData() => _unknownItems.AppendTo(_arrItem.Index().Where(static place => place.Item._itemData is not null).Select(static place => place.Item.Pack(place.Index)));

    /// <summary>Loads the items. Those that are unknown or whose slot is missing or taken are kept apart and saved again, so they can return later.</summary>
    public void UnpackFromJsonData(JsonNode data)
    {
        var filled = new HashSet<Item>();
        foreach (var saved in data as JsonArray ?? [])
            if (saved is JsonArray { Count: > 0 } list && !(GetItemByIdx(list[0].As(-1)) is { } item && Fill(item, list)))
                _unknownItems.Add(list);

        bool Fill(Item item, JsonArray list)
        {
            if (filled.Contains(item))
                return false;
            item.Clear();
            item.UnpackFromJsonData(list, owner);
            return !item.IsEmpty && filled.Add(item);
        }
    }

    /// <summary>True if a stack can take this many more items.</summary>
    static bool CanStack(Item pile, long more) => pile._uDisappearTime == 0 && pile._uOverlayCnt + more <= pile._itemData?._uOverlayCnt;
}
