namespace Gloamhold;

/// <summary>Lists as the world tells them: entries with ";" between them, whose parts have "_" between them.</summary>
static class Told
{
    /// <summary>The entries that have so many parts at least.</summary>
    public static IEnumerable<string[]> Entries(string list, int parts) => list.Split(';').Select(static entry => entry.Split('_')).Where(entry => entry.Length >= parts);

    /// <summary>Things and how many of each, in turn.</summary>
    public static CItemInfo[] Items(string[] pairs) => [.. pairs.Chunk(2).Where(static pair => pair.Length == 2)
        .Select(static pair => new CItemInfo((uint)Number(pair[0]), (int)Number(pair[1])))];

    /// <summary>What the world gives him: a number, then things and how many of each. All of a kind come together.</summary>
    public static CItemInfo[] Gifts(string list) =>
        [.. Player.Joined(list.Split(';').Skip(1).Select(static gift => gift.Split('_')).Where(static gift => gift.Length == 2).SelectMany(Items))];

    public static long Number(string text) => CsvRow.Number<long>(text) ?? 0;

    public static uint[] Ids(string list, char separator = ';') => [.. list.Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(static id => (uint)Number(id))];
}
