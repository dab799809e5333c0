using System.Numerics;
using System.Text.Json.Nodes;
using static Gloamhold.eTaskType;

namespace Gloamhold.Quests; // its own namespace, so that the name doesn't clash with .NET's Task

/// <summary>The hero's missions: up to three active ones, each of another line, and a flag for each finished one.</summary>
public sealed class Task(Player hero) : ISavedPart<JsonArray>
{
    const string Source = "Task.FinishTask";
    const int BitsPerWord = 32;
    const uint MaxLayersAhead = 10;

    /// <summary>Missions whose ids have changed since older saves.</summary>
    static readonly Dictionary<uint, uint> _renumbered = new() { [71] = 202, [72] = 206, [73] = 210, [74] = 216 };

    readonly ArrayTemplate_UINT _arrFinishTaskFlag = new(CommonDefine._maxTaskFlagStore);
    readonly List<Mission> _current = [];

    /// <summary>The active missions, oldest first.</summary>
    public IReadOnlyList<Mission> Current => _current;

    /// <summary>The mission to show first: the first to claim, or the nearest to its target; null for none.</summary>
    public Mission? Next => _current.MaxBy(mission => CanFinish(mission) ? 1 : Math.Min(.99f, (float)mission.Progress / mission.Target));

    public bool CanFinishTask(uint idTask) => Find(idTask) is { } mission && CanFinish(mission);

    public uint GetCanFinishTaskAmount() => (uint)_current.Count(CanFinish);

    public uint GetFinishTaskAmount() => (uint)_arrFinishTaskFlag.Sum(BitOperations.PopCount);

    public bool IsInFinishTask(uint id) => id < CommonDefine._maxTaskAmount && (_arrFinishTaskFlag[id / BitsPerWord] & Bit(id)) != 0;

    /// <summary>Returns the suit that a mission asks the hero to wear; 0 if none does.</summary>
    public uint GetTaskSuitID() => _current.Find(static mission => mission.Data._type == eTTSuit)?.Data._data1 ?? 0;

    /// <summary>Counts a deed for the missions of this type. Some types want a certain monster, item, race, suit or mine, whose id or layer is <paramref name="what"/>.</summary>
    public void Count(eTaskType type, long amount, uint what, bool reached)
    {
        switch (type)
        {
            case eTTSpecialLvStars: OnValChangeIfDifferent(type, what); break;
            case eTTSuit when what != GetTaskSuitID(): break;
            case >= eTTHasGoldMine and <= eTTHasSliverMine: OnValChange(type, what); break;
            case var _ when reached: OnValChange(type, amount); break;
            default: OnValAdd(type, type switch { eTTKillFixMonster or eTTGetItem => what, eTTEquipmentUpgradeGem => 1, _ => 0 }, amount); break;
        }
    }

    /// <summary>Claims a mission's reward and adds the next mission. Returns false if the mission isn't done or the bag is too full.</summary>
    public bool FinishTask(uint idTask, int nMulti = 1)
    {
        if (Find(idTask) is not { } mission || !CanFinish(mission) || hero.Refuses(mission.Data.GetItems(nMulti)))
            return false;
        MarkFinished(mission);
        hero.GetReward(Resource.Gold, (long)mission.Data._uMoney.data * nMulti, Source, GainKind.Promised);
        foreach (var item in mission.Data.GetItems(nMulti))
            hero.GetReward(item._uItemID, item._nItemNum, Source, GainKind.Promised);
        OnFinishTask();
        CheckMineTask();
        return true;
    }

    /// <summary>Adds a mission to each line without one: the first that isn't finished, outdated or impossible for now.</summary>
    public void OnFinishTask()
    {
        int before = _current.Count;
        foreach (var data in DataManager.Instance()._arrTaskData)
        {
            if (_current.Count >= CommonDefine._maxCurrentTask)
                break;
            if (IsOutOfDate(data) || IsInFinishTask(data._id) || _current.Exists(mission => mission.Data._line == data._line) || !CanBeDone(data, CurrentValue(data)))
                continue;
            _current.Add(new(data));
            OnValChange(data._type, CurrentValue(data));
        }
        if (_current.Count > before && hero.HasName)
            GameApplication.Instance.MissionsAdded?.Invoke();
    }

