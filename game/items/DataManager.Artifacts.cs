/*
 * Keeps the artifacts by id; an unknown id gives null.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, ArtifactData> _dicArtifactData = [];

    public ArtifactData? GetArtifactData(uint id) => _dicArtifactData.GetValueOrDefault(id);
}
