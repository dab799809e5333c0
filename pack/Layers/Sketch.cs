using System.Text;

namespace Gloamhold.Pack;

/// <summary>Drafts a floor plan for the designer by a region's recipe: first rooms, then the ways between them, then their contents. The same seed always gives the same plan.</summary>
sealed partial class Sketch
{
    public const char Rock = ' ', Floor = '.';
    const int Size = Drawing.Size, Margin = 2, MaxTransportLength = 7; // blocks: the plan's side, the margin for the outermost wall, and the longest transport whose end the hero sees

    readonly char[] _signs = new char[Drawing.Blocks];
    readonly Random _dice;
    readonly Region _region;
    readonly int _seed;
    readonly List<HashSet<int>> _rooms = [], _slides = [], _islands = [];
    readonly List<int[]> _ways = [];
    readonly HashSet<int> _pits = []; // rock inside rooms, such as the basins of the baths; it gets no walls
    int _transportCount;
    bool _isMirrored;

    Sketch(Region region, int seed)
    {
        (_region, _seed, _dice) = (region, seed, new(seed));
        Array.Fill(_signs, Rock);
        region.AddRooms(this);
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
        return sketch.FillRooms() ? sketch.ToString() : null;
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

    public static IEnumerable<int> BlocksInBox(int row, int column, int high, int wide) =>
        from i in Enumerable.Range(row, Math.Max(0, high)) from j in Enumerable.Range(column, Math.Max(0, wide)) where IsInside(i, j) select i * Size + j;

    /// <summary>Returns the blocks of a round room. <paramref name="swing"/> moves the edge in or out, depending on the angle.</summary>
    public static IEnumerable<int> BlocksInDisc(double row, double column, double radius, Func<double, double>? swing = null) =>
        from block in BlocksInBox((int)(row - radius) - 2, (int)(column - radius) - 2, (int)(2 * radius) + 6, (int)(2 * radius) + 6)
        let down = block / Size - row
        let across = block % Size - column
        where Math.Sqrt(down * down + across * across) <= radius + .35 + (swing?.Invoke(Math.Atan2(down, across)) ?? 0)
        select block;

    /// <summary>Adds a room. Blocks that would touch another room are left out, so that a wall fits between them.</summary>
    public void AddRoom(IEnumerable<int> blocks)
    {
        var room = blocks.Where(block => !Array.Exists(WalkGraph.NeighbourSteps, step => _signs[block + step] != Rock)).ToHashSet();
        if (room.Count <= 8)
            return;
        _rooms.Add(room);
        Fill(room, Floor);
    }

    /// <summary>Adds a slide: a long room with speed tools at its ends.</summary>
    public void AddSlide(IEnumerable<int> blocks)
    {
        AddRoom(blocks);
        _slides.Add(_rooms[^1]);
    }

    /// <summary>Adds round rooms, each beside an earlier one, so that ways are short and rooms have many neighbours.</summary>
    public void AddRoundRooms(double[] radii, double minGap, double maxGap, int count, Func<double, double>? swing = null)
    {
        var discs = new List<(int Row, int Column, double Radius)> { (_dice.Next(14, 36), _dice.Next(14, 36), Pick<double>(radii)) };
        for (int i = 0; i < 1500 && discs.Count < count; i++)
        {
            var from = discs[_dice.Next(discs.Count)];
            double radius = Pick<double>(radii), angle = _dice.NextDouble() * Math.Tau, away = from.Radius + radius + minGap + _dice.NextDouble() * (maxGap - minGap);
            int row = (int)Math.Round(from.Row + away * Math.Cos(angle)), column = (int)Math.Round(from.Column + away * Math.Sin(angle));
            if (Math.Min(row, column) >= Margin + radius && Math.Max(row, column) < Size - Margin - radius
                && discs.TrueForAll(disc => Math.Sqrt(Math.Pow(row - disc.Row, 2) + Math.Pow(column - disc.Column, 2)) >= radius + disc.Radius + minGap))
                discs.Add((row, column, radius));
        }
        foreach (var (row, column, radius) in discs)
            AddRoom(BlocksInDisc(row, column, radius, swing));
    }

    /// <summary>Divides a rectangle at random into rooms with one wall between them.</summary>
    public void SplitIntoRooms(int row, int column, int high, int wide, int minSide, int maxHeight, int maxWidth)
    {
        bool isTall = Math.Min(high, wide) > 2 * minSide ? (double)high / maxHeight > (double)wide / maxWidth : high > wide;
        int length = isTall ? high : wide;
        if (length <= 2 * minSide || high <= maxHeight && wide <= maxWidth && Chance(.7))
        {
            AddRoom(BlocksInBox(row, column, high, wide));
            return;
        }
        int cut = _dice.Next(minSide, length - minSide);
        SplitIntoRooms(row, column, isTall ? cut : high, isTall ? wide : cut, minSide, maxHeight, maxWidth);
        SplitIntoRooms(isTall ? row + cut + 1 : row, isTall ? column : column + cut + 1, isTall ? high - cut - 1 : high, isTall ? wide : wide - cut - 1, minSide, maxHeight, maxWidth);
    }

    /// <summary>Removes rooms at random, so that outlines differ and rock remains for secret rooms.</summary>
    /// <param name="kept">The number of rooms that always stay, counted from the first.</param>
    public void RemoveRooms(double share, int kept = 0)
    {
        foreach (var room in _rooms.Skip(kept).Where(_ => Chance(share)).ToArray())
            RemoveRoom(room);
    }

    /// <summary>Mirrors the left half of the plan to the right.</summary>
    /// <param name="first">The index of the first room to mirror; those before it lie in the middle.</param>
    public void MirrorLeftHalf(int first)
    {
        _isMirrored = true;
        foreach (var room in _rooms.Skip(first).ToArray())
        {
            DecorateRoom(room);
            _rooms.Add([.. room.Select(MirrorBlock)]);
        }
        for (int block = 0; block < Drawing.Blocks; block++)
            if (_signs[block] != Rock)
                _signs[MirrorBlock(block)] = _signs[block];
    }

    /// <summary>Connects neighbouring rooms: first so that all can be reached, then with extra ways. A room with a single way gets a second.</summary>
    /// <param name="islandCount">The number of small rooms that can only be reached by transport.</param>
    public void ConnectRooms(int maxWayLength, double extraWayChance, int width, char extraWayFloor = Floor, int islandCount = 0)
    {
        _islands.AddRange(_rooms.OrderBy(room => room.Count + _dice.Next(40)).Take(islandCount));
        var rooms = _rooms.Except(_islands).ToArray();
        int[][] rims = [.. rooms.Select(static room => room.Where(block => Array.Exists(WalkGraph.SideSteps, step => !room.Contains(block + step))).ToArray())];
        var edges = new List<(double Cost, int One, int Other, int From, int To)>();
        for (int i = 0; i < rooms.Length; i++)
            for (int j = 0; j < i; j++)
                if (NearestBlocks(rims[i], rims[j]) is var (from, to) && WalkGraph.StepsBetween(from, to) <= maxWayLength)
                    edges.Add((WalkGraph.StepsBetween(from, to) + _dice.NextDouble() * 3, i, j, from, to));
        edges.Sort();

        int[] group = [.. Enumerable.Range(0, rooms.Length)], wayCounts = new int[rooms.Length]; // rooms with the same group are connected; the number of ways of each room
        // Connects rooms of different groups, the nearest first. The other edges are spare.
        var spare = edges.Where(edge => !Join(edge.One, edge.Other, edge.From, edge.To)).ToArray();
        foreach (var (_, one, other, from, to) in spare)
            if (Chance(extraWayChance) || Math.Min(wayCounts[one], wayCounts[other]) < 2)
                Open(one, other, from, to, extraWayFloor);
        int largestGroup = group.CountBy(static number => number).MaxBy(static pair => pair.Value).Key;
        foreach (var (i, room) in rooms.Index())
            if (group[i] != largestGroup)
                RemoveRoom(room);
        foreach (var island in _islands.ToArray())
            if (!AddTransports(island, _rooms.Except(_islands).MinBy(room => NearestBlocks(island, room) is var (from, to) ? WalkGraph.StepsBetween(from, to) : 0)!))
                RemoveRoom(island);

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
            wayCounts[one]++;
            wayCounts[other]++;
            AddWay(from, to, width, floor);
        }
    }

