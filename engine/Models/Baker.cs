/*
 * Turns a model's pieces into coloured meshes, with shading and outlines stored in the vertices.
 * Bake first makes a solid and an occluder for every piece, since a piece can be darkened by
 * pieces of another part group. It then fills one MeshBuilder per group of parts. AddPiece colours
 * the vertices with the help of Shade, adds the triangles, and calls AddOutline where an outline
 * is wanted. Vertices are stored in the space of their part, while shade and bounds come from the
 * rest pose.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Gloamhold.Engine;

/// <summary>Builds the meshes of a model: its shapes, soft shadows where they meet, and their outlines.</summary>
static class Baker
{
    const float MinOutlinedSize = .045f; // half of a piece's second-longest side; thinner pieces have no outline by default
    /// <summary>
    /// Limits the blend towards the tint, so at least 28% of the plain colour stays.
    /// </summary>
    const float MaxShade = .72f;

    /// <summary>
    /// At the full shade of .72, red keeps 1 - .72 * .64 = 54% of its value, green 47% and blue
    /// 58%.
    /// </summary>
    static readonly Vector3 _shadeTint = new(.36f, .26f, .42f); // violet, never grey

    public static BakedModel Bake(Model model, bool coarse = false)
    {
        var solids = model.Pieces.Select(piece => piece.Shape.Build(coarse)).ToArray();
        var occluders = new Occluder[solids.Length];
        // Dividing by the model's scale makes shadow distances independent of it.
        for (int i = 0; i < solids.Length; i++)
            occluders[i] = new(solids[i], model.Pieces[i], model.Pieces[i].Place * model.Parts[model.Pieces[i].Part].AtRest * Matrix4x4.CreateScale(1 / model.Scale));

        var meshes = new List<MeshData>();
        // A mesh covers at most MaxParts parts, and its vertices count parts from firstPart: part
        // MaxParts + 3 becomes number 3 of the second group. A group without pieces yields no
        // mesh.
        for (int firstPart = 0; firstPart < model.Parts.Count; firstPart += MeshData.MaxParts)
        {
            var builder = new MeshBuilder();
            for (int i = 0; i < solids.Length; i++)
                if (model.Pieces[i].Part / MeshData.MaxParts * MeshData.MaxParts == firstPart)
                    AddPiece(builder, model, i, solids[i], occluders, model.Pieces[i].Part - firstPart);
            meshes.AddRange(builder.Build(firstPart));
        }
        return new(model, meshes);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void AddPiece(MeshBuilder builder, Model model, int pieceIndex, Solid solid, Occluder[] occluders, int part)
    {
        var piece = model.Pieces[pieceIndex];
        var paint = piece.Paint;
        var (low, high) = solid.Bounds();
        // The minimum avoids 0 / 0 for a flat piece, which gets the foot colour throughout.
        float height = MathF.Max(high.Y - low.Y, 1e-6f);
        // Alpha carries the glow here: 255 for none, 0 for full.
        byte alpha = (byte)(255 - paint.Glow * 255);
        Span<int> near = stackalloc int[occluders.Length];
        near = near[..occluders[pieceIndex].FindNear(occluders, pieceIndex, near)];

        // The solid counts its points from 0, but the builder may already hold other pieces, so
        // triangles are shifted by this piece's first vertex.
        int first = -1;
        for (int i = 0; i < solid.Points.Count; i++)
        {
            var point = solid.Points[i];
            var place = Vector3.Transform(point, occluders[pieceIndex].Place);
            var normal = Vector3.Normalize(Vector3.TransformNormal(solid.Normals[i], occluders[pieceIndex].Place));
            float shade = paint.Glow < 1 ? MathF.Min(MaxShade, Shade(place, normal, occluders, near) * .8f) : 0;
            var colour = Vector3.Lerp(paint.Foot, paint.Top, (point.Y - low.Y) / height);
            int corner = builder.AddVertex(
                Vector3.Transform(point, piece.Place),
                Vector3.Normalize(Vector3.TransformNormal(solid.Normals[i], piece.Place)),
                ColourOf(Vector3.Lerp(colour, colour * _shadeTint, shade), alpha),
                paint.Gloss,
                part);
            // The scale taken out for the occluders is put back, as bounds are in the model's full
            // size.
            builder.ExtendBounds(place * model.Scale);
            if (first < 0)
                first = corner;
        }
        // A mirroring matrix reverses the winding. Solids run opposite to what AddTriangle
        // expects, so b and c are swapped only when the piece isn't mirrored.
        bool mirrored = piece.Place.GetDeterminant() < 0;
        foreach (var (a, b, c) in solid.Triangles)
            builder.AddTriangle(first + a, first + (mirrored ? b : c), first + (mirrored ? c : b));
        // An explicit Outline setting wins over glow and size.
        if (piece.Outline ?? (paint.Glow < 1 && occluders[pieceIndex].HalfMiddleSize > MinOutlinedSize))
            AddOutline(builder, piece, solid, mirrored, part);
    }

    /// <summary>
    /// The sum has no upper limit; the caller scales and caps it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static float Shade(Vector3 place, Vector3 normal, Occluder[] occluders, ReadOnlySpan<int> near)
    {
        float shade = 0;
        foreach (int other in near)
            shade += occluders[other].ShadeOn(place, normal);
        // At height 0 a surface facing straight down gets .3 * 1.2 = .36, a vertical one .06; both
        // fade to about 37% of that at height .16.
        if (normal.Y < .2f)
            shade += MathF.Exp(-MathF.Max(0, place.Y) / .16f) * .3f * (.2f - normal.Y); // the shadow near the ground
        return shade;
    }

    /// <summary>Adds the outline of a piece: its surface again, drawn inside out. Vertices at the same place share one normal, or the outline would have gaps.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void AddOutline(MeshBuilder builder, Piece piece, Solid solid, bool mirrored, int part)
    {
        var shell = new Dictionary<Vector3, int>(solid.Points.Count);
        var normals = new List<(Vector3 Point, Vector3 Normal)>(solid.Points.Count);
        Span<int> numbers = stackalloc int[solid.Points.Count];
        for (int i = 0; i < numbers.Length; i++)
        {
            var point = solid.Points[i];
            // Points that round to the same step of 1/2000 merge, and the first one's position is
            // kept: x = .1 and x = .1001 both give 200.
            var key = new Vector3(MathF.Round(point.X * 2000), MathF.Round(point.Y * 2000), MathF.Round(point.Z * 2000));
            if (!shell.TryGetValue(key, out numbers[i]))
            {
                shell.Add(key, numbers[i] = normals.Count);
                normals.Add((point, Vector3.Zero));
            }
            // Normals are only summed here; normalizing waits until the vertex is added.
            normals[numbers[i]] = (normals[numbers[i]].Point, normals[numbers[i]].Normal + solid.Normals[i]);
        }
        var colour = ColourOf(Vector3.Lerp(piece.Paint.Foot, piece.Paint.Top, .3f) * .22f + new Vector3(.045f, .02f, .075f), alpha: 255);
        int first = -1;
        foreach (var (point, normal) in normals)
        {
            // The gloss of -1 makes AddTriangle file these triangles as outlines. Bounds need no
            // update, because AddPiece has already covered these points.
            int corner = builder.AddVertex(Vector3.Transform(point, piece.Place), Vector3.Normalize(Vector3.TransformNormal(normal, piece.Place)), colour, gloss: -1, part);
            if (first < 0)
                first = corner;
        }
        foreach (var (i, j, k) in solid.Triangles)
        {
            var (a, b, c) = (numbers[i], numbers[j], numbers[k]);
            // Merged points can collapse a triangle to a line, which is skipped. The winding is
            // the reverse of AddPiece's, which turns the shell inside out.
            if (a != b && b != c && a != c)
                builder.AddTriangle(first + a, first + (mirrored ? c : b), first + (mirrored ? b : c));
        }
    }

    /// <summary>
    /// Components must lie between 0 and 1, as nothing is clamped; fractions are cut off, so .5
    /// gives 127.
    /// </summary>
    static Colour ColourOf(Vector3 colour, byte alpha) => new((byte)(colour.X * 255), (byte)(colour.Y * 255), (byte)(colour.Z * 255), alpha);
}
