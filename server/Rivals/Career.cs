namespace Gloamhold.Server;

/// <summary>
/// A rival on a day of his career. Everything follows from his id and the date, so nothing is saved.
/// Rivals progress at different speeds, and some take breaks. When one retires, a relative takes his slot in the town.
/// </summary>
readonly struct Career
{
    public const int RivalsPerTown = 2048; // each town has this many slots; a rival holds one until he retires
    const uint IdsPerTown = 1_000_000; // a rival's id divided by this is the number of his town
    const int ShortestCareer = 120, LongestCareer = 800; // days
    const int MaxLayer = 600;

    readonly uint _id;
    readonly float _progress; // the share of the career's days that have passed, from 0 to 1

    Career(uint id, float progress) => (_id, _progress) = (id, progress);

    /// <summary>Returns the rival who holds a slot of a town on a day.</summary>
    public static Career At(uint town, int slot, int day)
    {
        var (daysPassed, length) = GetSpan(town, slot, day);
        return new(MakeId(town, slot, daysPassed / length), (float)(daysPassed % length) / length);
    }

    /// <summary>Returns the ids of the rivals of a town who started after one day, up to and including another.</summary>
    public static IEnumerable<uint> GetNewcomers(uint town, int after, int until)
    {
        for (int slot = 0; slot < RivalsPerTown; slot++)
        {
            var (daysPassed, length) = GetSpan(town, slot, until);
            for (int generation = daysPassed / length, day = until - daysPassed % length; day > after; generation--, day -= length)
                yield return MakeId(town, slot, generation);
        }
    }

    /// <summary>Returns a rival by his id; null if the id is still unused. A retired rival stays as he was on his last day.</summary>
    public static Career? Of(uint id, int day)
    {
        if (TownOf(id) == 0 || TownOf(id) > Towns.TownCount)
            return null;
        var now = At(TownOf(id), (int)(id % IdsPerTown % RivalsPerTown), day);
        return id > now._id ? null : id == now._id ? now : new(id, progress: 1);
    }

    public uint Id => _id;

    public int Slot => (int)(_id % IdsPerTown % RivalsPerTown);

    /// <summary>The number of the rival among those who hold the same slot one after another.</summary>
    public int Generation => (int)(_id % IdsPerTown / RivalsPerTown);

    /// <summary>The rival's layer on this day. He approaches his deepest layer ever more slowly, and then stays there. A third of the rivals take a long break on the way.</summary>
    public int Layer
    {
        get
        {
            float deepestLayer = 3 + (MaxLayer - 3) * MathF.Pow(GetRandom(1), 1.4f), breakLength = GetRandom(2) < .35f ? .1f + .2f * GetRandom(3) : 0, breakStart = .1f + .4f * GetRandom(4);
            float activeProgress = _progress < breakStart ? _progress : Math.Max(breakStart, _progress - breakLength);
            float descentShare = Math.Min(1, activeProgress / (.2f + .5f * GetRandom(5)));
            return (int)(1 + (deepestLayer - 1) * (1 - MathF.Pow(1 - descentShare, 1.5f)));
        }
    }

    public float GetRandom(uint index) => FixedRandom.Of(_id, index);

    /// <summary>Returns the town of a rival by his id; 0 for heroes who are played on this machine.</summary>
    public static uint TownOf(uint id) => id / IdsPerTown;

    static uint MakeId(uint town, int slot, int generation) => town * IdsPerTown + (uint)(generation * RivalsPerTown + slot);

    /// <summary>Returns the days since the first rival took a slot, and the days for which each rival holds it.</summary>
    static (int DaysPassed, int Length) GetSpan(uint town, int slot, int day)
    {
        uint slotIndex = (town - 1) * RivalsPerTown + (uint)slot;
        int length = ShortestCareer + (int)((LongestCareer - ShortestCareer) * FixedRandom.Of(slotIndex, 1001));
        return (day + (int)(length * FixedRandom.Of(slotIndex, 1002)), length);
    }
}
