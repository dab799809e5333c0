namespace Gloamhold;

/// <summary>How a finger leads the hero. The stick and the keys lead him always.</summary>
public enum HeroControl
{
    /// <summary>He goes where it touches the ground.</summary>
    Touch,

    /// <summary>He goes where it points from the place where it came down.</summary>
    FloatingPad,

    /// <summary>A pad in the corner has a button for each way on.</summary>
    FixedPad,
}
