namespace Gloamhold.Pack;

/// <summary>A note: start and length in beats, pitch as a MIDI number (0 for percussion), and the line of its recipe.</summary>
readonly record struct Note(double Beat, double Beats, int Pitch, float Strength, int Line);
