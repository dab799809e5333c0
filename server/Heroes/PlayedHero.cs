namespace Gloamhold.Server;

/// <summary>A hero who is played on this machine.</summary>
/// <param name="Player">The id of the player.</param>
/// <param name="Build">The hero's gear, skills and so on, as the game last sent them; empty if it never did.</param>
public sealed record PlayedHero(string Player, uint Town, string Build, uint Id, string Name, uint Face, uint Frame, uint Level, uint Vip, uint Layer, uint Power)
    : Contender(Id, Name, Face, Frame, Level, Vip, Layer, Power);
