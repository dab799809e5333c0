using System.Text.Json;

namespace Gloamhold;

/// <summary>A layer outside the ladder, played against the clock for up to three stars.</summary>
public sealed class SpecialLevelData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _uUnlockLevel = row.UintOr0(1); // the layer that the hero must have reached
    public readonly eSpecialLevelType _type = (eSpecialLevelType)row.Uint(2);
    public readonly int _uMapPath = row.IntOr0(4);
    public readonly uint _uLevelName = row.Uint(5);
    public readonly uint _uLevel = row.Uint(7); // its number within its kind
    public readonly uint _uTargetNameID = row.Uint(8);
    public readonly uint _uLevelTime = row.UintOr0(9); // seconds
    public readonly uint[] _uTartget = [row.UintOr0(10), row.UintOr0(12), row.UintOr0(14)]; // what each star takes, rising
    public readonly List<CItemInfo>[] _dicItemInfo = [row.Items(11), row.Items(13), row.Items(15)]; // what each star brings

    /// <summary>The regions of the twelve floor plans; the royal cellar and the treasury lie in two of them.</summary>
    static readonly int[] _regions = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 1, 9];

    public static bool Load(Dictionary<uint, SpecialLevelData> map) => Records.Load("@speciallevelsinfo", map, row => new(row));

    /// <summary>The race that a save names.</summary>
    /// <exception cref="JsonException">There is none.</exception>
    internal static SpecialLevelData Of(uint id) => DataManager.Instance().GetSpecialLevelData(id) ?? throw new JsonException("There is no such race.");

    /// <summary>A layer of the region in whose clothes it is run.</summary>
    public uint Home => ((uint)_regions[_uMapPath - 1] - 1) * MapLevelConfig.LayersARegion + 1;

    /// <summary>The stars that a result earns.</summary>
    public int GetStar(uint Record) => Array.FindLastIndex(_uTartget, target => Record >= target) + 1;
}
