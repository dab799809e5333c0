namespace Gloamhold.Tests;

/// <summary>Rows written by hand, by the columns that records read, and what becomes of them.</summary>
static class TableRows
{
    /// <summary>A row of so many cells. Those that aren't named hold 0.</summary>
    public static string Row(int cells, params (int Column, string Text)[] named)
    {
        string[] row = [.. Enumerable.Repeat("0", cells)];
        foreach (var (column, text) in named)
            row[column] = text;
        return string.Join(',', row);
    }

    public static List<T> Read<T>(this BareGame game, Func<List<T>, bool> load, string table, params string[] rows)
    {
        var list = new List<T>();
        game.Put(table, ["head", .. rows]);
        Assert.True(load(list));
        return list;
    }

    public static Dictionary<uint, T> Read<T>(this BareGame game, Func<Dictionary<uint, T>, bool> load, string table, params string[] rows)
    {
        var map = new Dictionary<uint, T>();
        game.Put(table, ["head", .. rows]);
        Assert.True(load(map));
        return map;
    }
}
