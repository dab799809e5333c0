namespace Gloamhold.Engine;

/// <summary>How an effect's pictures stand in the world.</summary>
public enum EffectShape
{
    /// <summary>Facing the camera.</summary>
    Facing,

    /// <summary>On the ground.</summary>
    Flat,

    /// <summary>Upright, turning only about the height, with its foot at its place.</summary>
    Upright,

    /// <summary>Drawn out along its flight.</summary>
    Streak,

    /// <summary>A crescent that sweeps about its node, in the node's x,y plane.</summary>
    Arc,
}
