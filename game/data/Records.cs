namespace Gloamhold;

/// <summary>Makes records of a table's rows. A row with id 0 is none; one with a bad cell is logged and left out, and the others go on.</summary>
static class Records
{
    /// <summary>Fills a list anew. Without such a table it keeps what it has, and the answer is false.</summary>
    public static bool Load<T>(string table, List<T> list, Func<CsvRow, T> read, bool zeroCounts = false)
    {
        var reader = GameApplication.Instance.LoadCsv(table);
        if (reader.isValid())
            list.Clear();
        return reader.Read(row =>
        {
            if (row.Uint(0) != 0 || zeroCounts)
                list.Add(read(row));
        });
    }

    /// <summary>Fills a map anew, in the order of the rows. Of rows with the same key the first one counts.</summary>
    public static bool Load<T>(string table, Dictionary<uint, T> map, Func<CsvRow, T> read)
    {
        var reader = GameApplication.Instance.LoadCsv(table);
        if (reader.isValid())
            map.Clear();
        return reader.Read(row =>
        {
            uint key = row.Uint(0);
            if (key != 0 && !map.TryAdd(key, read(row)))
                throw row.Bad(0, $"{key} stands twice");
        });
    }

    /// <summary>Puts a list into the order of its ids; rows of one id stay in the order of the table.</summary>
    public static void SortBy<T>(this List<T> list, Func<T, uint> id)
    {
        int ordered = 1;
        while (ordered < list.Count && id(list[ordered - 1]) <= id(list[ordered]))
            ordered++;
        if (ordered >= list.Count) // tables mostly are
            return;
        T[] sorted = [.. list.OrderBy(id)];
        list.Clear();
        list.AddRange(sorted);
    }

    /// <summary>A text of the game, or nothing.</summary>
    public static string Text(uint id) => id == 0 ? "" : DataManager.Instance().GetGameText(id, "");
}
