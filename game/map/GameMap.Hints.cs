using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// Hints for a player who doesn't know where to go.
public sealed partial class GameMap
{
    const int WayDownPenalty = 500; // in steps: everything else comes before the way down

    /// <summary>The nearest thing or monster worth a hint that the hero can reach from a block; the way down comes last. Null if there is none.</summary>
    public GameMapBlock? FindNextGoal((int X, int Y) from) => Blocks
        .Where(block => !block.IsCleared && !IsBlockMask(block.X, block.Y) && GetHintPenalty(block) < int.MaxValue && (block.X, block.Y) != from)
        .OrderBy(block => GetHintPenalty(block) + Math.Abs(block.X - from.X) + Math.Abs(block.Y - from.Y))
        .FirstOrDefault(block => FindPath(from, (block.X, block.Y)) is not null);

    /// <summary>The path from a block to the portal, even if monsters or closed things still bar it; empty if there is none.</summary>
    public List<(int X, int Y)> FindWayDown((int X, int Y) from) =>
        Blocks.FirstOrDefault(static block => block.Kind == eBFTypeTransformPort) is { } portal ? Search(from, (portal.X, portal.Y), CanOpen) ?? [] : [];

    int GetHintPenalty(GameMapBlock block) => block.Kind switch
    {
        eBFTypeMoneyBag or eBFTypeChest or eBFTypeStatusFlag or eBFTypeOpenHiddenArea or eBFTypeEvent => 0,
        eBFTypeDropThing => 4,
        eBFTypeMonsterNormal or eBFTypeMonsterKey => 5,
        eBFTypeMonsterRare or eBFTypeMonsterElite => 20,
        eBFTypeMonsterDoor => WayDownPenalty,
        eBFTypeTransformPort when IsWayOpen => WayDownPenalty * 2,
        _ => int.MaxValue,
    };
}
