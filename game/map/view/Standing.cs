namespace Gloamhold;

/// <summary>What stands on a block of the layer, and what it was for when it came there.</summary>
sealed class Standing
{
    public Standing(GameMapBlock block, BlockLayer layer, Node view, WorldLibrary library)
    {
        var middle = BlockLayer.Middle(block.X, block.Y);
        Kind = block.Kind;
        Place = new("place", view) { Position = middle };
        Things = new(layer, new("things", Place) { Position = -middle }, library);
    }

    public eBlockFuncType Kind { get; }

    /// <summary>The middle of the block, about which all on it grows and turns.</summary>
    public Node Place { get; }

    public Furniture Things { get; }

    /// <summary>Its light goes out now, and it is gone after some seconds.</summary>
    public void Leave(float after = 0)
    {
        Things.PutOut();
        Place.Destroy(after);
    }
}
