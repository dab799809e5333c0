namespace Gloamhold;

/// <summary>A prize for friends who reach a layer.</summary>
public sealed class PopularData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _idTextID = row.Uint(1);
    public readonly uint _param = row.Uint(3); // the layer that a friend must have reached
    public readonly uint _maxRewardCount = row.Uint(4); // how often the hero can take the prize
    public readonly List<CItemInfo> _items = row.Items(5);

    public static bool Load(List<PopularData> list) => Records.Load("@popular", list, row => new(row));
}
