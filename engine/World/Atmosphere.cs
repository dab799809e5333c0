using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The sunlight, sky and fog of a place. A camera uses the first atmosphere that it sees.</summary>
public sealed class Atmosphere : Visible
{
    /// <summary>The direction towards the sun.</summary>
    public Vector3 SunDirection { get; set; } = new(.5f, 1.25f, .42f);

    public Vector3 Sun { get; set; } = new(1.1f, 1, .85f);

    /// <summary>The light on surfaces that face up.</summary>
    public Vector3 Sky { get; set; } = new(.42f, .46f, .62f);

    /// <summary>The light on surfaces that face down.</summary>
    public Vector3 Ground { get; set; } = new(.26f, .2f, .28f);

    public Vector3 Fog { get; set; }

    /// <summary>The horizontal distances from <see cref="FogCentre"/> at which the fog begins and at which it hides everything.</summary>
    public (float From, float To) FogReach { get; set; } = (1000, 2000);

    /// <summary>The node around which there is no fog; null for the world's origin.</summary>
    public Node? FogCentre { get; set; }

    public float Saturation { get; set; } = 1.3f;

    /// <summary>The light along the upper edges of figures.</summary>
    public Vector3 Rim { get; set; } = new(.5f);

    /// <summary>The colours of the background at the top and at the bottom of the picture.</summary>
    public (Colour Top, Colour Bottom) Backdrop { get; set; } = (Colour.Black, Colour.Black);

    /// <summary>The colour that covers the corners of the picture; its alpha is the strength.</summary>
    public Colour Vignette { get; set; } = Colour.Clear;

    /// <summary>The colour of shadows on the floor.</summary>
    public Vector3 Shadow { get; set; } = new(.07f, .04f, .17f);

    public float FloorHeight { get; set; } = .02f;

    /// <summary>Creates the atmosphere of a dungeon layer. The sun lights one of the two wall sides that the camera sees.</summary>
    public static Atmosphere Dungeon(Biome biome, Node? centre = null) => new()
    {
        SunDirection = new(.42f, 1.25f, -.5f),
        Sun = biome.Sun,
        Sky = biome.Sky,
        Ground = biome.Ground,
        Fog = Biome.LinearLight(biome.Fog),
        FogReach = (13, 24),
        FogCentre = centre,
        Backdrop = (GradeFog(biome.Fog), GradeFog(biome.Fog)),
        Vignette = biome.Fog.Fade(.78f),
    };

    public static Atmosphere Fight() => new()
    {
        SunDirection = new(.55f, 1.1f, .75f),
        Sun = new(1.05f, .9f, .78f),
        Sky = new(.34f, .33f, .62f),
        Ground = new(.3f, .18f, .34f),
        Fog = Biome.LinearLight(Colour.Of(0x3a2468)),
        FogReach = (3.4f, 9.5f),
        Rim = new(.9f, .68f, .9f),
        Backdrop = (Colour.Of(0x1a1038), Colour.Of(0x8f52d2)),
        Vignette = Colour.Of(0x120a28, .75f),
        Shadow = new(.1f, .05f, .24f),
        FloorHeight = .03f,
    };

    public static Atmosphere Town() => new()
    {
        SunDirection = new(-.75f, .95f, -.55f),
        Sun = new(1.6f, 1.08f, .62f),
        Sky = new(.42f, .38f, .7f),
        Ground = new(.36f, .24f, .3f),
        Fog = Biome.LinearLight(Colour.Of(0xf0a890)),
        FogReach = (9, 26),
        Saturation = 1.12f,
        Rim = new(.5f, .4f, .3f),
        Backdrop = (Colour.Of(0x5c5cc8), Colour.Of(0xffb080)),
        Vignette = Colour.Of(0x5a2a5a, .47f),
        Shadow = new(.2f, .13f, .4f),
        FloorHeight = .1f,
    };

    /// <summary>Returns the colour of dense fog on the screen. It repeats the colour grading of world.fs, so that the background matches the fog at the end of the floor.</summary>
    static Colour GradeFog(Colour fog)
    {
        const float Saturation = 1.3f;
        var light = Biome.LinearLight(fog);
        light = Vector3.Max(Vector3.Lerp(new(Vector3.Dot(light, new(.3f, .5f, .2f))), light, Saturation), Vector3.Zero);
        var shown = Vector3.SquareRoot(light * (2.2f * light + new Vector3(.1f)) / (light * (2 * light + new Vector3(.62f)) + new Vector3(.1f))) * 255;
        return new((byte)shown.X, (byte)shown.Y, (byte)shown.Z);
    }
}
