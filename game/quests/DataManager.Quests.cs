namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, DialyTaskData> _dicDialyTaskData = [];

    [Loads(50, "@dialytask", "Load dialytask.txt failed!")]
    bool LoadDailyTasks() => DialyTaskData.Load(_dicDialyTaskData);
}
