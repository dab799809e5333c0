using System.Numerics;

namespace Gloamhold;

/// <summary>Places models on a dungeon layer: decorations, monsters, objects that the hero can use, and their lights.</summary>
public sealed class ModelPlacer(BlockLayer layer, Node root, WorldLibrary library)
{
    public const float ActorSize = 1.42f;

    const float LeanBack = 12; // degrees; figures lean back, so that the camera sees their faces
    const float SignGap = .25f;

    static readonly Matrix4x4 _back = Matrix4x4.CreateFromAxisAngle(Vector3.Normalize(new(1, 0, -1)), -LeanBack * MathF.PI / 180);

    readonly List<Lamp> _removableLamps = [];
    readonly List<Effect> _glows = [];
    float _signTop;

    /// <summary>The transform of a figure that stands at a point of the layer.</summary>
    public static Matrix4x4 GetStandingTransform(Vector3 place, float yaw, float size = 1) =>
        Matrix4x4.CreateScale(size * ActorSize) * Rotations.Matrix(new(0, yaw, 0)) * _back * Matrix4x4.CreateTranslation(place);

    /// <summary>The first object or monster placed here; null if there are only decorations.</summary>
    public Figure? Main { get; private set; }

    public bool IsEmpty => root.Children.Count == 0;

    /// <summary>The height of <see cref="Main"/>, with the sign over its head.</summary>
    public float Top => MathF.Max(_signTop, Main is { Gone: false } ? Main.Size.Y * Main.Node.Scale.Y : 0);

    /// <summary>Places a decoration of the region. If its model has a socket TORCH, a flame burns there, as bright as the socket's size.</summary>
    /// <param name="light">The brightness compared to a usual lamp. Many lamps in a small room need less.</param>
    public void PlaceRegionDecoration(string model, float x, float z, float yaw, float light = 1)
    {
        PlaceDecoration(model, x, z, yaw, tint: layer.Biome.ModelTint);
        if (!library.Models[model].Sockets.TryGetValue("TORCH", out var torch))
            return;
        var flame = BlockLayer.BlockCentre(x, z) + Vector3.Transform(torch.Local.Translation, Rotations.Matrix(new(0, yaw, 0)));
        var lamp = Lamp.Torch(flame, layer.Biome);
        layer.Add(lamp with { Light = lamp.Light * torch.Size * light, Range = lamp.Range * MathF.Sqrt(torch.Size) });
        Glow("torch", flame, layer.Biome.Torch, MathF.Sqrt(torch.Size));
    }

    /// <summary>Places a decoration. It becomes a part of the layer's own mesh, so it can't move or change.</summary>
    public void PlaceDecoration(string model, float x, float z, float yaw = 0, float size = 1, string tint = "") =>
        layer.Add(new Prop(library.Models.Bake(model, tint, coarse: true),
            Matrix4x4.CreateScale(size) * Rotations.Matrix(new(0, yaw, 0)) * Matrix4x4.CreateTranslation(BlockLayer.BlockCentre(x, z))));

    /// <summary>Places an object with a node of its own, so that it can move and change.</summary>
    public Figure PlaceObject(string model, float x, float z, float yaw = 0, float size = 1, string tint = "")
    {
        var node = new Node(model, root) { Position = BlockLayer.BlockCentre(x, z), Angles = new(0, yaw, 0), Scale = new(size) };
        return Show(node, new(library.Models, model) { Tint = tint });
    }

    /// <summary>The tint that gives the gems of a model this colour.</summary>
    public static string GetGemTint(Colour colour) => $"gem {colour.R:x2}{colour.G:x2}{colour.B:x2}";

    public Figure PlaceCrystal(float x, float z, Colour colour, float size = 1)
    {
        var crystal = PlaceObject("crystal", x, z, size: size, tint: GetGemTint(colour));
        Shine(crystal, "crystal", height: .6f, Lamp.Crystal(default, colour, layer.Biome), colour);
        return crystal;
    }

    public Figure PlacePortal(float x, float z, float size)
    {
        var portal = PlaceObject("portal", x, z, size: size, tint: layer.Biome.ModelTint);
        Shine(portal, "portal", height: .38f, Lamp.Portal(default, Colour.Of(0xa060ff), layer.Biome), Colour.White);
        return portal;
    }

    /// <param name="ring">The effect on the floor below the actor; empty for none.</param>
    public Figure PlaceActor(string model, float x, float z, float yaw, float size = 1, string ring = "")
    {
        var node = new Node(model, root) { World = GetStandingTransform(BlockLayer.BlockCentre(x, z), yaw, size) };
        if (ring.Length > 0)
            _glows.Add(library.Effects.Play(ring, root, BlockLayer.BlockCentre(x, z), size * ActorSize));
        return Show(node, new(library.Models, model) { Coarse = true });
    }

    /// <summary>Places a sign above a figure's head, turned to the camera, so that the figure is recognised from afar.</summary>
    public void PlaceSign(string model, Figure whom) => root.Scene.RunInBackground(library.Models.GetLook(whom.Model, coarse: true), body =>
    {
        if (whom.Gone)
            return;
        var over = whom.Node.Position + new Vector3(0, body.High.Y * whom.Node.Scale.Y + SignGap, 0);
        var sign = new Node(model, root) { World = Matrix4x4.CreateScale(ActorSize) * Rotations.Matrix(new(0, 45, 0)) * _back * Matrix4x4.CreateTranslation(over) }
            .Add(new Figure(library.Models, model));
        _signTop = over.Y + sign.Size.Y * ActorSize;
    });

    public void Glow(string effect, Vector3 place, Colour tint, float size = 1)
    {
        var glow = library.Effects.Play(effect, root, place, size);
        glow.Tint = tint;
        _glows.Add(glow);
    }

    public void RemoveLights()
    {
        _removableLamps.ForEach(lamp => layer.Remove(lamp));
        _glows.ForEach(static glow => glow.Stop());
    }

    Figure Show(Node node, Figure figure)
    {
        Main ??= figure;
        return node.Add(figure);
    }

    void Shine(Figure thing, string effect, float height, Lamp lamp, Colour tint)
    {
        var heart = thing.Node.Position + new Vector3(0, height, 0);
        _removableLamps.Add(lamp with { Place = heart });
        layer.Add(_removableLamps[^1]);
        Glow(effect, heart, tint);
    }
}
