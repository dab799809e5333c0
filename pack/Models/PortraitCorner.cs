using System.Numerics;

namespace Gloamhold.Pack;

/// <summary>A corner of a model's mesh in its portrait.</summary>
/// <param name="Place">X and Y in pixels from the upper left of the picture; Z grows towards the viewer.</param>
/// <param name="Normal">The normal before the view's tilt and roll.</param>
/// <param name="Colour">Red, green and blue, from 0 to 1. W is 1 for a plain colour, down to 0 for a fully glowing one.</param>
/// <param name="Gloss">How strongly the surface shines; −1 for an outline.</param>
readonly record struct PortraitCorner(Vector3 Place, Vector3 Normal, Vector4 Colour, float Gloss)
{
    public static PortraitCorner Mix(in PortraitCorner a, in PortraitCorner b, in PortraitCorner c, Vector3 shares) => new(
        shares.X * a.Place + shares.Y * b.Place + shares.Z * c.Place,
        shares.X * a.Normal + shares.Y * b.Normal + shares.Z * c.Normal,
        shares.X * a.Colour + shares.Y * b.Colour + shares.Z * c.Colour,
        a.Gloss);
}
