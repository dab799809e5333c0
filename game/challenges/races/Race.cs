using System.Globalization;
using System.Text.Json.Nodes;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>
/// A race against the clock: the hero collects packets until the time is up or none is left.
/// During the race a treasure appears. When the hero takes it, all packets hold more for a while.
/// </summary>
public sealed class Race(SpecialLevelData level, GameMap map)
{
    /// <summary>The factor by which the hero runs faster than on other layers.</summary>
    public const float Pace = 1.4f;

    const float StartSeconds = 3;
    const uint MostDigits = 100_000;
    const uint FirstDrop = 1700, DropsARace = 10, Plain = 1, Rich = 2;

    GameMapBlock? _treasure;

    /// <summary>Raised when something happens that the player should see or hear.</summary>
    public event Action<RaceMoment>? Happened;

    public SpecialLevelData Level => level;

    public float ToStart { get; private set; } = StartSeconds;

    public float Left { get; private set; } = level._uLevelTime;

    /// <summary>The gold or pet food collected so far.</summary>
    public uint Got { get; private set; }

    /// <summary>True while the hero can run: after the countdown, and before the end.</summary>
    public bool IsOn => ToStart <= 0 && !IsOver;

    public bool IsOver { get; private set; }

    public TreasureState Treasure { get; private set; }

    /// <summary>The block where the treasure is or will appear; null while the player is not told of it.</summary>
    public (int X, int Y)? TreasureAt => _treasure is { } block && SecondsToTreasure is not null ? (block.X, block.Y) : null;

    /// <summary>Seconds until the treasure appears or, if it is there, disappears; null while the player is not told of it.</summary>
    public float? SecondsToTreasure => Treasure switch
    {
        TreasureState.Hidden when Passed >= Config._jubaopenTipTime => Config._jubaopenAppearTime - Passed,
        TreasureState.Out => Config._jubaopenAppearTime + Config._jubaopenDisappearTime - Passed,
        _ => null,
    };

    /// <summary>Seconds for which all packets still hold more.</summary>
    public float RichLeft { get; private set; }

    /// <summary>Seconds for which all packets have held more already.</summary>
    internal float RichFor => Treasure == TreasureState.Taken ? Config._jubaopenEffectTime - RichLeft : 0;

    /// <summary>The id of the resource in the packets: gold or pet food.</summary>
    public uint Prize => PrizeOf(level);

    /// <inheritdoc cref="Prize"/>
    public static uint PrizeOf(SpecialLevelData level) => Drop(level, Plain)._moneyMax != 0 ? Resource.Gold : Resource.PetFood;

    static GameConfig Config => DataManager.Instance().GetGameConfig();

    float Passed => level._uLevelTime - Left;

    /// <summary>Returns a result as text: exact up to five digits, shortened above.</summary>
    public static string Points(uint count) => count < MostDigits ? count.ToString(CultureInfo.InvariantCulture) : GameApplication.GetKMBTxt(count);

    /// <summary>Advances the race by some seconds.</summary>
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

    /// <summary>Ends the race, even before the time is up. What the hero has collected counts.</summary>
    public void End()
    {
        if (IsOver)
            return;
        IsOver = true;
        Happened?.Invoke(RaceMoment.Over);
    }

    /// <summary>Takes the packet or the treasure on a block.</summary>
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

    /// <summary>Restores a race from a save. It continues after a new countdown.</summary>
    internal void Unpack(JsonObject saved)
    {
        (Left, Got) = (Math.Clamp(saved["_specialTimeLeft"].As(0f), 0, Left), saved["_specialResourceGot"].As(0u));
        if (saved["_changeResource"].Text() == "1")
            RichLeft = Math.Max(0, Config._jubaopenEffectTime - saved["_changeResourceTime"].As(0f));
        int place = saved["treasure"].As(-1);
        _treasure = map.GetGameMapBlock(place / GameMap.Size, place % GameMap.Size);
        Treasure = (TreasureState)saved["_superResourceStatus"].As(0);
        if (Treasure <= TreasureState.Out && _treasure is null)
            Treasure = Treasure == TreasureState.Out ? TreasureState.Gone : TreasureState.None; // a treasure that has not appeared yet can be placed anew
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
