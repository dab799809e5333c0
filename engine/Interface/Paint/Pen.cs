namespace Gloamhold.Engine;

/// <summary>Draws the interface. It works in screen pixels from the upper left corner, y down, collects everything, and hands it to the graphics card in one go.</summary>
/// <remarks>Nothing needs a window before <see cref="Flush"/>. Pictures that are still being painted show a few frames later.</remarks>
public sealed partial class Pen(Skins skins) : IDisposable
{
    public static readonly Box Everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    readonly Page _page = new(4096);

    /// <summary>Pixels a canvas unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Nothing is drawn outside this box of the screen. Set it for a scroll area, and set back what it was before.</summary>
    public Box Clip { get; set; } = Everywhere;

    /// <summary>The colour of panels, cards and tabs. Set it for a window, and set back what it was before.</summary>
    public Mood Mood { get; set; }

    /// <summary>Starts a frame. Once a new scale has stayed for a moment, all pictures are painted for it; until then the old ones are stretched.</summary>
    public void Begin(float scale)
    {
        Scale = scale;
        (Clip, Mood) = (Everywhere, Mood.Night);
        _count = 0;
        skins.Want(scale);
    }

    public void Dispose() => _page.Dispose();

    /// <summary>A part of the skin, such as "panel" or "green", around a box.</summary>
    /// <param name="size">How far the thing it belongs to is grown just now, as when a window pops in: borders grow along.</param>
    /// <param name="fill">How much of it shows from the left on: bars.</param>
    /// <param name="turn">Degrees clockwise.</param>
    public void Skin(string name, Box place, Colour tint, float size = 1, float fill = 1, float turn = 0, Look look = Look.Plain)
    {
        if (skins.Skin(name, look.HasFlag(Look.Grey), Mood) is not { } picture || !Placed(picture))
            return;
        var clip = Clip;
        if (fill < 1)
            Clip = clip.And(place with { Width = place.Width * MathF.Max(0, fill) });
        Turn(place, turn, look);
        Stretch(picture, place, Scale * size / picture.Scale, Tone(tint, look));
        Turn(place, 0, Look.Plain);
        Clip = clip;
    }

    /// <summary>An icon in the middle of a box, as large as fits. It is painted for just this size; <paramref name="size"/> is growth that passes, which stretches it.</summary>
    public void Icon(string name, Box place, Colour tint, float turn = 0, float size = 1, Look look = Look.Plain)
    {
        int pixels = skins.PixelsOf(MathF.Min(place.Width, place.Height) / (Scale * size));
        if (pixels < 1 || skins.Icon(name, pixels, look.HasFlag(Look.Grey)) is not { } picture || !Placed(picture))
            return;
        float side = pixels * size * Scale / skins.Scale;
        float x = place.X + (place.Width - side) / 2, y = place.Y + (place.Height - side) / 2;
        if (size == 1)
            (x, y) = (MathF.Round(x), MathF.Round(y));
        Turn(place, turn, look);
        uint tone = Tone(tint, look);
        Piece(picture, x, y, side, side, tone, tone);
        Turn(place, 0, Look.Plain);
    }

    /// <summary>A slice of a part of the skin, as of a cake: from a part of a turn, clockwise from the top, to its end. A cool-down that has a third left shows "cool" from 2/3 on.</summary>
    public void Sweep(string name, Box place, float from, Colour tint, Look look = Look.Plain)
    {
        if (skins.Skin(name, look.HasFlag(Look.Grey)) is { } picture && Placed(picture))
            Slice(picture, place, Math.Clamp(from, 0, 1), Tone(tint, look));
    }

    /// <summary>A plain box.</summary>
    public void Quad(Box place, Colour colour) => Quad(place, colour, colour);

    /// <summary>A box whose colour changes from top to bottom.</summary>
    public void Quad(Box place, Colour top, Colour bottom)
    {
        if (Placed(_white))
            Rectangle(place.X, place.Y, place.Right, place.Top, _white.X + 1, _white.Y + 1, _white.X + 3, _white.Y + 3, Tone(top), Tone(bottom));
    }
}
