namespace Gloamhold;

/// <summary>A group of items of which a drop draws one.</summary>
public sealed class DropTableGroupData(CsvRow row)
{
    public readonly uint _idGroup = row.Uint(0);
    public readonly ArrayTemplate_UINT _arrItemID = row.GuardedColumns(1, CommonDefine._dropGroupTableMax); // 0 for an empty entry

    public static bool Load(List<DropTableGroupData> list) => Records.Load("@droptablegroup", list, row => new(row));
}
