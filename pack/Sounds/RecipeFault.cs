namespace Gloamhold.Pack;

/// <summary>A line of a recipe that can't be followed.</summary>
sealed class RecipeFault(int line, string what) : Exception(what)
{
    public int Line { get; } = line;
}
