namespace Gloamhold;

/// <summary>A possible result of a summon.</summary>
public sealed class CallData(CsvRow row)
{
    public readonly uint _itemID = row.UintOr0(1);
    public readonly RandomData._INT _count = row.IntOr0(2).Guarded();
    public readonly RandomData._INT _right = row.IntOr0(3).Guarded(); // weight in the draw
    public readonly string _showRate = row.Text(4); // the chance, as a text for the player

    public static bool Load(List<CallData> list) => Records.Load("@call", list, row => new(row));
}
