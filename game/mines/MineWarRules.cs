using static Gloamhold.GamePvp._PVPType;
using static Gloamhold.MineWar;

namespace Gloamhold;

/// <summary>What each of the two wars for mines has of its own: that of the hero's town, and that of all towns.</summary>
/// <param name="Name">By which the world knows it.</param>
/// <param name="Counts">How many places there are of each size, the huge one first. The first small one is for the hero alone.</param>
/// <param name="Outputs">Where in <see cref="MineWarData._sizes"/> its own begin.</param>
/// <param name="RetreatLimit">Seconds that a place must be held before one may leave it.</param>
/// <param name="Shield">Seconds for which a place is left alone once somebody has lost there.</param>
/// <param name="Hunt">Fights against monsters, and against others.</param>
public sealed record MineWarRules(string Name, int[] Counts, int Outputs, uint RetreatLimit, uint Shield, GamePvp._PVPType Hunt, GamePvp._PVPType Duel, eUIGameWndType Window)
{
    /// <summary>Seconds for which one may hold places a day.</summary>
    public const uint MaxOccupyTime = 28800;

    /// <summary>The share of what somebody has dug that goes to whoever beats him.</summary>
    public const float PlunderRate = .3f;

    public static readonly MineWarRules
        Town = new("minewar", [1, 5, 20, 1], 0, 7200, 0, PVEMineWar, PVPMineWar, eUIGameWndType.eDialogMineWar),
        World = new("worldminewar", [0, 5, 10, 15], 3, 0, 1800, PVEWorldMineWar, PVPWorldMineWar, eUIGameWndType.eDialogWorldMineWar);

    /// <summary>All places, those of the largest size first.</summary>
    public IReadOnlyList<(_MineType Size, int Index)> Places { get; } =
        [.. Counts.SelectMany(static (count, size) => Enumerable.Range(0, count).Select(index => ((_MineType)size + 1, index)))];

    /// <summary>The small place that waits for him.</summary>
    public int OwnPlace => Places.Count - Counts[^1];

    /// <summary>Whoever wins there may stay. Of the small ones of others one only gets a share.</summary>
    public bool CanBeTaken(int place) => place <= OwnPlace;

    /// <summary>Others can come for it.</summary>
    public bool CanBeAttacked(int place) => place < OwnPlace || Counts[^1] > 1;
}
