namespace Gloamhold;

/// <summary>What a level of the pass brings, in the row that is open to everybody or in the one that a pack opens.</summary>
public sealed record ExplorePrize(uint Level, uint Id, uint Count, bool More)
{
    public bool Taken { get; set; }
}
