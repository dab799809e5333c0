namespace Gloamhold;

/// <summary>The pages of a new hero's first days. They are asked for so rarely that each is read when it is wanted.</summary>
static class NewPlayerTable
{
    /// <summary>The page of a day, counted from 0, or null.</summary>
    public static T? Find<T>(string table, int day, Func<CsvRow, T> read) where T : class
    {
        T? page = null;
        GameApplication.Instance.LoadCsv(table).Read(row =>
        {
            if (page is null && row.Int(0) == day + 1)
                page = read(row);
        });
        return page;
    }
}
