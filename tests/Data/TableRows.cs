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

    /// <summary>A ride that costs nothing and can't get better.</summary>
    public static string Ride(params (int Column, string Text)[] named) =>
        Row(36, [.. new[] { 11, 12, 27, 28, 29, 30, 31, 32, 33, 34 }.Select(static column => (column, "")), (10, ".3;.6;.9"), (23, "5_1_2"), (24, "6_1_2"), (25, "0_1_2"), (26, "4_1_2"), .. named]);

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