    /// <summary>Removes missions that are outdated, or impossible for now; the latter may come back. Those that can be claimed stay.</summary>
    public void TestDeleteBadMission()
    {
        _current.RemoveAll(mission => !CanFinish(mission) && !CanBeDone(mission.Data, mission.Progress));
        foreach (var mission in _current.Where(mission => IsOutOfDate(mission.Data) && !CanFinish(mission)).ToArray())
            MarkFinished(mission);
        OnFinishTask();
    }

    /// <summary>Updates missions whose value may have changed without a deed.</summary>
    public void CheckMineTask()
    {
        foreach (var mission in _current)
            if (mission.Data._type is >= eTTAttrStrValue and <= eTTAttrVitValue or eTTPVP)
                OnValChange(mission.Data._type, CurrentValue(mission.Data));
    }

    /// <summary>Saves the flags of finished missions, then each active one with its progress.</summary>
    public JsonArray PackJsonData() =>
    [
        _arrFinishTaskFlag.Length.ToJsonText(), .. _arrFinishTaskFlag.Select(static flags => flags.ToJsonText()),
        _current.Count.ToJsonText(), .. _current.SelectMany(static mission => new[] { mission.Data._id.ToJsonText(), mission.Progress.ToJsonText() }),
    ];

    /// <summary>Reads a save, also an old one that has a key for each number.</summary>
    public void UnpackFromJsonData(JsonNode data)
    {
        _current.Clear();
        if (data is JsonObject old)
        {
            for (int word = 0; word < _arrFinishTaskFlag.Length; word++)
                _arrFinishTaskFlag[word] = old["flag" + word].As(0u);
            for (int i = 0; i < old["task_cnt"].As(0) && old.ContainsKey("taskid" + i); i++)
                Restore(old["taskid" + i].As(0u), old["taskdata" + i].As(0u));
            return;
        }
        if (data is not JsonArray list || list.Count == 0)
            return;
        int words = Math.Clamp(list[0].As(0), 0, list.Count - 1);
        for (int word = 0; word < _arrFinishTaskFlag.Length; word++)
            _arrFinishTaskFlag[word] = word < words ? list[1 + word].As(0u) : 0;
        foreach (var (before, now) in _renumbered.Where(pair => IsInFinishTask(pair.Key)))
        {
            _arrFinishTaskFlag[before / BitsPerWord] &= ~Bit(before);
            _arrFinishTaskFlag[now / BitsPerWord] |= Bit(now);
        }
        foreach (var pair in list.Skip(2 + words).Chunk(2))
            if (pair is [var id, var progress])
                Restore(id.As(0u), progress.As(0u));
    }

    static uint Bit(uint id) => 1u << (int)(id % BitsPerWord);

    Mission? Find(uint id) => _current.Find(mission => mission.Data._id == id);

    bool IsOutOfDate(TaskData data) => data._outMaxExploreLev != 0 && hero.GetMaxMapLev() >= data._outMaxExploreLev;

    /// <summary>True if the hero can do a mission now: its window is open to him, and its monster, upgrades or suit are within his reach.</summary>
    bool CanBeDone(TaskData data, long done) => Tally.Of(data._type)?.IsOpen(hero.GetMaxMapLev()) == true && data._type switch
    {
        eTTKillFixMonster => DataManager.Instance()._arrMonsterData.Find(monster => monster._idView == data._data1) is { } foe
            && MonsterId.LayerOf(foe._id) <= hero.GetMaxMapLev() + MaxLayersAhead,
        eTTSpecialLvStars => DataManager.Instance().GetSpecialLevelData(data._data1) is { } race && hero.CanEnterRace(race),
        >= eTTHasGoldMine and <= eTTHasSliverMine => data._data1 <= hero.GetMaxMapLev(),
        eTTSuit => CountSuitPieces(data._data1) >= data._tagData.data,
        eTTMineUpgrade => done + hero.Mines.Sum(static mine => (long)CommonDefine._maxMineMaxLevel - mine.Level) >= data._tagData.data,
        eTTEquipmentStrengthen => done + DataManager.Instance()._arrStrengthenData.Count(step => step._uLev > hero.GetEquipmentStrengthen(step._idGroup)) >= data._tagData.data,
        eTTEquipmentDemon => done + DataManager.Instance()._arrDemonData.Count(step => step._uLev > hero.GetEnchantment(step._idGroup)?._uLev) >= data._tagData.data,
        eTTExtendItempackage => hero.GetNextSlots(bag: true) is not null,
        eTTExtendStorepackage => hero.GetNextSlots(bag: false) is not null,
        _ => true,
    };

