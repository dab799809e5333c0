namespace Gloamhold.Engine;

/// <summary>Draws the interface in pixels of the screen, from the upper left corner, y down. It collects all shapes and sends them to the graphics card together.</summary>
/// <remarks>No window is needed before <see cref="Flush"/>. Pictures that are still being painted show a few frames later.</remarks>
public sealed partial class Pen(Skins skins) : IDisposable
{
    public static readonly Box Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    readonly TextureAtlas _atlas = new(width: 4096);

    /// <summary>The pixels per canvas unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The box of the screen outside which nothing is drawn. Restore the former one after use.</summary>
    public Box Clip { get; set; } = Everywhere;

    /// <summary>The colour scheme of panels, cards and tabs. Restore the former one after use.</summary>
    public Mood Mood { get; set; }

    /// <summary>Starts a frame. All pictures are painted again once a new scale has lasted for a moment; until then the old ones are stretched.</summary>
    public void Begin(float scale)
    {
        Scale = scale;
        (Clip, Mood) = (Everywhere, Mood.Night);
        _count = 0;
        skins.UpdateScale(scale);
    }

    public void Dispose() => _atlas.Dispose();

    /// <summary>Draws a part of the skin, such as "panel" or "green", over a box.</summary>
    /// <param name="size">The scale of the widget, as while a window pops in; borders scale with it.</param>
    /// <param name="fill">The part that shows, from the left, 0 to 1; used for bars.</param>
    /// <param name="turn">Degrees clockwise.</param>
    public void Skin(string name, Box place, Colour tint, float size = 1, float fill = 1, float turn = 0, Look look = Look.Plain)
    {
        if (skins.Skin(name, look.HasFlag(Look.Grey), Mood) is not { } picture || !EnsurePlaced(picture))
            return;
        var clip = Clip;
        if (fill < 1)
            Clip = clip.Intersect(place with { Width = place.Width * MathF.Max(0, fill) });
        SetTurn(place, turn, look);
        Stretch(picture, place, Scale * size / picture.Scale, Premultiply(tint, look));
        SetTurn(place, 0, Look.Plain);
        Clip = clip;
    }

    /// <summary>Draws an icon in the middle of a box, as large as fits. It is painted for the widget's normal size, then stretched by <paramref name="size"/>, the current scale.</summary>
    public void Icon(string name, Box place, Colour tint, float turn = 0, float size = 1, Look look = Look.Plain)
    {
        int pixels = skins.PixelsOf(MathF.Min(place.Width, place.Height) / (Scale * size));
        if (pixels < 1 || skins.Icon(name, pixels, look.HasFlag(Look.Grey)) is not { } picture || !EnsurePlaced(picture))
            return;
        float side = pixels * size * Scale / skins.Scale;
        float x = place.X + (place.Width - side) / 2, y = place.Y + (place.Height - side) / 2;
        if (size == 1)
            (x, y) = (MathF.Round(x), MathF.Round(y));
        SetTurn(place, turn, look);
        uint tone = Premultiply(tint, look);
        Piece(picture, x, y, side, side, tone, tone);
        SetTurn(place, 0, Look.Plain);
    }

    /// <summary>Draws a slice of a part of the skin, clockwise from an angle to the top. The angle is a share of a full turn: a cool-down with a third left starts at 2/3.</summary>
    public void PieSlice(string name, Box place, float from, Colour tint, Look look = Look.Plain)
    {
        if (skins.Skin(name, look.HasFlag(Look.Grey)) is { } picture && EnsurePlaced(picture))
            AddPieSlice(picture, place, Math.Clamp(from, 0, 1), Premultiply(tint, look));
    }

    public void Quad(Box place, Colour colour) => Quad(place, colour, colour);

    /// <summary>Draws a box whose colour changes from top to bottom.</summary>
    public void Quad(Box place, Colour top, Colour bottom)
    {
        if (EnsurePlaced(_white))
            Rectangle(place.X, place.Y, place.Right, place.Top, _white.X + 1, _white.Y + 1, _white.X + 3, _white.Y + 3, Premultiply(top), Premultiply(bottom));
    }
}
