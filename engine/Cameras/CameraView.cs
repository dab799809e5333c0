namespace Gloamhold.Engine;

/// <summary>How a <see cref="CameraRig"/> looks at its aim: from how far above and behind, from which side (yaw, in degrees), with which lens, and how far above the target it aims.</summary>
public readonly record struct CameraView(float Height, float Distance, float Yaw, float Lens, float Aim = 0)
{
    /// <summary>Steeply from above onto a corner of the grid. Far away with a narrow lens: the frame is calm.</summary>
    public static readonly CameraView Dungeon = new(30, 30, 225, 30.5f);

    /// <summary>Two fighters from low down.</summary>
    public static readonly CameraView Fight = new(5, 15, 180, 27, 1.35f);
}
