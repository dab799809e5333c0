namespace Gloamhold;

/// <summary>Thrown if a cell of a table has no valid value.</summary>
public sealed class BadCell(int column, string what) : FormatException(what)
{
    public int Column => column;
}
