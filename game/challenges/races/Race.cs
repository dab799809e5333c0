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
    public const float SpeedFactor = 1.4f;

    const float StartSeconds = 3;
    const uint ShortenedFrom = 100_000;
    const uint FirstDropTable = 1700, DropTablesPerRace = 10, PlainDrop = 1, RichDrop = 2;

    GameMapBlock? _treasureBlock;

    /// <summary>Raised when something happens that the player should see or hear.</summary>
    public event Action<RaceMoment>? Happened;

    public SpecialLevelData Level => level;

    public float SecondsToStart { get; private set; } = StartSeconds;

    public float SecondsLeft { get; private set; } = level._uLevelTime;

    /// <summary>The gold or pet food collected so far.</summary>
    public uint Collected { get; private set; }

    /// <summary>True while the hero can run: after the countdown, and before the end.</summary>
    public bool IsRunning => SecondsToStart <= 0 && !IsOver;

    public bool IsOver { get; private set; }

    public TreasureState Treasure { get; private set; }

    /// <summary>The block where the treasure is or will soon appear; null at all other times.</summary>
    public (int X, int Y)? TreasureAt => _treasureBlock is { } block && SecondsToTreasure is not null ? (block.X, block.Y) : null;

    /// <summary>Seconds until the treasure appears or, if it is there, disappears; null if it is gone or doesn't appear soon.</summary>
    public float? SecondsToTreasure => Treasure switch
    {
        TreasureState.Hidden when SecondsPassed >= Config._jubaopenTipTime => Config._jubaopenAppearTime - SecondsPassed,
        TreasureState.Out => Config._jubaopenAppearTime + Config._jubaopenDisappearTime - SecondsPassed,
        _ => null,
    };

    /// <summary>Seconds until the packets hold the usual amount again; 0 if they do.</summary>
    public float RichSecondsLeft { get; private set; }

    /// <summary>Seconds for which the packets have held more since the hero took the treasure; 0 if he hasn't.</summary>
    internal float RichSecondsPassed => Treasure == TreasureState.Taken ? Config._jubaopenEffectTime - RichSecondsLeft : 0;

    /// <summary>The id of the resource in the packets: gold or pet food.</summary>
    public uint PrizeId => PrizeIdOf(level);

    /// <inheritdoc cref="PrizeId"/>
    public static uint PrizeIdOf(SpecialLevelData level) => GetDropTable(level, PlainDrop)._moneyMax != 0 ? Resource.Gold : Resource.PetFood;

    static GameConfig Config => DataManager.Instance().GetGameConfig();

    float SecondsPassed => level._uLevelTime - SecondsLeft;

    /// <summary>Returns a result as text: exact up to five digits, shortened above.</summary>
    public static string FormatResult(uint count) => count < ShortenedFrom ? count.ToString(CultureInfo.InvariantCulture) : GameApplication.GetKMBTxt(count);

    /// <summary>Advances the race by some seconds.</summary>
    public void Advance(float seconds)
    {
        if (IsOver)
            return;
        if (SecondsToStart > 0)
        {
            SecondsToStart -= seconds;
            return;
        }
        SecondsLeft = Math.Max(0, SecondsLeft - seconds);
        if (RichSecondsLeft > 0 && (RichSecondsLeft = Math.Max(0, RichSecondsLeft - seconds)) == 0)
            Happened?.Invoke(RaceMoment.RichesOver);
        UpdateTreasure();
        if (SecondsLeft == 0)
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
        if (!IsRunning)
            return;
        if (block.Kind == eBFTypeSuperResource)
        {
            (Treasure, RichSecondsLeft) = (TreasureState.Taken, Config._jubaopenEffectTime);
            map.RemoveLoot(block);
            Happened?.Invoke(RaceMoment.TreasureTaken);
            return;
        }
        var drop = GetDropTable(level, RichSecondsLeft > 0 ? RichDrop : PlainDrop);
        var (least, most) = PrizeId == Resource.Gold ? (drop._moneyMin, drop._moneyMax) : (drop._uPetFoodsMin, drop._uPetFoodsMax);
        uint found = (uint)GameApplication.Instance.GetRandom().Whole((int)least.data, (int)most.data);
        Collected += found;
        map.RemoveLoot(block);
        hero.ShowFloatingText($"+{FormatResult(found)}", RichSecondsLeft > 0 ? "dmg-thunder" : "num");
        Happened?.Invoke(RaceMoment.PacketTaken);
        if (!map.Blocks.Any(static block => block.Kind == eBFTypeResourcePacket))
            End();
    }

    /// <summary>Restores a race from a save. It continues after a new countdown.</summary>
    internal void Unpack(JsonObject saved)
    {
        (SecondsLeft, Collected) = (Math.Clamp(saved["_specialTimeLeft"].As(0f), 0, SecondsLeft), saved["_specialResourceGot"].As(0u));
        if (saved["_changeResource"].Text() == "1")
            RichSecondsLeft = Math.Max(0, Config._jubaopenEffectTime - saved["_changeResourceTime"].As(0f));
        int blockIndex = saved["treasure"].As(-1);
        _treasureBlock = map.GetGameMapBlock(blockIndex / GameMap.Size, blockIndex % GameMap.Size);
        Treasure = (TreasureState)saved["_superResourceStatus"].As(0);
        if (Treasure <= TreasureState.Out && _treasureBlock is null)
            Treasure = Treasure == TreasureState.Out ? TreasureState.Gone : TreasureState.None; // a treasure that has not appeared yet can be placed anew
        else if (Treasure == TreasureState.Out)
            map.PutTreasure(_treasureBlock!);
    }

    void UpdateTreasure()
    {
        if (Treasure == TreasureState.None)
        {
            var free = map.Blocks.Where(static block => block is { IsOpen: true, Kind: eBFTypeNone, Cell.IsRefuge: true }).ToArray();
            (_treasureBlock, Treasure) = free.Length > 0 ? (free[GameApplication.Instance.GetRandom().Whole(0, free.Length)], TreasureState.Hidden) : (null, TreasureState.Gone);
        }
        else if (Treasure == TreasureState.Hidden && SecondsToTreasure <= 0)
        {
            Treasure = TreasureState.Out;
            map.PutTreasure(_treasureBlock!);
            Happened?.Invoke(RaceMoment.TreasureOut);
        }
        else if (Treasure == TreasureState.Out && SecondsToTreasure <= 0)
        {
            Treasure = TreasureState.Gone;
            map.RemoveLoot(_treasureBlock!);
        }
    }

    static DropTableData GetDropTable(SpecialLevelData level, uint kind) => DataManager.Instance().GetDropTableData(FirstDropTable + level._id * DropTablesPerRace + kind)!;
}
