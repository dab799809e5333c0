using System.Text;

namespace Gloamhold.Pack;

/// <summary>Draws a floor plan from a region's recipe: first rooms, then the ways between them, then their contents. The same seed always gives the same plan.</summary>
sealed partial class Sketch
{
    public const char Rock = ' ', Floor = '.';
    const int Size = Drawing.Size, Edge = 2, Sight = 7; // blocks: the plan's side, the margin for the outermost wall, and the longest transport whose end the hero sees

    readonly char[] _signs = new char[Drawing.Blocks];
    readonly Random _dice;
    readonly Region _region;
    readonly int _seed;
    readonly List<HashSet<int>> _rooms = [], _slides = [], _islands = [];
    readonly List<int[]> _ways = [];
    readonly HashSet<int> _pits = []; // rock inside rooms, which gets no walls
    int _belts;
    bool _isMirrored;

    Sketch(Region region, int seed)
    {
        (_region, _seed, _dice) = (region, seed, new(seed));
        Array.Fill(_signs, Rock);
        region.Lay(this);
    }

    public char this[int block]
    {
        get => _signs[block];
        set => _signs[block] = value;
    }

    /// <summary>Draws a plan. Returns null if the random rooms have no place for all that a plan needs.</summary>
    public static string? Draw(Region region, int seed)
    {
        var sketch = new Sketch(region, seed);
        return sketch.Furnish() ? sketch.ToString() : null;
    }

    public override string ToString()
    {
        var rows = _signs.Chunk(Size).Select(static row => new string(row)).SkipWhile(string.IsNullOrWhiteSpace).Reverse().SkipWhile(string.IsNullOrWhiteSpace).Reverse().ToArray();
        int left = rows.Min(static row => row.Length - row.TrimStart().Length);
        var text = new StringBuilder($"{_region.Title}, from seed {_seed}\n\n");
        foreach (string row in rows)
            text.Append(row.AsSpan(left).TrimEnd()).Append('\n');
        return text.ToString();
    }

    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[_dice.Next(choices.Length)];

    public bool Chance(double share) => _dice.NextDouble() < share;

    public static IEnumerable<int> Box(int row, int column, int high, int wide) =>
        from i in Enumerable.Range(row, Math.Max(0, high)) from j in Enumerable.Range(column, Math.Max(0, wide)) where IsInside(i, j) select i * Size + j;

    /// <summary>Returns the blocks of a round room. <paramref name="swing"/> moves the edge in or out, depending on the angle.</summary>
    public static IEnumerable<int> Disc(double row, double column, double radius, Func<double, double>? swing = null) =>
        from block in Box((int)(row - radius) - 2, (int)(column - radius) - 2, (int)(2 * radius) + 6, (int)(2 * radius) + 6)
        let down = block / Size - row
        let across = block % Size - column
        where Math.Sqrt(down * down + across * across) <= radius + .35 + (swing?.Invoke(Math.Atan2(down, across)) ?? 0)
        select block;

    /// <summary>Adds a room. Blocks that would touch another room are left out, so that a wall fits between them.</summary>
    public void Room(IEnumerable<int> blocks)
    {
        var room = blocks.Where(block => !Array.Exists(Net.Around, step => _signs[block + step] != Rock)).ToHashSet();
        if (room.Count <= 8)
            return;
        _rooms.Add(room);
        Fill(room, Floor);
    }

    /// <summary>Adds a slide: a long room with speed tools at its ends.</summary>
    public void Slide(IEnumerable<int> blocks)
    {
        Room(blocks);
        _slides.Add(_rooms[^1]);
    }

    /// <summary>Adds round rooms, each beside an earlier one, so that ways are short and rooms have many neighbours.</summary>
    public void Grow(double[] sizes, double nearest, double farthest, int count, Func<double, double>? swing = null)
    {
        var discs = new List<(int Row, int Column, double Radius)> { (_dice.Next(14, 36), _dice.Next(14, 36), Pick<double>(sizes)) };
        for (int i = 0; i < 1500 && discs.Count < count; i++)
        {
            var from = discs[_dice.Next(discs.Count)];
            double radius = Pick<double>(sizes), angle = _dice.NextDouble() * Math.Tau, away = from.Radius + radius + nearest + _dice.NextDouble() * (farthest - nearest);
            int row = (int)Math.Round(from.Row + away * Math.Cos(angle)), column = (int)Math.Round(from.Column + away * Math.Sin(angle));
            if (Math.Min(row, column) >= Edge + radius && Math.Max(row, column) < Size - Edge - radius
                && discs.TrueForAll(disc => Math.Sqrt(Math.Pow(row - disc.Row, 2) + Math.Pow(column - disc.Column, 2)) >= radius + disc.Radius + nearest))
                discs.Add((row, column, radius));
        }
        foreach (var (row, column, radius) in discs)
            Room(Disc(row, column, radius, swing));
    }

