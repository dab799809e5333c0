using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// A floor plan on trial: nobody lives there, all of it can be seen, and all that is drawn is there.
public sealed partial class GameMap
{
    /// <param name="layer">Whose clothes and treasures it has.</param>
    public GameMap(uint layer, LayerPlan plan)
    {
        (Config, IsTrial) = (new(layer), true);
        Draw(plan);
        Start = Blocks.Where(static block => block.Kind == eBFTypeSpawnPoint).Select(static block => (block.X, block.Y)).First();
        foreach (var block in Blocks)
            if (GameMapBlock.IsMonster(block.Kind))
                LayBare(block);
            else if (block.Kind is eBFTypeChest or eBFTypeSNSChest)
                block.Chest = block.Kind == eBFTypeChest ? eChestType.eChestGold : eChestType.eChestSNS;
            else if (block.Kind != eBFTypeMagicPool)
                Fill(block);
        UnmaskAllBlock();
    }

    /// <summary>Nothing stays of what he does here.</summary>
    public bool IsTrial { get; }
}
