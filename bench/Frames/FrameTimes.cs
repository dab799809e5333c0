namespace Gloamhold.Bench;

/// <summary>The times of the main thread in one frame, in milliseconds, and what happened in that frame.</summary>
/// <param name="Input">The time of what the player's input has caused.</param>
/// <param name="Draw">The time for listing and submitting what is drawn.</param>
/// <param name="Jit">The time for compiling code that runs for the first time. The other times include it.</param>
/// <param name="Kilobytes">The allocated memory.</param>
/// <param name="Collected">The oldest generation that the garbage collector has cleaned; -1 if it didn't run.</param>
readonly record struct FrameTimes(int Frame, double Input, double Game, double Draw, double Jit, long Kilobytes, int Collected, string Events)
{
    public double Total => Input + Game + Draw;
}