    /// <summary>Divides a rectangle at random into rooms with one wall between them.</summary>
    public void Split(int row, int column, int high, int wide, int least, int highest, int widest)
    {
        bool isTall = Math.Min(high, wide) > 2 * least ? (double)high / highest > (double)wide / widest : high > wide;
        int length = isTall ? high : wide;
        if (length <= 2 * least || high <= highest && wide <= widest && Chance(.7))
        {
            Room(Box(row, column, high, wide));
            return;
        }
        int cut = _dice.Next(least, length - least);
        Split(row, column, isTall ? cut : high, isTall ? wide : cut, least, highest, widest);
        Split(isTall ? row + cut + 1 : row, isTall ? column : column + cut + 1, isTall ? high - cut - 1 : high, isTall ? wide : wide - cut - 1, least, highest, widest);
    }

    /// <summary>Removes rooms at random, so that outlines differ and rock remains for secret rooms.</summary>
    /// <param name="kept">The number of rooms that always stay, counted from the first.</param>
    public void Thin(double share, int kept = 0)
    {
        foreach (var room in _rooms.Skip(kept).Where(_ => Chance(share)).ToArray())
            Drop(room);
    }

    /// <summary>Mirrors the left half of the plan to the right.</summary>
    /// <param name="first">The index of the first room to mirror; those before it lie in the middle.</param>
    public void Mirror(int first)
    {
        _isMirrored = true;
        foreach (var room in _rooms.Skip(first).ToArray())
        {
            Dress(room);
            _rooms.Add([.. room.Select(Reflect)]);
        }
        for (int block = 0; block < Drawing.Blocks; block++)
            if (_signs[block] != Rock)
                _signs[Reflect(block)] = _signs[block];
    }

    /// <summary>Connects neighbouring rooms: first so that all can be reached, then with extra ways. A room with a single way gets a second.</summary>
    /// <param name="reach">The longest way, in blocks.</param>
    /// <param name="loops">The chance of an extra way between two neighbours.</param>
    /// <param name="loop">The sign for the floor of extra ways.</param>
    /// <param name="islands">The number of small rooms that can only be reached by transport.</param>
    public void Connect(int reach, double loops, int width, char loop = Floor, int islands = 0)
    {
        _islands.AddRange(_rooms.OrderBy(room => room.Count + _dice.Next(40)).Take(islands));
        var rooms = _rooms.Except(_islands).ToArray();
        int[][] rims = [.. rooms.Select(static room => room.Where(block => Array.Exists(Net.Beside, step => !room.Contains(block + step))).ToArray())];
        var edges = new List<(double Cost, int One, int Other, int From, int To)>();
        for (int i = 0; i < rooms.Length; i++)
            for (int j = 0; j < i; j++)
                if (Nearest(rims[i], rims[j]) is var (from, to) && Net.Apart(from, to) <= reach)
                    edges.Add((Net.Apart(from, to) + _dice.NextDouble() * 3, i, j, from, to));
        edges.Sort();

        int[] group = [.. Enumerable.Range(0, rooms.Length)], ways = new int[rooms.Length];
        var spare = edges.Where(edge => !Join(edge.One, edge.Other, edge.From, edge.To)).ToArray();
        foreach (var (_, one, other, from, to) in spare)
            if (Chance(loops) || Math.Min(ways[one], ways[other]) < 2)
                Open(one, other, from, to, loop);
        int most = group.CountBy(static number => number).MaxBy(static pair => pair.Value).Key;
        foreach (var (i, room) in rooms.Index())
            if (group[i] != most)
                Drop(room);
        foreach (var island in _islands.ToArray())
            if (!Belt(island, _rooms.Except(_islands).MinBy(room => Nearest(island, room) is var (from, to) ? Net.Apart(from, to) : 0)!))
                Drop(island);

        bool Join(int one, int other, int from, int to)
        {
            var (kept, joined) = (group[one], group[other]);
            if (kept == joined)
                return false;
            Open(one, other, from, to, Floor);
            for (int i = 0; i < group.Length; i++)
                if (group[i] == joined)
                    group[i] = kept;
            return true;
        }

        void Open(int one, int other, int from, int to, char floor)
        {
            ways[one]++;
            ways[other]++;
            Way(from, to, width, floor);
        }
    }

