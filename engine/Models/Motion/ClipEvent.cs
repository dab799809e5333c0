namespace Gloamhold.Engine;

/// <summary>An event at a time in a clip, such as "!ActiveTrail:0". It calls an operation of the figure's components.</summary>
/// <param name="Argument">An int, a float or a string, depending on the text; null if there is none.</param>
public readonly record struct ClipEvent(float Time, string Name, object? Argument);
