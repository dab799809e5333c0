namespace Gloamhold.Engine;

/// <summary>The game has ended, and what came last isn't on the disk. The message is for the player.</summary>
public sealed class NotSaved(string folder)
    : Exception($"What your hero did last could not be saved. Is the disk full, or does another program hold his save? ({folder})");
