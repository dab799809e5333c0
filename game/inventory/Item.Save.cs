using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

// How an item is saved: as a list that begins with its slot.
public sealed partial class Item
{
    const int DATAVERSION = 2;
    const int FirstPropertyIndex = 5 + MaxSockets, MaxSavedNumbers = FirstPropertyIndex + 4 * MaxProperties + 4; // the saved numbers begin with the slot, id, count, lock, number of sockets, and the jewels

    /// <summary>The numbers last saved, and their text. Most items don't change, so this lets a full storage be saved within a frame.</summary>
    uint[] _savedNumbers = [];
    Lazy<string>? _savedText;

    /// <summary>Returns the same as <see cref="PackJsonData"/>, but writes the text later, and only after a change. Any thread may write it, because it uses a copy.</summary>
    public JsonValue Pack(int slot)
    {
        Span<uint> numbers = stackalloc uint[MaxSavedNumbers];
        numbers = numbers[..CollectNumbers(slot, numbers)];
        if (_savedText is null || !numbers.SequenceEqual(_savedNumbers))
        {
            uint[] written = numbers.ToArray();
            (_savedNumbers, _savedText) = (written, new(() => NumbersToJson(written).Write()));
        }
        return Json.Raw(_savedText);
    }

    /// <param name="slot">The index of the slot that holds the item.</param>
    public JsonArray PackJsonData(int slot)
    {
        Span<uint> numbers = stackalloc uint[MaxSavedNumbers];
        return NumbersToJson(numbers[..CollectNumbers(slot, numbers)]);
    }

    /// <summary>Reads an item from a save of this or any older version into this empty one. It stays empty if the table no longer has the item.</summary>
    public void UnpackFromJsonData(JsonNode saved, IPlayer? player)
    {
        var data = saved as JsonArray ?? ConvertOldestSave(saved);
        bool hasVersion = data.ElementAtOrDefault(1)?.GetValueKind() == JsonValueKind.Number;
        int version = hasVersion ? data[1].As(-1) : 0, nextIndex = hasVersion ? 2 : 1;
        if (version is < 0 or > DATAVERSION)
        {
            Log.Error($"Item版本解包出现问题，已超出可解析版本 version = {data[1].Text()}");
            return;
        }
        (_idData, _uOverlayCnt, _nEquitLock) = (Next().As(0u), Next().As(0u), Next().As(0));
        if (DataManager.Instance().GetItemData(_idData) is not { } row)
        {
            Log.Warn($"无效Item ID:{_idData}");
            Clear();
            return;
        }
        _itemData = row;
        bool gear = row.isEquipment();
        if (gear)
        {
            if (version < DATAVERSION)
            {
                nextIndex += 1 - version; // version 0 has a number without a meaning here, and another one after the jewels
                (player as Player)?.OnOldDemonData(Next().As(0u), Next().As(0f), Next().As(0f)); // enchantments belong to gear slots now, so the hero gets a refund
            }
            _uGemSlotCnt = Next().As(0u);
            for (int i = 0; i < MaxSockets; i++)
                _arrGem[i] = Next().As(0u);
            nextIndex += version == 0 ? 1 : 0;
            for (int i = 0; i < MaxProperties; i++)
                SetProperty(i, Next().As(0u), Next().As(0f), Next().As(0f));
        }
        _uDisappearTime = Next().As(0u);
        for (int i = 0; gear && i < MaxProperties; i++)
            _arrRandomFlashTimes[i] = Next().As(0u);
        if (gear)
            (_unlockedProperties.data, _uRightId, _uInstanceID) = (Next().As(0u), Next().As(0u), Next().As(0u));
        if (GetItemColorLev() > 0 && gear && !Enumerable.Range(0, MaxProperties).Any(IsEquipmentRandomPropertyUnlock))
            UnlockEquipmentRandomProperty(0); // the gear was found before the server had sent the weights for this
        CheckRandomVal();
        _uOverlayCnt = Math.Clamp(_uOverlayCnt, 1, Math.Max(1, row._uOverlayCnt));
        ReCalaculateAttr(player);

        JsonNode? Next() => nextIndex < data.Count ? data[nextIndex++] : null;
    }

    /// <summary>Collects the numbers to save, and returns how many there are.</summary>
    int CollectNumbers(int slot, Span<uint> numbers)
    {
        int count = 0;
        bool gear = _itemData?.isEquipment() == true;
        numbers[count++] = (uint)slot;
        numbers[count++] = _idData;
        numbers[count++] = _uOverlayCnt;
        numbers[count++] = (uint)_nEquitLock;
        if (gear)
        {
            numbers[count++] = _uGemSlotCnt;
            for (int i = 0; i < MaxSockets; i++)
                numbers[count++] = _arrGem[i];
            for (int i = 0; i < MaxProperties; i++)
            {
                numbers[count++] = _arrRandomType[i];
                numbers[count++] = BitConverter.SingleToUInt32Bits(_arrRandomVal[i]);
                numbers[count++] = BitConverter.SingleToUInt32Bits(_arrRandomPercent[i]);
            }
        }
        numbers[count++] = _uDisappearTime;
        if (!gear)
            return count;
        foreach (uint times in _arrRandomFlashTimes)
            numbers[count++] = times;
        numbers[count++] = _unlockedProperties.data;
        numbers[count++] = _uRightId;
        numbers[count++] = _uInstanceID;
        return count;
    }

    static JsonArray NumbersToJson(ReadOnlySpan<uint> numbers)
    {
        var data = new JsonArray(numbers[0].ToJsonText(), DATAVERSION);
        for (int i = 1; i < numbers.Length; i++)
            // Of a property's three numbers, the value and the percentage have decimals.
            data.Add(i >= FirstPropertyIndex && i < FirstPropertyIndex + 3 * MaxProperties && (i - FirstPropertyIndex) % 3 != 0
                ? BitConverter.UInt32BitsToSingle(numbers[i]).ToString("0.0000", CultureInfo.InvariantCulture) : numbers[i].ToJsonText());
        return data;
    }

    /// <summary>Converts an item of the oldest saves, in which each number has a name.</summary>
    internal static JsonArray ConvertOldestSave(JsonNode? saved)
    {
        string[] names = ["id", "Cnt", "LK", "DT", "DV", "DP", "GSCnt", "G0", "G1", "G2", .. Enumerable.Range(0, MaxProperties).SelectMany(static i => new[] { $"RT{i}", $"RV{i}", $"RP{i}" })];
        return [null, 1, .. names.Select(name => (saved as JsonObject)?[name]?.DeepClone())];
    }

    // Ignores damaged values, because an unknown attribute would break all later sums.
    void SetProperty(int property, uint type, float value, float percent)
    {
        if (type < (uint)eRoleAttr.eRAMax && float.IsFinite(value) && float.IsFinite(percent))
            (_arrRandomType[property], _arrRandomVal[property], _arrRandomPercent[property]) = (type, value, percent);
    }
}
