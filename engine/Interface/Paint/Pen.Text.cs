using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Pen
{
    /// <summary>Draws a laid-out text, with the upper left corner of its box at a point of the screen.</summary>
    /// <param name="size">The scale of the widget; 1 is normal.</param>
    /// <param name="turn">Degrees clockwise.</param>
    /// <param name="about">The point of the screen about which the text turns.</param>
    public void Text(TextRun run, float x, float y, Colour tint, float size = 1, float turn = 0, Vector2 about = default)
    {
        if (turn != 0)
            (_turnCentre, (_sin, _cos)) = (about, MathF.SinCos(turn * MathF.PI / 180));
        size *= Scale / run.Scale;
        x = MathF.Round(x);
        y = MathF.Round(y);
        // All outlines come first, because they would cover the letters beside them.
        foreach (ref readonly var character in run.Characters)
            if (character.Outline is { } outline && IsVisible(outline, character, x, y, size))
            {
                uint ink = Premultiply(run.Style.OutlineColour.Times(tint).Fade(character.Bottom.A * tint.A / 65025f)); // divided by 255 * 255; fades faster than the letter, or it would show through
                Letter(outline, character, x, y, size, ink, ink);
            }
        foreach (ref readonly var character in run.Characters)
            if (character.Letter is { } letter && IsVisible(letter, character, x, y, size))
                Letter(letter, character, x, y, size, Premultiply(character.Top.Times(tint)), Premultiply(character.Bottom.Times(tint)));
            else if (character.Icon is { } icon)
                IconInText(icon, new(x + character.X * size, y + character.Y * size, character.IconSize * size, character.IconSize * size), Colour.White with { A = tint.A }, size);
        (_sin, _cos) = (0, 1);
    }

    /// <summary>Draws an icon in a text, turned with it. Then restores the turn of the text, which <see cref="Icon"/> resets.</summary>
    void IconInText(string icon, Box place, Colour tint, float size)
    {
        var (sin, cos, about) = (_sin, _cos, _turnCentre);
        var middle = Turned(place.Centre.X, place.Centre.Y, u: 0, v: 0, colour: 0);
        Icon(icon, place with { X = middle.X - place.Width / 2, Y = middle.Y - place.Height / 2 }, tint, MathF.Atan2(sin, cos) * 180 / MathF.PI, size);
        (_sin, _cos, _turnCentre) = (sin, cos, about);
    }

    bool IsVisible(Letter letter, in TextCharacter character, float x, float y, float size)
    {
        if (_sin != 0)
            return EnsurePlaced(letter.Picture);
        float top = y + (character.Y + letter.Top) * size, left = x + (character.X + letter.Left) * size;
        return top < Clip.Top && top + letter.Height * size > Clip.Y && left < Clip.Right && left + letter.Width * size > Clip.X && EnsurePlaced(letter.Picture);
    }

    void Letter(Letter letter, in TextCharacter character, float x, float y, float size, uint topColour, uint bottomColour) =>
        Piece(letter.Picture, x + (character.X + letter.Left) * size, y + (character.Y + letter.Top) * size, letter.Width * size, letter.Height * size, topColour, bottomColour);
}
