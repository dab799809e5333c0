using static Gloamhold.GamePvp._PVPType;
using static Gloamhold.MineWar;

namespace Gloamhold;

/// <summary>The rules of one of the two wars for mines: that of the hero's town, or that of all towns.</summary>
/// <param name="Name">The server's name for the war.</param>
/// <param name="MineCounts">The number of mines of each size, the huge ones first. The first small mine is only for the player's hero.</param>
/// <param name="FirstYieldIndex">The index in <see cref="MineWarData._sizes"/> that stands for a huge mine; the smaller ones follow.</param>
/// <param name="RetreatLimit">The seconds that a hero must hold a mine before he can leave it.</param>
/// <param name="ShieldSeconds">The seconds for which nobody can attack a mine after it was robbed.</param>
/// <param name="Hunt">The kind of fight against a monster. <paramref name="Duel"/> is the one against another hero.</param>
public sealed record MineWarRules(string Name, int[] MineCounts, int FirstYieldIndex, uint RetreatLimit, uint ShieldSeconds, GamePvp._PVPType Hunt, GamePvp._PVPType Duel, eUIGameWndType Window)
{
    /// <summary>The seconds per day for which a hero can hold mines.</summary>
    public const uint MaxOccupyTime = 28800;

    /// <summary>The share of what was dug that goes to the hero who beats the holder of a mine.</summary>
    public const float PlunderRate = .3f;

    public static readonly MineWarRules
        Town = new("minewar", MineCounts: [1, 5, 20, 1], FirstYieldIndex: 0, RetreatLimit: 7200, ShieldSeconds: 0, PVEMineWar, PVPMineWar, eUIGameWndType.eDialogMineWar),
        World = new("worldminewar", MineCounts: [0, 5, 10, 15], FirstYieldIndex: 3, RetreatLimit: 0, ShieldSeconds: 1800, PVEWorldMineWar, PVPWorldMineWar, eUIGameWndType.eDialogWorldMineWar);

    /// <summary>All mines, the largest first.</summary>
    public IReadOnlyList<(_MineType Size, int Index)> Mines { get; } =
        [.. MineCounts.SelectMany(static (count, size) => Enumerable.Range(0, count).Select(index => ((_MineType)size + 1, index)))];

    /// <summary>The index of the small mine that is only for the player's hero.</summary>
    public int ReservedMine => Mines.Count - MineCounts[^1];

    /// <summary>True if the winner can stay in the mine. The small mines of rivals can only be robbed.</summary>
    public bool CanBeTaken(int mineIndex) => mineIndex <= ReservedMine;

    /// <summary>True if rivals can attack the hero in this mine.</summary>
    public bool CanBeAttacked(int mineIndex) => mineIndex < ReservedMine || MineCounts[^1] > 1;
}
