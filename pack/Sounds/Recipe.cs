namespace Gloamhold.Pack;

/// <summary>How to make one sound, instrument or piece: a line at the margin, and what belongs to it indented below.</summary>
sealed record Recipe(RecipeLine Head, List<RecipeLine> Body)
{
    /// <summary>All that the result depends on.</summary>
    public string Text => string.Join('\n', Body.Select(line => line.Text).Prepend(Head.Text));

    /// <summary>Reads the recipes of a file. A note starts with "# ".</summary>
    public static List<Recipe> Read(string[] lines)
    {
        var recipes = new List<Recipe>();
        for (int i = 0; i < lines.Length; i++)
        {
            string text = $" {lines[i]} ".Split(" # ")[0];
            var line = new RecipeLine(i + 1, text.Trim());
            if (line.Text.Length == 0)
                continue;
            if (recipes.Count > 0 && char.IsWhiteSpace(lines[i][0]))
                recipes[^1].Body.Add(line);
            else
                recipes.Add(new Recipe(line, []));
        }
        return recipes;
    }

    /// <summary>A recipe that starts as a copy of this one; later settings win over earlier ones.</summary>
    public Recipe Then(Recipe more) => new(more.Head with { Text = $"{Head.Text} {more.Head.Text}" }, [.. Body, .. more.Body]);
}
