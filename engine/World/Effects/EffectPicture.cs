namespace Gloamhold.Engine;

/// <summary>The soft white shapes that all effects are made of. Effects name them in lower case.</summary>
public enum EffectPicture
{
    Glow, Spark, Dot, Puff, Blob, Star, Beam,
    Ring, Swirl, Burst, Vignette, Flame, Shard, White,
}
