using System.Buffers;

namespace Gloamhold.Pack;

// The contents of the rooms, as signs from docs/layers.md: a calm arrival, a landmark halfway, the stage before the portal, treasure in sight, secrets, and a purpose for each room.
sealed partial class Sketch
{
    const int MonsterFreeSteps = 7, WantedMonsters = 30; // steps around the arrival without monsters; monsters on a layer

    static readonly string[] _purposes = ["mmm$$", "bbCmb", "gC$", "*m$b", "mmbm", "emb$"]; // what is in a camp, a store, a hoard, a shrine, a hunting ground and a den

    static readonly (int High, int Wide)[] _closedRoomSizes = [(5, 6), (6, 5), (4, 5), (5, 4), (4, 4), (3, 5), (5, 3), (3, 3)];

    static readonly SearchValues<char> _interestingSigns = SearchValues.Create("<bCFco+$*!~Ef>?D^megKBMp" + Signs.Transports), _arrivalAndFoes = SearchValues.Create("<megKBMp"),
        _occupiedSigns = SearchValues.Create("<bCFco+$*!~Ef>?D^megKBMpn" + Signs.Transports + Signs.Targets + Signs.LaterArrivals);

    public int LandmarkBlock { get; private set; }

    bool FillRooms()
    {
        var rooms = _rooms.Except(_slides).Except(_islands).ToArray();
        int[] middles = [.. rooms.Select(MiddleOf)];
        var withoutTransports = new WalkGraph(_signs, shut: Signs.Transports);
        int[][] stepsFrom = [.. middles.Select(middle => withoutTransports.StepsFrom(middle))]; // for each room, the steps from its middle to each block
        if (ChooseEnds(rooms, middles, stepsFrom) is not (var arrival, var stage) || middles.Any(middle => stepsFrom[arrival][middle] == WalkGraph.Unreachable))
            return false;
        int wayLength = stepsFrom[arrival][middles[stage]];
        int[] way = [.. Enumerable.Range(0, Drawing.Blocks).Where(block => stepsFrom[arrival][block] + stepsFrom[stage][block] < wayLength + 4)]; // the shortest way to the stage, and all that are at most 3 steps longer
        int[] others = [.. Enumerable.Range(0, rooms.Length).Where(i => i != arrival && i != stage)];
        int[] onWay = [.. others.Where(i => rooms[i].Overlaps(way))], offWay = [.. others.Except(onWay)];
        if (offWay.Length < 4 || onWay.Length == 0)
            return false;

        int landmarkRoom = _isMirrored ? 0 : onWay.MaxBy(i => 5 * Math.Min(3, EdgeDistances(rooms[i])[middles[i]]) - Math.Abs(stepsFrom[arrival][middles[i]] - wayLength / 2)); // the ballroom, or a spacious room halfway
        if (!_isMirrored)
            foreach (var room in others.Select(i => rooms[i]).Concat(_islands))
                DecorateRoom(room);
        BuildStage(middles[stage], way.Where(rooms[stage].Contains).MinBy(block => stepsFrom[arrival][block]));
        LandmarkBlock = middles[landmarkRoom];
        BuildSquare(LandmarkBlock, 'A', WalkGraph.NeighbourSteps);
        BuildSquare(middles[arrival], Signs.Arrival, WalkGraph.SideSteps);
        Put(rooms[arrival], 'n'); // where a Doorstep Stone leads
        Put(rooms[arrival], '*');
        AddLaterArrivals([.. offWay.Where(i => stepsFrom[stage][middles[i]] > wayLength / 2).OrderByDescending(i => stepsFrom[arrival][middles[i]]).Take(2).Select(i => rooms[i])]);

        var hosts = others.Select(i => rooms[i]).ToArray();
        // A treasure room for the key, in sight of the way, and at least one secret room for the lever.
        if (!AddClosedRoom(_closedRoomSizes, Signs.Door, floorSign: '_', hosts, doorCount: 1, contents: "CCC*", way) || _region.SecretRoomDoors.Count(doors => AddClosedRoom(_closedRoomSizes[2..], Signs.Crack, floorSign: '`', rooms, doors, contents: "cco", way: [])) == 0)
            return false;
        for (int i = 0; i < _region.ShortCutCount; i++)
            AddShortCut(offWay, rooms, middles, stepsFrom);
        int door = Array.IndexOf(_signs, Signs.Door);
        var aside = offWay.Select(i => rooms[i]).OrderBy(room => Math.Abs(room.Min(block => WalkGraph.StepsBetween(block, door)) - 14)).ToList();
        foreach (var (i, sign) in "K!MF".Index()) // monster with the key, lever, guard of a mine and friends' chest: each about 14 steps from the locked door, in a room of its own if there are enough
            if (!aside.Skip(i).Concat(aside).Any(room => Put(room, sign, atWall: sign != Signs.KeyBearer)))
                return false;
        _region.AddSpecials(this, rooms[landmarkRoom]);
        AssignPurposes([.. hosts.Concat(_islands).Where(room => !_isMirrored || room.Min(static block => block % Size) < Size / 2)]);
        foreach (var slide in _slides)
            Fill(slide.Where(block => _signs[block] == Floor), Signs.Slide);
        if (_region.HasWalls)
            AddWalls();
        return true;
    }