    /// <summary>Returns the two blocks of two rooms that are nearest to each other; a random pair if several are.</summary>
    (int From, int To) Nearest(IEnumerable<int> one, IEnumerable<int> other)
    {
        var (best, pair, count) = (Net.Never, (0, 0), 0);
        foreach (int from in one)
            foreach (int to in other)
                if (Net.Apart(from, to) is var apart && (apart < best || apart == best && _dice.Next(++count) == 0))
                {
                    if (apart < best)
                        count = 1;
                    (best, pair) = (apart, (from, to));
                }
        return pair;
    }

    /// <summary>Adds a way between two blocks, with one bend at most.</summary>
    void Way(int from, int to, int width, char floor)
    {
        int wide = Math.Abs(to / Size - from / Size) > Math.Abs(to % Size - from % Size) ? 1 : Size;
        var path = Path(from, to);
        if (width > 1 && Array.Find([wide, -wide], step => _signs[from + step] != Rock && _signs[to + step] != Rock) is not 0 and var beside)
            path.AddRange(path.ToArray().Select(block => block + beside));
        int[] way = [.. path.Where(block => _signs[block] == Rock)];
        _ways.Add(way);
        Fill(way, floor);
    }

    /// <summary>Returns the blocks of a way between two others, first along a row or first along a column.</summary>
    List<int> Path(int from, int to)
    {
        int down = Math.Sign(to / Size - from / Size) * Size, across = Math.Sign(to % Size - from % Size);
        int rows = Math.Abs(to / Size - from / Size), columns = Math.Abs(to % Size - from % Size);
        bool downFirst = Chance(.5);
        var path = new List<int>();
        for (int at = from, i = 1; i < rows + columns; i++)
            path.Add(at += downFirst ? i <= rows ? down : across : i <= columns ? across : down);
        return path;
    }

    /// <summary>Connects two rooms by a transport each way, with low walls between so that the hero sees the other end. Returns false if none fits.</summary>
    bool Belt(HashSet<int> here, HashSet<int> there)
    {
        var (from, to) = Nearest(Boards(here), Boards(there));
        int back = Landing(here, from), landing = Landing(there, to);
        if (from == 0 || back == 0 || landing == 0 || _belts + 2 > Signs.Transports.Length || Net.Apart(from, to) > Sight)
            return false;
        Fill(Path(from, to).Where(block => _signs[block] == Rock), '=');
        (_signs[from], _signs[landing]) = (Signs.Transports[_belts], Signs.Targets[_belts++]);
        (_signs[to], _signs[back]) = (Signs.Transports[_belts], Signs.Targets[_belts++]);
        return true;

        IEnumerable<int> Boards(HashSet<int> room) => [.. room.Where(block => _signs[block] == Floor && IsAtWall(block) && !Cuts(block))];
        int Landing(HashSet<int> room, int board) => room.Where(block => _signs[block] == Floor && Net.Apart(block, board) == 2 && !IsAtWall(block)).FirstOrDefault();
    }

    bool IsAtWall(int block) => Array.Exists(Net.Beside, step => Signs.Walls.Contains(_signs[block + step]));

    void Drop(HashSet<int> room)
    {
        _rooms.Remove(room);
        _islands.Remove(room);
        Fill(room, Rock);
    }

    void Fill(IEnumerable<int> blocks, char sign)
    {
        foreach (int block in blocks)
            _signs[block] = sign;
    }

    static bool IsInside(int row, int column) => Math.Min(row, column) >= Edge && Math.Max(row, column) < Size - Edge;

    static int Reflect(int block) => block / Size * Size + Size - 1 - block % Size;
}
