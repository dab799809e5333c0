namespace Gloamhold.Engine;

/// <summary>A sound as the bundle holds it. It stays packed in memory; who plays it unpacks a tenth of a second at a time.</summary>
/// <param name="Length">The samples of each side.</param>
sealed record PackedSound(string Name, byte[] Data, int Length);
