using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// Tries out a floor plan: without monsters, fully visible, and with everything that is drawn.
public sealed partial class GameMap
{
    /// <param name="layer">The layer whose region and treasures are used.</param>
    public GameMap(uint layer, LayerPlan plan)
    {
        (Config, IsTrial) = (new(layer), true);
        Draw(plan);
        Start = Blocks.Where(static block => block.Kind == eBFTypeSpawnPoint).Select(static block => (block.X, block.Y)).First();
        foreach (var block in Blocks)
            if (GameMapBlock.IsMonster(block.Kind))
                TurnIntoFloor(block);
            else if (block.Kind is eBFTypeChest or eBFTypeSNSChest)
                block.Chest = block.Kind == eBFTypeChest ? eChestType.eChestGold : eChestType.eChestSNS;
            else if (block.Kind != eBFTypeMagicPool)
                Fill(block);
        UnmaskAllBlock();
    }

    /// <summary>True if a floor plan is tried out. Nothing that the hero does here is kept.</summary>
    public bool IsTrial { get; }
}
