using System.Numerics;

namespace Gloamhold;

/// <summary>The picture of the town on its island: houses, their keepers, the hero and the pets. The buttons over the houses are widgets of <see cref="uiHome"/>.</summary>
public sealed partial class Town
{
    const float KeeperDelay = .1f; // seconds; the keepers appear one after the other
    const float PavingHeight = .07f; // the height of the paving stones, on which actors stand
    public const string RelaxedClip = "IDLENOWEAPON";

    static readonly (string Name, float X, float Z, float Yaw, float Size, string Tint)[] _houses =
    [
        ("smithy", -3.55f, 1.9f, 156, 1.12f, ""), ("shop", 3.55f, 1.9f, 204, 1.12f, ""), ("arena", 0, 6.2f, 180, 1.1f, "roof b8434a"),
        ("petden", -3.2f, -4.1f, 146, 1, ""), ("mine", 3.4f, -3.9f, 210, .94f, ""),
    ];

    static readonly (string Model, float X, float Z, float Size)[] _trees =
    [
        ("tree", -5.6f, 4.6f, 1.2f), ("pine", -3.6f, 6.2f, 1.35f), ("tree", 4, 6.1f, 1.3f), ("pine", 5.8f, 4.4f, 1.25f), ("pine", -6, -.8f, 1.1f),
        ("tree", 6, -.9f, 1.05f), ("tree", -2.6f, 7, 1), ("pine", 2.9f, 7.1f, 1.1f), ("tree", -4.6f, -6.4f, .8f), ("pine", 4.7f, -6.5f, .8f),
    ];

    static readonly (string Model, float X, float Z, float Yaw, float Size)[] _things =
    [
        ("signpost", 1.05f, -4.2f, 180, 1.05f), ("bench", -1.9f, -2.15f, 40, 1), ("bench", 1.9f, -2.15f, 320, 1), ("barrel", 1.1f, 4.5f, 180, .9f),
        ("barrel", 5.2f, .2f, 180, .8f), ("crate", -5.2f, .1f, 170, .8f),
        ("hedge", -1.55f, -6.3f, 188, 1.05f), ("hedge", 1.55f, -6.3f, 172, 1.05f), ("hedge", -3.1f, -6.55f, 166, 1.05f), ("hedge", 3.1f, -6.55f, 194, 1.05f),
    ];

    static readonly (string Model, float X, float Z, float Yaw, float Size)[] _keepers = // the keepers stand before their houses
        [("berta", -1.15f, .9f, 196, .95f), ("pim", 1.95f, .75f, 186, .95f), ("dob", 3.12f, -4.5f, 206, .8f)];

    static readonly Vector2[] _lamps = [new(-1.75f, 1.9f), new(1.75f, 1.9f), new(-2.5f, -1.1f), new(2.5f, -1.1f), new(.85f, -6.9f), new(-.85f, -6.9f)];

    static readonly string[] _petals = ["ff6a6a", "ffd84a", "ff9ad0", "ffffff"];

    readonly WorldLibrary _library;
    readonly Atmosphere _air = Atmosphere.Town();
    readonly Node _viewCentre; // the middle of the view; the camera moves with this node
    readonly Node[] _denPets;
    readonly Dice _dice = new(9); // with a fixed seed, so that the town looks the same every day

    public Town(Scene scene, WorldLibrary library)
    {
        _library = library;
        Node = new("town", scene.Root);
        _viewCentre = new("middle", Node);
        Node.Add(_air);
        BuildGround();
        BuildThings();
        LightUp();
        Hero = AddSpot(Node, "hero", x: 0, z: -.3f, yaw: 168, size: 1.15f);
        AddFigure(Node, "snapchest", x: -1.3f, z: 4.55f, yaw: 172, size: 1.05f); // Lid, who keeps the storage
        AddFigure(Node, "madammaybe", 1.5f, -5.2f, 200, .9f); // Madam Maybe, who keeps the wheel
        _denPets = [AddFigure(Node, "toastfox", -.95f, -2.75f, 200, .85f), AddFigure(Node, "inkowl", -.85f, -4.15f, 140, .8f), AddFigure(Node, "teapotturtle", -1.5f, -5.3f, 160, .7f)];
        foreach (var (i, (keeper, x, z, yaw, size)) in _keepers.Index())
            Node.Later(keeper, (i + 1) * KeeperDelay, () => AddFigure(Node, keeper, x, z, yaw, size)); // later, so that the first picture comes sooner
        Camera = new Node("camera", _viewCentre) { Position = new(0, 17.2f, -21.5f) }.Add(new Camera { FieldOfView = 34 });
        Camera.Node.LookAt(new(0, -.35f, -.25f));
    }

    public Node Node { get; }

    /// <summary>The node on which the hero stands.</summary>
    public Node Hero { get; }

    public Camera Camera { get; }

    static Matrix4x4 PlacementOf(float x, float z, float yaw, float size) =>
        Matrix4x4.CreateScale(size) * Rotations.Matrix(new(0, yaw, 0)) * Matrix4x4.CreateTranslation(x, 0, z);

