/*
 * Keeps the corners of effect quads in a buffer on the graphics card and draws them as indexed
 * triangles. The indices follow a fixed pattern, so they are made once for the largest number of
 * quads, while the corner buffer grows on demand. Upload has to run before Draw, because there is
 * no corner buffer until the first upload with quads.
 */
using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>Uploads and draws the pictures that an <see cref="EffectBrush"/> has collected.</summary>
sealed unsafe class EffectBuffer : IDisposable
{
    const uint Position = 0, At = 1, Paint = 3; // the slots to which Raylib binds these inputs of the shader

    readonly uint _array, _indices;
    uint _corners;
    int _capacity;

    public EffectBuffer()
    {
        var indices = new ushort[EffectBrush.MaxQuads * 6];
        ReadOnlySpan<int> order = [0, 1, 2, 0, 2, 3];
        // Quad 1 gets the indices 4, 5, 6, 4, 6, 7, two triangles that share corners 4 and 6. A
        // ushort can hold them only while MaxQuads is at most 16384.
        for (int i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + order[i % 6]);
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (ushort* first = indices)
            _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public void Upload(EffectBrush brush)
    {
        // 100 quads get room for 512, and 300 get room for 600, unless MaxQuads is lower.
        if (brush.Quads > _capacity)
            Allocate(Math.Min(Math.Max(512, brush.Quads * 2), EffectBrush.MaxQuads));
        fixed (EffectCorner* first = brush.Corners)
            if (brush.Quads > 0)
                Rlgl.UpdateVertexBuffer(_corners, first, brush.Corners.Length * sizeof(EffectCorner), 0);
    }

    public void Draw(int fromQuad, int toQuad)
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(fromQuad * 6, (toQuad - fromQuad) * 6, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_indices);
        if (_corners != 0)
            Rlgl.UnloadVertexBuffer(_corners);
    }

    void Allocate(int quads)
    {
        if (_corners != 0)
            Rlgl.UnloadVertexBuffer(_corners);
        _capacity = quads;
        Rlgl.EnableVertexArray(_array);
        _corners = Rlgl.LoadVertexBuffer(null, quads * 4 * sizeof(EffectCorner), true);
        // The shader reads 12 bytes of position, 8 of At and 4 of colour, so EffectCorner must
        // keep this layout.
        Input(Position, 3, Rlgl.FLOAT, 0);
        Input(At, 2, Rlgl.FLOAT, sizeof(Vector3));
        Input(Paint, 4, Rlgl.UNSIGNED_BYTE, sizeof(Vector3) + sizeof(Vector2));
        Rlgl.DisableVertexArray();

        static void Input(uint input, int numbers, int kind, int offset)
        {
            Rlgl.SetVertexAttribute(input, numbers, kind, kind == Rlgl.UNSIGNED_BYTE, sizeof(EffectCorner), offset);
            Rlgl.EnableVertexAttribute(input);
        }
    }
}
