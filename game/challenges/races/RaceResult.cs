namespace Gloamhold;

/// <summary>How a race ended.</summary>
/// <param name="Prize">What was collected: gold, or pet food.</param>
/// <param name="Before">His record until then.</param>
/// <param name="Gain">What he was paid.</param>
public sealed record RaceResult(SpecialLevelData Level, uint Prize, uint Score, uint Before, uint Gain, int Stars)
{
    public bool IsRecord => Score > 0 && Score >= Before;
}
