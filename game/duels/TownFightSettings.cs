using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

/// <summary>The settings of a fight outside the dungeon.</summary>
/// <param name="Ended">Called with the result as soon as there is one. A victory counts with the last blow, together with a monster's loot, because the player may close the game during the dance.
/// What the hero should only see at home has to wait for <see cref="GamePvp.ShowAtHome"/>.</param>
public sealed record TownFightSettings(GamePvp._PVPType Kind, Action<TownFightResult> Ended)
{
    /// <summary>A monster's maximum health, and its health at the start; 0 for that of its table row.</summary>
    public long MaxHp { get; init; }

    /// <inheritdoc cref="MaxHp"/>
    public long Hp { get; init; }

    /// <summary>The monster's additional tricks, as ids of <see cref="AICtrlData"/>.</summary>
    public uint[] Tricks { get; init; } = [];

    /// <summary>The time limit in seconds; 0 for none.</summary>
    public float TimeLimit { get; init; }

    /// <summary>Called when both fighters have full health. It can change that, for example if the hero is already wounded.</summary>
    public Action? Ready { get; init; }

    /// <summary>Called when the time is up. The fight then goes on; if this is null, the hero loses.</summary>
    public Action? TimeUp { get; init; }

    /// <summary>Called when the player wants to leave. If it is null, he is asked whether he gives up.</summary>
    public Action? LeaveRequested { get; init; }

    /// <summary>The mode of the fight, which decides which advantages count and what a victory brings.</summary>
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
