namespace Gloamhold;

/// <summary>A layer outside the ladder, played against the clock for up to three stars.</summary>
public sealed class SpecialLevelData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _uUnlockLevel = row.UintOr0(1); // the layer that the hero must have reached
    public readonly eSpecialLevelType _type = (eSpecialLevelType)row.Uint(2);
    public readonly uint _uRankType = row.UintOr0(3);
    public readonly int _uMapPath = row.IntOr0(4);
    public readonly uint _uLevelName = row.Uint(5);
    public readonly uint _uLevelSubName = row.Uint(6);
    public readonly uint _uLevel = row.Uint(7); // its number within its kind
    public readonly uint _uTargetNameID = row.Uint(8);
    public readonly uint _uLevelTime = row.UintOr0(9); // seconds
    public readonly uint[] _uTartget = [row.UintOr0(10), row.UintOr0(12), row.UintOr0(14)]; // what each star takes, rising
    public readonly List<CItemInfo>[] _dicItemInfo = [row.Items(11), row.Items(13), row.Items(15)]; // what each star brings

    public static bool Load(Dictionary<uint, SpecialLevelData> map) => Records.Load("@speciallevelsinfo", map, row => new(row));

    public string GetLevelName() => Records.Text(_uLevelName) + Records.Text(_uLevelSubName);

    /// <summary>The stars that a result earns.</summary>
    public int GetStar(uint Record) => Array.FindLastIndex(_uTartget, target => Record >= target) + 1;

    /// <summary>Under this name the hero keeps his record, and the server its ranking.</summary>
    public string GetMapKey() => $"{_type}_{_uLevel}";
}
