namespace Gloamhold;

/// <summary>A cell holds no number where there must be one.</summary>
public sealed class BadCell(int column, string what) : FormatException(what)
{
    public int Column => column;
}
