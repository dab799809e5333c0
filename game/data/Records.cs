namespace Gloamhold;

/// <summary>Makes records from the rows of a table. Rows with id 0 are skipped. A row with an invalid cell is logged and skipped.</summary>
static class Records
{
    /// <summary>Fills a list from a table. If the table doesn't exist, keeps the list as it is and returns false.</summary>
    public static bool Load<T>(string table, List<T> list, Func<CsvRow, T> read, bool keepsIdZero = false)
    {
        var reader = GameApplication.Instance.LoadCsv(table);
        if (reader.isValid())
            list.Clear();
        return reader.Read(row =>
        {
            if (row.Uint(0) != 0 || keepsIdZero)
                list.Add(read(row));
        });
    }

    /// <summary>Fills a dictionary from a table, in the order of the rows. If several rows have the same key, the first one counts.</summary>
    public static bool Load<T>(string table, Dictionary<uint, T> map, Func<CsvRow, T> read)
    {
        var reader = GameApplication.Instance.LoadCsv(table);
        if (reader.isValid())
            map.Clear();
        return reader.Read(row =>
        {
            uint key = row.Uint(0);
            if (key != 0 && !map.TryAdd(key, read(row)))
                throw row.BadCellAt(0, $"{key} stands twice");
        });
    }

    /// <summary>Sorts a list by id. Rows with the same id keep their order.</summary>
    public static void SortBy<T>(this List<T> list, Func<T, uint> id)
    {
        int ordered = 1;
        while (ordered < list.Count && id(list[ordered - 1]) <= id(list[ordered]))
            ordered++;
        if (ordered >= list.Count) // most tables are sorted already
            return;
        T[] sorted = [.. list.OrderBy(id)];
        list.Clear();
        list.AddRange(sorted);
    }

    /// <summary>Returns the text of an id; empty if there is none.</summary>
    public static string Text(uint id) => id == 0 ? "" : DataManager.Instance().GetGameText(id, "");
}
