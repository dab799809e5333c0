namespace Gloamhold;

/// <summary>One thing out of the king's household: a piece of it, or something that lay beside it.</summary>
/// <param name="Pieces">What it was broken down into, if he didn't want it.</param>
public sealed record ArtifactDraw(Item? Thing, Artifact? Artifact, IReadOnlyList<CItemInfo> Pieces);
