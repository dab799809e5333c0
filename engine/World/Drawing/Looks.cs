using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The look of one copy of a mesh, as world.vs reads it.</summary>
/// <param name="Flash">A colour that covers the copy. W is its opacity.</param>
/// <param name="Tint">A colour that is multiplied with those of the copy. W is the copy's opacity; <see cref="Solid"/> for solid things.</param>
/// <param name="Rim">The light along the edges. W is how much has dissolved, from 0 to 1.</param>
/// <param name="Actor">1 for figures, whose colours change less in coloured light; 0 for scenery.</param>
readonly record struct Looks(Vector4 Flash, Vector4 Tint, Vector4 Rim, float Actor, float Grey)
{
    /// <summary>The alpha that solid things leave in the picture. Floor shadows are drawn only on pixels with this alpha.</summary>
    public const float Solid = .5f;

    public static readonly Looks Scenery = new(Flash: Vector4.Zero, Tint: new(1, 1, 1, Solid), Rim: Vector4.Zero, Actor: 0, Grey: 0);

    public static Looks Of(in Guise guise, bool solid) => new(
        new(Biome.LinearLight(guise.Flash), guise.Flash.A / 255f),
        new(Biome.LinearLight(guise.Tint), solid ? Solid : guise.Alpha),
        new(Biome.LinearLight(guise.Rim, guise.Rim.A / 128f), guise.Dissolve),
        Actor: 1,
        guise.Grey);

    /// <summary>Returns a look in a single colour, for after-images and for figures behind walls.</summary>
    public static Looks Flat(Colour colour, float alpha) => new(new(Biome.LinearLight(colour), 1), new(1, 1, 1, colour.A / 255f * alpha), Rim: Vector4.Zero, Actor: 1, Grey: 0);

    public void WriteTo(PoseTexture poses)
    {
        poses.Add(Flash);
        poses.Add(Tint);
        poses.Add(Rim);
        poses.Add(new Vector4(Actor, Grey, 0, 0));
    }
}
