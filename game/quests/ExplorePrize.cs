namespace Gloamhold;

/// <summary>The prize of a pass level, in the row for everybody or in the one that a store pack unlocks.</summary>
public sealed record ExplorePrize(uint Level, uint Id, uint Count, bool NeedsPack)
{
    public bool Taken { get; set; }
}