    /// <summary>Returns the indices of the rooms for arrival and portal, far from each other; null if no room is large enough for the stage.</summary>
    (int Arrival, int Stage)? ChooseEnds(HashSet<int>[] rooms, int[] middles, int[][] stepsFrom)
    {
        if (_isMirrored)
            return rooms.Length > 2 ? (2, 1) : null; // in the order in which the ballroom's recipe adds them
        var pairs = from stage in Enumerable.Range(0, rooms.Length)
                    where BlocksInDisc(middles[stage] / Size, middles[stage] % Size, 3).All(block => _signs[block] == Floor)
                    from arrival in Enumerable.Range(0, rooms.Length)
                    where arrival != stage && stepsFrom[arrival][middles[stage]] < WalkGraph.Unreachable
                    select (Arrival: arrival, Stage: stage);
        return pairs.OrderByDescending(pair => stepsFrom[pair.Arrival][middles[pair.Stage]] - rooms[pair.Arrival].Count / 8 + _dice.Next(15)).Select(static pair => ((int, int)?)pair).FirstOrDefault();
    }

    /// <summary>Builds the stage: a picture in the floor between pillars, the gatekeeper, and behind him the portal.</summary>
    void BuildStage(int middle, int entrance)
    {
        int down = middle / Size - entrance / Size, across = middle % Size - entrance % Size;
        int ahead = Math.Abs(down) > Math.Abs(across) ? Math.Sign(down) * Size : across > 0 ? 1 : -1;
        Fill(BlocksInDisc(middle / Size, middle % Size, 2).Where(block => _signs[block] == Floor), ':');
        (_signs[middle], _signs[middle + 2 * ahead], _signs[middle + 3 * ahead]) = ('O', Signs.Gatekeeper, Signs.Portal);
        foreach (int corner in (int[])[-2 * Size - 2, -2 * Size + 2, 2 * Size - 2, 2 * Size + 2])
            if (!CutsFloor(middle + corner))
                _signs[middle + corner] = '&';
    }

    /// <summary>Puts a sign on a block, special floor around it, and pillars where there is space.</summary>
    void BuildSquare(int middle, char sign, int[] steps)
    {
        Fill(steps.Select(step => middle + step).Where(block => _signs[block] == Floor), ':');
        _signs[middle] = sign;
        foreach (int corner in (int[])[-3 * Size - 3, -3 * Size + 3, 3 * Size - 3, 3 * Size + 3])
            if (middle + corner is > Size and < Drawing.Blocks - Size && _signs[middle + corner] == Floor && Array.TrueForAll(WalkGraph.NeighbourSteps, step => _signs[middle + corner + step] == Floor))
                _signs[middle + corner] = '&';
    }

