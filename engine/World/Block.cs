namespace Gloamhold.Engine;

/// <summary>What fills a block of a layer.</summary>
public enum Block : byte
{
    /// <summary>Solid rock that nobody ever sees.</summary>
    Rock,
    Floor,
    Wall,

    /// <summary>Floor of another kind, as on the way to a stage.</summary>
    Path,

    /// <summary>The middle of a floor picture that is three blocks wide.</summary>
    Stage,

    /// <summary>Floor that falls when it is left: ice, a rotten bridge.</summary>
    Loose,

    /// <summary>Smooth floor on which one is fast.</summary>
    Slide,

    /// <summary>Where the floor ends without a wall: a basin, the sky.</summary>
    Deep,

    /// <summary>Something low that bars the way but no light: a shelf, a coffin.</summary>
    Low,
}
