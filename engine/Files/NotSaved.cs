namespace Gloamhold.Engine;

/// <summary>The game has ended, and what came last isn't on the disk.</summary>
public sealed class NotSaved(string folder) : Exception($"What the hero did last could not be saved in {folder}");
