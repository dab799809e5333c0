namespace Gloamhold;

/// <summary>Shows attributes line by line, with the gain or loss against another set.</summary>
public static class AttributeLines
{
    static readonly string?[] _icons =
    [
        null, "a-atk", "a-atk", "a-mag", "a-def", "a-hp", "a-mp", "s-heal", "mp1", "a-crit", "a-pierce", "s-smash", "a-dodge",
        "b-firebarrier", "a-fire", "b-frostbarrier", "a-ice", "b-thunderbarrier", "a-thunder", "b-poisonbarrier", "a-poison",
        "a-atk", "a-mag", "a-speed", "a-hp", "a-speed", "a-gold", "a-xp", "a-accuracy",
    ];

    public static string? IconOf(eRoleAttr type) => _icons[(int)type];

    /// <summary>Fills a list with the attributes of a set. Its cells are made of the template "attr".</summary>
    /// <param name="before">The set to compare with; null shows no gains.</param>
    /// <param name="kinds">The attributes to show; null shows all that one of the sets has.</param>
    public static void Show(this ListView lines, RoleAttr set, RoleAttr? before = null, IEnumerable<eRoleAttr>? kinds = null)
    {
        eRoleAttr[] shownKinds = [.. kinds ?? KindsOf(set, before)];
        lines.FillCell = (index, line) => Fill(line, shownKinds[index], set, before);
        lines.Count = shownKinds.Length;
    }

    /// <summary>Returns the attributes that a set or the compared one has. The order is always the same, so that two lists match.</summary>
    public static IEnumerable<eRoleAttr> KindsOf(RoleAttr set, RoleAttr? other)
    {
        // The attack range includes the plain attack, so only one of them is shown.
        eRoleAttr omitted = HasRange(set) || other is not null && HasRange(other) ? eRoleAttr.eRAAttackVal : eRoleAttr.eRAAttackMaxVal;
        return Enum.GetValues<eRoleAttr>().Where(kind => kind is > eRoleAttr.eRAAttackMinVal and < eRoleAttr.eRAMax && kind != omitted
            && (Has(set, kind) || other is not null && Has(other, kind)));
    }

    static bool HasRange(RoleAttr set) => set._arrAttrVal[(int)eRoleAttr.eRAAttackMaxVal] != 0;

    static bool Has(RoleAttr set, eRoleAttr kind) => set.GetDesc(kind, bPre: false) is not ("0" or "0%");

    /// <summary>Returns the set as a short text: an icon and a number for each attribute.</summary>
    public static string ToIconText(this RoleAttr set, string separator) => string.Join(separator, Enum.GetValues<eRoleAttr>()
        .Where(kind => kind < eRoleAttr.eRAMax && (set._arrAttrVal[(int)kind] != 0 || set._arrAttrPercent[(int)kind] != 0))
        .Select(kind => $"<icon={IconOf(kind)}> {set.GetDesc(kind, bPre: false, useKMB: true, addChar: true)}"));

    /// <summary>Writes one attribute into its line.</summary>
    public static void Fill(Widget line, eRoleAttr kind, RoleAttr set, RoleAttr? before = null)
    {
        bool range = kind == eRoleAttr.eRAAttackMaxVal;
        line["icon"].Icon = IconOf(kind);
        line["name"].Text = range ? set.GetBaseAttackDesc(bPre: true, bJustPre: true) : RoleAttr.GetAttrName(kind);
        line["val"].Text = set.GetLine(kind);
        line.ShowGain(before is null ? 0 : set.GetGainOver(before, kind));
    }
}