    /// <summary>Returns how many pieces of a suit the hero could wear at once, wherever they are.</summary>
    int CountSuitPieces(uint suit) => hero.GetEquipPackage().Items.Concat(hero.GetItemPackage().Items).Concat(hero.GetTempPackage().Items)
        .Select(static item => item._itemData).Where(data => data?._idSuit == suit).DistinctBy(static data => data!._subType).Count();

    bool CanFinish(Mission mission) => mission.Data._type == eTTSpecialLvStars
        ? DataManager.Instance().GetSpecialLevelData(mission.Data._data1) is { } race && race.GetStar(hero.GetRaceRecord(race)) > 0
        : mission.Progress >= mission.Target;

    /// <summary>Marks a mission as finished, and removes the items that only it needed.</summary>
    void MarkFinished(Mission mission)
    {
        uint id = mission.Data._id;
        if (id < CommonDefine._maxTaskAmount)
            _arrFinishTaskFlag[id / BitsPerWord] |= Bit(id);
        _current.Remove(mission);
        if (mission.Data._type == eTTGetItem && DataManager.Instance().GetItemData(mission.Data._data1)?._type == eItemType.eItemTypeMission)
            hero.GetItemPackage().DelItem(mission.Data._data1, int.MaxValue);
    }

    void Restore(uint id, uint progress)
    {
        id = _renumbered.GetValueOrDefault(id, id);
        if (DataManager.Instance().GetTaskData(id) is { } data && _current.Count < CommonDefine._maxCurrentTask && Find(id) is null)
            _current.Add(new(data) { Progress = progress });
    }

    void OnValAdd(eTaskType type, uint id, long amount)
    {
        foreach (var mission in _current)
            if (mission.Data._type == type && mission.Data._data1 == id)
                mission.Progress = (uint)Math.Min(mission.Target, mission.Progress + amount);
    }

    /// <param name="val">The value that the hero has reached; for a mine, its layer.</param>
    void OnValChange(eTaskType type, long val)
    {
        bool mine = type is >= eTTHasGoldMine and <= eTTHasSliverMine;
        foreach (var mission in _current)
            if (mission.Data._type == type && val > mission.Progress && (!mine || val == mission.Data._data1))
                mission.Progress = mine ? mission.Target : (uint)Math.Min(uint.MaxValue, val);
    }

    void OnValChangeIfDifferent(eTaskType type, uint id)
    {
        foreach (var mission in _current)
            if (mission.Data._type == type && mission.Data._data1 == id && mission.Progress == 0)
                mission.Progress = 1;
    }

    /// <summary>Returns the hero's current value for a mission; 0 if only new deeds count.</summary>
    long CurrentValue(TaskData data) => data._type switch
    {
        eTTExploreFixMapLevel => hero.GetMaxMapLev(),
        eTTAttrStrValue => hero.GetStrengthVal(),
        eTTAttrIntValue => hero.GetIntellectVal(),
        eTTAttrAgiValue => hero.GetAgillityVal(),
        eTTAttrVitValue => hero.GetVitalityVal(),
        eTTAttrFightValue => hero.GetFightVaule(),
        eTTAttrAssignAttrPoint => hero.HasGivenPoints ? 1 : 0,
        eTTPlayerLevel => hero.GetLevel(),
        eTTMineUpgrade => hero.Mines.Any(static mine => mine.Level > 1) ? 1 : 0,
        eTTMineEmployWorker => hero.GetEmpolyWorkerTotal(),
        eTTHasGoldMine or eTTHasIronMine or eTTHasTongMine or eTTHasSliverMine => hero.HasMineLevel(data._data1) ? data._data1 : 0,
        eTTLearnSkill => hero.GetPlayerSkill().GetActiveSkillAmount() + hero.GetPlayerSkill().GetUnactiveSkillAmount() > 0 ? 1 : 0,
        eTTSuit => hero.GetSuitCount(data._data1),
        eTTPVP => hero._uPVPCnt.data > 0 ? 1 : 0,
        _ => 0,
    };
}
