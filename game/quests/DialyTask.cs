using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The hero's daily tasks: their progress, the claimed ones, and the chests that he has opened for his activity.</summary>
public sealed class DialyTask(Player hero) : ISavedPart<JsonArray>
{
    const int Kinds = (int)eDialyTaskType.Max, Chests = DailyChestData.Chests;

    readonly ArrayTemplate_UINT _values = new(Kinds), _finished = new(Kinds), _chestOpen = new(Chests);

    /// <summary>The hero's deepest layer when he first saw today's chests; 0 before that. It decides what they contain all day.</summary>
    RandomData._UINT _cfgMapLv;

    static Dictionary<uint, DialyTaskData> Rows => DataManager.Instance()._dicDialyTaskData;

    public bool IsOpen => hero.GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._dialyUnlockLv;

    public IEnumerable<DialyTaskData> Tasks => Rows.Values.Where(static row => Tally.Of(row._type)?.HasWindow == true);

    /// <summary>True if a task or chest can be claimed.</summary>
    public bool HasTips => IsOpen && (Tasks.Any(row => IsUnlocked(row.id) && CanFinishTask(row.id)) || Enumerable.Range(0, Chests).Any(CanOpenChest));

    public bool IsUnlocked(uint idTask) => Row(idTask) is { } row && hero.GetLevel() >= row._playerlv && hero.GetMaxMapLev() >= row._maplv;

    public bool IsFinished(uint idTask) => Row(idTask) is not { } row || _finished[(int)row._type] != 0;

    public bool CanFinishTask(uint idTask) => Row(idTask) is { } row && !IsFinished(idTask) && GetValue(idTask) >= row._param;

    public uint GetValue(uint idTask) => Row(idTask) is { } row ? _values[(int)row._type] : 0;

    /// <summary>Claims the activity points of a task. Returns false if it isn't done or was claimed today.</summary>
    public bool FinishTask(uint idTask)
    {
        if (!IsUnlocked(idTask) || !CanFinishTask(idTask))
            return false;
        var row = Row(idTask)!;
        _finished[(int)row._type] = 1;
        hero.GetReward(Resource.Activity, row._reward.data, "DialyTask.FinishTask");
        return true;
    }

    public bool IsChestOpen(int index) => (uint)index >= Chests || _chestOpen[index] != 0;

    public bool CanOpenChest(int index) => !IsChestOpen(index) && Chest(index) is { } chest && hero.GetActive() >= chest._need;

    /// <summary>Returns a chest with today's contents; null if there is none.</summary>
    public DailyChestData? Chest(int index)
    {
        uint layer = _cfgMapLv.data > 0 ? _cfgMapLv.data : hero.GetMaxMapLev();
        return DataManager.Instance()._arrDailyChestData.Where(chest => chest._chest == index && chest._layer <= layer).MaxBy(static chest => chest._layer);
    }

    /// <summary>Fixes the contents of today's chests when the player first sees them.</summary>
    public void SeeChests()
    {
        if (_cfgMapLv.data == 0 && IsOpen)
            _cfgMapLv.data = hero.GetMaxMapLev();
    }

    /// <summary>Takes the contents of a chest. Returns false if that is impossible or the bag is too full.</summary>
    public bool OpenChest(int index)
    {
        if (!CanOpenChest(index))
            return false;
        var prizes = Chest(index)!._prizes;
        int times = hero.IsDialyActive() ? 2 : 1; // a store pack doubles the contents
        if (hero.Refuses(prizes.Select(prize => new CItemInfo(prize._uItemID, prize._nItemNum * times))))
            return false;
        _chestOpen[index] = 1;
        foreach (var prize in prizes)
            hero.GetReward(prize._uItemID, prize._nItemNum * times, "DialyTask.OpenChest", GainKind.Promised);
        if (times > 1)
            uiManager.Instance.HintText("40090007");
        return true;
    }

    /// <summary>Resets tasks, chests and activity for a new day.</summary>
    public void RefreshTask()
    {
        _cfgMapLv.data = 0;
        for (int kind = 0; kind < Kinds; kind++)
            _values[kind] = _finished[kind] = 0;
        for (int chest = 0; chest < Chests; chest++)
            _chestOpen[chest] = 0;
        hero.AddActive(-hero.GetActive());
    }

    /// <summary>Counts a deed for the daily task of this type.</summary>
    public void OnEvent(eDialyTaskType type, long val = 1)
    {
        if (IsOpen && Rows.Values.FirstOrDefault(row => row._type == type) is { } row)
            _values[(int)type] = (uint)Math.Min(row._param, _values[(int)type] + val);
    }

    public JsonArray PackJsonData() =>
        new([_cfgMapLv.data.ToJsonText(), JsonValue.Create(Kinds), .. _values.Concat(_finished).Concat(_chestOpen).Select(static number => number.ToJsonText())]);

    /// <summary>Reads a save, also one with fewer types of tasks.</summary>
    public void UnpackFromJsonData(JsonNode data)
    {
        if (data is not JsonArray list)
            return;
        int kinds = Math.Max(0, list.ElementAtOrDefault(1).As(0));
        _cfgMapLv.data = At(0);
        for (int kind = 0; kind < Kinds; kind++)
            (_values[kind], _finished[kind]) = kind < kinds ? (At(2 + kind), At(2L + kinds + kind)) : (0, 0);
        for (int chest = 0; chest < Chests; chest++)
            _chestOpen[chest] = At(2 + 2L * kinds + chest);

        uint At(long place) => place < list.Count ? list[(int)place].As(0u) : 0;
    }

    static DialyTaskData? Row(uint id) => Rows.GetValueOrDefault(id);
}
