using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The stones of a fight's place, and what lies about there: the same for all fights in a biome, so it is built once.</summary>
sealed class FightGround
{
    const float FloorRadius = 4.6f, WallRadius = 6.7f;

    /// <summary>What shines through the gate, and what lies about, by biome.</summary>
    static readonly Dictionary<string, (uint Haze, string Things)> _places = new()
    {
        ["crypt"] = (0x8f52d2, "bones crystal pebbles"),
        ["marsh"] = (0x35a07c, "shrooms marsh-pot spore"),
        ["belly"] = (0x4f9cf0, "snow belly-churn snow"),
        ["kitchens"] = (0xe8502c, "kitchens-dishes lavapit kitchens-pepper"),
        ["tombs"] = (0xf09a50, "tombs-jar obelisk pebbles"),
        ["stacks"] = (0xd89a3c, "stacks-book stacks-pile stacks-ink"),
        ["tickworks"] = (0x3cb0a0, "tickworks-alarm tickworks-nuts tickworks-can"),
        ["baths"] = (0x38b8d8, "baths-bottle baths-star baths-duckling"),
        ["ballroom"] = (0xc848a8, "ballroom-flask ballroom-fan ballroom-glass"),
        ["sky"] = (0x5a68e8, "sky-jar shard sky-star"),
    };

    static readonly (Vector3 Place, float Yaw, float Size)[] _spots = [(new(-3.7f, 0, 1.2f), -40, 1.3f), (new(4, 0, -2), 0, 1.4f), (new(2.9f, 0, 2.8f), -50, 1.4f), (new(-4.1f, 0, -1.6f), 60, 1.2f)];

    readonly WorldLibrary _library;
    readonly Biome _biome;
    readonly Colour _wall;
    readonly Dice _dice = new(5); // every stone lies where it always lay

    FightGround(WorldLibrary library, string biome)
    {
        (_library, _biome) = (library, library.Biomes[biome]);
        _wall = _biome.Wall.Lit(.62f);
        var (haze, things) = _places.GetValueOrDefault(biome, _places["crypt"]);
        Haze = Colour.Of(haze);
        var ground = new MeshBuilder();
        RoundFloor.Add(ground, Matrix4x4.Identity, FloorRadius, [.. Enumerable.Range(0, 4).Select(Tone)], _dice);
        for (int i = -6; i <= 6; i++)
            Wall(ground, i);
        ground.Add(Solid.Box(new(5, .7f, 1), bevel: .1f), Matrix4x4.CreateTranslation(0, 4.4f, -6.3f), _wall.Lit(.8f));
        Floor = StaticMesh.Merge(ground, casts: false);
        var litter = new MeshBuilder();
        string[] models = things.Split(' ');
        foreach (var (i, (place, yaw, size)) in _spots.Index())
            litter.Add(library.Models.Bake(models[i % models.Length], _biome.Tint), Place(place, yaw, size));
        Things = StaticMesh.Merge(litter, casts: true);
    }

    /// <summary>What shines through the gate.</summary>
    public Colour Haze { get; }

    public Scenery Floor { get; }

    public Scenery Things { get; }

    /// <summary>That of a biome. Any thread may ask, so that it stands before the first fight begins.</summary>
    public static FightGround Of(WorldLibrary library, string biome) => library.Keep($"fight in {biome}", () => new FightGround(library, biome));

    Colour Tone(int step) => Colour.Lerp(_biome.Darkest, _biome.Lightest, .25f + step * .2f);

    // One stretch of the curved wall: bricks, and in some places a pillar with a torch or a banner. The middle is open.
    void Wall(MeshBuilder mesh, int number)
    {
        float angle = number * .2f, yaw = angle * 180 / MathF.PI;
        var place = new Vector3(MathF.Sin(angle) * -WallRadius, 0, -MathF.Cos(angle) * WallRadius + .2f);
        int aside = Math.Abs(number);
        for (int course = 0; aside >= 2 && course < 7; course++)
            for (int half = 0; half < 2; half++)
            {
                float width = (course % 2 == 0) == (half == 0) ? .8f : .5f, x = half == 0 ? -.66f + width / 2 : .66f - width / 2;
                var brick = Matrix4x4.CreateTranslation(x, course * .59f + .1f, _dice.Between(0, .07f)) * Place(place, yaw, 1);
                mesh.Add(Solid.Box(new(width - .03f, .56f, .6f), bevel: .07f), brick, _wall.Lit(_dice.Between(.7f, .86f)));
            }
        if (aside is 2 or 5)
        {
            string stone = $"stone {Hex(_wall.Lit(1.15f))} stone2 {Hex(_wall.Lit(.9f))}";
            mesh.Add(_library.Models.Bake("pillar", stone), Place(place + new Vector3(0, 0, .5f), yaw, 1.5f), outlines: false);
            mesh.Add(_library.Models.Bake("pillar", stone), Place(place + new Vector3(0, 1.9f, .5f), yaw, 1.5f), outlines: false);
            mesh.Add(_library.Models.Bake("sconce"), Place(place + new Vector3(MathF.Sign(number) * .1f, 0, 1.3f), 0, 1.15f), outlines: false);
        }
        if (aside is 3 or 4)
            mesh.Add(_library.Models.Bake("banner", number > 0 ? "cape 7a3ad0" : "cape d83a48"), Place(place + new Vector3(0, 1.6f, .45f), yaw, 1.5f), outlines: false);
    }

    static string Hex(Colour colour) => $"{colour.R:x2}{colour.G:x2}{colour.B:x2}";

    static Matrix4x4 Place(Vector3 place, float yaw, float size) => Matrix4x4.CreateScale(size) * Turns.Matrix(new(0, yaw, 0)) * Matrix4x4.CreateTranslation(place);
}
