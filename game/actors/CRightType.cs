namespace Gloamhold;

/// <summary>How the list of the hero's rights shows those of one type.</summary>
public sealed class CRightType(CsvRow row)
{
    public readonly int _ID = row.Int(0);
    public readonly int _txtID = row.Int(1);
    public readonly int _type = row.Int(2); // category
    public readonly bool _showui = row.Int(3) != 0;

    public static bool LoadRigthType(Dictionary<uint, CRightType> map) => Records.Load("@righttype", map, row => new(row));
}
