using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The war for the mines as the world last told it: who holds which place since when.</summary>
public sealed class MineWar
{
    public const int _LargeMineCount = 5, _MediumMineCount = 20, FirstMedium = 1 + _LargeMineCount, SmallMine = FirstMedium + _MediumMineCount, Places = SmallMine + 1;

    /// <summary>The share of what somebody has dug that goes to whoever beats him.</summary>
    public const float _plunderRate = .3f;

    /// <summary>Seconds that a place must be held before one may leave it, and that one may hold places a day.</summary>
    public const uint _retreatLimit = 7200, _maxOccupyTime = 28800;

    const uint Day = 86400, Minute = 60;

    readonly uint _hero;
    readonly uint _mineTime; // a day, and the seconds for which he had held places on it before the one that he holds now

    public enum _MineType { Non, Huge, Large, Medium, Small }

    /// <exception cref="FormatException">It isn't whole.</exception>
    public MineWar(JsonObject info, uint hero)
    {
        if (info["table"] is not JsonArray { Count: > 0 } told || told[0] is not JsonObject table)
            throw new FormatException("Nothing is told of the mines.");
        (_hero, _mineTime, _curMineWar, Monster) = (hero, info["minewartime"].As(0u), info["curminewar"].As(0u), table["monster"].As(0u));
        _dicPlayers = told.Skip(1).OfType<JsonObject>().Select(static one => PlayerInfo.Read(one, "power")).DistinctBy(static one => one._idPlayer).ToDictionary(static one => one._idPlayer);
        uint small = info["smallmine"].As(0u);
        Mines = [.. Enumerable.Range(0, Places).Select(place => Read(place))];

        Mine Read(int place)
        {
            var size = SizeOf(place);
            string name = size.ToString().ToLowerInvariant(), at = size is _MineType.Large or _MineType.Medium ? IndexOf(place).ToString() : "";
            var (owner, since) = size == _MineType.Small ? (small == 0 ? 0 : hero, small) : (table[$"{name}owner{at}"].As(0u), table[$"{name}time{at}"].As(0u));
            return new(place, owner, since, table[$"{name}type"].As(0u), table[$"{name}output"].As(0u));
        }
    }

    /// <summary>The number of his area: whoever gets deeper comes into a richer one.</summary>
    public uint _curMineWar { get; }

    /// <summary>Who sits in the places that nobody holds.</summary>
    public uint Monster { get; }

    /// <summary>The huge one, the large and the medium ones, and the small one that everybody has for himself.</summary>
    public IReadOnlyList<Mine> Mines { get; }

    public IReadOnlyDictionary<uint, PlayerInfo> _dicPlayers { get; }

    /// <summary>What he holds.</summary>
    public Mine? Own => Mines.FirstOrDefault(mine => mine.Owner != 0 && mine.Owner == _hero);

    public static _MineType SizeOf(int place) => place switch { 0 => _MineType.Huge, < FirstMedium => _MineType.Large, < SmallMine => _MineType.Medium, _ => _MineType.Small };

    /// <summary>Its number among those of its size, from 0.</summary>
    public static int IndexOf(int place) => place switch { 0 or SmallMine => 0, < FirstMedium => place - 1, _ => place - FirstMedium };

    /// <summary>The seconds for which he has held places today.</summary>
    public uint GetTodayOccupyTime(uint now)
    {
        uint today = now / Day * Day, before = _mineTime >= today ? _mineTime - today : 0;
        uint current = Own is { } own && own.Since < now ? now - Math.Max(own.Since, today) : 0;
        return Math.Min(_maxOccupyTime, before + current);
    }

    /// <summary>A place, and who holds it since when.</summary>
    /// <param name="Owner">0 for nobody.</param>
    /// <param name="Kind">Gold, iron, copper or silver, from 1 on.</param>
    /// <param name="Output">A minute.</param>
    public sealed record Mine(int Place, uint Owner, uint Since, uint Kind, uint Output)
    {
        public _MineType Size => SizeOf(Place);

        /// <summary>What has been dug for its holder.</summary>
        public long Dug(uint now) => Owner == 0 || now < Since ? 0 : (now - Since) / Minute * (long)Output;

        /// <summary>What whoever beats him gets of that.</summary>
        public long Prize(uint now) => (long)(Dug(now) * _plunderRate);
    }
}
