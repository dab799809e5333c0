using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Properties of his gear that are recast.
public sealed partial class Player
{
    public const string RecastFound = "1669", PropertyLocked = "1668", EyesMissing = "1051", NeverHere = "@neverHere"; // texts

    /// <summary>1 if he may let properties be rolled until they suit him.</summary>
    [Saved("AutoRecast")] public RandomData._UINT _uAutoRecast;

    /// <summary>What the last recast has drawn, until he decides.</summary>
    [Saved("recast")] Recast? _recast;

    public static uint RecastStone => (uint)DataManager.Instance().GetGameConfig()._fixRecastItemID;

    /// <summary>The gems for a recast without a Gold Eye; 0 if he has one.</summary>
    public long RecastInGems => GetMissingInGems((RecastStone, 1));

    /// <summary>He may let it go on by itself until it finds what he wants.</summary>
    public bool CanRecastAlone => _uAutoRecast.data == 1 || _roleRight.GetAddVauleByType(eAETEquitAutoRefine) > 0
        || GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._autoRecastMapLayer.data;

    /// <summary>What waits for his decision, and the gear that it is for. Null if nothing does, or the gear is gone.</summary>
    public (Item Gear, Recast Drawn)? Undecided => _recast is { } drawn && FindGear(drawn.Gear) is { } gear && drawn.Property < gear.GetItemColorLev() ? (gear, drawn) : null;

    /// <summary>A property was open when the gear was made.</summary>
    public static bool CanRecast(Item gear, int property) =>
        gear._itemData?.isEquipment() == true && property < gear.GetItemColorLev() && gear.IsEquipmentRandomPropertyUnlock(property);

    /// <summary>Draws a property anew for a Gold Eye. The old one stays until he has decided. False if nothing was drawn: then nothing is paid.</summary>
    /// <param name="free">It cost nothing this time. In gems it always does.</param>
    /// <param name="gems">So many he has agreed to give if he has no eye.</param>
    public bool DrawRecast(Item gear, int property, out bool free, long gems = 0)
    {
        free = false;
        if (Undecided is not null || !CanRecast(gear, property) || !CanPay([(RecastStone, 1)], gems) || gear.DrawProperty(property, this) is not { } drawn)
            return false;
        float chance = _roleRight.Effect(1f, eAETRecastNotCostPercent) - 1;
        free = RecastInGems == 0 && chance > GameApplication.Instance.Chance.Between(0, 1);
        if (!free)
            Pay([(RecastStone, 1)], nameof(DrawRecast), gems);
        _recast = drawn;
        Did(Deed.Recast);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Keeps the old property, or takes the new one.</summary>
    public void DecideRecast(bool takesNew)
    {
        var decided = Undecided;
        _recast = null;
        if (decided is var (gear, drawn) && takesNew)
        {
            gear.Take(drawn, this);
            CalaculatePlayerAttr(); // the build that he wears stays the same: builds keep no properties
        }
        DataManager.Instance().SaveUserData();
    }

    /// <summary>One step of a recast that goes on by itself. What was drawn before is dropped, unless it is of a kind that he has marked.</summary>
    /// <returns>The text that says why it is over; null if it goes on.</returns>
    public string? RecastAlone(Item gear, int property)
    {
        var marked = DataManager.Instance()._arrAutoRecastSettings ?? [];
        if (Undecided is var (_, drawn))
        {
            if (marked.Contains(drawn.Kind))
                return RecastFound;
            DecideRecast(takesNew: false);
        }
        return !CanRecast(gear, property) ? PropertyLocked
            : !gear.CanGetAny(marked) ? NeverHere // all his eyes would be gone for nothing
            : DrawRecast(gear, property, out _) ? null : EyesMissing;
    }
}
