namespace Gloamhold;

/// <summary>Something that the summon can give.</summary>
public sealed class CallData(CsvRow row)
{
    public readonly uint _itemID = row.UintOr0(1);
    public readonly RandomData._INT _count = row.IntOr0(2).Guarded();
    public readonly RandomData._INT _right = row.IntOr0(3).Guarded(); // its weight among all
    public readonly string _showRate = row.Text(4); // the chance as the player reads it

    public static bool Load(List<CallData> list) => Records.Load("@call", list, row => new(row));
}
