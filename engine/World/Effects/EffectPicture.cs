namespace Gloamhold.Engine;

/// <summary>The soft white pictures of which all effects are made. Effect files write their names in lower case.</summary>
public enum EffectPicture
{
    Glow, Spark, Dot, Puff, Blob, Star, Beam,
    Ring, Swirl, Burst, Vignette, Flame, Shard, White,
}
