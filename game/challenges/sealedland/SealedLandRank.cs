namespace Gloamhold;

/// <summary>Who has done most in a part of the sealed land.</summary>
/// <param name="Place">Of the hero; 0 if he has done nothing.</param>
/// <param name="Until">By the server's clock: so long it stands.</param>
public sealed record SealedLandRank(IReadOnlyList<PlayerInfo> Players, uint Place, uint Until);
