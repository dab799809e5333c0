namespace Gloamhold.Pack;

/// <summary>A note at a beat, as a MIDI number; 0 is a blow on something without a pitch. The line is the recipe's that asks for it.</summary>
readonly record struct Note(double Beat, double Beats, int Pitch, float Strength, int Line);
