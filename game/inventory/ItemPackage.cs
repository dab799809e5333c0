using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A row of places for things: what a hero wears, his bag with the storage behind it, and the bag for what found no room.</summary>
public sealed partial class ItemPackage(IPlayer owner, int size) : ISavedPart<JsonArray>
{
    readonly Item[] _arrItem = [.. Enumerable.Range(0, size).Select(static _ => new Item())];
    readonly bool[] _arrOpen = new bool[size];
    readonly Strays _strays = new();

    public IReadOnlyList<Item> Items => _arrItem;

    /// <summary>The thing in a place, an empty one if nothing lies there; null beyond the end.</summary>
    public Item? GetItemByIdx(int idx) => (uint)idx < (uint)_arrItem.Length ? _arrItem[idx] : null;

    /// <summary>Where this very thing lies, or -1.</summary>
    public int PlaceOf(Item? item) => Array.IndexOf(_arrItem, item);

    public void RemoveItemBySlot(uint idx) => GetItemByIdx((int)idx)?.Clear();

    public void SetItem(int idx, Item item)
    {
        if ((uint)idx < (uint)_arrItem.Length)
            _arrItem[idx] = item;
    }

    public bool IsOpen(int idx) => (uint)idx < (uint)_arrOpen.Length && _arrOpen[idx];

    /// <summary>New things only go to open places: the bag in the dungeon, the storage at home.</summary>
    public void SetOpen(int idx, bool bOpen) => _arrOpen[idx] = bOpen;

    public int GetEmptySlotIdx()
    {
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i].IsEmpty)
                return i;
        return -1;
    }

    public uint GetEmptySlotAmount() => (uint)_arrItem.Where((item, i) => _arrOpen[i] && item.IsEmpty).Count();

    /// <summary>So many more of a thing can join those that lie there.</summary>
    public bool HasPileFor(uint idItem, int count) => _arrItem.Where((item, i) => _arrOpen[i] && item._idData == idItem && Takes(item, count)).Any();

    /// <summary>One more of some of these things finds room here: a free place, or a pile of its kind.</summary>
    public bool HasRoomForAny(Dictionary<uint, uint> things)
    {
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i] is var item && (item.IsEmpty || things.ContainsKey(item._idData) && Takes(item, 1)))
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

    /// <summary>How many of a thing can be used.</summary>
    public uint GetItemOverlayAmount(uint idItem, bool onlyOpen)
    {
        uint amount = 0;
        for (int i = 0; i < _arrItem.Length; i++)
            if (_arrItem[i]._idData == idItem && (_arrOpen[i] || !onlyOpen))
                amount += _arrItem[i].GetOverlayCnt();
        return amount;
    }

    /// <summary>Adds a thing, at most one stack of it, and gives where it lies now; null if there is no room or no such thing.</summary>
    /// <param name="realCount">How many found room: call again for the rest.</param>
    /// <param name="idxFixSlot">A place that it must go to; -1 for the first free one.</param>
    /// <param name="perishes">When it is gone; 0 for as long as its kind lasts. Only what perishes together stacks.</param>
    public Item? CreateNewItem(uint idItem, uint tryCount, out uint realCount, int idxFixSlot = -1, uint perishes = 0)
    {
        realCount = 0;
        if (tryCount == 0 || DataManager.Instance().GetItemData(idItem) is not { } data)
            return null;
        for (int i = 0; data._uOverlayCnt > 1 && i < _arrItem.Length; i++)
            if (_arrOpen[i] && _arrItem[i] is var stack && stack._uDisappearTime == perishes && stack._idData == idItem && stack._uOverlayCnt < data._uOverlayCnt)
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
        if (perishes != 0)
            item._uDisappearTime = perishes;
        item._uOverlayCnt = realCount = Math.Min(tryCount, Math.Max(1, data._uOverlayCnt));
        return item;
    }

    /// <summary>Takes so many of a thing away, open places first and the last ones before the others. False if there were fewer: then all are gone.</summary>
    /// <param name="disappearTime">Only those that perish then; 0 for all.</param>
    public bool DelItem(uint idItem, int amount, uint disappearTime = 0)
    {
        foreach (bool open in new[] { true, false })
            for (int i = _arrItem.Length - 1; i >= 0 && amount > 0; i--)
                if (_arrOpen[i] == open && _arrItem[i] is var item && item.Is(idItem, disappearTime))
                {
                    int taken = (int)Math.Min(amount, item._uOverlayCnt);
                    amount -= taken;
                    item._uOverlayCnt -= (uint)taken;
                    if (item._uOverlayCnt == 0)
                        item.Clear();
                }
        return amount <= 0;
    }

    /// <summary>Takes so many of a thing, if there are as many. Otherwise all stay.</summary>
    public bool Take(uint idItem, long amount) => GetItemOverlayAmount(idItem, false) >= amount && DelItem(idItem, (int)amount);

    /// <summary>Lets two places change their things.</summary>
    public void Spawn(int idxSrc, int idxTag)
    {
        if (GetItemByIdx(idxSrc) is { } a && GetItemByIdx(idxTag) is { } b)
            (_arrItem[idxSrc], _arrItem[idxTag]) = (b, a);
    }

    /// <summary>Removes what has perished.</summary>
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

    public JsonArray PackJsonData() => _strays.After(_arrItem.Index().Where(static place => place.Item._itemData is not null).Select(static place => place.Item.Pack(place.Index)));

    /// <summary>Reads things into their places. One that nobody knows, that lies beyond the end, or whose place was taken while nobody knew it, waits for the next time.</summary>
    public void UnpackFromJsonData(JsonNode data)
    {
        var filled = new HashSet<Item>();
        foreach (var saved in data as JsonArray ?? [])
            if (saved is JsonArray { Count: > 0 } list && !(GetItemByIdx(list[0].As(-1)) is { } item && Fill(item, list)))
                _strays.Add(list);

        bool Fill(Item item, JsonArray list)
        {
            if (filled.Contains(item))
                return false;
            item.Clear();
            item.UnpackFromJsonData(list, owner);
            return !item.IsEmpty && filled.Add(item);
        }
    }

    /// <summary>So many more of its kind can join what lies there.</summary>
    static bool Takes(Item pile, long more) => pile._uDisappearTime == 0 && pile._uOverlayCnt + more <= pile._itemData?._uOverlayCnt;
}
