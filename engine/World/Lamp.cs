using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A light that belongs to a layer: a torch, a crystal, a portal. Walls cast its shadows.</summary>
/// <param name="Place">In the layer's space.</param>
/// <param name="Range">How far it reaches.</param>
/// <param name="Light">What it adds where it stands.</param>
public readonly record struct Lamp(Vector3 Place, float Range, Vector3 Light)
{
    public static Lamp Torch(Vector3 place, Biome biome) => new(place, 7.5f, Biome.Light(biome.Torch, 2.6f * biome.Lamps));

    public static Lamp Crystal(Vector3 place, Colour colour, Biome biome) => new(place, 5, Biome.Light(colour, 2 * biome.Lamps));

    public static Lamp Portal(Vector3 place, Colour colour, Biome biome) => new(place, 5.5f, Biome.Light(colour, 3.2f * biome.Lamps));
}
