/*
 * Holds the dusk look of the title picture and mixes it with another atmosphere. Dusk makes a new
 * Atmosphere on each call, so TitleScene can change its own while _dusk stays the fixed starting
 * point. During the flight to the town, TitleScene calls Blend with a part that goes from 0, dusk,
 * to 1, the town's light.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>The light and fog of the title picture: dusk, which can change into the light of the town.</summary>
static class TitleAir
{
    static readonly Atmosphere _dusk = Dusk();

    public static Atmosphere Dusk() => new()
    {
        SunDirection = new(-.75f, .8f, -.6f),
        Sun = new(1.55f, .9f, .52f),
        Sky = new(.36f, .32f, .62f),
        Ground = new(.14f, .16f, .42f),
        Fog = Biome.LinearLight(Colour.Of(0x6a4aa0)),
        FogReach = (9, 30),
        Saturation = 1.15f,
        Rim = new(.6f, .5f, .7f),
        Backdrop = (Colour.Of(0x1a1450), Colour.Of(0x14307c)),
        Vignette = Colour.Of(0x0c0a2c, .7f),
        Shadow = new(.12f, .08f, .3f),
    };

    /// <summary>Sets an atmosphere to a blend of dusk and another one.</summary>
    public static void Blend(Atmosphere air, Atmosphere into, float part)
    {
        // The mix starts from _dusk and not from what air holds, so repeated calls don't add up.
        // FloorHeight is left alone here, because TitleScene.Float sets it.
        air.SunDirection = Vector3.Lerp(_dusk.SunDirection, into.SunDirection, part);
        air.Sun = Vector3.Lerp(_dusk.Sun, into.Sun, part);
        air.Sky = Vector3.Lerp(_dusk.Sky, into.Sky, part);
        air.Ground = Vector3.Lerp(_dusk.Ground, into.Ground, part);
        air.Fog = Vector3.Lerp(_dusk.Fog, into.Fog, part);
        // Both ends move separately: towards a reach of (19, 50), a part of .5 gives (14, 40).
        air.FogReach = (float.Lerp(_dusk.FogReach.From, into.FogReach.From, part), float.Lerp(_dusk.FogReach.To, into.FogReach.To, part));
        air.Saturation = float.Lerp(_dusk.Saturation, into.Saturation, part);
        air.Rim = Vector3.Lerp(_dusk.Rim, into.Rim, part);
        air.Backdrop = (Colour.Lerp(_dusk.Backdrop.Top, into.Backdrop.Top, part), Colour.Lerp(_dusk.Backdrop.Bottom, into.Backdrop.Bottom, part));
        air.Vignette = Colour.Lerp(_dusk.Vignette, into.Vignette, part);
        air.Shadow = Vector3.Lerp(_dusk.Shadow, into.Shadow, part);
    }
}
