namespace Gloamhold;

/// <summary>The chance of a try while the share of material spent is at least the start and below the end.</summary>
public sealed record CUpdateStarRate(float _fStartRang, float _fEndRang, float _fSucRate, uint _uTips);
