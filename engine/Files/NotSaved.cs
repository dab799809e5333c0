namespace Gloamhold.Engine;

/// <summary>Thrown when the game has ended but the hero's last changes could not be saved.</summary>
public sealed class NotSaved(string folder) : Exception($"What the hero did last could not be saved in {folder}");
