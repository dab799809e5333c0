/*
 * Uploads the vertices and indices of a mesh once, in the constructor, and then draws ranges of
 * its triangles, in several copies with one call. The vertex array remembers the buffers and their
 * layout, so Draw only has to enable it. GpuMeshCache creates these objects, stamps LastDrawnFrame
 * and disposes of those that go unused.
 */
using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>A mesh on the graphics card.</summary>
sealed unsafe class GpuMesh : IDisposable
{
    const uint Position = 0, Tag = 1, Normal = 2, Paint = 3; // the slots to which Raylib binds these inputs of each shader

    readonly uint _array, _indices;
    readonly uint[] _buffers;

    public GpuMesh(MeshData mesh)
    {
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _buffers =
        [
            Load<Vector3>(mesh.Positions, Position, 3, Rlgl.FLOAT),
            Load<Vector2>(mesh.Tags, Tag, 2, Rlgl.FLOAT),
            Load<Vector3>(mesh.Normals, Normal, 3, Rlgl.FLOAT),
            Load<Colour>(mesh.Colours, Paint, 4, Rlgl.UNSIGNED_BYTE),
        ];
        fixed (ushort* indices = mesh.Indices.AsSpan())
            _indices = Rlgl.LoadVertexBufferElement(indices, mesh.Indices.Count * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    public long LastDrawnFrame { get; set; }

    /// <summary>
    /// The triangle at toTriangle is not drawn: 2 and 5 draw 9 indices, starting with index 6.
    /// </summary>
    public void Draw(int fromTriangle, int toTriangle, int copies)
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElementsInstanced(fromTriangle * 3, (toTriangle - fromTriangle) * 3, null, copies);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(_array);
        foreach (uint buffer in _buffers)
            Rlgl.UnloadVertexBuffer(buffer);
        Rlgl.UnloadVertexBuffer(_indices);
    }

    /// <summary>
    /// Must run while the vertex array is enabled, which then records the new buffer as the source
    /// of this input. Bytes are normalised, so 255 reaches the shader as 1.
    /// </summary>
    static uint Load<T>(ReadOnlySpan<T> data, uint input, int numbers, int kind) where T : unmanaged
    {
        fixed (T* first = data)
        {
            uint buffer = Rlgl.LoadVertexBuffer(first, data.Length * sizeof(T), false);
            Rlgl.SetVertexAttribute(input, numbers, kind, kind == Rlgl.UNSIGNED_BYTE, 0, 0);
            Rlgl.EnableVertexAttribute(input);
            return buffer;
        }
    }
}