    /// <summary>Adds arrivals for later rounds through the plans. Two rooms and the usual arrival take turns; the latter counts where a digit is missing.</summary>
    void AddLaterArrivals(HashSet<int>[] rooms)
    {
        if (rooms.Length > 1)
            foreach (char digit in "0369147")
                Put(rooms["147".Contains(digit) ? 1 : 0], digit);
    }

    /// <summary>Adds transports between two rooms that lie side by side but are a long walk apart.</summary>
    void AddShortCut(int[] offWay, HashSet<int>[] rooms, int[] middles, int[][] stepsFrom)
    {
        var pairs = from one in offWay from other in offWay where stepsFrom[one][middles[other]] > WalkGraph.StepsBetween(middles[one], middles[other]) + 16 select (one, other);
        foreach (var (one, other) in pairs.OrderByDescending(pair => stepsFrom[pair.one][middles[pair.other]] - 3 * WalkGraph.StepsBetween(middles[pair.one], middles[pair.other])).Take(20))
            if (!rooms[one].Concat(rooms[other]).Any(block => Signs.Transports.Contains(_signs[block])) && AddTransports(rooms[one], rooms[other]))
                return;
    }

    /// <summary>Adds a closed room in the rock beside a host room; with two doors it connects two hosts. Returns false if there is no place for it.</summary>
    /// <param name="way">The blocks from which the room should be seen; it is put near them.</param>
    bool AddClosedRoom((int High, int Wide)[] sizes, char doorSign, char floorSign, HashSet<int>[] hosts, int doorCount, string contents, int[] way)
    {
        int[] owner = new int[Drawing.Blocks]; // for each block the index of its host room plus 1; 0 for none
        foreach (var (i, host) in hosts.Index())
            foreach (int block in host.Where(block => _signs[block] is Floor or ':'))
                owner[block] = i + 1;
        foreach (var (high, wide) in sizes)
        {
            var spots = from row in Enumerable.Range(Margin, Size - 2 * Margin - high) from column in Enumerable.Range(Margin, Size - 2 * Margin - wide) select (row, column);
            var free = spots.Where(spot => IsRock(spot.row - 1, spot.column - 1, high + 2, wide + 2))
                .OrderBy(spot => way.Where(static (_, i) => i % 5 == 0).Select(block => WalkGraph.StepsBetween((spot.row + high / 2) * Size + spot.column + wide / 2, block)).DefaultIfEmpty().Min() + _dice.NextDouble() * 3);
            foreach (var (row, column) in free)
            {
                var sharedWalls = FindSharedWalls(owner, row, column, high, wide).GroupBy(static gap => gap.Owner, static gap => gap.Wall).ToArray();
                if (sharedWalls.Length < doorCount)
                    continue;
                int[] room = [.. BlocksInBox(row, column, high, wide)];
                Fill(room, floorSign);
                _dice.Shuffle(sharedWalls);
                foreach (int[] walls in sharedWalls.Take(doorCount).Select(static side => side.ToArray()))
                {
                    int open = walls[_dice.Next(walls.Length)];
                    if (doorSign == Signs.Door)
                        Fill(walls, '='); // low walls, so that the hero sees what the key is for
                    _signs[open] = doorSign;
                }
                foreach (char thing in contents)
                    Put(room, thing, atWall: true);
                return true;
            }
        }
        return false;
    }

    /// <summary>Returns the blocks between a rectangle and the rooms beside it, with the numbers of these rooms.</summary>
    static IEnumerable<(int Wall, int Owner)> FindSharedWalls(int[] owner, int row, int column, int high, int wide)
    {
        int first = row * Size + column, last = first + (high - 1) * Size + wide - 1;
        for (int i = 0; i < Math.Max(high, wide); i++)
            foreach (var (corner, along, outward) in ((int, int, int)[])[(first, 1, -Size), (last, -1, Size), (first, Size, -1), (last, -Size, 1)])
                if (i < (Math.Abs(along) == 1 ? wide : high) && owner[corner + i * along + 2 * outward] is > 0 and var host)
                    yield return (corner + i * along + outward, host);
    }

