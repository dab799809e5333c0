/*
 * Turns a short text into a fighter for tests of blows, and keeps what is shown over it as text
 * that a test can compare. The constructor reads the text twice: first for attributes, then, once
 * health and mana are filled, for partial health and statuses. Afterwards the overridden display
 * methods add to one list, which Shown joins in the order of the calls.
 */
using System.Globalization;
using static Gloamhold.eRoleAttr;

namespace Gloamhold.Tests;

/// <summary>
/// A fighter without a model that records the numbers shown over it. It strikes for 100, always hits, and has 10000 health and 100 mana.
/// A text can change that: "attack 50, health 300 of 400, barrier 40, thorns" sets attributes, health, and statuses from <see cref="BlowStatuses"/>.
/// </summary>
sealed class Fighter : IRole
{
    /// <summary>
    /// The key is all of a part but its last word. "attack" sets minimum and maximum alike, so the
    /// damage doesn't vary.
    /// </summary>
    static readonly Dictionary<string, eRoleAttr[]> _attributes = new()
    {
        ["attack"] = [eRAAttackMinVal, eRAAttackMaxVal],
        ["aim"] = [eRAHitRatePercent],
        ["dodge"] = [eRADodgeRating],
        ["armour"] = [eRADefenseVal],
        ["piercing"] = [eRAPiercingForce],
        ["crits add"] = [eRAHuntAddonPercent],
        ["interval"] = [eRAAttackSpeedMS],
        ["intellect"] = [eRAIntAttrVal],
        ["fire"] = [eRAFireDamage],
        ["ice"] = [eRAIceDamage],
        ["thunder"] = [eRAThunderDamage],
        ["poison"] = [eRAToxicDamage],
        ["fireproof"] = [eRAFireDef],
        ["iceproof"] = [eRAIceDef],
        ["thunderproof"] = [eRAThunderDef],
        ["poisonproof"] = [eRAToxicDef],
    };

    readonly List<string> _shown = [];

    public Fighter(string build)
    {
        foreach (var (kind, value) in new[] { (eRAHpVal, 10000), (eRAMpVal, 100), (eRAAttackMinVal, 100), (eRAAttackMaxVal, 100), (eRAHitRatePercent, 1) })
            Arena.Set(this, kind, value);
        string[] parts = build.Split(", ", StringSplitOptions.RemoveEmptyEntries);
        // "crits add 2" is cut at its last space into "crits add" and 2. A part without a space
        // gives an empty key, which matches no attribute. For "health 300 of 400" the last number,
        // 400, becomes the maximum.
        foreach (string part in parts)
            if (part.LastIndexOf(' ') is var cut && _attributes.TryGetValue(part[..Math.Max(0, cut)], out var kinds))
                foreach (var kind in kinds)
                    Arena.Set(this, kind, ParseNumber(part));
            else if (part.StartsWith("health"))
                Arena.Set(this, eRAHpVal, ParseNumber(part));
        ResetHp(0); // 0 stands for the maximum
        ResetMp(0);
        // This has to follow the filling above, which would undo partial health. "health 300 of
        // 400" now takes its second word, 300, as current health.
        foreach (string part in parts)
            if (part.StartsWith("health") && part.Contains(" of "))
                ResetHp(long.Parse(part.Split(' ')[1], CultureInfo.InvariantCulture));
            else if (BlowStatuses.FindId(part) is not 0 and var statusId)
            {
                var status = _roleStatus.AddStatus(statusId, durationOverride: 0, unsaved: false, skillOwner: null)!;
                // A "mana barrier" passes this test and the next, so its number goes into both
                // fields; here the cast drops any fraction, so .5 becomes 0.
                if (part.Contains("barrier"))
                    status._nMagicProtectedVal = (long)ParseNumber(part);
                if (part.Contains("mana barrier"))
                    status._fMpShieldVal = ParseNumber(part);
            }
    }

    /// <summary>All numbers that were shown over the fighter, such as "-100 crit, -66 fire".</summary>
    public string Shown => string.Join(", ", _shown);

    public override void ShowDamageEffect(long val, uint kind, bool critical, bool missed, bool instantKill)
    {
        base.ShowDamageEffect(val, kind, critical, missed, instantKill);
        // A miss is recorded without number or kind. Otherwise the sign is always written except
        // for zero: a critical fire blow of -66 becomes "-66 crit fire". A kind without a name
        // here appears by its number.
        _shown.Add(missed ? "miss" : val.ToString("+0;-0;0", CultureInfo.InvariantCulture) + (critical ? " crit" : "") + kind switch
        {
            DamageKind.Physic or DamageKind.Health => "",
            DamageKind.Mana => " mana",
            DamageKind.SkillOrKill => " killed",
            DamageKind.Absorbed => " absorbed",
            (uint)eRAFireDamage => " fire",
            (uint)eRAIceDamage => " ice",
            (uint)eRAThunderDamage => " thunder",
            (uint)eRAToxicDamage => " poison",
            _ => $" by {kind}",
        });
    }

    public override void ShowWeaponEffect(string strEffect, float continueTime, _eWeaponEffect priority)
    {
        // Effects share the list with the numbers, so their order relative to the blows can be
        // checked. An empty name leaves no entry.
        if (strEffect.Length > 0)
            _shown.Add(strEffect);
    }

    /// <summary>
    /// Takes the text after the last space, or the whole part if there is none, and throws if that
    /// is no number.
    /// </summary>
    static float ParseNumber(string part) => float.Parse(part[(part.LastIndexOf(' ') + 1)..], CultureInfo.InvariantCulture);
}
