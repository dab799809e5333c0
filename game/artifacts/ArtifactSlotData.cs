namespace Gloamhold;

/// <summary>A possible result of an artifact draw: an artifact, or some of an item.</summary>
public sealed class ArtifactSlotData(CsvRow row)
{
    public readonly uint _artifactID = row.UintOr0(1); // 0 if the result is an item
    public readonly uint _artifactOrder = row.UintOr0(2);
    public readonly bool _isSlot = row.Text(3) == "1"; // true if the guaranteed draw can bring it
    public readonly uint _itemID = row.UintOr0(4);
    public readonly int _count = row.IntOr0(5);
    public readonly int _right = row.IntOr0(6); // weight in the draw
    public readonly string _showRate = row.Text(7);

    public static bool Load(List<ArtifactSlotData> list) => Records.Load("@artifactslot", list, row => new(row));
}
