/*
 * Lists named statuses for tests of blows and turns them into table rows, so that a test can name
 * an effect instead of a row's id. Rows numbers the entries from 1 in the order of the list, and
 * Find computes the same number from a name, so both depend on that one order.
 */
using static Gloamhold.eStatusType;

namespace Gloamhold.Tests;

/// <summary>Statuses that change a blow, each by the one column that does it.</summary>
static class Blessings
{
    /// <summary>
    /// Each entry gives the status kind, the number of the one column that is filled, and the text
    /// of its cell. Some columns serve several entries and tell them apart by the cell: in column
    /// 115 a 2 means that blows are always critical and a 1 that they never are. In column 97 the
    /// number before the underscore selects the effect and the one after it is its size.
    /// </summary>
    static readonly (string Name, eStatusType Kind, int Column, string Cell)[] _rows =
    [
        // The one who strikes.
        ("strong +.5", eStatusTypeAttrAddon, 116, ".5"),
        ("plain blows +.5", eStatusTypeAttrAddon, 135, ".5"),
        ("crits +.5", eStatusTypeAttrAddon, 136, ".5"),
        ("always crits", eStatusTypeAttrAddon, 115, "2"),
        ("never crits", eStatusTypeAttrAddon, 115, "1"),
        ("crits up to 2", eStatusTypeAttrAddon, 122, "2"),
        ("wounded +.1 a fifth", eStatusTypeAttrAddon, 123, ".2;.1"),
        ("fire follows the blow", eStatusTypeAttrAddon, 93, "100"),
        ("more of that fire", eStatusTypeAttrAddon, 97, "1_.5"),
        ("fiery +.5", eStatusTypeAttrAddon, 132, ".5"),
        ("melts .3", eStatusTypeAttrAddon, 101, ".3"),
        ("fire heals half", eStatusTypeAttrAddon, 97, "2_.5"),
        ("ice feeds half", eStatusTypeAttrAddon, 96, "3_.5"),
        ("deadly fire", eStatusTypeAttrAddon, 97, "4_100"),
        ("leech half", eStatusTypeAttrAddon, 121, ".5"),
        ("heals +.5", eStatusTypeAttrAddon, 137, ".5"),
        ("mana +.5", eStatusTypeAttrAddon, 138, ".5"),
        ("never heals", eStatusTypeAttrAddon, 130, "1"),

        // The one who is struck.
        ("guarded .2", eStatusTypeAttrAddon, 117, ".2"),
        ("guarded 2", eStatusTypeAttrAddon, 117, "2"),
        ("soft to plain blows", eStatusTypeAttrAddon, 128, ".5"),
        ("soft to crits", eStatusTypeAttrAddon, 129, ".5"),
        ("burns well", eStatusTypeAttrAddon, 125, ".5"),
        ("nearly fireproof", eStatusTypeAttrAddon, 105, ".2"),
        ("thorns", eStatusTypeAttrAddon, 31, ".25"),
        ("elsewhere", eStatusTypeIgnoreAttack, 28, "1"),
        ("untouchable", eStatusTypeGod, 28, "0"),
        ("barrier", eStatusTypeMagicProtected, 28, "0"),
        ("mana barrier", eStatusTypeMpShield, 28, "0"),
        ("steel barrier", eStatusTypeMagicProtectedPhy, 28, "1_0"),
        ("ice barrier", eStatusTypeMagicProtectedIce, 28, "1_0"),
        ("fire barrier", eStatusTypeMagicProtectedFire, 28, "1_0"),
        ("thunder barrier", eStatusTypeMagicProtectedThunder, 28, "1_0"),
        ("poison barrier", eStatusTypeMagicProtectedToxic, 28, "1_0"),
    ];

    /// <summary>
    /// The id is the index plus 1, which keeps 0 free for a name that Find doesn't know: FindIndex
    /// then returns -1, and -1 + 1 = 0.
    /// </summary>
    public static string[] Rows => [.. _rows.Select(static (row, i) => Arena.Status(i + 1, row.Kind, (row.Column, row.Cell)))];

    /// <summary>The id of a status by its name, behind which a strength may stand; 0 if there is none.</summary>
    public static uint Find(string name) =>
        (uint)(Array.FindIndex(_rows, row => row.Name == name || row.Name.Contains("barrier") && name.StartsWith(row.Name + " ")) + 1);
}
