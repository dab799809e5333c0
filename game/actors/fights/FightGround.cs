using System.Numerics;

namespace Gloamhold;

/// <summary>The floor, walls and lamps for fights in one region. They are always the same, so they are built once.</summary>
sealed class FightGround
{
    const float FloorRadius = 9;
    const float WallDistance = 7, WallSize = 2.4f, WallAngle = 30;
    const float LampDistance = 6, LampOffset = 2.3f, LampSize = 1.4f;
    const float Shade = .6f, LampShade = .75f, EmblemShade = .85f; // darker, so that the fighters stand out
    const string Flame = " flame F46A14 blaze F45810 fire D03008"; // deeper colours, because the lamp's own light makes its flame paler

    readonly WorldLibrary _library;
    readonly Biome _biome;
    readonly Dice _dice = new(5); // a fixed seed, so that the place always looks the same

    FightGround(WorldLibrary library, string biome)
    {
        (_library, _biome) = (library, library.Biomes[biome]);
        (Floor, BossFloor) = (BuildFloor(boss: false), BuildFloor(boss: true));
        Walls = BuildWalls();
    }

    /// <summary>The positions of the flames in the lamps.</summary>
    public List<Vector3> Flames { get; } = [];

    public Scenery Floor { get; }

    /// <summary>The floor with the region's emblem in the middle.</summary>
    public Scenery BossFloor { get; }

    public Scenery Walls { get; }

    /// <summary>Returns the ground for a biome. Any thread can call this, so that it is ready before the first fight.</summary>
    public static FightGround Of(WorldLibrary library, string biome) => library.Keep($"fight in {biome}", () => new FightGround(library, biome));

    // Lays the tiles diagonally, as the player sees them on a layer.
    Scenery BuildFloor(bool boss)
    {
        var mesh = new MeshBuilder();
        var seamColour = _biome.SeamGlow ?? Colour.Lerp(_biome.DarkestFloor, _biome.LightestFloor, .33f).ScaleBrightness(.5f);
        mesh.Add(Solid.Cylinder(new(FloorRadius * 2, .1f, FloorRadius * 2), bevel: 0, steps: 24), Matrix4x4.CreateTranslation(0, -.125f, 0), seamColour, glow: _biome.SeamGlow is null ? 0 : .3f);
        int radiusInTiles = (int)(FloorRadius / BlockLayer.BlockSize);
        for (int x = -radiusInTiles; x <= radiusInTiles; x++)
            for (int z = -radiusInTiles; z <= radiusInTiles; z++)
            {
                var place = new Vector3(x, 0, z) * BlockLayer.BlockSize;
                if (place.Length() < FloorRadius && !(boss && Math.Abs(x) < 2 && Math.Abs(z) < 2))
                    AddModel(mesh, PickModel("tile"), Turn((x + z) % 2 * 90) * Matrix4x4.CreateTranslation(place) * Turn(45), _dice.Between(.88f, 1));
            }
        if (boss)
            AddModel(mesh, PickModel("stage"), Turn(45), EmblemShade);
        return StaticMesh.Merge(mesh, casts: false);
    }

    // Builds three large blocks of the region's wall, turned towards the fighters, and its landmark in the haze behind them.
    Scenery BuildWalls()
    {
        var mesh = new MeshBuilder();
        const float Half = BlockLayer.BlockSize / 2;
        var size = Matrix4x4.CreateScale(WallSize);
        var sides = _biome.BlockModels["side"];
        for (int i = -1; i <= 1; i++)
        {
            var joint = Matrix4x4.CreateTranslation(i * Half * WallSize, 0, -WallDistance);
            var wall = Matrix4x4.CreateTranslation(i * Half, 0, 0) * size * Turn(-i * WallAngle) * joint;
            AddModel(mesh, sides.Count > 0 ? sides[(i + sides.Count) % sides.Count] : "none", wall, Shade);
            AddModel(mesh, PickModel("top"), Matrix4x4.CreateTranslation(0, 0, -Half) * wall, Shade);
            if (i != 0)
            {
                AddModel(mesh, PickModel("corner"), Turn(i > 0 ? 0 : 270) * size * joint, Shade);
                AddLamp(mesh, PickModel("lamp"), Matrix4x4.CreateScale(LampSize) * Turn(i > 0 ? 180 : 0) * Matrix4x4.CreateTranslation(i * LampOffset, 0, -LampDistance));
            }
        }
        AddModel(mesh, PickModel("landmark"), Matrix4x4.CreateScale(1.5f) * Matrix4x4.CreateTranslation(0, 0, -11), Shade);
        return StaticMesh.Merge(mesh, casts: false);
    }

    void AddLamp(MeshBuilder mesh, string lamp, Matrix4x4 place)
    {
        AddModel(mesh, lamp, place, LampShade, Flame);
        Flames.Add(Vector3.Transform(_library.Models[lamp].Sockets["TORCH"].Local.Translation, place));
    }

    string PickModel(string use) => _biome.BlockModels[use] is { Count: > 0 } names ? names[_dice.Whole(0, names.Count)] : "none";

    void AddModel(MeshBuilder mesh, string model, Matrix4x4 place, float light = 1, string paint = "")
    {
        if (model != "none")
            mesh.Add(_library.Models.Bake(model, _biome.ModelTint + paint, coarse: true), place, outlines: false, Colour.White.ScaleBrightness(light));
    }

    static Matrix4x4 Turn(float yaw) => Rotations.Matrix(new(0, yaw, 0));
}
