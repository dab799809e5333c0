namespace Gloamhold;

/// <summary>The chance of a try while the spent share lies from the start up to, but not including, the end.</summary>
public sealed record CUpdateStarRate(float _fStartRang, float _fEndRang, float _fSucRate, uint _uTips);
