namespace Gloamhold;

/// <summary>The talent points that a hero gets at certain levels.</summary>
public sealed class GiftPointData
{
    const uint NoNextLevel = 9999999;

    public Dictionary<uint, uint> dicData { get; } = [];

    public bool Load() => Records.Load("@skill_point", dicData, row => row.Uint(1));

    /// <summary>Returns the sum of all talent points up to a level.</summary>
    public uint GetTotalPoint(uint lv)
    {
        uint total = 0;
        foreach (var (level, points) in dicData)
            if (level <= lv)
                total += points;
        return total;
    }

    /// <summary>Finds the next level that gives talent points, and their number. Returns false if there is none.</summary>
    public bool GetNextPoint(uint curLv, out uint nextLv, out uint points)
    {
        (nextLv, points) = (NoNextLevel, 0);
        foreach (var (level, gain) in dicData)
            if (level > curLv && level < nextLv)
                (nextLv, points) = (level, gain);
        return nextLv != NoNextLevel;
    }

    /// <summary>True if a hero of this level has had his first talent points.</summary>
    public bool IsGiftOpen(uint curLv)
    {
        GetNextPoint(0, out uint first, out _);
        return curLv >= first;
    }
}
