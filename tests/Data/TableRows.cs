using Gloamhold.Pack;

namespace Gloamhold.Tests;

/// <summary>Builds table rows from named columns, and reads tables of such rows.</summary>
static class TableRows
{
    static readonly Schema _schema = TablePacker.ReadSchema(new(Path.Combine(AppContext.BaseDirectory, "../../../../assets"), ""));

    /// <summary>Returns a row of a table. Other cells are 0. Columns of attributes have names such as "gain.health" or "gain.health%".</summary>
    public static string Row(string table, params (string Column, string Text)[] named) => string.Join(',', Cells(table, "0", named));

    /// <summary>Returns the cells of a row. Those without a name in <paramref name="named"/> contain <paramref name="others"/>.</summary>
    public static string[] Cells(string table, string others, params (string Column, string Text)[] named)
    {
        string[] heads = [.. _schema.Tables[table].Columns.SelectMany(static column => column.PackedNames)], row = [.. heads.Select(_ => others)];
        foreach (var (column, text) in named)
            row[Array.IndexOf(heads, column) is >= 0 and var place ? place : throw new ArgumentException($"The table {table} has no column {column}.")] = text;
        return row;
    }

    /// <summary>Returns the row of a ride that costs nothing and can't be improved.</summary>
    public static string RideRow(params (string Column, string Text)[] named) =>
        Row("ride", [.. new[] { "price", "proprice", "step1", "step2", "step3", "step4", "prostep1", "prostep2", "prostep3", "prostep4" }.Select(static column => (column, "")),
            ("growth", ".3;.6;.9"), ("range1", "5_1_2"), ("range2", "6_1_2"), ("range3", "0_1_2"), ("range4", "4_1_2"), .. named]);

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
