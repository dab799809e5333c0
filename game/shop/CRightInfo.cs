namespace Gloamhold;

/// <summary>A right that a VIP level brings.</summary>
/// <param name="_isNew">The level before did not have it.</param>
public readonly record struct CRightInfo(uint _idRight, bool _isNew);
