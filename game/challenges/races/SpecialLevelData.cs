using System.Text.Json;

namespace Gloamhold;

/// <summary>A race: a layer outside the dungeon, played against the clock for up to three stars.</summary>
public sealed class SpecialLevelData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _uUnlockLevel = row.UintOr0(1); // the layer that the hero must have reached
    public readonly eSpecialLevelType _type = (eSpecialLevelType)row.Uint(2);
    public readonly int _uMapPath = row.IntOr0(4);
    public readonly uint _uLevelName = row.Uint(5);
    public readonly uint _uLevel = row.Uint(7); // the number of the race within its type
    public readonly uint _uTargetNameID = row.Uint(8);
    public readonly uint _uLevelTime = row.UintOr0(9); // seconds
    public readonly uint[] _uTartget = [row.UintOr0(10), row.UintOr0(12), row.UintOr0(14)]; // the result that each star requires, in ascending order
    public readonly List<CItemInfo>[] _dicItemInfo = [row.Items(11), row.Items(13), row.Items(15)]; // the prizes in each star's chest

    /// <summary>The number of the region that each of the twelve floor plans looks like.</summary>
    static readonly int[] _regions = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 1, 9];

    public static bool Load(Dictionary<uint, SpecialLevelData> map) => Records.Load("@speciallevelsinfo", map, row => new(row));

    /// <summary>Returns the race with an id from a save.</summary>
    /// <exception cref="JsonException">There is no such race.</exception>
    internal static SpecialLevelData FromSave(uint id) => DataManager.Instance().GetSpecialLevelData(id) ?? throw new JsonException("There is no such race.");

    /// <summary>The first layer of the region that the race looks like.</summary>
    public uint RegionLayer => ((uint)_regions[_uMapPath - 1] - 1) * MapLevelConfig.LayersPerRegion + 1;

    /// <summary>Returns the number of stars for a result.</summary>
    public int GetStar(uint Record) => Array.FindLastIndex(_uTartget, target => Record >= target) + 1;
}
