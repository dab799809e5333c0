namespace Gloamhold;

/// <summary>What the draw of artifacts can bring: one of them, or so many of a thing.</summary>
public sealed class ArtifactSlotData(CsvRow row)
{
    public readonly uint _artifactID = row.UintOr0(1); // 0: a thing
    public readonly uint _artifactOrder = row.UintOr0(2);
    public readonly bool _isSlot = row.Text(3) == "1"; // one of those that come for sure after enough draws
    public readonly uint _itemID = row.UintOr0(4);
    public readonly int _count = row.IntOr0(5);
    public readonly int _right = row.IntOr0(6); // its weight
    public readonly string _showRate = row.Text(7);

    public static bool Load(List<ArtifactSlotData> list) => Records.Load("@artifactslot", list, row => new(row));
}
