using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Alchemy: red gear and soul dust become other gear, with some luck.
public sealed partial class Player
{
    public const uint LowestDustGrade = 9; // lower grades leave no soul dust
    const uint RedLevel = 5;

    /// <summary>True if alchemy can make something else of the item: it has to be red gear that leaves soul dust.</summary>
    public static bool CanUseForAlchemy(Item item) =>
        item._itemData is { } data && data.isEquipment() && data._order >= LowestDustGrade && item.GetItemColorLev() == RedLevel && AlchemyResults(data).Length > 0;

    /// <summary>Returns the gear that alchemy can use, the highest grade first. It has to lie in the storage, whose slots follow those of the bag.</summary>
    public IEnumerable<Item> GetAlchemyGear() => _itemPackage.Items.Skip(CommonDefine._packageSize).Where(static item => CanUseForAlchemy(item) && item._nEquitLock == 0)
        .OrderByDescending(static item => item._itemData!._order);

    /// <summary>Returns the soul dust that a bowl takes for gear of a grade, and the chance of success. Null if alchemy doesn't know the grade.</summary>
    public (uint Dust, float Chance)? GetBowl(uint grade, int bowl) => DataManager.Instance().GetRebuildData(grade) is not { } row ? null : bowl switch
    {
        0 => (row._needLow.data, RaiseChance(row._rateLow.data)),
        1 => (row._needMedium.data, RaiseChance(row._rateMedium.data)),
        _ => (row._needHeight.data, RaiseChance(row._rateHeight.data)),
    };

    /// <summary>Returns the ids of what gear can become: other gear for the same slot.</summary>
    public static uint[] AlchemyResults(ItemData material) => [.. (DataManager.Instance().GetRebuildData(material._order)?._arrEquipments ?? [])
        .Where(id => id != material._id && DataManager.Instance().GetItemData(id) is { } made && made._subType == material._subType && made._thridType == material._thridType)];

    /// <summary>Makes other gear out of an item and soul dust. Both are used up even if that fails.</summary>
    /// <param name="made">The new gear; null if it failed.</param>
    /// <returns>False if something is missing; then nothing is used up.</returns>
    public bool Brew(Item material, int bowl, out Item? made)
    {
        made = null;
        if (!CanUseForAlchemy(material) || material.HaveGem() || _itemPackage.SlotOf(material) < 0 || GetBowl(material._itemData!._order, bowl) is not { Dust: > 0 } terms
            || !Pay(Resource.DustOf(material._itemData._order), terms.Dust, nameof(Brew)))
            return false;
        var results = AlchemyResults(material._itemData);
        material.Clear();
        if (terms.Chance >= 1 || terms.Chance > GameApplication.Instance.Chance.Between(0, 1))
            made = GetReward(results[GameApplication.Instance.GetRandom().Whole(0, results.Length)], 1, nameof(Brew), shows: false);
        DataManager.Instance().SaveUserData();
        return true;
    }

    float RaiseChance(float rate) => Math.Min(1, _roleRight.Effect(rate, eAETEquitAlSucessRate));
}
