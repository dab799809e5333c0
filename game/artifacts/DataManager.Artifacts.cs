/*
 * Holds the artifact table, keyed by id, and the rows of the artifact draw; each load method fills
 * its collection in place, and Player draws rows by weight.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, ArtifactData> _dicArtifactData = [];

    public ArtifactData? GetArtifactData(uint id) => _dicArtifactData.GetValueOrDefault(id);

    [Loads(53, "@artifact", "Load artifact.txt failed!")]
    bool LoadArtifacts() => ArtifactData.Load(_dicArtifactData);

    public readonly List<ArtifactSlotData> _arrArtifactSlotData = [];

    [Loads(54, "@artifactslot", "Load artifactslot.txt failed!")]
    bool LoadArtifactDraws() => ArtifactSlotData.Load(_arrArtifactSlotData);
}