    /// <summary>Returns the two blocks of two rooms that are nearest to each other; a random pair if several are.</summary>
    (int From, int To) NearestBlocks(IEnumerable<int> one, IEnumerable<int> other)
    {
        var (best, pair, count) = (WalkGraph.Unreachable, (0, 0), 0);
        foreach (int from in one)
            foreach (int to in other)
                if (WalkGraph.StepsBetween(from, to) is var apart && (apart < best || apart == best && _dice.Next(++count) == 0))
                {
                    if (apart < best)
                        count = 1;
                    (best, pair) = (apart, (from, to));
                }
        return pair;
    }

    /// <summary>Adds a way between two blocks, with one bend at most.</summary>
    void AddWay(int from, int to, int width, char floor)
    {
        int sideStep = Math.Abs(to / Size - from / Size) > Math.Abs(to % Size - from % Size) ? 1 : Size;
        var path = PathBetween(from, to);
        if (width > 1 && Array.Find([sideStep, -sideStep], step => _signs[from + step] != Rock && _signs[to + step] != Rock) is not 0 and var beside)
            path.AddRange(path.ToArray().Select(block => block + beside));
        int[] way = [.. path.Where(block => _signs[block] == Rock)];
        _ways.Add(way);
        Fill(way, floor);
    }

    /// <summary>Returns the blocks of a way between two others, first along a row or first along a column.</summary>
    List<int> PathBetween(int from, int to)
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
    bool AddTransports(HashSet<int> here, HashSet<int> there)
    {
        var (from, to) = NearestBlocks(Boards(here), Boards(there));
        int back = Landing(here, from), landing = Landing(there, to);
        if (from == 0 || back == 0 || landing == 0 || _transportCount + 2 > Signs.Transports.Length || WalkGraph.StepsBetween(from, to) > MaxTransportLength)
            return false;
        Fill(PathBetween(from, to).Where(block => _signs[block] == Rock), '=');
        (_signs[from], _signs[landing]) = (Signs.Transports[_transportCount], Signs.Targets[_transportCount++]);
        (_signs[to], _signs[back]) = (Signs.Transports[_transportCount], Signs.Targets[_transportCount++]);
        return true;

        IEnumerable<int> Boards(HashSet<int> room) => [.. room.Where(block => _signs[block] == Floor && IsAtWall(block) && !CutsFloor(block))];
        int Landing(HashSet<int> room, int board) => room.Where(block => _signs[block] == Floor && WalkGraph.StepsBetween(block, board) == 2 && !IsAtWall(block)).FirstOrDefault();
    }

    bool IsAtWall(int block) => Array.Exists(WalkGraph.SideSteps, step => Signs.Walls.Contains(_signs[block + step]));

    void RemoveRoom(HashSet<int> room)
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

    static bool IsInside(int row, int column) => Math.Min(row, column) >= Margin && Math.Max(row, column) < Size - Margin;

    static int MirrorBlock(int block) => block / Size * Size + Size - 1 - block % Size;
}
