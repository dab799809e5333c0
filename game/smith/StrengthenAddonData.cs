namespace Gloamhold;

/// <summary>What it brings when all ten slots are strengthened this far.</summary>
public sealed class StrengthenAddonData(CsvRow row)
{
    public readonly uint lv = row.Uint(0);
    public readonly RoleAttr attr = RoleAttr.Read(row, 1);
    public readonly uint idRight1 = row.UintOr0(59);
    public readonly uint idRight2 = row.UintOr0(60);

    public static bool Load(List<StrengthenAddonData> list) => Records.Load("@strengthen_addon", list, row => new(row));
}
