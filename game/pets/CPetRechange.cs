namespace Gloamhold;

/// <summary>For a while these pets can be had for shards.</summary>
public sealed record CPetRechange(uint uID, uint uStartTime, uint uEndTime, uint[] _listRechangeID);
