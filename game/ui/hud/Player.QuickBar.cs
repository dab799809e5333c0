using static Gloamhold.eItemEffectType;

namespace Gloamhold;

// What he has at hand on a layer and in a fight.
public sealed partial class Player
{
    /// <summary>What fills the places that he left free, in this order.</summary>
    static readonly eItemEffectType[] _atHand = [eItemEffectTypeAddHP, eItemEffectTypeAddMP, eItemEffectTypeAddHPPercent, eItemEffectTypeAddMPPercent, eItemEffectTypeAddStatus];

    /// <summary>Says which thing lies in which place: his own choice while the bag holds it, and potions in the others. 0 is an empty place.</summary>
    public void FillQuickBar(Span<uint> places)
    {
        for (int i = 0; i < places.Length; i++)
            places[i] = i < QuickSlots && CountInBag(_arrShortcutBar[i]) > 0 ? _arrShortcutBar[i] : 0;
        foreach (var kind in _atHand)
            for (int i = 0; i < GetPackageSize(); i++)
                if (_itemPackage.Items[i]._itemData is { _type: eItemType.eItemTypeConsume } data && data._effectType == kind && !IsChosen(data._id) && !places.Contains(data._id) && places.IndexOf(0u) is >= 0 and var free)
                    places[free] = data._id;
    }

    /// <summary>How many of a thing the bag holds.</summary>
    public long CountInBag(uint id)
    {
        long count = 0;
        for (int i = 0; id != 0 && i < GetPackageSize(); i++)
            if (_itemPackage.Items[i] is var item && item._idData == id)
                count += item._uOverlayCnt;
        return count;
    }

    /// <summary>Uses a thing that he has at hand. Gives the text that says why he doesn't; null if he did, or if it still cools down.</summary>
    public string? UseAtHand(uint id)
    {
        if (GetHp() == 0 || DataManager.Instance().GetItemData(id) is not { } data || GetItemCoolTime(data._uCoolGroupID) > 0)
            return null;
        if (data._effectType == eItemEffectTypeDoubleExp && IsDoubleExpTime())
            return "1129";
        if (data._effectType is eItemEffectTypeAddHP or eItemEffectTypeAddHPPercent && GetHp() >= GetMaxHp() || data._effectType is eItemEffectTypeAddMP or eItemEffectTypeAddMPPercent && GetMp() >= GetMaxMp())
            return "1755";
        if (!_itemPackage.UseItem(this, id))
            return null;
        if (data._uCoolGroupID != 0)
            SetItemCoolTime(data._uCoolGroupID, data.GetCoolDownTimeSed());
        CalaculatePlayerAttr();
        return null;
    }

    bool IsChosen(uint id)
    {
        for (int i = 0; i < QuickSlots; i++)
            if (_arrShortcutBar[i] == id)
                return true;
        return false;
    }
}
