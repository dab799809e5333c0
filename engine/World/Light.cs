using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A light that moves or changes: a lantern, a spell, a hit. Only the four most important ones are drawn. Torches belong to the <see cref="BlockLayer"/>.</summary>
public sealed class Light : Visible
{
    public Colour Colour { get; set; } = Colour.White;

    public float Strength { get; set; } = 1;

    /// <summary>The distance in world units at which the light ends.</summary>
    public float Range { get; set; } = 5;

    /// <summary>How much the strength varies, as with fire, from 0 to 1.</summary>
    public float Flicker { get; set; }

    /// <summary>The current colour and strength at the light's position.</summary>
    internal Vector3 CurrentLight
    {
        get
        {
            float now = (float)(Scene.Clock.Now % 1000), waver = MathF.Sin(now * 11) * .5f + MathF.Sin(now * 17.3f + 2) * .5f;
            return Biome.LinearLight(Colour, MathF.Max(0, Strength * (1 + Flicker * waver)));
        }
    }

    /// <summary>Returns how important the light is for a picture with the given centre.</summary>
    internal float Weight(Vector3 centre) =>
        Range <= 0 ? 0 : Strength * Range * Range / (Range * Range + Vector3.DistanceSquared(Node.WorldPosition, centre));
}
