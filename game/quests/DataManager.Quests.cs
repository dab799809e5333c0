/*
 * Holds the quest tables; each load method passes its container to the row type's Load and returns
 * the result. The containers start empty, so lookups find nothing until then.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<TaskData> _arrTaskData = [];
    public readonly Dictionary<uint, DialyTaskData> _dicDialyTaskData = [];
    /// <summary>
    /// A chest can have several rows. DialyTask.Chest takes the one with the highest layer not
    /// above the hero's: at layer 12, rows for 1, 10 and 20 give the one for 10.
    /// </summary>
    public readonly List<DailyChestData> _arrDailyChestData = [];
    public readonly List<AchievementData> _arrAchievementData = [];

    /// <summary>The first week of a new hero, by day from 1: targets, discounts and gifts.</summary>
    public readonly Dictionary<uint, CNewPlayerData1> _roadTargets = [];
    public readonly Dictionary<uint, CNewPlayerData2> _roadOffers = [];
    public readonly Dictionary<uint, CNewPlayerData3> _roadGifts = [];

    public TaskData? GetTaskData(uint id) => _arrTaskData.Find(task => task._id == id);

    /// <summary>
    /// Returns the first row of this type in list order, or null; further rows of the type are not
    /// reached here.
    /// </summary>
    public AchievementData? GetAchievementDataByType(eAchievementType type) => _arrAchievementData.Find(row => row._type == type);

    [Loads(10, "@task", "LoadTaskData failed!")]
    bool LoadTasks() => TaskData.Load(_arrTaskData);

    [Loads(9, "@achievement", "LoadAchievementData failed!")]
    bool LoadAchievements() => AchievementData.Load(_arrAchievementData);

    [Loads(50, "@dialytask", "Load dialytask.txt failed!")]
    bool LoadDailyTasks() => DialyTaskData.Load(_dicDialyTaskData);

    [Loads(50, "@dialychest", "Load dialychest.txt failed!")]
    bool LoadDailyChests() => DailyChestData.Load(_arrDailyChestData);

    [Loads(50, "@newplayer1", "Load newplayer1.txt failed!")]
    bool LoadRoadTargets() => CNewPlayerData1.Load(_roadTargets);

    [Loads(50, "@newplayer2", "Load newplayer2.txt failed!")]
    bool LoadRoadOffers() => CNewPlayerData2.Load(_roadOffers);

    [Loads(50, "@newplayer3", "Load newplayer3.txt failed!")]
    bool LoadRoadGifts() => CNewPlayerData3.Load(_roadGifts);
}
