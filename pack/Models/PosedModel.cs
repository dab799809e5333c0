using System.Numerics;

namespace Gloamhold.Pack;

/// <summary>A posed model, projected so that it fills the square picture of its portrait.</summary>
sealed class PosedModel
{
    const float Margin = .055f, OutlineWidth = .014f; // shares of the picture's side

    readonly Matrix4x4 _viewRotation;
    readonly Matrix4x4[] _partPlaces;

    /// <param name="side">The side of the picture, in pixels.</param>
    public PosedModel(BakedModel model, PortraitView view, int side)
    {
        const float Degree = MathF.PI / 180;
        var turn = Rotations.Matrix(new(0, view.Yaw, 0)) * Matrix4x4.CreateScale(-1, 1, 1); // mirrored, because the viewer faces the model: its right is the viewer's left
        _viewRotation = Matrix4x4.CreateRotationX(view.Tilt * Degree) * Matrix4x4.CreateRotationZ(-view.Roll * Degree);
        _partPlaces = [.. Pose(model.Model, view).Select(place => place * turn)];

        var points = model.Meshes.Select(Points).ToArray();
        var (low, high) = Bounds(points.SelectMany(static mesh => mesh));
        float distance = Vector3.Distance(low, high) / 2 / MathF.Tan(view.Lens * Degree / 2);
        foreach (var mesh in points)
            for (int i = 0; i < mesh.Length; i++)
            {
                var point = mesh[i] - (low + high) / 2;
                float near = distance / (distance - point.Z); // what is near looks larger
                mesh[i] = new(point.X * near, -point.Y * near, near);
            }

        var framed = SelectParts(model.Model, view.Part);
        (low, high) = Bounds(model.Meshes.Zip(points).SelectMany(pair => pair.Second.Where((_, i) => framed[PartOf(pair.First, i)])));
        float scale = side * (1 - 2 * Margin) * view.Zoom / MathF.Max(high.X - low.X, high.Y - low.Y);
        var middle = (low + high) / 2;
        if (view.Part.Length > 0) // the part moves to the upper edge, so that the model below it shows too
            middle.Y = low.Y + side * (.5f - Margin) / scale;
        var corners = new List<PortraitCorner>();
        var triangles = new List<(int, int, int)>();
        foreach (var (mesh, places) in model.Meshes.Zip(points))
        {
            int first = corners.Count;
            corners.AddRange(places.Select((place, i) => MakeCorner(mesh, i, place, middle, scale, side)));
            for (int i = 0; i < mesh.Indices.Count; i += 3)
                triangles.Add((first + mesh.Indices[i], first + mesh.Indices[i + 1], first + mesh.Indices[i + 2]));
        }
        (Corners, Triangles) = ([.. corners], [.. triangles]);
    }

    public PortraitCorner[] Corners { get; }

    /// <summary>The indices of each triangle's corners. Triangles that face the viewer run anticlockwise in the picture.</summary>
    public (int A, int B, int C)[] Triangles { get; }

    /// <summary>Converts a direction from the viewer's space to that of the upright model.</summary>
    public Vector3 FromViewer(Vector3 way) => Vector3.TransformNormal(way, Matrix4x4.Transpose(_viewRotation));

    Vector3[] Points(MeshData mesh) => [.. mesh.Positions.Select((position, i) => Vector3.Transform(position, _partPlaces[PartOf(mesh, i)] * _viewRotation))];

    PortraitCorner MakeCorner(MeshData mesh, int number, Vector3 seen, Vector3 middle, float scale, int side)
    {
        var place = (seen - middle) * scale + new Vector3(side / 2f);
        var normal = Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[number], _partPlaces[PartOf(mesh, number)]));
        float gloss = mesh.Tags[number].Y;
        if (gloss < 0 && Vector3.TransformNormal(normal, _viewRotation) is var away) // an outline is drawn behind the model, and a little larger
            place += new Vector3(Vector2.Normalize(new(away.X + 1e-5f, -away.Y)) * OutlineWidth * side, 0);
        var colour = mesh.Colours[number];
        return new(place with { Z = seen.Z }, normal, new Vector4(colour.R, colour.G, colour.B, colour.A) / 255, gloss);
    }

    static int PartOf(MeshData mesh, int corner) => mesh.FirstPart + (int)mesh.Tags[corner].X;

    static (Vector3 Low, Vector3 High) Bounds(IEnumerable<Vector3> points) =>
        points.Aggregate((new Vector3(float.MaxValue), new Vector3(float.MinValue)), static (bounds, point) => (Vector3.Min(bounds.Item1, point), Vector3.Max(bounds.Item2, point)));

    /// <summary>Returns the places of all parts at the view's moment of its clip, or at rest if the model does not have that clip.</summary>
    static Matrix4x4[] Pose(Model model, PortraitView view)
    {
        var pose = new Pose(model);
        var animator = new Animator();
        animator.SetModel(model);
        if (animator.Play(view.Clip))
        {
            animator.Jump(view.At);
            pose.Set(animator.Sample(), 0);
        }
        return [.. pose.Places];
    }

    /// <summary>Returns for each part whether it is the named one or hangs on it. If there is no such part, all are true.</summary>
    static bool[] SelectParts(Model model, string name)
    {
        var below = new bool[model.Parts.Count];
        below[0] = !model.Parts.Any(part => part.Name == name);
        for (int i = 1; i < below.Length; i++)
            below[i] = model.Parts[i].Name == name || below[model.Parts[i].Parent];
        return below;
    }
}
