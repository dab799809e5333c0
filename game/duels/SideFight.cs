using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

/// <summary>What a room of the town wants of a fight that it begins.</summary>
/// <param name="Ended">Hears how it went when the hero is back in town: there the room opens its window again.</param>
public sealed record SideFight(GamePvp._PVPType Kind, Action<SideResult> Ended)
{
    /// <summary>The whole health of a monster if its row doesn't know it, and what is left of that.</summary>
    public long MaxHp { get; init; }

    /// <inheritdoc cref="MaxHp"/>
    public long Hp { get; init; }

    /// <summary>What a monster can do beside its skills, by <see cref="AICtrlData"/>.</summary>
    public uint[] Tricks { get; init; } = [];

    /// <summary>How long it may last; 0 for as long as it takes.</summary>
    public float Seconds { get; init; }

    /// <summary>Both stand there with all their health: what is different for them, such as health that the hero has lost before, is set now.</summary>
    public Action? Ready { get; init; }

    /// <summary>The time is up, and the fight goes on. Without this it is lost then.</summary>
    public Action? TimeUp { get; init; }

    /// <summary>The player wants to leave. Without this he is asked whether he gives up.</summary>
    public Action? Leaving { get; init; }

    /// <summary>Which advantages count, and who pays for what he does there.</summary>
    internal FightMode Mode => Kind switch
    {
        PVETower => FightMode.Tower,
        PVETrain => FightMode.Ladder,
        PVEMineWar or PVEWorldMineWar => FightMode.Hunt,
        PVEBook or PVEWooden => FightMode.Practice,
        PVPRank or PVPMineWar or PVPWorldMineWar or PVPTopBattle => FightMode.Duel,
        _ => FightMode.Other,
    };
}
