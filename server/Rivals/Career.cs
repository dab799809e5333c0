namespace Gloamhold.Server;

/// <summary>
/// The life of one who goes down, from his first day to the one on which he hangs up his lantern and somebody of his family takes it.
/// All of it follows from his number: they rise at different paces, some stop half way, some rest for weeks and come back.
/// </summary>
readonly struct Career
{
    public const int Places = 2048; // so many of a town are on their way at any time
    const uint Town = 1_000_000; // the numbers of a town's people begin with its own
    const int Shortest = 120, Longest = 800; // days
    const int Deepest = 600;

    readonly uint _id;
    readonly float _age; // the share of it that is over

    Career(uint id, float age) => (_id, _age) = (id, age);

    /// <summary>Who holds a place of a town on a day.</summary>
    public static Career At(uint town, int place, int day)
    {
        var (begun, length) = Span(town, place, day);
        return new(Number(town, place, begun / length), (float)(begun % length) / length);
    }

    /// <summary>All of a town who have set out after a day, and until another.</summary>
    public static IEnumerable<uint> Begun(uint town, int after, int until)
    {
        for (int place = 0; place < Places; place++)
        {
            var (begun, length) = Span(town, place, until);
            for (int which = begun / length, day = until - begun % length; day > after; which--, day -= length)
                yield return Number(town, place, which);
        }
    }

    /// <summary>Somebody by his number; who has stopped stays as he was at the end. Null if nobody has it yet.</summary>
    public static Career? Of(uint id, int day)
    {
        if (TownOf(id) == 0 || TownOf(id) > Worlds.Towns)
            return null;
        var now = At(TownOf(id), (int)(id % Town % Places), day);
        return id > now._id ? null : id == now._id ? now : new(id, 1);
    }

    public uint Id => _id;

    public int Place => (int)(_id % Town % Places);

    /// <summary>Those of one place take turns between two first names.</summary>
    public int Generation => (int)(_id % Town / Places);

    /// <summary>How deep he is.</summary>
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

    /// <summary>A number from 0 to 1 that is always his own. Each question has another one.</summary>
    public float Chance(uint question) => Luck.Of(_id, question);

    /// <summary>Where somebody lives; 0 for heroes whom somebody plays.</summary>
    public static uint TownOf(uint id) => id / Town;

    static uint Number(uint town, int place, int which) => town * Town + (uint)(which * Places + place);

    static (int Begun, int Length) Span(uint town, int place, int day)
    {
        uint which = (town - 1) * Places + (uint)place;
        int length = Shortest + (int)((Longest - Shortest) * Luck.Of(which, 1001));
        return (day + (int)(length * Luck.Of(which, 1002)), length);
    }
}
