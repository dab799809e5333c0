namespace Gloamhold.Engine;

/// <summary>What is wrong with a line of a model's text.</summary>
public readonly record struct ModelFault(string File, int Line, string What)
{
    public override string ToString() => $"{File}:{Line}: {What}";
}
