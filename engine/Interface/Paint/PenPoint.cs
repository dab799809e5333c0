namespace Gloamhold.Engine;

/// <summary>A corner of a shape of one's own, in screen pixels from the upper left.</summary>
public readonly record struct PenPoint(float X, float Y, Colour Colour);
