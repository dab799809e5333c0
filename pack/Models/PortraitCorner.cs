using System.Numerics;

namespace Gloamhold.Pack;

/// <summary>A corner of a model as its viewer sees it.</summary>
/// <param name="Place">In the picture, from its upper left; the Z grows towards the viewer.</param>
/// <param name="Normal">While the model stands upright.</param>
/// <param name="Colour">The W tells the glow: 1 plain to 0 glowing.</param>
/// <param name="Gloss">−1 for an outline.</param>
readonly record struct PortraitCorner(Vector3 Place, Vector3 Normal, Vector4 Colour, float Gloss)
{
    public static PortraitCorner Mix(in PortraitCorner a, in PortraitCorner b, in PortraitCorner c, Vector3 shares) => new(
        shares.X * a.Place + shares.Y * b.Place + shares.Z * c.Place,
        shares.X * a.Normal + shares.Y * b.Normal + shares.Z * c.Normal,
        shares.X * a.Colour + shares.Y * b.Colour + shares.Z * c.Colour,
        a.Gloss);
}
