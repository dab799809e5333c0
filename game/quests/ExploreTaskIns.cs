namespace Gloamhold;

/// <summary>A task of this season, and how often the hero has done it.</summary>
public sealed class ExploreTaskIns(ExploreTaskData data)
{
    RandomData._UINT _count;

    public ExploreTaskData Data => data;

    public uint Count
    {
        get => _count.data;
        set => _count.data = Math.Min(value, data.Limit);
    }

    public uint GetExp() => Count / data.count.data * data.exp.data;

    public bool IsAllFinish() => Count == data.Limit;
}
