namespace Gloamhold;

/// <summary>A ranking of the sealed land.</summary>
/// <param name="Place">The hero's place; 0 for none.</param>
/// <param name="Until">When the ranking gets too old, by the server's clock.</param>
public sealed record SealedLandRank(IReadOnlyList<PlayerInfo> Players, uint Place, uint Until);
