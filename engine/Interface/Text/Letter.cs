using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>One character at one size, or its outline. It is measured at once, and painted when it is first drawn.</summary>
sealed class Letter
{
    readonly SKFont _font;
    readonly string _text;
    readonly float _outline;
    readonly int _drop;
    readonly SKRect _ink;
    Picture? _picture;

    public Letter(SKFont font, int character, float outline, int drop)
    {
        _font = font;
        _text = char.ConvertFromUtf32(character);
        _outline = outline;
        _drop = drop;
        Advance = font.MeasureText(_text, out _ink);
    }

    /// <summary>The distance to the next letter in pixels.</summary>
    public float Advance { get; }

    public bool Blank => _ink.Width <= 0 || _ink.Height <= 0;

    /// <summary>The box of the picture in pixels, counted from the letter's start on the baseline.</summary>
    public int Left => (int)MathF.Floor(_ink.Left - _outline) - 1;
    public int Top => (int)MathF.Floor(_ink.Top - _outline) - 1;
    public int Width => (int)MathF.Ceiling(_ink.Right + _outline) + 1 - Left;
    public int Height => (int)MathF.Ceiling(_ink.Bottom + _outline + _drop) + 1 - Top;

    /// <summary>The letter's picture, in white so that it can be tinted.</summary>
    public Picture Picture => _picture ?? Interlocked.CompareExchange(ref _picture, Paint(), null) ?? _picture;

    Picture Paint() => Picture.Paint(Width, Height, canvas =>
    {
        canvas.Translate(-Left, -Top);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = _outline * 2 };
        paint.Style = _outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        for (int down = 0; down <= _drop; down++)
            canvas.DrawText(_text, 0, down, _font, paint);
    });
}
