/*
 * Registers plain light and shade, along with the part named missing. The lights are white and
 * vary only in alpha, which leaves their colour to a tint, and none of the painters calls InMood.
 * Gradients without given places spread their colours evenly, so those of glow sit at 0, 1/3, 2/3
 * and 1 of the radius.
 */
using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>Light and shade that can be tinted: glows, rays, fades.</summary>
static class SkinLights
{
    public static void Add(SkinBook book)
    {
        book.Add("white", width: 8, height: 8, outset: 0, brush => brush.Canvas.Clear(SKColors.White));
        book.Add("glow", 128, 128, 0, brush => brush.Radiate(SkinBrush.Rectangle(0, 0, 128, 128), x: 64, y: 64, radius: 64, 0xFFFFFFFF, 0x66FFFFFF, 0x18FFFFFF, 0x00FFFFFF));
        book.Add("shade", 128, 128, 0, brush => brush.Radiate(SkinBrush.Rectangle(0, 0, 128, 128), 64, 64, 64, 0xFF060410, 0x90060410, 0x00060410));
        book.Add("hglow", 128, 8, 0, brush => brush.FillAcross(new(0, 0, 128, 8), (0, 0xFFFFFFFF), (.45f, 0x55FFFFFF), (1, 0x00FFFFFF)));
        book.Add("vgrad", 4, 128, 0, brush => brush.Fill(SkinBrush.Rectangle(0, 0, 4, 128), 0, 128, 0x00FFFFFF, 0xFFFFFFFF));
        book.Add("rays", 256, 256, 0, Rays);
        book.Add("beam", 300, 400, 0, Beam);
        book.Add("missing", 64, 64, borderX: 20, borderY: 20, outset: 0, brush => brush.Line(SkinBrush.CutBox(64, 64, border: 2, cut: 6, radius: 2), 0xFFFF40FF, 4)); // shown in place of a missing part
    }

    static void Rays(SkinBrush brush)
    {
        // The count must be even for wide and narrow rays to keep alternating where the circle
        // closes.
        const int Count = 14;
        for (int i = 0; i < Count; i++)
        {
            float turn = i * MathF.Tau / Count, half = i % 2 == 0 ? .13f : .075f;
            // The light ends at 126, just before the straight outer side of the widest ray at 128
            // * cos(.13), about 126.9, so that side never shows.
            brush.Radiate(SkinBrush.Shape((128, 128), Rim(turn - half), Rim(turn + half)), 128, 128, 126, 0xE0FFFFFF, 0x70FFFFFF, 0x00FFFFFF);
        }

        static (float X, float Y) Rim(float turn) => (128 + MathF.Cos(turn) * 128, 128 + MathF.Sin(turn) * 128);
    }

    static void Beam(SkinBrush brush)
    {
        // The beam needs a blur and a gradient in one paint, which no method of the brush
        // combines, so it draws on the canvas directly.
        using var light = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = SkinBrush.KeepAlive(SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 14)),
            Shader = SkinBrush.KeepAlive(SKShader.CreateLinearGradient(new(0, 0), new(0, 400), [0xE0FFFFFF, 0x60FFFFFF, 0x10FFFFFF], [0, .55f, 1], SKShaderTileMode.Clamp)),
        };
        brush.Canvas.DrawPath(SkinBrush.Shape((96, 0), (204, 0), (286, 400), (14, 400)), light);
    }
}
