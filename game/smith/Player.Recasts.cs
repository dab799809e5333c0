using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Recasting the properties of gear.
public sealed partial class Player
{
    public const string RecastFoundText = "1669", PropertyLockedText = "1668", NoGoldEyeText = "1051", NoMarkedKindText = "@neverHere"; // text ids

    /// <summary>1 if the hero may recast automatically.</summary>
    [Saved("AutoRecast")] public RandomData._UINT _uAutoRecast;

    /// <summary>The result of the last recast, until the player decides about it.</summary>
    [Saved("recast")] Recast? _recast;

    public static uint RecastItem => (uint)DataManager.Instance().GetGameConfig()._fixRecastItemID;

    /// <summary>The price of a recast in gems; 0 if the hero has a Gold Eye.</summary>
    public long RecastGemPrice => GetMissingInGems((RecastItem, 1));

    /// <summary>True if the hero may recast automatically until a wanted property comes.</summary>
    public bool CanAutoRecast => _uAutoRecast.data == 1 || _roleRight.GetAddVauleByType(eAETEquitAutoRefine) > 0
        || GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._autoRecastMapLayer.data;

    /// <summary>The recast that the player has to decide about, with its gear. Null if there is none, or the gear is gone.</summary>
    public (Item Gear, Recast Drawn)? PendingRecast => _recast is { } drawn && FindGear(drawn.Gear) is { } gear && drawn.Property < gear.GetItemColorLev() ? (gear, drawn) : null;

    /// <summary>True if the property can be recast, which is decided when the gear is made.</summary>
    public static bool CanRecast(Item gear, int property) =>
        gear._itemData?.isEquipment() == true && property < gear.GetItemColorLev() && gear.IsEquipmentRandomPropertyUnlock(property);

    /// <summary>Draws a new property for a Gold Eye. The old one stays until the player decides. Returns false and takes nothing if none was drawn.</summary>
    /// <param name="free">True if the hero kept his Gold Eye by luck. A recast for gems is never free.</param>
    /// <param name="gems">The most gems that the player has agreed to pay if the hero has no Gold Eye.</param>
    public bool DrawRecast(Item gear, int property, out bool free, long gems = 0)
    {
        free = false;
        if (PendingRecast is not null || !CanRecast(gear, property) || !CanPay([(RecastItem, 1)], gems) || gear.DrawProperty(property, this) is not { } drawn)
            return false;
        float chance = _roleRight.Effect(1f, eAETRecastNotCostPercent) - 1; // the sum of the advantages of this type
        free = RecastGemPrice == 0 && chance > GameApplication.Instance.Chance.Between(0, 1);
        if (!free)
            Pay([(RecastItem, 1)], nameof(DrawRecast), gems);
        _recast = drawn;
        Did(Deed.Recast);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Ends a recast: keeps the old property, or takes the new one.</summary>
    public void DecideRecast(bool takesNew)
    {
        var decided = PendingRecast;
        _recast = null;
        if (decided is var (gear, drawn) && takesNew)
        {
            gear.ApplyRecast(drawn, this);
            CalaculatePlayerAttr(); // the current build stays unchanged, because builds don't contain properties
        }
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Does one step of an automatic recast. The last result is dropped, unless the player has marked its kind.</summary>
    /// <returns>The text id of the reason to stop; null if it goes on.</returns>
    public string? StepAutoRecast(Item gear, int property)
    {
        var marked = DataManager.Instance()._arrAutoRecastSettings ?? [];
        if (PendingRecast is var (_, drawn))
        {
            if (marked.Contains(drawn.Kind))
                return RecastFoundText;
            DecideRecast(takesNew: false);
        }
        return !CanRecast(gear, property) ? PropertyLockedText
            : !gear.CanRecastToAny(marked) ? NoMarkedKindText // the hero would use up all his Gold Eyes for nothing
            : DrawRecast(gear, property, out _) ? null : NoGoldEyeText;
    }
}
