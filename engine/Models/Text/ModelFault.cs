namespace Gloamhold.Engine;

/// <summary>An error in a line of a model's text.</summary>
public readonly record struct ModelFault(string File, int Line, string What)
{
    public override string ToString() => $"{File}:{Line}: {What}";
}