    void BuildGround()
    {
        var ground = new MeshBuilder();
        TownIsland.Add(ground);
        Pave(ground, new(-2, .5f), new(-2.9f, .8f));
        Pave(ground, new(2, .5f), new(2.9f, .8f));
        Pave(ground, new(0, 2), new(.2f, 4.4f));
        Pave(ground, new(-1.5f, -1.9f), new(-2.4f, -3));
        Pave(ground, new(1.5f, -1.9f), new(2.4f, -2.9f));
        Pave(ground, new(0, -2.2f), new(0, -7));
        Colour[] tones = [Colour.Of(0xe0cfa8), Colour.Of(0xd4c098), Colour.Of(0xe8d8b4), Colour.Of(0xccb68e)];
        RoundFloor.Add(ground, Matrix4x4.CreateTranslation(0, PavingHeight, 0), 2.3f, tones, _dice);
        new Node("ground", Node).Add(new StaticMesh(ground, casts: false));
    }

    // Paves a path with two rows of flat stones.
    void Pave(MeshBuilder ground, Vector2 from, Vector2 to)
    {
        const float Step = .42f, Aside = .27f;
        int steps = (int)(Vector2.Distance(from, to) / Step);
        var along = Vector2.Normalize(to - from);
        for (int i = 0; i <= steps; i++)
            for (int side = -1; side <= 1; side += 2)
            {
                float aside = side * Aside + _dice.Between(-.05f, .05f);
                var at = Vector2.Lerp(from, to, i / (float)steps) + new Vector2(along.Y, -along.X) * aside;
                var stone = Solid.Cylinder(new(_dice.Between(.46f, .58f), .1f, .4f), taper: .9f, bevel: .2f, steps: 7);
                ground.Add(stone, Matrix4x4.CreateRotationY(i * 1.3f + side) * Matrix4x4.CreateTranslation(at.X, 0, at.Y), Colour.Of(0xdcc8a0).ScaleBrightness(_dice.Between(.9f, 1.04f)));
            }
    }

    void BuildThings()
    {
        var things = new MeshBuilder();
        foreach (var (name, x, z, yaw, size, tint) in _houses)
            things.Add(BakeCoarse(name, tint), PlacementOf(x, z, yaw, size));
        foreach (var (model, x, z, size) in _trees)
            things.Add(BakeCoarse(model), PlacementOf(x, z, _dice.Whole(0, 360), size));
        foreach (var (model, x, z, yaw, size) in _things)
            things.Add(BakeCoarse(model), PlacementOf(x, z, yaw, size));
        foreach (var lamp in _lamps)
            things.Add(BakeCoarse("lamp"), PlacementOf(lamp.X, lamp.Y, 180, lamp.Y < -6 ? .95f : 1));
        Plant(things);
        new Node("things", Node).Add(new StaticMesh(things, casts: true));
    }

    void Plant(MeshBuilder things)
    {
        for (int i = 0; i < 90; i++)
        {
            var at = TownIsland.Edge(_dice.Between(0, MathF.Tau)) * _dice.Between(.35f, .9f);
            if (at.Length() < 2.6f || MathF.Abs(at.X) < .7f)
                continue; // the square and the main path stay free
            if (i % 3 == 0)
                things.Add(BakeCoarse("flower", $"red {_petals[_dice.Whole(0, _petals.Length)]}"), PlacementOf(at.X, at.Y, 180, 1.2f), outlines: false);
            else
                things.Add(BakeCoarse("tuft", "moss 5aa83c"), PlacementOf(at.X, at.Y, _dice.Whole(0, 360), .9f), outlines: false);
        }
    }

    /// <summary>Returns a model with fewer corners: from the town's camera nobody sees the difference.</summary>
    BakedModel BakeCoarse(string model, string tint = "") => _library.Models.Bake(model, tint, coarse: true);

    void LightUp()
    {
        foreach (var lamp in _lamps)
            _library.Effects.Play("lamp", Node, new(lamp.X, 1.7f, lamp.Y));
        _library.Effects.Play("smoke", Node, new(-2.68f, 2.45f, 2.65f));
        _library.Effects.Play("forge", Node, new(-3.6f, .5f, .95f));
        _library.Effects.Play("clouds", Node);
    }

    /// <summary>Shows the hero in the town, with the pet that follows him.</summary>
    public void Welcome(Player hero)
    {
        if (_player != hero)
            _player?.Destory(); // another hero stood there
        _player = hero;
        hero.CreateModel(Hero, showSkin: true);
        hero.PlayAnim(RelaxedClip);
        PlaceListener();
        ShowPet();
    }

    /// <summary>Replaces the pet beside the hero if another one follows him now.</summary>
    public void Refresh()
    {
        if (_player is not null && _player.GetCurrentFollowPet() != _petBesideHero)
            ShowPet();
    }

    void ShowPet()
    {
        Node.Find("pet")?.Destroy();
        _petBesideHero = _player!.GetCurrentFollowPet();
        foreach (var other in _denPets)
            other.Active = other.Name != _petBesideHero?._data!._strPrefab; // the hero's pet isn't at the den
        if (_petBesideHero is null)
            return;
        var place = AddSpot(Node, "pet", 1.25f, -1.1f, 210, .85f);
        if (AtGames)
            place.Position += _wayToGames;
        _petBesideHero.CreateModel(place);
    }

    /// <summary>Moves the listener for sounds from the last layer to the middle of the town's view.</summary>
    void PlaceListener() => GameApplication.Instance.Sound.Listen(_viewCentre.WorldPosition, yaw: 0);

    Node AddFigure(Node island, string model, float x, float z, float yaw, float size, string? name = null) =>
        AddSpot(island, name ?? model, x, z, yaw, size).Add(new Figure(_library.Models, model) { Coarse = true }).Node;

    static Node AddSpot(Node island, string name, float x, float z, float yaw, float size) =>
        new(name, island) { Position = new(x, PavingHeight, z), Angles = new(0, yaw, 0), Scale = new(size) };
}
