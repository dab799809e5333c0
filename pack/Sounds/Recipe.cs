namespace Gloamhold.Pack;

/// <summary>The recipe of one sound, instrument or piece: a head line, and the indented lines below it.</summary>
sealed record Recipe(RecipeLine Head, List<RecipeLine> Body)
{
    /// <summary>All lines without comments, for the cache key.</summary>
    public string Text => string.Join('\n', Body.Select(line => line.Text).Prepend(Head.Text));

    /// <summary>Reads the recipes of a file. A comment starts with "# ".</summary>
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

    /// <summary>Returns this recipe with another one added, whose settings win.</summary>
    public Recipe ExtendWith(Recipe more) => new(more.Head with { Text = $"{Head.Text} {more.Head.Text}" }, [.. Body, .. more.Body]);
}
