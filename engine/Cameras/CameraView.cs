namespace Gloamhold.Engine;

/// <summary>Where a <see cref="CameraRig"/> puts its camera: height above and distance behind the point that it looks at, yaw and field of view in degrees, and the height of that point above the target.</summary>
public readonly record struct CameraView(float Height, float Distance, float Yaw, float FieldOfView, float AimHeight = 0)
{
    /// <summary>From above onto a corner of the grid. The camera is far away and its field of view narrow, so that perspective distorts little.</summary>
    public static readonly CameraView Dungeon = new(30, 30, 225, 30.5f);

    /// <summary>Shows two fighters from a low position.</summary>
    public static readonly CameraView Fight = new(5, 15, 180, 27, 1.35f);
}
