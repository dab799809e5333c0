using System.Numerics;

namespace Gloamhold;

/// <summary>The tower below the town, with the stairs around it. It fades into blue light towards its foot.</summary>
static class TitleTower
{
    /// <summary>Where the stairs begin, at the island's rim.</summary>
    public static readonly Vector3 Landing = new(-3.1f, -2.5f, -9.6f);

    const float ModelTop = -3.5f, ModelScaleY = .94f; // where the tower's model begins below the lawn, and its vertical scale
    const float FadeStart = -6, FadeEnd = -24; // heights where the fading begins and where it is complete
    const int Steps = 165;
    const float Turns = 2.64f, StairsFoot = -17;

    static readonly Colour _gloam = Colour.Of(0x16307c), _light = Colour.Of(0x7c70a4), _dark = Colour.Of(0x40346a);

    /// <summary>The distance of the stairs from the tower's axis at some heights.</summary>
    static readonly (float Height, float Radius)[] _stairsRadii = [(-2.5f, 9.9f), (-4.4f, 8.6f), (-6.4f, 5.9f), (-9, 4.9f), (StairsFoot, 2.6f)];

    static readonly (Vector3 At, float Yaw, float Size)[] _islets =
        [(new(-9.3f, -11.5f, 3), 0, 1.1f), (new(8.8f, -14.5f, -2), -.5f, .8f), (new(9.6f, -6.4f, 8), .7f, 1), (new(-7.6f, -17.5f, -3), .4f, .6f)];

    public static Scenery Build(WorldLibrary library)
    {
        var builder = new MeshBuilder();
        builder.Add(library.Models.Bake("tower"), Matrix4x4.CreateScale(-1, ModelScaleY, -1) * Matrix4x4.CreateTranslation(0, ModelTop, 0));
        builder.Add(library.Models.Bake("landing"), Matrix4x4.CreateTranslation(Landing));
        for (int i = 2; i < Steps; i++)
        {
            var (at, next) = (StairAt(i / (float)Steps), StairAt((i + 1) / (float)Steps));
            var place = Matrix4x4.CreateRotationY(MathF.Atan2(next.X - at.X, next.Z - at.Z)) * Matrix4x4.CreateTranslation(at);
            builder.Add(Solid.Box(new(1, .22f, .5f), taper: 1, bevel: 0), place, _dark, _light);
        }
        foreach (var (at, yaw, size) in _islets)
            builder.Add(library.Models.Bake("islet"), Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(yaw) * Matrix4x4.CreateTranslation(at));
        var meshes = builder.Build();
        foreach (var mesh in meshes)
            for (int i = 0; i < mesh.Colours.Count; i++)
                mesh.Colours.AsSpan()[i] = FadeByHeight(mesh.Colours[i], mesh.Positions[i].Y);
        return new(meshes, shadowlessTriangles: int.MaxValue); // all of it counts as ground, which casts no shadow
    }

    /// <summary>Returns a place on the stairs; 0 is the top, 1 the foot.</summary>
    public static Vector3 StairAt(float part)
    {
        float height = float.Lerp(Landing.Y, StairsFoot, part), radius = _stairsRadii[^1].Radius;
        for (int i = 1; i < _stairsRadii.Length; i++)
            if (height >= _stairsRadii[i].Height)
            {
                var (above, below) = (_stairsRadii[i - 1], _stairsRadii[i]);
                radius = float.Lerp(above.Radius, below.Radius, (above.Height - height) / (above.Height - below.Height));
                break;
            }
        var (sin, cos) = MathF.SinCos(MathF.Atan2(Landing.X, Landing.Z) - part * Turns * MathF.Tau);
        float narrow = Math.Clamp((height + 9) / 7, 0, 1) * .2f; // near the top the stairs are narrower, because the island is longer than wide
        return new(sin * radius * (1 - narrow), height, cos * radius);
    }

    static Colour FadeByHeight(Colour colour, float height)
    {
        float lost = MathF.Pow(Math.Clamp((height - FadeStart) / (FadeEnd - FadeStart), 0, 1), 1.5f);
        return Colour.Lerp(colour, _gloam with { A = (byte)(colour.A / 2) }, colour.A < 128 ? lost * lost : lost); // a low alpha means that the colour glows, and such parts fade later
    }
}
