/*
 * Turns rows of the chest table into the gifts that Player.OpenCallBox hands out.
 */
namespace Gloamhold;

/// <summary>A chest that opens after <see cref="id"/> summons.</summary>
public sealed class CallBoxData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    /// <summary>
    /// Three entries in each row; one with item id 0 is an empty place that callers filter out.
    /// </summary>
    public readonly CItemInfo[] _items = [Item(row.PairOr0(1)), Item(row.PairOr0(2)), Item(row.PairOr0(3))];

    public static bool Load(List<CallBoxData> list) => Records.Load("@call_box", list, row => new(row));

    static CItemInfo Item((uint Id, uint Count) pair) => new(pair.Id, (int)pair.Count);
}
