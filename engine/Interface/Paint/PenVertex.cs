namespace Gloamhold.Engine;

/// <summary>A vertex for the graphics card: the place on the screen, the place on the texture in texels, and a premultiplied colour with red in the lowest byte.</summary>
readonly record struct PenVertex(float X, float Y, float U, float V, uint Colour)
{
    public static PenVertex Lerp(in PenVertex from, in PenVertex to, float part) =>
        new(from.X + (to.X - from.X) * part, from.Y + (to.Y - from.Y) * part, from.U + (to.U - from.U) * part, from.V + (to.V - from.V) * part, Mix(from.Colour, to.Colour, part));

    public static uint Mix(uint from, uint to, float part)
    {
        if (from == to)
            return from;
        uint mixed = 0;
        for (int shift = 0; shift < 32; shift += 8)
        {
            float a = from >> shift & 255, b = to >> shift & 255;
            mixed |= (uint)(a + (b - a) * part + .5f) << shift;
        }
        return mixed;
    }
}
