using Gloamhold.Pack;

namespace Gloamhold.Tests;

/// <summary>Rows written by hand, by the names that the tables' schema gives their columns, and what becomes of them.</summary>
static class TableRows
{
    static readonly Schema _schema = TablePacker.ReadSchema(new(Path.Combine(AppContext.BaseDirectory, "../../../../assets"), ""));

    /// <summary>A row of a table. Cells that aren't named hold 0. An attribute stands behind its column's name: "gain.health", "gain.health%".</summary>
    public static string Row(string table, params (string Column, string Text)[] named) => string.Join(',', Cells(table, "0", named));

    /// <summary>The cells of a row. Those that aren't named hold the same.</summary>
    public static string[] Cells(string table, string others, params (string Column, string Text)[] named)
    {
        string[] heads = [.. _schema.Tables[table].Columns.SelectMany(static column => column.Heads)], row = [.. heads.Select(_ => others)];
        foreach (var (column, text) in named)
            row[Array.IndexOf(heads, column) is >= 0 and var place ? place : throw new ArgumentException($"The table {table} has no column {column}.")] = text;
        return row;
    }

    /// <summary>A ride that costs nothing and can't get better.</summary>
    public static string Ride(params (string Column, string Text)[] named) =>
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
