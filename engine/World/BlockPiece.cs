using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A model for many blocks, prepared in four rotations. Faces that the dungeon's camera never sees are left out.</summary>
sealed class BlockPiece
{
    readonly RotatedMesh[] _turns = new RotatedMesh[4];

    /// <param name="gloss">The minimum gloss of all faces.</param>
    public BlockPiece(BakedModel model, float gloss = 0)
    {
        for (int turn = 0; turn < _turns.Length; turn++)
            _turns[turn] = new(model, Rotations.Matrix(new(0, turn * 90, 0)), gloss);
    }

    public RotatedMesh this[int turn] => _turns[turn & 3];

    /// <summary>The geometry in one rotation, ready to be copied into a mesh.</summary>
    public sealed class RotatedMesh
    {
        const float MinFacing = -.04f; // cosine of the angle to the camera; faces that turn away further could show only at the edge of the picture

        static readonly Vector3 _toCamera = new(.5f, .7071f, .5f);

        public RotatedMesh(BakedModel model, Matrix4x4 turn, float gloss)
        {
            var (positions, normals, colours, tags, triangles) = (new List<Vector3>(), new List<Vector3>(), new List<Colour>(), new List<Vector2>(), new List<int>());
            var vertexIndices = new Dictionary<(Vector3, Vector3, Colour, Vector2), int>(); // flat faces share their vertices
            foreach (var mesh in model.Meshes)
            {
                for (int i = 0; i < mesh.PlainTriangles * 3; i += 3)
                {
                    Vector3 a = At(i), b = At(i + 1), c = At(i + 2), outwards = Vector3.Cross(c - a, b - a);
                    if (outwards.Length() > 1e-7f && Vector3.Dot(Vector3.Normalize(outwards), _toCamera) > MinFacing)
                        for (int j = i; j < i + 3; j++)
                            triangles.Add(GetVertex(mesh.Indices[j]));
                }

                Vector3 At(int index) => Vector3.Transform(mesh.Positions[mesh.Indices[index]], Place(mesh.Indices[index]));
                Matrix4x4 Place(int corner) => model.Model.Parts[mesh.FirstPart + (int)mesh.Tags[corner].X].AtRest * turn;
                int GetVertex(int corner)
                {
                    var normal = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[corner], Place(corner)));
                    var key = (Vector3.Transform(mesh.Positions[corner], Place(corner)), normal, mesh.Colours[corner], new Vector2(0, MathF.Max(mesh.Tags[corner].Y, gloss)));
                    if (vertexIndices.TryGetValue(key, out int index))
                        return index;
                    positions.Add(key.Item1);
                    normals.Add(key.Item2);
                    colours.Add(key.Item3);
                    tags.Add(key.Item4);
                    return vertexIndices[key] = positions.Count - 1;
                }
            }
            (Positions, Normals, Colours, Tags, Triangles) = ([.. positions], [.. normals], [.. colours], [.. tags], [.. triangles]);
            (Low, High) = (positions.Aggregate(Vector3.Zero, Vector3.Min), positions.Aggregate(Vector3.Zero, Vector3.Max));
        }

        public Vector3[] Positions { get; }
        public Vector3[] Normals { get; }
        public Colour[] Colours { get; }
        public Vector2[] Tags { get; }
        public int[] Triangles { get; }
        public Vector3 Low { get; }
        public Vector3 High { get; }
    }
}
