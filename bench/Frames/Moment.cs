namespace Gloamhold.Bench;

/// <summary>What one frame cost the game's thread, in milliseconds, and what happened in it.</summary>
/// <param name="Hand">What the player's tap set off.</param>
/// <param name="Draw">Listing and submitting what is seen.</param>
/// <param name="Jit">Compiling what was used for the first time; it is part of the others.</param>
/// <param name="Kilobytes">New memory.</param>
/// <param name="Collected">The oldest generation that the garbage collector looked through, or -1.</param>
readonly record struct Moment(int Frame, double Hand, double Game, double Draw, double Jit, long Kilobytes, int Collected, string What)
{
    public double Own => Hand + Game + Draw;
}
