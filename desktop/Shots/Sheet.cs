/*
 * Lets drawing code place skins, icons and texts in canvas units, by multiplying positions with
 * the pen's scale before it hands them on.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws parts of the interface side by side. Positions are canvas units from the upper left corner.</summary>
sealed class Sheet(Pen pen, TextLayouter layouter, TextStyles styles)
{
    public void Ground(int width, int height) => pen.Quad(At(0, 0, width, height), Colour.Of(0x1E2146));

    public void Skin(string name, float x, float y, float width, float height, float size = 1, float fill = 1, Look look = Look.Plain, Colour? tint = null) =>
        pen.Skin(name, At(x, y, width, height), tint ?? Colour.White, size, fill, look: look);

    public void Icon(string name, float x, float y, float side) => pen.Icon(name, At(x, y, side, side), Colour.White);

    public void Sweep(string name, float x, float y, float side, float from) => pen.PieSlice(name, At(x, y, side, side), from, Colour.White);

    /// <summary>
    /// Here the position alone is scaled; the layouter gets width and height in canvas units. The
    /// colour goes into the layout, so the pen itself is given white.
    /// </summary>
    public void Text(string text, string style, float x, float y, float width, float height, Align align = Align.Middle, Colour? colour = null, float size = 1) =>
        pen.Text(layouter.LayOut(text, styles[style], width, height, align, colour: colour), x * pen.Scale, y * pen.Scale, Colour.White, size);

    /// <summary>Writes the name of a part below it.</summary>
    public void Name(string name, float x, float y, float width) => Text(name, "tiny", x - 20, y, width + 40, 20);

    /// <summary>
    /// Size scales along with position: at a pen scale of 1.5, At(10, 20, 100, 40) gives a box at
    /// 15, 30 that measures 150 by 60.
    /// </summary>
    Box At(float x, float y, float width, float height) => new(x * pen.Scale, y * pen.Scale, width * pen.Scale, height * pen.Scale);
}
