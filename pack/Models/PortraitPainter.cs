using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Gloamhold.Pack;

/// <summary>Draws a model on a transparent ground without a graphics card, with the game's light, outlines and colours.</summary>
sealed class PortraitPainter(BakedModel model, PortraitView view)
{
    const int PictureSide = 160, Oversampling = 4, LargeSide = PictureSide * Oversampling; // pixels; the picture is drawn larger and then shrunk, which smooths its edges
    const float RimWidth = 1.7f; // pixels

    static readonly SKColor _rimColour = new(28, 16, 44);

    readonly PosedModel _posedModel = new(model, view, LargeSide);
    readonly float[] _depth = new float[LargeSide * LargeSide];
    readonly int[] _visibleTriangles = new int[LargeSide * LargeSide]; // for each pixel the index of the visible triangle plus 1; 0 for none

    /// <summary>Returns the finished picture, with a dark rim that sets it off from any background.</summary>
    public SKBitmap Paint()
    {
        for (int i = 0; i < _posedModel.Triangles.Length; i++)
            FillTriangle(i);
        using var fine = new SKBitmap(new SKImageInfo(LargeSide, LargeSide, SKColorType.Rgba8888, SKAlphaType.Premul));
        Shade(MemoryMarshal.Cast<byte, uint>(fine.GetPixelSpan()));
        using var small = fine.Resize(new SKSizeI(PictureSide, PictureSide), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        using var image = SKImage.FromBitmap(small);

        var picture = new SKBitmap(small.Info);
        using var canvas = new SKCanvas(picture);
        using var dark = SKColorFilter.CreateBlendMode(_rimColour, SKBlendMode.SrcIn);
        using var rim = new SKPaint { ColorFilter = dark };
        const int RimCopies = 12;
        for (int i = 0; i < RimCopies; i++)
            Draw(RimWidth * MathF.Cos(i * MathF.Tau / RimCopies), RimWidth * MathF.Sin(i * MathF.Tau / RimCopies) + RimWidth / 3, rim); // the rim is moved down a little, like a shadow
        Draw(0, 0, null);
        return picture;

        void Draw(float x, float y, SKPaint? paint) => canvas.DrawImage(image, x, y, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <summary>Marks the pixels where a triangle is in front of all those filled before it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // optimised at once, also in the tests, which use tiered compilation
    void FillTriangle(int number)
    {
        var (i, j, k) = _posedModel.Triangles[number];
        Vector3 a = _posedModel.Corners[i].Place, b = _posedModel.Corners[j].Place, c = _posedModel.Corners[k].Place;
        float area = Cross(a, b, c.X, c.Y);
        if (area >= 0)
            return; // the triangle is seen from behind
        var (low, high) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        int left = Math.Max(0, (int)(low.X - .5f)), right = Math.Min(LargeSide - 1, (int)(high.X + .5f)), bottom = Math.Min(LargeSide - 1, (int)(high.Y + .5f));
        Vector3 step = new Vector3(b.Y - c.Y, c.Y - a.Y, a.Y - b.Y) / area, depths = new(a.Z, b.Z, c.Z);
        for (int y = Math.Max(0, (int)(low.Y - .5f)); y <= bottom; y++)
        {
            var shares = CornerWeights(a, b, c, left + .5f, y + .5f);
            for (int at = y * LargeSide + left, end = y * LargeSide + right; at <= end; at++, shares += step)
                if (shares.X >= 0 && shares.Y >= 0 && shares.Z >= 0 && Vector3.Dot(shares, depths) is var depth && depth > _depth[at])
                    (_depth[at], _visibleTriangles[at]) = (depth, number + 1);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Shade(Span<uint> pixels)
    {
        var light = new PortraitLight(_posedModel.FromViewer);
        for (int i = 0; i < pixels.Length; i++)
            if (_visibleTriangles[i] > 0 && (view.Part.Length == 0 || InFrame(i % LargeSide, i / LargeSide)))
            {
                var (a, b, c) = _posedModel.Triangles[_visibleTriangles[i] - 1];
                ref readonly PortraitCorner first = ref _posedModel.Corners[a], second = ref _posedModel.Corners[b], third = ref _posedModel.Corners[c];
                var shares = CornerWeights(first.Place, second.Place, third.Place, i % LargeSide + .5f, i / LargeSide + .5f);
                pixels[i] = light.Shade(PortraitCorner.Mix(first, second, third, shares));
            }
    }

    /// <summary>True if a pixel is in the frame of a portrait that shows only a part of its model. The frame is round at the bottom.</summary>
    static bool InFrame(int x, int y)
    {
        const float Middle = LargeSide / 2f, Radius = Middle * .95f;
        return Vector2.DistanceSquared(new(x, MathF.Max(y, Middle)), new(Middle)) < Radius * Radius;
    }

    /// <summary>Returns the barycentric coordinates of a point in a triangle: for each corner 1 at that corner and 0 on the opposite side.</summary>
    static Vector3 CornerWeights(Vector3 a, Vector3 b, Vector3 c, float x, float y)
    {
        float area = Cross(a, b, c.X, c.Y), first = Cross(b, c, x, y) / area, second = Cross(c, a, x, y) / area;
        return new(first, second, 1 - first - second);
    }

    static float Cross(Vector3 from, Vector3 to, float x, float y) => (to.X - from.X) * (y - from.Y) - (to.Y - from.Y) * (x - from.X);
}
