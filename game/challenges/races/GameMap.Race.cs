using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// A layer on which he races: nobody is there, and all of it can be seen at once.
public sealed partial class GameMap
{
    public GameMap(SpecialLevelData level)
    {
        Config = new(level.Home);
        Draw(LayerPlan.OfRace(level._uMapPath) ?? throw new InvalidDataException($"Race {level._id} has no floor plan."));
        Start = Blocks.Where(static block => block.Kind == eBFTypeSpawnPoint).Select(static block => (block.X, block.Y)).First();
        foreach (var block in Blocks)
            Fill(block);
        UnmaskAllBlock();
        Race = new(level, this);
    }

    /// <summary>The race that is run here; null on all layers of the way down.</summary>
    public Race? Race { get; }

    /// <summary>The treasure comes up on free floor.</summary>
    internal void PutTreasure(GameMapBlock block)
    {
        (block.Kind, block.IsCleared) = (eBFTypeSuperResource, false);
        Changed?.Invoke(block);
    }

    /// <summary>Only floor is left there.</summary>
    internal void Take(GameMapBlock block) => Clear(block);
}
