namespace Gloamhold;

/// <summary>The bonus for wearing a certain number of pieces of a suit.</summary>
public sealed class SuitData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _count = row.Uint(1);
    public readonly uint _idRight = row.Uint(2);
    public readonly uint _idPreTextID = row.Uint(3); // the prefix for the names of its pieces, and the name of the suit, as "prefix;name"

    public string Name => Records.Text(_idPreTextID).Split(';')[^1];

    public static bool Load(List<SuitData> list) => Records.Load("@suit", list, row => new(row));
}
