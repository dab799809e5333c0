/*
 * Pairs a strengthening step with its attributes and up to two advantages and joins their texts
 * for display; the anvil window measures the hero's progress against these rows.
 */
namespace Gloamhold;

/// <summary>The bonus for strengthening all ten gear slots to a step.</summary>
public sealed class StrengthenAddonData(CsvRow row)
{
    public readonly uint lv = row.Uint(0);
    public readonly RoleAttr attr = RoleAttr.Read(row, 1);
    public readonly uint idRight1 = row.UintOr0(59);
    public readonly uint idRight2 = row.UintOr0(60);

    public string BonusText => string.Join("  ", AttributeLines.KindsOf(attr, other: null).Select(kind => attr.GetDesc(kind, bPre: true, addChar: true)).Concat(AdvantageTexts));

    /// <summary>
    /// OfType drops null results, so an id without a record adds no text.
    /// </summary>
    public IEnumerable<string> AdvantageTexts =>
        new[] { idRight1, idRight2 }.Select(DataManager.Instance().GetRightData).OfType<RightData>().Select(static right => Records.Text(right._descID));

    public static bool Load(List<StrengthenAddonData> list) => Records.Load("@strengthen_addon", list, row => new(row));
}
