namespace Gloamhold.Server;

/// <summary>Somebody in the world's rankings, as he is on a day.</summary>
/// <param name="Layer">How deep he has come.</param>
/// <param name="Stage">The layer whose usual things he owns; 0 for a <see cref="Guest"/>, who has his own.</param>
public record Contender(uint Id, string Name, uint Face, uint Frame, uint Level, uint Vip, uint Layer, uint Power, int Stage = 0);
