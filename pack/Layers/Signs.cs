using System.Buffers;

namespace Gloamhold.Pack;

/// <summary>The signs of floor plans, as docs/layers.md lists them.</summary>
static class Signs
{
    public const char Arrival = '<', Portal = '>', KeyBearer = 'K', Door = 'D', Lever = '!', Crack = '?', Gatekeeper = 'B', Falling = '-', Packet = 'P', Ambush = 'p', Slide = '/';

    /// <summary>Blocks that can never be walked on.</summary>
    public static readonly SearchValues<char> Walls = SearchValues.Create(" #=&A|");

    /// <summary>Things that are used from the block beside them and always stay in the way.</summary>
    public static readonly SearchValues<char> Solid = SearchValues.Create("bCF~c");

    /// <summary>Transports and where they lead: each to the target with the same letter.</summary>
    public const string Transports = "QRSTUVWXYZ", Targets = "qrstuvwxyz";

    /// <summary>Where the hero arrives when all plans have been shown and begin again: at 0 in the second round, at 1 in the third, and so on.</summary>
    public const string LaterArrivals = "0123456789";

    /// <summary>Plain floor, to which the hero can be teleported at random.</summary>
    public const string Floors = ".:/";

    public static readonly SearchValues<char> Foes = SearchValues.Create("megKBMp");

    /// <summary>Everything that a player may want to reach.</summary>
    public static readonly SearchValues<char> Things = SearchValues.Create("bCFco+$*!~Ef>?D^megKBMp" + Transports);

    /// <summary>Where the hero can appear.</summary>
    public static readonly SearchValues<char> Landings = SearchValues.Create("n" + Targets + LaterArrivals);

    /// <summary>What blocks the view: high walls, rock, and what is closed or still hidden.</summary>
    public static readonly SearchValues<char> ViewBlockers = SearchValues.Create(" #|`co+?D");

    const int SlideBuild = 12;

    // The cells of the packed table: "2" is plain floor. "0&4&0" is a block that does something: its ground, its eBlockFuncType, and 1 if the hero can walk there.
    // "*" hides a block until the lever is pulled; "#" bars random teleports.
    static readonly Dictionary<char, string> _cells = new()
    {
        [' '] = "",
        ['#'] = "1",
        ['='] = "3",
        ['.'] = "2",
        [':'] = "4",
        [Slide] = $"{SlideBuild}",
        ['&'] = "5",
        ['O'] = "10",
        ['A'] = "11",
        ['_'] = "#2",
        ['`'] = "*2",
        ['|'] = "*1",
        ['c'] = "*0&5&0",
        ['o'] = "*0&3&1",
        ['+'] = "*0&10&1",
        [Arrival] = "0&1&1",
        [Portal] = "0&2&1",
        ['$'] = "0&3&1",
        ['b'] = "0&4&0",
        ['C'] = "0&5&0",
        ['F'] = "0&9&0",
        ['*'] = "0&10&1",
        ['^'] = "0&11&1",
        [Door] = "0&12&0",
        [Crack] = "0&13&0",
        [Lever] = "0&14&0",
        ['n'] = "0&15&1",
        [Falling] = "0&16&1",
        ['~'] = "0&17&0",
        ['E'] = "0&18&1",
        [Packet] = "0&19&1",
        ['f'] = "0&21&1",
        ['m'] = "0&80&0",
        ['e'] = "0&81&0",
        ['g'] = "0&82&0",
        [KeyBearer] = "0&84&0",
        [Gatekeeper] = "0&85&0",
        ['p'] = "0&86&1",
        ['M'] = "0&100&0",
    };

    static Signs()
    {
        for (int i = 0; i < 10; i++)
        {
            _cells[Transports[i]] = $"0&{50 + i}&1";
            _cells[Targets[i]] = $"0&{60 + i}&1";
            _cells[LaterArrivals[i]] = $"0&{250 + i}&1";
        }
    }

    /// <summary>Returns a sign's cell in the packed table, or null if there is no such sign.</summary>
    public static string? Cell(char sign) => _cells.GetValueOrDefault(sign);

    /// <summary>Returns the cell of something on a slide instead of plain floor.</summary>
    public static string OnSlide(string cell) => cell.StartsWith("0&") ? $"{SlideBuild}{cell[1..]}" : cell;
}
