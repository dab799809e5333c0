/*
 * Draws the random properties of gear from the table row of a level, then unlocks, caps and rates
 * them. GenerateRandomAttr picks the row and Roll fills one index of the parallel arrays for type,
 * value and percentage. A full roll goes on to sockets and unlocked properties and ends by summing
 * the attributes again. CheckRandomVal and GetRandomAttrCurPer measure stored properties against
 * the row of the item's highest level.
 */
namespace Gloamhold;

// The random properties of gear.
public sealed partial class Item
{
    const int RollSteps = 100000;

    /// <summary>Rolls all properties anew, or a single one.</summary>
    /// <param name="uRandomAttrIdx">The index of the property; <see cref="MaxProperties"/> for all.</param>
    public void GenerateRandomAttr(uint uRandomAttrIdx, IPlayer? player)
    {
        if (_itemData is not { } data)
            return;
        int highestLevel = (int)data._uRandomAttrLevMax;
        // The upper bound is exclusive, so levels 3 to 5 draw from Whole(3, 6). A lowest level
        // above the highest is cut down to it, which keeps the range from being empty.
        int level = GameApplication.Instance.Chance.Whole(Math.Min((int)data._uRandomAttrLevMin, highestLevel), highestLevel + 1);
        // The row is found before anything is written, so a missing level leaves the item as it
        // was, still a preview if it was one.
        if (DataManager.Instance().GetRandomAttrData((uint)level) is not { } row)
        {
            Log.Warn($"There are no random properties of level {level}.");
            return;
        }
        // A single recast returns before ReCalaculateAttr, so _itemAttr keeps its earlier sums
        // until that is called.
        if (uRandomAttrIdx < MaxProperties)
        {
            Roll((int)uRandomAttrIdx, row);
            _arrRandomFlashTimes[uRandomAttrIdx]++;
            return;
        }
        // Must come before GetItemColorLev below, which returns LeastProperties for a preview
        // instead of counting the rolled properties.
        IsPreview = false;
        var dice = GameApplication.Instance.GetRandom();
        int count = Math.Min(MaxProperties, dice.Whole((int)data._uRandomAttrCntMin, (int)data._uRandomAttrCntMax + 1));
        for (int i = 0; i < count; i++)
            Roll(i, row);
        _uGemSlotCnt = (uint)dice.Whole((int)data._uGemSlotCntMin, (int)data._uGemSlotCntMax);
        // The colour level counts the properties just rolled, so a draw of 3 with only 2
        // properties unlocks indexes 0 and 1.
        int unlockedCount = Math.Min(DrawUnlockedCount(), (int)GetItemColorLev());
        for (int i = 0; i < unlockedCount; i++)
            UnlockEquipmentRandomProperty(i);
        ReCalaculateAttr(player);
    }

    /// <summary>Lowers properties that exceed today's table.</summary>
    public void CheckRandomVal()
    {
        if (_itemData?.isEquipment() != true || DataManager.Instance().GetRandomAttrData(_itemData._uRandomAttrLevMax) is not { } row)
            return;
        for (int i = 0; i < MaxProperties; i++)
            if (_arrRandomType[i] is var type && type < (uint)eRoleAttr.eRAMax && HasProperty(i))
                if (row._attrMin._arrAttrVal[type] != 0)
                    _arrRandomVal[i] = Math.Min(_arrRandomVal[i], row._attrMax._arrAttrVal[type]);
                else
                    _arrRandomPercent[i] = Math.Min(_arrRandomPercent[i], row._attrMax._arrAttrPercent[type]);
    }

    /// <summary>True if recasting this gear can bring one of these kinds.</summary>
    public bool CanRecastToAny(IReadOnlyCollection<uint> kinds) => _itemData is { } data && DataManager.Instance()._arrRandomAttrData.Exists(row =>
        row._uLev <= data._uRandomAttrLevMax && row._uLev >= Math.Min(data._uRandomAttrLevMin, data._uRandomAttrLevMax) && kinds.Any(kind => row.Has((int)kind)));

    /// <summary>Returns how close a property is to the best possible value, from 0 to 1.</summary>
    public float GetRandomAttrCurPer(uint uRandomAttrIdx)
    {
        if (uRandomAttrIdx >= MaxProperties || _itemData is null || DataManager.Instance().GetRandomAttrData(_itemData._uRandomAttrLevMax) is not { } row)
            return 0;
        uint type = _arrRandomType[uRandomAttrIdx];
        // A value of 30 with a maximum of 40 gives 0.75.
        return _arrRandomPercent[uRandomAttrIdx] > 0 ? _arrRandomPercent[uRandomAttrIdx] / row._attrMax._arrAttrPercent[type]
            : _arrRandomVal[uRandomAttrIdx] > 0 ? _arrRandomVal[uRandomAttrIdx] / row._attrMax._arrAttrVal[type] : 0;
    }

    public void UnlockEquipmentRandomProperty(int index)
    {
        // Each property has one bit: index 2 sets 4, so a mask of 5 means that 0 and 2 are
        // unlocked.
        if (index is >= 0 and < MaxProperties)
            _unlockedProperties.data |= 1u << index;
    }

    public bool IsEquipmentRandomPropertyUnlock(int index) => index is >= 0 and < MaxProperties && (_unlockedProperties.data >> index & 1) == 1;

    void Roll(int property, RandomAttrData row)
    {
        var dice = GameApplication.Instance.GetRandom();
        Span<int> kinds = stackalloc int[(int)eRoleAttr.eRAMax];
        int count = 0;
        for (int kind = 0; kind < kinds.Length; kind++)
            if (row.Has(kind))
                kinds[count++] = kind;
        if (count == 0)
            return;
        int type = kinds[dice.Whole(0, count)];
        // A minimum value other than 0 marks a kind that uses values; otherwise it uses
        // percentages. CheckRandomVal relies on the same test.
        bool value = row._attrMin._arrAttrVal[type] != 0;
        var (least, most) = value ? (row._attrMin._arrAttrVal[type], row._attrMax._arrAttrVal[type]) : (row._attrMin._arrAttrPercent[type], row._attrMax._arrAttrPercent[type]);
        // From 10 to 20, step 25000 gives 12.5, stored as 12 for a value; values up to 1 and
        // percentages keep four decimals, as many as a save writes.
        double rolled = Math.Round(least + (most - least) * (dice.Whole(0, RollSteps) / (double)RollSteps), 4);
        _arrRandomType[property] = (uint)type;
        _arrRandomVal[property] = value ? (float)(rolled > 1 ? Math.Truncate(rolled) : rolled) : 0;
        _arrRandomPercent[property] = value ? 0 : (float)rolled;
    }

    /// <summary>Draws how many properties of new gear can be recast, with weights from the server; 1 if they haven't come yet.</summary>
    static int DrawUnlockedCount()
    {
        var weights = DataManager.Instance()._arrRandomAttrRate;
        float all = 0;
        for (int i = 0; i < weights.Length; i++)
            all += weights[i];
        float drawn = all > 0 ? GameApplication.Instance.Chance.Between(0, all) : 0;
        // Walks the weights and returns the index where the draw lands: with 50, 30, 20 and a draw
        // of 60, 10 is left after the first, so the result is 1.
        for (int i = 0; all > 0 && i < weights.Length; drawn -= weights[i++])
            if (drawn < weights[i])
                return i;
        return 1;
    }
}
