/*
 * Keeps the races by id; LoadSpecialLevels fills the dictionary, and GetSpecialLevelData returns
 * null for an unknown id.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, SpecialLevelData> _dicSpecialLevelData = [];

    public SpecialLevelData? GetSpecialLevelData(uint id) => _dicSpecialLevelData.GetValueOrDefault(id);

    [Loads(42, "@speciallevelsinfo", "load speciallevelinfo failed!")]
    bool LoadSpecialLevels() => SpecialLevelData.Load(_dicSpecialLevelData);
}
