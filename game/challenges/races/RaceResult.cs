namespace Gloamhold;

/// <summary>The result of a race.</summary>
/// <param name="Prize">The id of the collected resource: gold or pet food.</param>
/// <param name="Before">The hero's record before this race.</param>
/// <param name="Gain">The amount that the hero was paid.</param>
public sealed record RaceResult(SpecialLevelData Level, uint Prize, uint Score, uint Before, uint Gain, int Stars)
{
    public bool IsRecord => Score > 0 && Score >= Before;
}
