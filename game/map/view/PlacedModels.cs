namespace Gloamhold;

/// <summary>The models on a block, and the block's kind when they were placed.</summary>
sealed class PlacedModels
{
    public PlacedModels(GameMapBlock block, BlockLayer layer, Node view, WorldLibrary library)
    {
        var middle = BlockLayer.BlockCentre(block.X, block.Y);
        Kind = block.Kind;
        Pivot = new("place", view) { Position = middle };
        Things = new(layer, new("things", Pivot) { Position = -middle }, library);
    }

    public eBlockFuncType Kind { get; }

    /// <summary>The node in the middle of the block. All models on the block grow and turn around it.</summary>
    public Node Pivot { get; }

    public ModelPlacer Things { get; }

    /// <summary>Puts the lights out now, and removes the models after some seconds.</summary>
    public void Remove(float after = 0)
    {
        Things.RemoveLights();
        Pivot.Destroy(after);
    }
}