    bool IsRock(int row, int column, int high, int wide)
    {
        for (int i = row; i < row + high; i++)
            if (_signs.AsSpan(i * Size + column, wide).ContainsAnyExcept(Rock))
                return false;
        return !_pits.Contains((row + high / 2) * Size + column + wide / 2);
    }

    /// <summary>Puts guards on the ways, gives each room a purpose that its neighbours don't have, and fills places that are still empty.</summary>
    void AssignPurposes(HashSet<int>[] rooms)
    {
        foreach (int[] way in _ways)
            if (way.Length > 0 && Chance(_region.Guards.Share) && !Find(_arrivalAndFoes).Any(block => WalkGraph.StepsBetween(block, way[0]) < MonsterFreeSteps))
                Put(way, Pick<char>(_region.Guards.Who));
        foreach (var slide in _slides)
        {
            Put(slide.Order().Take(8), 'f');
            Put(slide.Order().TakeLast(8), 'f');
        }
        var given = new List<(int Middle, string Purpose)>();
        foreach (var room in rooms)
        {
            int middle = room.ElementAt(room.Count / 2);
            string purpose = _purposes.Concat(_region.RoomContents).MinBy(purpose => given.Sum(other => other.Purpose != purpose ? 0 : (WalkGraph.StepsBetween(other.Middle, middle) < 16 ? 3 : 0) + (_region.RoomContents.Contains(purpose) ? .5 : 1)) + _dice.NextDouble())!;
            given.Add((middle, purpose));
            if (purpose[0] == '^') // only in the kitchens: the traps are stoves, which stand along the counters
                Fill(room.Where(block => _signs[block] == Floor && (block / Size + block % Size) % 2 == 1 && Array.Exists(WalkGraph.SideSteps, step => _signs[block + step] == '=')), '^');
            foreach (char thing in purpose.TrimStart('^').Take(Math.Max(2, room.Count / 9)))
                Put(room, thing, atWall: "bC~".Contains(thing));
        }
        for (int i = 0; i < 70; i++)
        {
            int[] toNearest = WalkGraph.StepsFromNearest(Find(_interestingSigns), WalkGraph.SideSteps, block => !Signs.Walls.Contains(_signs[block]));
            int lonely = Enumerable.Range(0, Drawing.Blocks).MaxBy(block => toNearest[block] == WalkGraph.Unreachable ? 0 : toNearest[block]), foes = _signs.Count(Signs.Foes.Contains);
            if (toNearest[lonely] < (foes >= WantedMonsters - 4 ? 5 : 4))
                break;
            Put(Enumerable.Range(0, Drawing.Blocks).Where(block => toNearest[block] < WalkGraph.Unreachable && WalkGraph.StepsBetween(block, lonely) < 3), foes < WantedMonsters ? 'm' : Pick('$', 'b'));
        }
    }

