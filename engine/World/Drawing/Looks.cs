using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>How one copy of a mesh differs from the others; see world.vs.</summary>
/// <param name="Flash">A colour laid over it, and how much.</param>
/// <param name="Tint">What its colours are multiplied with, and its opacity; solid things leave <see cref="Solid"/>.</param>
/// <param name="Rim">Light along its edges, and how much of it has crumbled away.</param>
/// <param name="Actor">1 for figures, which keep their own colours in coloured light.</param>
readonly record struct Looks(Vector4 Flash, Vector4 Tint, Vector4 Rim, float Actor, float Grey)
{
    /// <summary>The alpha that floor shadows look for.</summary>
    public const float Solid = .5f;

    public static readonly Looks Scenery = new(Vector4.Zero, new(1, 1, 1, Solid), Vector4.Zero, 0, 0);

    public static Looks Of(in Guise guise, bool solid) => new(
        new(Biome.Light(guise.Flash), guise.Flash.A / 255f),
        new(Biome.Light(guise.Tint), solid ? Solid : guise.Alpha),
        new(Biome.Light(guise.Rim, guise.Rim.A / 128f), guise.Dissolve),
        1,
        guise.Grey);

    /// <summary>One flat colour, for ghosts and for what is hidden.</summary>
    public static Looks Flat(Colour colour, float alpha) => new(new(Biome.Light(colour), 1), new(1, 1, 1, colour.A / 255f * alpha), Vector4.Zero, 1, 0);

    public void WriteTo(PoseTexture poses)
    {
        poses.Add(Flash);
        poses.Add(Tint);
        poses.Add(Rim);
        poses.Add(new Vector4(Actor, Grey, 0, 0));
    }
}
