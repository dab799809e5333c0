using System.Numerics;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>Collects geometry of any size and splits it into meshes that fit 16-bit indices.</summary>
/// <param name="capacity">The number of vertices to reserve memory for.</param>
public sealed class MeshBuilder(int capacity = 0)
{
    const int MaxVertices = 65000;
    const float OutlineTag = -1;

    readonly List<Vector3> _positions = new(capacity), _normals = new(capacity);
    readonly List<Colour> _colours = new(capacity);
    readonly List<Vector2> _tags = new(capacity);
    readonly List<int> _plainIndices = new(capacity * 2), _outlineIndices = [];
    Vector3 _low = new(float.MaxValue), _high = new(float.MinValue);

    /// <summary>Adds a vertex and returns its index. A gloss of −1 makes it part of an outline.</summary>
    public int AddVertex(Vector3 position, Vector3 normal, Colour colour, float gloss = 0, int part = 0)
    {
        _positions.Add(position);
        _normals.Add(normal);
        _colours.Add(colour);
        _tags.Add(new(part, gloss));
        return _positions.Count - 1;
    }

    /// <summary>Adds a triangle. Its vertices run counter-clockwise when seen from outside, unlike those of a <see cref="Solid"/>.</summary>
    public void AddTriangle(int a, int b, int c)
    {
        var into = _tags[a].Y == OutlineTag ? _outlineIndices : _plainIndices;
        into.Add(a);
        into.Add(b);
        into.Add(c);
    }

    /// <summary>Adds a solid in one colour, or with a gradient from its foot to its top.</summary>
    public void Add(Solid solid, Matrix4x4 place, Colour colour, Colour? top = null, float glow = 0)
    {
        var (low, high) = solid.Bounds();
        int first = _positions.Count;
        for (int i = 0; i < solid.Points.Count; i++)
        {
            var position = Vector3.Transform(solid.Points[i], place);
            var normal = Vector3.Normalize(Vector3.TransformNormal(solid.Normals[i], place));
            var paint = top is { } other ? Colour.Lerp(colour, other, (solid.Points[i].Y - low.Y) / (high.Y - low.Y + 1e-5f)) : colour;
            ExtendBounds(position);
            AddVertex(position, normal, paint with { A = (byte)(255 - glow * 255) });
        }
        bool mirrored = place.GetDeterminant() < 0;
        foreach (var (a, b, c) in solid.Triangles)
            AddTriangle(first + a, first + (mirrored ? b : c), first + (mirrored ? c : b));
    }

