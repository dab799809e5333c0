using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A lamp that moves or changes: a lantern, a spell, a hit. The four most important ones light the picture; torches belong to the <see cref="BlockLayer"/>.</summary>
public sealed class Light : Visible
{
    public Colour Colour { get; set; } = Colour.White;

    public float Strength { get; set; } = 1;

    /// <summary>How far it reaches.</summary>
    public float Range { get; set; } = 5;

    /// <summary>How much the strength wavers, 0 to 1, as fire does.</summary>
    public float Flicker { get; set; }

    /// <summary>What the light adds where it stands.</summary>
    internal Vector3 Shine
    {
        get
        {
            float now = (float)(Scene.Clock.Now % 1000), waver = MathF.Sin(now * 11) * .5f + MathF.Sin(now * 17.3f + 2) * .5f;
            return Biome.Light(Colour, MathF.Max(0, Strength * (1 + Flicker * waver)));
        }
    }

    /// <summary>How much the light matters for a picture of what is around a point.</summary>
    internal float Weight(Vector3 centre) =>
        Range <= 0 ? 0 : Strength * Range * Range / (Range * Range + Vector3.DistanceSquared(Node.WorldPosition, centre));
}
