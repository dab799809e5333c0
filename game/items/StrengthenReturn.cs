namespace Gloamhold;

/// <summary>What a hero once gets back for an older way of strengthening.</summary>
public sealed class StrengthenReturn(CsvRow row)
{
    public readonly RandomData._INT gold = row.Int(2).Guarded();
    public readonly RandomData._INT iron = row.Int(3).Guarded();
    public readonly RandomData._INT copper = row.Int(4).Guarded();
    public readonly RandomData._INT silver = row.Int(5).Guarded();

    /// <summary>For the deepest layer that the hero has seen, or null. It is asked for so rarely that the table isn't kept.</summary>
    public static StrengthenReturn? GetData(uint maplv)
    {
        StrengthenReturn? found = null;
        GameApplication.Instance.LoadCsv("@strengthen_return").Read(row =>
        {
            if (found is null && row.Uint(0) is not 0 and var from && from <= maplv && maplv <= row.Uint(1))
                found = new(row);
        });
        return found;
    }
}