    /// <summary>Adds a model that never moves, such as a barrel or a house. Its colours are multiplied by the tint.</summary>
    public void Add(BakedModel model, Matrix4x4 place, bool outlines = true, Colour? tint = null)
    {
        var light = tint ?? Colour.White;
        foreach (var mesh in model.Meshes)
        {
            int first = _positions.Count, end = outlines ? mesh.Indices.Count : mesh.PlainTriangles * 3, corners = 0;
            for (int i = 0; i < end; i++)
                corners = Math.Max(corners, mesh.Indices[i] + 1); // the vertices of outlines come last
            for (int i = 0; i < corners; i++)
            {
                var matrix = model.Model.Parts[mesh.FirstPart + (int)mesh.Tags[i].X].AtRest * place;
                var position = Vector3.Transform(mesh.Positions[i], matrix);
                ExtendBounds(position);
                AddVertex(position, Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[i], matrix)), mesh.Colours[i].Times(light), mesh.Tags[i].Y);
            }
            for (int i = 0; i < end; i += 3)
                AddTriangle(first + mesh.Indices[i], first + mesh.Indices[i + 1], first + mesh.Indices[i + 2]);
        }
    }

    /// <summary>Adds a piece of a dungeon layer. Its colours are multiplied by the tint.</summary>
    internal void Add(BlockPiece.RotatedMesh piece, Vector3 place, Colour tint)
    {
        int first = _positions.Count;
        foreach (ref var position in Append(_positions, piece.Positions))
            position += place;
        Append(_normals, piece.Normals);
        Append(_tags, piece.Tags);
        foreach (ref var colour in Append(_colours, piece.Colours))
            colour = colour.Times(tint);
        foreach (ref int corner in Append(_plainIndices, piece.Triangles))
            corner += first;
        ExtendBounds(piece.Low + place);
        ExtendBounds(piece.High + place);

        static Span<T> Append<T>(List<T> list, T[] more)
        {
            int from = list.Count;
            list.AddRange(more);
            return CollectionsMarshal.AsSpan(list)[from..];
        }
    }

    internal void ExtendBounds(Vector3 point) => (_low, _high) = (Vector3.Min(_low, point), Vector3.Max(_high, point));

    public IReadOnlyList<MeshData> Build() => Build(firstPart: 0);

    /// <summary>Removes all geometry, but keeps the memory for the next mesh.</summary>
    internal void Clear()
    {
        _positions.Clear();
        _normals.Clear();
        _colours.Clear();
        _tags.Clear();
        _plainIndices.Clear();
        _outlineIndices.Clear();
        (_low, _high) = (new(float.MaxValue), new(float.MinValue));
    }

    /// <param name="isPooled">True to take the arrays from a pool, to which <see cref="MeshData.ReturnArrays"/> returns them.</param>
    internal IReadOnlyList<MeshData> Build(int firstPart, bool isPooled = false)
    {
        if (_outlineIndices.Count == 0 && _positions.Count is > 0 and <= MaxVertices)
            return [BuildSingleMesh(firstPart, isPooled)];
        var meshes = new List<MeshData>();
        int[] order = [.. _plainIndices, .. _outlineIndices];
        int[] meshIndices = new int[_positions.Count]; // each vertex's index in the current mesh plus 1; 0 if it isn't in there yet
        for (int next = 0; next < order.Length;)
        {
            int from = next;
            var corners = new List<int>();
            var indices = new List<ushort>();
            for (; next < order.Length && corners.Count + 3 <= MaxVertices; next += 3)
                for (int i = next; i < next + 3; i++)
                {
                    ref int at = ref meshIndices[order[i]];
                    if (at == 0)
                    {
                        corners.Add(order[i]);
                        at = corners.Count;
                    }
                    indices.Add((ushort)(at - 1));
                }
            foreach (int corner in corners)
                meshIndices[corner] = 0;
            meshes.Add(new()
            {
                Positions = Pick(_positions, corners),
                Normals = Pick(_normals, corners),
                Colours = Pick(_colours, corners),
                Tags = Pick(_tags, corners),
                Indices = indices.ToArray(),
                PlainTriangles = Math.Clamp(_plainIndices.Count - from, 0, indices.Count) / 3,
                FirstPart = firstPart,
                Low = _low,
                High = _high,
            });
        }
        return meshes;
    }

    /// <summary>Returns all geometry as one mesh, without reordering it. This is the fast way for the chunks of a layer, which are built while the game runs.</summary>
    MeshData BuildSingleMesh(int firstPart, bool isPooled)
    {
        var indices = CreateArray<ushort>(_plainIndices.Count, isPooled);
        for (int i = 0; i < indices.Count; i++)
            indices[i] = (ushort)_plainIndices[i];
        return new()
        {
            Positions = Copy(_positions, isPooled),
            Normals = Copy(_normals, isPooled),
            Colours = Copy(_colours, isPooled),
            Tags = Copy(_tags, isPooled),
            Indices = indices,
            PlainTriangles = indices.Count / 3,
            FirstPart = firstPart,
            Low = _low,
            High = _high,
            IsPooled = isPooled,
        };
    }

    static ArraySegment<T> Copy<T>(List<T> all, bool isPooled)
    {
        var copy = CreateArray<T>(all.Count, isPooled);
        all.CopyTo(copy.Array!);
        return copy;
    }

    static ArraySegment<T> CreateArray<T>(int length, bool isPooled) => new(isPooled ? Spares<T>.Arrays.Rent(length) : new T[length], 0, length);

    static T[] Pick<T>(List<T> all, List<int> corners)
    {
        var picked = new T[corners.Count];
        for (int i = 0; i < picked.Length; i++)
            picked[i] = all[corners[i]];
        return picked;
    }
}
