namespace Gloamhold;

/// <summary>Reads lists from the server: entries separated by ";", with parts separated by "_".</summary>
static class ServerLists
{
    /// <summary>Returns the entries that have at least this number of parts.</summary>
    public static IEnumerable<string[]> Entries(string list, int parts) => list.Split(';').Select(static entry => entry.Split('_')).Where(entry => entry.Length >= parts);

    /// <summary>Reads item ids and amounts, in turn.</summary>
    public static CItemInfo[] Items(string[] pairs) => [.. pairs.Chunk(2).Where(static pair => pair.Length == 2)
        .Select(static pair => new CItemInfo((uint)Number(pair[0]), (int)Number(pair[1])))];

    /// <summary>Reads gifts for the hero: after a number, which is ignored, come item ids with amounts. Amounts of the same item are added up.</summary>
    public static CItemInfo[] Gifts(string list) =>
        [.. Player.MergeRewards(list.Split(';').Skip(1).Select(static gift => gift.Split('_')).Where(static gift => gift.Length == 2).SelectMany(Items))];

    public static long Number(string text) => CsvRow.Number<long>(text) ?? 0;

    public static uint[] Ids(string list, char separator = ';') => [.. list.Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(static id => (uint)Number(id))];
}
