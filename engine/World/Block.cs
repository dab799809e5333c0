namespace Gloamhold.Engine;

/// <summary>What fills a block of a layer.</summary>
public enum Block : byte
{
    /// <summary>Solid rock that nobody ever sees.</summary>
    Rock,
    Floor,
    Wall,
}
