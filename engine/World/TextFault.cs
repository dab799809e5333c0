namespace Gloamhold.Engine;

/// <summary>Thrown if a line of a text asset is invalid.</summary>
public sealed class TextFault(int line, string what) : FormatException($"line {line}: {what}")
{
    public int Line => line;

    public string What => what;
}
