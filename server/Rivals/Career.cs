namespace Gloamhold.Server;

/// <summary>
/// A rival on a day of his career. Everything follows from his id and the date, so nothing is saved.
/// Rivals progress at different speeds, and some take breaks. When one retires, a relative takes his place.
/// </summary>
readonly struct Career
{
    public const int Places = 2048; // the number of active rivals in each town
    const uint Town = 1_000_000; // a rival's id divided by this is the number of his town
    const int Shortest = 120, Longest = 800; // days
    const int Deepest = 600;

    readonly uint _id;
    readonly float _age; // the share of the career's days that have passed, from 0 to 1

    Career(uint id, float age) => (_id, _age) = (id, age);

    /// <summary>Returns the rival who holds a place in a town on a day.</summary>
    public static Career At(uint town, int place, int day)
    {
        var (begun, length) = Span(town, place, day);
        return new(Number(town, place, begun / length), (float)(begun % length) / length);
    }

    /// <summary>Returns the ids of the rivals of a town who started after one day, up to and including another.</summary>
    public static IEnumerable<uint> Begun(uint town, int after, int until)
    {
        for (int place = 0; place < Places; place++)
        {
            var (begun, length) = Span(town, place, until);
            for (int which = begun / length, day = until - begun % length; day > after; which--, day -= length)
                yield return Number(town, place, which);
        }
    }

    /// <summary>Returns a rival by his id; null if the id is still unused. A retired rival stays as he was on his last day.</summary>
    public static Career? Of(uint id, int day)
    {
        if (TownOf(id) == 0 || TownOf(id) > Worlds.Towns)
            return null;
        var now = At(TownOf(id), (int)(id % Town % Places), day);
        return id > now._id ? null : id == now._id ? now : new(id, 1);
    }

    public uint Id => _id;

    public int Place => (int)(_id % Town % Places);

    /// <summary>The number of the rival among those who hold the same place one after another.</summary>
    public int Generation => (int)(_id % Town / Places);

    /// <summary>The rival's layer on this day.</summary>
    public int Layer
    {
        get
        {
            float goal = 3 + (Deepest - 3) * MathF.Pow(Chance(1), 1.4f), rested = Chance(2) < .35f ? .1f + .2f * Chance(3) : 0, rest = .1f + .4f * Chance(4);
            float awake = _age < rest ? _age : Math.Max(rest, _age - rested);
            float way = Math.Min(1, awake / (.2f + .5f * Chance(5)));
            return (int)(1 + (goal - 1) * (1 - MathF.Pow(1 - way, 1.5f)));
        }
    }

    /// <summary>Returns a number from 0 to 1 that is always the same for this rival and index.</summary>
    public float Chance(uint question) => Luck.Of(_id, question);

    /// <summary>Returns the town of a rival by his id; 0 for heroes who are played on this machine.</summary>
    public static uint TownOf(uint id) => id / Town;

    static uint Number(uint town, int place, int which) => town * Town + (uint)(which * Places + place);

    static (int Begun, int Length) Span(uint town, int place, int day)
    {
        uint which = (town - 1) * Places + (uint)place;
        int length = Shortest + (int)((Longest - Shortest) * Luck.Of(which, 1001));
        return (day + (int)(length * Luck.Of(which, 1002)), length);
    }
}
