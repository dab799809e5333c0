using System.Globalization;
using System.Text.Json.Nodes;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>
/// A race against the clock: he carries together what the tenants have dropped, until his time is up or nothing is left.
/// Somewhere a treasure comes out meanwhile. Whoever takes it finds more in every packet for a while.
/// </summary>
public sealed class Race(SpecialLevelData level, GameMap map)
{
    /// <summary>How much faster he runs than on other layers.</summary>
    public const float Pace = 1.4f;

    const float StartSeconds = 3;
    const uint MostDigits = 100_000;
    const uint FirstDrop = 1700, DropsARace = 10, Plain = 1, Rich = 2; // drop tables

    GameMapBlock? _treasure;

    /// <summary>Something happened that is worth a sound or a look.</summary>
    public event Action<RaceMoment>? Happened;

    public SpecialLevelData Level => level;

    /// <summary>Seconds until he may run.</summary>
    public float ToStart { get; private set; } = StartSeconds;

    /// <summary>Seconds that are left.</summary>
    public float Left { get; private set; } = level._uLevelTime;

    /// <summary>What he has carried together.</summary>
    public uint Got { get; private set; }

    /// <summary>He may run.</summary>
    public bool IsOn => ToStart <= 0 && !IsOver;

    public bool IsOver { get; private set; }

    public TreasureState Treasure { get; private set; }

    /// <summary>Where the treasure is, or will be, once that is known.</summary>
    public (int X, int Y)? TreasureAt => _treasure is { } block && SecondsToTreasure is not null ? (block.X, block.Y) : null;

    /// <summary>Seconds until the treasure comes out or, when it is there, until it goes; null while there is nothing to tell.</summary>
    public float? SecondsToTreasure => Treasure switch
    {
        TreasureState.Hidden when Passed >= Config._jubaopenTipTime => Config._jubaopenAppearTime - Passed,
        TreasureState.Out => Config._jubaopenAppearTime + Config._jubaopenDisappearTime - Passed,
        _ => null,
    };

    /// <summary>Seconds for which all packets hold more.</summary>
    public float RichLeft { get; private set; }

    /// <summary>Seconds for which they have held more already.</summary>
    internal float RichFor => Treasure == TreasureState.Taken ? Config._jubaopenEffectTime - RichLeft : 0;

    /// <summary>What all this is about: gold, or pet food.</summary>
    public uint Prize => PrizeOf(level);

    /// <inheritdoc cref="Prize"/>
    public static uint PrizeOf(SpecialLevelData level) => Drop(level, Plain)._moneyMax != 0 ? Resource.Gold : Resource.PetFood;

    static GameConfig Config => DataManager.Instance().GetGameConfig();

    float Passed => level._uLevelTime - Left;

    /// <summary>What somebody has collected, to the last coin as long as that can be read.</summary>
    public static string Points(uint count) => count < MostDigits ? count.ToString(CultureInfo.InvariantCulture) : GameApplication.GetKMBTxt(count);

    /// <summary>Lets time pass.</summary>
    public void Pass(float seconds)
    {
        if (IsOver)
            return;
        if (ToStart > 0)
        {
            ToStart -= seconds;
            return;
        }
        Left = Math.Max(0, Left - seconds);
        if (RichLeft > 0 && (RichLeft = Math.Max(0, RichLeft - seconds)) == 0)
            Happened?.Invoke(RaceMoment.RichesOver);
        MoveTreasure();
        if (Left == 0)
            End();
    }

    /// <summary>He has had enough, or his time is up. What he has carried together counts.</summary>
    public void End()
    {
        if (IsOver)
            return;
        IsOver = true;
        Happened?.Invoke(RaceMoment.Over);
    }

    /// <summary>He has come to a packet, or to the treasure.</summary>
    internal void Take(Player hero, GameMapBlock block)
    {
        if (!IsOn)
            return;
        if (block.Kind == eBFTypeSuperResource)
        {
            (Treasure, RichLeft) = (TreasureState.Taken, Config._jubaopenEffectTime);
            map.Take(block);
            Happened?.Invoke(RaceMoment.TreasureTaken);
            return;
        }
        var drop = Drop(level, RichLeft > 0 ? Rich : Plain);
        var (least, most) = Prize == Resource.Gold ? (drop._moneyMin, drop._moneyMax) : (drop._uPetFoodsMin, drop._uPetFoodsMax);
        uint found = (uint)GameApplication.Instance.GetRandom().Whole((int)least.data, (int)most.data);
        Got += found;
        map.Take(block);
        hero.Tell($"+{Points(found)}", RichLeft > 0 ? "dmg-thunder" : "num");
        Happened?.Invoke(RaceMoment.PacketTaken);
        if (!map.Blocks.Any(static block => block.Kind == eBFTypeResourcePacket))
            End();
    }

    /// <summary>Goes on with a race that a save holds. He gets a new start for it.</summary>
    internal void Unpack(JsonObject saved)
    {
        (Left, Got) = (Math.Clamp(saved["_specialTimeLeft"].As(0f), 0, Left), saved["_specialResourceGot"].As(0u));
        if (saved["_changeResource"].Text() == "1")
            RichLeft = Math.Max(0, Config._jubaopenEffectTime - saved["_changeResourceTime"].As(0f));
        int place = saved["treasure"].As(-1);
        _treasure = map.GetGameMapBlock(place / GameMap.Size, place % GameMap.Size);
        Treasure = (TreasureState)saved["_superResourceStatus"].As(0);
        if (Treasure <= TreasureState.Out && _treasure is null)
            Treasure = Treasure == TreasureState.Out ? TreasureState.Gone : TreasureState.None; // what he hasn't seen yet may lie elsewhere
        else if (Treasure == TreasureState.Out)
            map.PutTreasure(_treasure!);
    }

    void MoveTreasure()
    {
        if (Treasure == TreasureState.None)
        {
            var free = map.Blocks.Where(static block => block is { IsOpen: true, Kind: eBFTypeNone, Cell.IsRefuge: true }).ToArray();
            (_treasure, Treasure) = free.Length > 0 ? (free[GameApplication.Instance.GetRandom().Whole(0, free.Length)], TreasureState.Hidden) : (null, TreasureState.Gone);
        }
        else if (Treasure == TreasureState.Hidden && SecondsToTreasure <= 0)
        {
            Treasure = TreasureState.Out;
            map.PutTreasure(_treasure!);
            Happened?.Invoke(RaceMoment.TreasureOut);
        }
        else if (Treasure == TreasureState.Out && SecondsToTreasure <= 0)
        {
            Treasure = TreasureState.Gone;
            map.Take(_treasure!);
        }
    }

    static DropTableData Drop(SpecialLevelData level, uint size) => DataManager.Instance().GetDropTableData(FirstDrop + level._id * DropsARace + size)!;
}
