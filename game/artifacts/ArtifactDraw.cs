namespace Gloamhold;

/// <summary>The result of one artifact draw: an artifact or an item.</summary>
/// <param name="Pieces">The items from breaking the artifact down at once, if the player has chosen that for its colour.</param>
public sealed record ArtifactDraw(Item? Thing, Artifact? Artifact, IReadOnlyList<CItemInfo> Pieces);
