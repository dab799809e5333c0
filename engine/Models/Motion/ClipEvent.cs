namespace Gloamhold.Engine;

/// <summary>What a clip calls at a time: "!ActiveTrail:0".</summary>
/// <param name="Argument">A whole number, a number or a text, as it reads; or nothing.</param>
public readonly record struct ClipEvent(float Time, string Name, object? Argument);
