namespace Gloamhold.Pack;

/// <summary>How a model is posed and framed for its portrait. assets/portraits.txt sets these values.</summary>
sealed record PortraitView
{
    /// <summary>Turns the model clockwise, seen from above, in degrees. At 0 it faces the viewer.</summary>
    public float Yaw { get; init; }

    /// <summary>How steeply the viewer looks down on the model, in degrees.</summary>
    public float Tilt { get; init; }

    /// <summary>Turns the finished view clockwise, in degrees.</summary>
    public float Roll { get; init; }

    /// <summary>The camera's angle of view, in degrees. A wide angle enlarges what is near, such as heads.</summary>
    public float Lens { get; init; } = 1;

    /// <summary>The size of the model in the picture. Above 1 its edges are cut off.</summary>
    public float Zoom { get; init; } = 1;

    /// <summary>The part that fills the picture, together with all parts on it; empty for the whole model.</summary>
    public string Part { get; init; } = "";

    /// <summary>The model that wears this one at each of its sockets, for gear that comes in pairs or needs a body; empty for none.</summary>
    public string Stand { get; init; } = "";

    /// <summary>The socket that stays empty although the model usually wears something there; empty for none.</summary>
    public string Bare { get; init; } = "";

    public string Clip { get; init; } = "IDLE";

    /// <summary>The moment of the clip, from 0 to 1.</summary>
    public float At { get; init; }

    /// <summary>True if the model gets no portrait.</summary>
    public bool None { get; init; }
}
