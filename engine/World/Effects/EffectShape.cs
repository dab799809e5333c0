namespace Gloamhold.Engine;

/// <summary>The way in which the pictures of an effect are placed in the world.</summary>
public enum EffectShape
{
    Facing,

    /// <summary>Lying on the ground.</summary>
    Flat,

    /// <summary>Standing upright on its position, and turning towards the camera only about the vertical axis.</summary>
    Upright,

    /// <summary>Stretched along its direction of flight.</summary>
    Streak,

    /// <summary>A crescent that sweeps around the node, in the node's x-y plane.</summary>
    Arc,
}
