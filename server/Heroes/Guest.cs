namespace Gloamhold.Server;

/// <summary>A hero who is played on this machine.</summary>
/// <param name="Player">Whose he is.</param>
/// <param name="Build">What he wears and knows, as he last told it; nothing if he never has.</param>
public sealed record Guest(string Player, uint Town, string Build, uint Id, string Name, uint Face, uint Frame, uint Level, uint Vip, uint Layer, uint Power)
    : Contender(Id, Name, Face, Frame, Level, Vip, Layer, Power);
