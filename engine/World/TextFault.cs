namespace Gloamhold.Engine;

/// <summary>A line of a text asset is wrong.</summary>
public sealed class TextFault(int line, string what) : FormatException($"line {line}: {what}")
{
    public int Line => line;

    public string What => what;
}
