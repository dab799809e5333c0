namespace Gloamhold.Pack;

/// <summary>How a model stands before its painter.</summary>
sealed record PortraitView
{
    /// <summary>Degrees, clockwise seen from above: 0 looks the viewer in the eye.</summary>
    public float Yaw { get; init; }

    /// <summary>How far the viewer looks down on it.</summary>
    public float Tilt { get; init; }

    /// <summary>Turns the finished view clockwise.</summary>
    public float Roll { get; init; }

    /// <summary>The view's angle. A wide one makes what is near large, such as heads.</summary>
    public float Lens { get; init; } = 1;

    /// <summary>Above 1 the edges of the model leave the picture.</summary>
    public float Zoom { get; init; } = 1;

    /// <summary>The part that fills the picture, with all on it; without one the whole model does.</summary>
    public string Part { get; init; } = "";

    /// <summary>A model that holds it at each of its sockets: gear that comes in pairs, or needs a body to be understood.</summary>
    public string Stand { get; init; } = "";

    /// <summary>A socket where it leaves away what it wears by itself.</summary>
    public string Bare { get; init; } = "";

    public string Clip { get; init; } = "IDLE";

    /// <summary>The moment of the clip, from 0 to 1.</summary>
    public float At { get; init; }

    /// <summary>There is no portrait of it.</summary>
    public bool None { get; init; }
}
