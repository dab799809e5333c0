namespace Gloamhold;

/// <summary>Shows a set of attributes line by line, and what would be gained or lost by it.</summary>
public static class AttributeLines
{
    static readonly string?[] _icons =
    [
        null, "a-atk", "a-atk", "a-mag", "a-def", "a-hp", "a-mp", "s-heal", "mp1", "a-crit", "a-pierce", "s-smash", "a-dodge",
        "b-firebarrier", "a-fire", "b-frostbarrier", "a-ice", "b-thunderbarrier", "a-thunder", "b-poisonbarrier", "a-poison",
        "a-atk", "a-mag", "a-speed", "a-hp", "a-speed", "a-gold", "a-xp", "a-accuracy",
    ];

    public static string? IconOf(eRoleAttr type) => _icons[(int)type];

    /// <summary>Fills a list with all that the set gives. Its cells are made of the template "attr".</summary>
    /// <param name="before">What it would take the place of; null compares with nothing.</param>
    /// <param name="kinds">What is told, if not all.</param>
    public static void Show(this ListView lines, RoleAttr set, RoleAttr? before = null, IEnumerable<eRoleAttr>? kinds = null)
    {
        eRoleAttr[] told = [.. kinds ?? KindsOf(set, before)];
        lines.FillCell = (index, line) => Fill(line, told[index], set, before);
        lines.Count = told.Length;
    }

    /// <summary>What there is to tell of a set, or of two that are compared: the same for both, in the same order.</summary>
    public static IEnumerable<eRoleAttr> KindsOf(RoleAttr set, RoleAttr? other)
    {
        // The range counts the plain attack in, so one line says both.
        eRoleAttr said = HasRange(set) || other is not null && HasRange(other) ? eRoleAttr.eRAAttackVal : eRoleAttr.eRAAttackMaxVal;
        return Enum.GetValues<eRoleAttr>().Where(kind => kind is > eRoleAttr.eRAAttackMinVal and < eRoleAttr.eRAMax && kind != said
            && (Has(set, kind) || other is not null && Has(other, kind)));
    }

    static bool HasRange(RoleAttr set) => set._arrAttrVal[(int)eRoleAttr.eRAAttackMaxVal] != 0;

    static bool Has(RoleAttr set, eRoleAttr kind) => set.GetDesc(kind, false) is not ("0" or "0%");

    /// <summary>The same in few signs: a picture and a number for each.</summary>
    public static string InSigns(this RoleAttr set, string between) => string.Join(between, Enum.GetValues<eRoleAttr>()
        .Where(kind => kind < eRoleAttr.eRAMax && (set._arrAttrVal[(int)kind] != 0 || set._arrAttrPercent[(int)kind] != 0))
        .Select(kind => $"<icon={IconOf(kind)}> {set.GetDesc(kind, false, useKMB: true, addChar: true)}"));

    /// <summary>Writes one of them into its line.</summary>
    public static void Fill(Widget line, eRoleAttr kind, RoleAttr set, RoleAttr? before = null)
    {
        bool range = kind == eRoleAttr.eRAAttackMaxVal;
        line["icon"].Icon = IconOf(kind);
        line["name"].Text = range ? set.GetBaseAttackDesc(true, true) : RoleAttr.GetAttrName(kind);
        line["val"].Text = set.GetLine(kind);
        line.ShowGain(before is null ? 0 : set.GetGainOver(before, kind));
    }
}
