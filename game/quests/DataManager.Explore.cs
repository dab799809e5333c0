/*
 * Holds the explorer pass tables, which the load methods fill.
 */
namespace Gloamhold;

// The explorer pass.
public sealed partial class DataManager
{
    public readonly Dictionary<uint, ExploreTaskData> _exploreTaskList = [];
    /// <summary>
    /// ExploreTask adds up level costs in list order, so rows of one season length must ascend by
    /// level.
    /// </summary>
    public readonly List<ExploreLevelData> _exploreLevel = [];

    [Loads(26, "@exploretask", "Load explortask.txt failed!")]
    bool LoadExploreTasks() => ExploreTaskData.Load(_exploreTaskList);

    [Loads(27, "@explorelevel", "Load explorelevel.txt failed!")]
    bool LoadExploreLevels() => ExploreLevelData.Load(_exploreLevel);
}
