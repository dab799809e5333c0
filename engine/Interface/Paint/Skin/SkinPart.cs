namespace Gloamhold.Engine;

/// <summary>A part of the skin: how it is painted and stretched. Sizes are in canvas units.</summary>
/// <param name="Outset">How far the outline and the shadow reach beyond the part's box.</param>
/// <param name="BorderX">The border left and right that keeps its width; 0 stretches all.</param>
/// <param name="BorderY">The border above and below that keeps its height; 0 stretches all.</param>
/// <param name="HasMoods">True if the part takes the colour scheme of its window.</param>
sealed record SkinPart(float Width, float Height, float Outset, float BorderX, float BorderY, Action<SkinBrush> Draw, bool HasMoods = false)
{
    public Picture Paint(float scale, Mood mood)
    {
        int width = Math.Max(1, (int)MathF.Round((Width + 2 * Outset) * scale)), height = Math.Max(1, (int)MathF.Round((Height + 2 * Outset) * scale));
        float sliceX = BorderX > 0 ? BorderX + Outset : 0, sliceY = BorderY > 0 ? BorderY + Outset : 0;
        var picture = Picture.Paint(width, height, canvas =>
        {
            canvas.Scale(scale);
            canvas.Translate(Outset, Outset);
            using var brush = new SkinBrush(canvas, width, height, scale, Outset, mood);
            Draw(brush);
        });
        return new(width, height, picture.Pixels) { Scale = scale, Slices = new Edges(sliceX, sliceY, sliceX, sliceY) * scale, Outset = new Edges(Outset) * scale };
    }
}
