namespace Gloamhold;

// Enchanting gear slots. A try can fail.
public sealed partial class Player
{
    const uint FirstCountedMaterial = 201069; // the first of the three materials that are counted; their ids follow each other

    /// <summary>How often the hero has enchanted a gear slot.</summary>
    [Saved] public RandomData._UINT _uDemonCnt;

    /// <summary>The amounts of the three materials that the hero has used.</summary>
    [Saved] public readonly ArrayTemplate_INT _nDemonCost = new(3);

    /// <summary>Returns the enchantment level of a gear slot, which also tells the price of the next try.</summary>
    public DemonData? GetEnchantment(uint slot) => GetEquimentDemon(slot, out uint level, out _) ? DataManager.Instance().GetDemonData(slot, level) : null;

    /// <summary>Returns the enchantment that a gear slot would have some levels higher; null beyond its last level.</summary>
    public DemonData? GetNextEnchantment(uint slot, uint steps = 1) =>
        GetEquimentDemon(slot, out uint level, out _) ? DataManager.Instance().GetDemonData(slot, level + steps) : null;

    /// <summary>True if the player has chosen one of the two attributes for a gear slot.</summary>
    public bool HasEnchantPath(uint slot) => GetEquimentDemon(slot, out _, out uint path) && path < 2;

    /// <summary>True if the hero has the material for a try. The gold isn't checked.</summary>
    public bool HasEnchantMaterial(uint slot) => GetEnchantment(slot) is { } step && GetItemAmount(step._ConsumeID) >= step.GetConsumeCount();

    public bool CanEnchant(uint slot) => HasEnchantPath(slot) && GetNextEnchantment(slot) is not null && HasEnchantMaterial(slot) && GetMoney() >= GetEnchantment(slot)!._ConsumeCoin;

    /// <summary>Tries to enchant a gear slot. Gold and material are used up even if that fails.</summary>
    /// <param name="gems">The most gems that the player has agreed to pay for missing gold.</param>
    /// <returns>The number of levels gained: 0 if the try failed, null if there was none.</returns>
    public uint? Enchant(uint slot, long gems = 0)
    {
        if (!HasEnchantPath(slot) || !HasEnchantMaterial(slot) || GetNextEnchantment(slot) is null || GetEnchantment(slot) is not { } step)
            return null;
        uint materialCount = step.GetConsumeCount();
        if (!Pay([(step._ConsumeID, materialCount), (Resource.Gold, step._ConsumeCoin)], nameof(Enchant), gems))
            return null;
        if (step._ConsumeID - FirstCountedMaterial is var kind && kind < _nDemonCost.Length)
            _nDemonCost[(int)kind] += (int)materialCount;
        uint gained = step.Result((uint)GameApplication.Instance.GetRandom().Whole(0, (int)step.Throws));
        if (gained > 1 && GetNextEnchantment(slot, gained) is null)
            gained = 1;
        if (gained == 0)
            return 0;
        AddEquimentDemonLv(slot, gained);
        _uDemonCnt.data++;
        RecalculateGear();
        Did(Deed.Enchanted);
        return gained;
    }

    /// <summary>Sets which of its two attributes a gear slot has. Returns false if the hero can't pay for that.</summary>
    public bool ChooseEnchantPath(uint slot, uint path)
    {
        if (GetEnchantment(slot) is not { _ChangeConsumeID: Resource.Gems or Resource.Gold } step || !Pay(step._ChangeConsumeID, step._ChangeConsume, nameof(ChooseEnchantPath)))
            return false;
        ChangeEquimentDemon(slot, path);
        _changeSnapshot = true; // the chosen paths belong to the build
        RecalculateGear();
        return true;
    }
}