    /// <summary>Puts a thing on the best block of a room: chests along walls, monsters in the open, all apart. Returns false if there is none.</summary>
    public bool Put(IEnumerable<int> room, char sign, bool atWall = false)
    {
        int[] things = [.. Find(_occupiedSigns)];
        bool isFoe = Signs.Foes.Contains(sign), isSolid = Signs.Solid.Contains(sign) || sign == Signs.Lever;
        var (best, place) = (double.MinValue, 0);
        foreach (int block in room)
        {
            if (_signs[block] is not (Floor or '_' or '`') || isSolid && CutsFloor(block) || Array.Exists(things, thing => Crowds(_signs[thing], WalkGraph.StepsBetween(thing, block))))
                continue;
            int walls = WalkGraph.SideSteps.Count(step => Signs.Walls.Contains(_signs[block + step])), nearest = things.Length == 0 ? 5 : things.Min(thing => WalkGraph.StepsBetween(thing, block));
            double score = _dice.NextDouble() * 2 + (atWall ? 2 : -1.3) * Math.Min(walls, 2) + .6 * Math.Min(5, nearest);
            if (score > best)
                (best, place) = (score, block);
        }
        if (place == 0)
            return false;
        _signs[place] = sign;
        if (_isMirrored && "megCb$*".Contains(sign) && WalkGraph.StepsBetween(place, MirrorBlock(place)) > 3 && _signs[MirrorBlock(place)] == Floor)
            _signs[MirrorBlock(place)] = sign;
        return true;

        bool Crowds(char other, int apart) =>
            isFoe && other == Signs.Arrival && apart < MonsterFreeSteps
            || apart < 3 && (isFoe && (Signs.Landings.Contains(other) || Signs.Foes.Contains(other)) || Signs.Landings.Contains(sign) && Signs.Foes.Contains(other))
            || apart < 2 && Signs.Transports.Contains(other);
    }

    IEnumerable<int> Find(SearchValues<char> signs)
    {
        for (int at = 0; _signs.AsSpan(at).IndexOfAny(signs) is >= 0 and var next; at++)
            yield return at += next;
    }

    /// <summary>True if something solid on this block would cut the floor around it into parts.</summary>
    bool CutsFloor(int block)
    {
        int parts = 0;
        for (int i = 0; i < 8; i += 2)
            if (IsFree(i) && !(IsFree(i + 1) && IsFree(i + 2)))
                parts++;
        return parts > 1;

        bool IsFree(int way) => _signs[block + WalkGraph.NeighbourSteps[way % 8]] is var sign && !Signs.Walls.Contains(sign) && !Signs.Solid.Contains(sign) && !Signs.Transports.Contains(sign);
    }

    /// <summary>Returns the free block of a room that lies farthest from its edge.</summary>
    int MiddleOf(HashSet<int> room)
    {
        int[] depth = EdgeDistances(room);
        return room.MaxBy(block => _signs[block] == Floor ? depth[block] : -1);
    }

    /// <summary>Returns for each block of a room its distance from the edge.</summary>
    static int[] EdgeDistances(HashSet<int> room) => WalkGraph.StepsFromNearest(room.Where(block => Array.Exists(WalkGraph.NeighbourSteps, step => !room.Contains(block + step))), WalkGraph.NeighbourSteps, room.Contains);

    void DecorateRoom(HashSet<int> room)
    {
        int[] depth = EdgeDistances(room);
        int deepest = room.Max(block => depth[block]) + 1, top = room.Min() / Size, left = room.Min(static block => block % Size);
        int high = room.Max() / Size - top + 1, wide = room.Max(static block => block % Size) - left + 1;
        foreach (int block in room.Where(block => _signs[block] == Floor).ToArray())
        {
            int row = block / Size - top, column = block % Size - left;
            var (along, across) = high > wide ? (row, column) : (column, row);
            _signs[block] = _region.ChooseSign(new(row, column, depth[block] + 1, deepest, along, across, Math.Max(high, wide), Math.Min(high, wide), room.Count));
            if (_signs[block] == Rock)
                _pits.Add(block);
        }
    }

    /// <summary>Adds walls around all floor, and hidden ones around secret rooms.</summary>
    void AddWalls()
    {
        char[] floor = [.. _signs];
        for (int block = Size + 1; block < Drawing.Blocks - Size - 1; block++)
            if (floor[block] == Rock && !_pits.Contains(block) && WalkGraph.NeighbourSteps.Select(step => floor[block + step]).Where(static sign => sign != Rock).ToArray() is { Length: > 0 } beside)
                _signs[block] = Array.TrueForAll(beside, "`co".Contains) ? '|' : '#';
    }
}
