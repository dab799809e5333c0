namespace Gloamhold.Pack;

/// <summary>Thrown when a line of a recipe is wrong.</summary>
sealed class RecipeFault(int line, string what) : Exception(what)
{
    public int Line { get; } = line;
}
