namespace Gloamhold;

/// <summary>How a finger moves the hero. A gamepad's stick and the keys always do.</summary>
public enum HeroControl
{
    /// <summary>The hero goes to the place that is touched.</summary>
    Touch,

    /// <summary>A pad appears below the finger, and the hero goes in the direction in which the finger is dragged.</summary>
    FloatingPad,

    /// <summary>A pad in the corner has a button for each direction.</summary>
    FixedPad,
}
