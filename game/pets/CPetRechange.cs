namespace Gloamhold;

/// <summary>Pets that the hero can buy for shards for a limited time.</summary>
public sealed record CPetRechange(uint uID, uint uStartTime, uint uEndTime, uint[] _listRechangeID);
