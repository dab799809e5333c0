using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A fixed light of a dungeon layer: a torch, a crystal, a portal. Walls cast shadows in it.</summary>
/// <param name="Place">The position in the layer's space.</param>
/// <param name="Range">The distance in world units at which the light ends.</param>
/// <param name="Light">The colour and strength of the light at the lamp.</param>
public readonly record struct Lamp(Vector3 Place, float Range, Vector3 Light)
{
    public static Lamp Torch(Vector3 place, Biome biome) => new(place, 7.5f, Biome.LinearLight(biome.Torch, 2.6f * biome.LampStrength));

    public static Lamp Crystal(Vector3 place, Colour colour, Biome biome) => new(place, 5, Biome.LinearLight(colour, 2 * biome.LampStrength));

    public static Lamp Portal(Vector3 place, Colour colour, Biome biome) => new(place, 5.5f, Biome.LinearLight(colour, 3.2f * biome.LampStrength));
}
