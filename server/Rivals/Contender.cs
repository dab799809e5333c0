namespace Gloamhold.Server;

/// <summary>A hero in rankings and contests, as he is on a day: a rival, or a <see cref="PlayedHero"/>.</summary>
/// <param name="Layer">The deepest layer that the hero has reached.</param>
/// <param name="GearLayer">The layer for which a rival's gear is typical; 0 for a <see cref="PlayedHero"/>, who has gear of his own.</param>
public record Contender(uint Id, string Name, uint Face, uint Frame, uint Level, uint Vip, uint Layer, uint Power, int GearLayer = 0);
