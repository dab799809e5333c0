/*
 * Supplies the statuses that the damage tests put on fighters, each under a readable name. Rows
 * builds the status table through Arena.StatusRow, and FindId maps a name to the id that its row
 * got there. Both count from 1 in the order of the list, so an id is valid only while the table
 * was made from these Rows.
 */
using static Gloamhold.eStatusType;

namespace Gloamhold.Tests;

/// <summary>Statuses that change a blow, each by a single column of its row. Columns for an element end with its number: 1 is ice, 2 is fire.</summary>
static class BlowStatuses
{
    /// <summary>
    /// Names must be unique, because FindId takes the first match. A cell can hold two numbers:
    /// ".2;.1" adds .1 to the damage for each full .2 of health that is missing, so a fighter at
    /// half health has two such steps and deals 120 instead of 100. In "2_.5" the first number
    /// selects the effect, here healing, and the second is the share of the damage.
    /// </summary>
    static readonly (string Name, eStatusType Kind, string Column, string Cell)[] _rows =
    [
        // On the attacker.
        ("strong +.5", eStatusTypeAttrAddon, "dealt", ".5"),
        ("plain blows +.5", eStatusTypeAttrAddon, "normaldealt", ".5"),
        ("crits +.5", eStatusTypeAttrAddon, "critdealt", ".5"),
        ("always crits", eStatusTypeAttrAddon, "crits", "2"),
        ("never crits", eStatusTypeAttrAddon, "crits", "1"),
        ("crits up to 2", eStatusTypeAttrAddon, "critcap", "2"),
        ("wounded +.1 a fifth", eStatusTypeAttrAddon, "missing", ".2;.1"),
        ("fire follows the blow", eStatusTypeAttrAddon, "elementrate2", "100"),
        ("more of that fire", eStatusTypeAttrAddon, "elementeffect2", "1_.5"),
        ("fiery +.5", eStatusTypeAttrAddon, "elementdealt2", ".5"),
        ("melts .3", eStatusTypeAttrAddon, "elementpierce2", ".3"),
        ("fire heals half", eStatusTypeAttrAddon, "elementeffect2", "2_.5"),
        ("ice feeds half", eStatusTypeAttrAddon, "elementeffect1", "3_.5"),
        ("deadly fire", eStatusTypeAttrAddon, "elementeffect2", "4_100"),
        ("leech half", eStatusTypeAttrAddon, "leech", ".5"),
        ("heals +.5", eStatusTypeAttrAddon, "healthfactor", ".5"),
        ("mana +.5", eStatusTypeAttrAddon, "manafactor", ".5"),
        ("never heals", eStatusTypeAttrAddon, "nohealing", "1"),

        // On the defender.
        ("guarded .2", eStatusTypeAttrAddon, "avoided", ".2"),
        ("guarded 2", eStatusTypeAttrAddon, "avoided", "2"),
        ("soft to plain blows", eStatusTypeAttrAddon, "taken", ".5"),
        ("soft to crits", eStatusTypeAttrAddon, "crittaken", ".5"),
        ("burns well", eStatusTypeAttrAddon, "elementtaken2", ".5"),
        ("nearly fireproof", eStatusTypeAttrAddon, "elementcap2", ".2"),
        ("thorns", eStatusTypeAttrAddon, "reflect", ".25"),
        ("elsewhere", eStatusTypeIgnoreAttack, "effectdata", "1"),
        ("untouchable", eStatusTypeGod, "effectdata", "0"),
        ("barrier", eStatusTypeMagicProtected, "effectdata", "0"),
        ("mana barrier", eStatusTypeMpShield, "effectdata", "0"),
        ("steel barrier", eStatusTypeMagicProtectedPhy, "effectdata", "1_0"),
        ("ice barrier", eStatusTypeMagicProtectedIce, "effectdata", "1_0"),
        ("fire barrier", eStatusTypeMagicProtectedFire, "effectdata", "1_0"),
        ("thunder barrier", eStatusTypeMagicProtectedThunder, "effectdata", "1_0"),
        ("poison barrier", eStatusTypeMagicProtectedToxic, "effectdata", "1_0"),
    ];

    /// <summary>
    /// Only one column besides those that StatusRow fills is set, so a test sees the effect of that
    /// column alone. "barrier 40" finds the entry "barrier", while "mana barrier 5" doesn't, as it
    /// starts differently and matches its own entry further down.
    /// </summary>
    public static string[] Rows => [.. _rows.Select(static (row, i) => Arena.StatusRow(i + 1, row.Kind, (row.Column, row.Cell)))];

    /// <summary>Returns the id of a status by its name; 0 if there is none. The name of a barrier can be followed by its strength.</summary>
    public static uint FindId(string name) =>
        (uint)(Array.FindIndex(_rows, row => row.Name == name || row.Name.Contains("barrier") && name.StartsWith(row.Name + " ")) + 1);
}
