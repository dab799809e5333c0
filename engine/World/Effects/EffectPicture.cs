namespace Gloamhold.Engine;

/// <summary>The soft white shapes that all effects are made of. Effects name them in lower case.</summary>
public enum EffectPicture
{
    Glow, Spark, Dot, Puff, Blob, Star, Streak, Beam,
    Ring, Swirl, Burst, Edge, Vignette, Flame, Shard, White,
}
