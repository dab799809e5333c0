namespace Gloamhold;

// The smith enchants one of his ten places for gear. That can fail.
public sealed partial class Player
{
    const uint FirstCharm = 201069; // the materials whose use is counted follow each other

    /// <summary>So often he has enchanted his gear.</summary>
    [Saved] public RandomData._UINT _uDemonCnt;

    /// <summary>What of each of the three materials has gone into enchantment.</summary>
    [Saved] public readonly ArrayTemplate_INT _nDemonCost = new(3);

    /// <summary>The step that the enchantment of a place has reached, and what the next try costs.</summary>
    public DemonData? GetEnchantment(uint slot) => GetEquimentDemon(slot, out uint level, out _) ? DataManager.Instance().GetDemonData(slot, level) : null;

    /// <summary>What it would be so many steps further; null beyond its last one.</summary>
    public DemonData? GetNextEnchantment(uint slot, uint steps = 1) =>
        GetEquimentDemon(slot, out uint level, out _) ? DataManager.Instance().GetDemonData(slot, level + steps) : null;

    /// <summary>He has chosen which of its two attributes a place shall have.</summary>
    public bool HasEnchantPath(uint slot) => GetEquimentDemon(slot, out _, out uint path) && path < 2;

    /// <summary>He has all that a try takes, but perhaps not the gold.</summary>
    public bool HasCharms(uint slot) => GetEnchantment(slot) is { } step && GetItemAmount(step._ConsumeID) >= step.GetConsumeCount();

    /// <summary>A try could begin at once.</summary>
    public bool CanEnchant(uint slot) => HasEnchantPath(slot) && GetNextEnchantment(slot) is not null && HasCharms(slot) && GetMoney() >= GetEnchantment(slot)!._ConsumeCoin;

    /// <summary>Tries to enchant a place, which takes gold and material in any case.</summary>
    /// <param name="gems">So many he has agreed to give for gold that he lacks.</param>
    /// <returns>How many steps it gained: 0 if it failed, null if nothing was tried.</returns>
    public uint? Enchant(uint slot, long gems = 0)
    {
        if (!HasEnchantPath(slot) || !HasCharms(slot) || GetNextEnchantment(slot) is null || GetEnchantment(slot) is not { } step)
            return null;
        uint charms = step.GetConsumeCount();
        if (!Pay([(step._ConsumeID, charms), (Resource.Gold, step._ConsumeCoin)], nameof(Enchant), gems))
            return null;
        if (step._ConsumeID - FirstCharm is var kind && kind < _nDemonCost.Length)
            _nDemonCost[(int)kind] += (int)charms;
        uint gained = step.Result((uint)GameApplication.Instance.GetRandom().Whole(0, (int)step.Throws));
        if (gained > 1 && GetNextEnchantment(slot, gained) is null)
            gained = 1;
        if (gained == 0)
            return 0;
        AddEquimentDemonLv(slot, gained);
        _uDemonCnt.data++;
        TakeGearBack();
        Did(Deed.Enchanted);
        return gained;
    }

    /// <summary>Gives a place the other one of its two attributes, or its first. False if he can't pay for that.</summary>
    public bool ChooseEnchantPath(uint slot, uint path)
    {
        if (GetEnchantment(slot) is not { _ChangeConsumeID: Resource.Gems or Resource.Gold } step || !Pay(step._ChangeConsumeID, step._ChangeConsume, nameof(ChooseEnchantPath)))
            return false;
        ChangeEquimentDemon(slot, path);
        _changeSnapshot = true;
        TakeGearBack();
        return true;
    }
}
