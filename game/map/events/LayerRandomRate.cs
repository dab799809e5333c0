namespace Gloamhold;

/// <summary>An event and how often it comes up among others.</summary>
public readonly record struct LayerRandomRate(uint _uID, int _uRate);
