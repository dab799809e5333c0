using Raylib_cs;

namespace Gloamhold.Engine;

public sealed partial class Pen
{
    const int BatchQuads = 2000; // as many as Raylib can surely take at once

    /// <summary>Draws all collected shapes. Call it at the end of a frame, and before something else is drawn on top, such as a 3D preview.</summary>
    public void Flush()
    {
        if (_count == 0)
            return;
        _atlas.Upload();
        Rlgl.DrawRenderBatchActive();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling(); // the corners of a polygon may run in either direction
        Rlgl.SetTexture(_atlas.Texture);
        float across = 1f / _atlas.Width, down = 1f / _atlas.Height;
        for (int from = 0; from < _count; from += BatchQuads * 4)
        {
            int to = Math.Min(_count, from + BatchQuads * 4);
            Rlgl.CheckRenderBatchLimit(to - from);
            Rlgl.Begin(DrawMode.Quads);
            foreach (ref readonly var corner in _corners.AsSpan(from, to - from))
            {
                uint colour = corner.Colour;
                Rlgl.Color4ub((byte)colour, (byte)(colour >> 8), (byte)(colour >> 16), (byte)(colour >> 24));
                Rlgl.TexCoord2f(corner.U * across, corner.V * down);
                Rlgl.Vertex2f(corner.X, corner.Y);
            }
            Rlgl.End();
        }
        Rlgl.SetTexture(0);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        _count = 0;
    }
}
