namespace Gloamhold.Pack;

/// <summary>Where a table row or a text is written, for the messages about its faults.</summary>
/// <param name="Scope">The scope of the recipe's line, if a recipe has made the row.</param>
readonly record struct Origin(string File, int Line, Scope? Scope = null)
{
    /// <summary>The rows of lists from which the recipe has made the row, such as "things.csv:25", because mistakes are mostly there; otherwise empty.</summary>
    public string ListRows => string.Join(", ", (Scope?.ListRows ?? []).Select(static row => row.Place).Reverse());

    /// <summary>The rows of lists or, if there are none, the file's name and the line.</summary>
    public string ShortPlace => ListRows is { Length: > 0 } rows ? rows : $"{Path.GetFileName(File)}:{Line}";
}
