namespace Gloamhold;

/// <summary>A portrait or a frame that players show beside their name.</summary>
public sealed class CHeaderBoard(CsvRow row)
{
    /// <summary>The value of <see cref="_uInitLockStatus"/> for a portrait or frame that must be unlocked first.</summary>
    public const uint Locked = 2;

    public readonly uint _uID = row.Uint(0);
    public readonly eHeaderType _eType = (eHeaderType)row.UintOr0(1);
    public readonly uint _uOrder = row.UintOr0(2); // sort order within its type
    public readonly string _strICON = row.Text(3);
    public readonly uint _uInitLockStatus = row.UintOr0(4);
    public readonly uint _uGetTips = row.UintOr0(5);

    /// <summary>True if the frame glows in rankings.</summary>
    public readonly bool _glowsInRankings = row.Flag(6);

    public static bool Load(List<CHeaderBoard> list) => Records.Load("@headerboard", list, row => new(row));
}
