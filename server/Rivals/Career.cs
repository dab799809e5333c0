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

    Career(uint id, float age) => (_id, _progress) = (id, age);

    /// <summary>Returns the rival who holds a slot of a town on a day.</summary>
    public static Career At(uint town, int place, int day)
    {
        var (begun, length) = GetSpan(town, place, day);
        return new(MakeId(town, place, begun / length), (float)(begun % length) / length);
    }

    /// <summary>Returns the ids of the rivals of a town who started after one day, up to and including another.</summary>
    public static IEnumerable<uint> GetNewcomers(uint town, int after, int until)
    {
        for (int place = 0; place < RivalsPerTown; place++)
        {
            var (begun, length) = GetSpan(town, place, until);
            for (int generation = begun / length, day = until - begun % length; day > after; generation--, day -= length)
                yield return MakeId(town, place, generation);
        }
    }

    /// <summary>Returns a rival by his id; null if the id is still unused. A retired rival stays as he was on his last day.</summary>
    public static Career? Of(uint id, int day)
    {
        if (TownOf(id) == 0 || TownOf(id) > Worlds.TownCount)
            return null;
        var now = At(TownOf(id), (int)(id % IdsPerTown % RivalsPerTown), day);
        return id > now._id ? null : id == now._id ? now : new(id, age: 1);
    }

    public uint Id => _id;

    public int Place => (int)(_id % IdsPerTown % RivalsPerTown);

    /// <summary>The number of the rival among those who hold the same slot one after another.</summary>
    public int Generation => (int)(_id % IdsPerTown / RivalsPerTown);

    /// <summary>The rival's layer on this day. He approaches his deepest layer ever more slowly, and then stays there. A third of the rivals take a long break on the way.</summary>
    public int Layer
    {
        get
        {
            float goal = 3 + (MaxLayer - 3) * MathF.Pow(GetRandom(1), 1.4f), rested = GetRandom(2) < .35f ? .1f + .2f * GetRandom(3) : 0, rest = .1f + .4f * GetRandom(4);
            float awake = _progress < rest ? _progress : Math.Max(rest, _progress - rested);
            float way = Math.Min(1, awake / (.2f + .5f * GetRandom(5)));
            return (int)(1 + (goal - 1) * (1 - MathF.Pow(1 - way, 1.5f)));
        }
    }

    public float GetRandom(uint index) => FixedRandom.Of(_id, index);

    /// <summary>Returns the town of a rival by his id; 0 for heroes who are played on this machine.</summary>
    public static uint TownOf(uint id) => id / IdsPerTown;

    static uint MakeId(uint town, int place, int generation) => town * IdsPerTown + (uint)(generation * RivalsPerTown + place);

    /// <summary>Returns the days since the first rival took a slot, and the days for which each rival holds it.</summary>
    static (int Begun, int Length) GetSpan(uint town, int place, int day)
    {
        uint placeIndex = (town - 1) * RivalsPerTown + (uint)place;
        int length = ShortestCareer + (int)((LongestCareer - ShortestCareer) * FixedRandom.Of(placeIndex, 1001));
        return (day + (int)(length * FixedRandom.Of(placeIndex, 1002)), length);
    }
}
