namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<CAnnounce> _ListAnnounce = [];

    public readonly List<PopularData> _arrPopularTasks = [];

    [Loads(34, "@popular", "Load popular.txt failed!")]
    bool LoadPopularTasks() => PopularData.Load(_arrPopularTasks);
}
