using System.Numerics;

namespace Gloamhold.Pack;

/// <summary>Lights portraits as the shader world.fs lights the game, with a sun at the viewer's upper left.</summary>
/// <param name="fromViewer">Converts a direction from the viewer's space to that of the upright model.</param>
sealed class PortraitLight(Func<Vector3, Vector3> fromViewer)
{
    const float Saturation = 1.25f, RimLight = .55f;

    static readonly Vector3 _sunColour = new(1.15f, 1.03f, .9f), _sky = new(.5f, .52f, .72f), _ground = new(.34f, .24f, .36f);

    readonly Vector3 _eye = fromViewer(Vector3.UnitZ), _sun = fromViewer(Vector3.Normalize(new(-.55f, 1, .75f))), _up = fromViewer(Vector3.UnitY);

    /// <summary>Returns the pixel for a point of the model.</summary>
    public uint Shade(PortraitCorner at)
    {
        var paint = new Vector3(at.Colour.X, at.Colour.Y, at.Colour.Z);
        paint *= paint; // squaring approximates the conversion from sRGB to linear light
        if (at.Gloss < 0)
            return ToPixel(paint * .6f);
        var normal = Vector3.Normalize(at.Normal);
        float sunlight = Math.Clamp((Vector3.Dot(normal, _sun) + .08f) / .83f, 0, 1), up = Vector3.Dot(normal, _up);
        var light = Vector3.Lerp(_ground, _sky, up * .5f + .5f) * 1.5f + _sunColour * (sunlight * sunlight * (3 - 2 * sunlight));
        float edge = 1 - MathF.Max(Vector3.Dot(normal, _eye), 0);
        var sum = paint * light + new Vector3(RimLight * edge * edge * edge * Math.Clamp(up + .3f, 0, 1)) * (new Vector3(.25f) + paint);
        float shine = MathF.Pow(MathF.Max(Vector3.Dot(normal, Vector3.Normalize(_eye + _sun)), 0), 24);
        sum += at.Gloss * (shine + .08f) * light * (new Vector3(.4f) + paint);
        return ToPixel(sum + paint * (1 - at.Colour.W) * 2.4f);
    }

    /// <summary>Converts linear light to a pixel, with the saturation and tone curve of the game.</summary>
    static uint ToPixel(Vector3 sum)
    {
        sum = Vector3.Max(Vector3.Lerp(new(Vector3.Dot(sum, new(.3f, .5f, .2f))), sum, Saturation), Vector3.Zero);
        sum = sum * (2.2f * sum + new Vector3(.1f)) / (sum * (2 * sum + new Vector3(.62f)) + new Vector3(.1f));
        var shown = Vector3.SquareRoot(Vector3.Clamp(sum, Vector3.Zero, Vector3.One)) * 255;
        return 0xFF000000 | (uint)shown.Z << 16 | (uint)shown.Y << 8 | (uint)shown.X;
    }
}
