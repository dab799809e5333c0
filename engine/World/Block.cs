namespace Gloamhold.Engine;

/// <summary>The content of one block of a dungeon layer.</summary>
public enum Block : byte
{
    /// <summary>Solid rock, which is never drawn.</summary>
    Rock,
    Floor,
    Wall,

    /// <summary>Floor with other tiles, as on the way to a stage.</summary>
    Path,

    /// <summary>The middle of a floor picture of 3 × 3 blocks.</summary>
    Stage,

    /// <summary>Floor that falls when the hero leaves it: ice, a rotten bridge.</summary>
    Falling,

    /// <summary>The smooth floor of a slide. Only its tiles are special.</summary>
    Slide,

    /// <summary>Water or sky, where the floor ends without a wall.</summary>
    Deep,

    /// <summary>A low obstacle that lets light through: a shelf, a coffin.</summary>
    Low,
}
