using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The hero's progress in all achievements, and the steps whose rewards he has claimed.</summary>
public sealed class Archievement(Player hero) : ISavedPart<JsonArray>
{
    const int Kinds = (int)eAchievementType.eATAchievementTypeMax, Steps = CommonDefine._maxAchievementLevel, Version = 1, OldKinds = 44;

    readonly ArrayTemplate_UINT _arrVal = new(Kinds), _arrStep = new(Kinds);

    /// <summary>Data from a newer version of the game. It is saved again unchanged, and nothing can be claimed meanwhile.</summary>
    JsonArray? _newerData;

    public static IEnumerable<eAchievementType> Enabled => Enumerable.Range(0, Kinds).Select(static kind => (eAchievementType)kind).Where(isEnable);

    /// <summary>True if the table enables the achievement and the game has the window for it.</summary>
    public static bool isEnable(eAchievementType type) => Row(type) is { _uCanUse: not 0 } && Tally.Of(type)?.HasWindow == true;

    public void OnValAdd(eAchievementType type, long val) => _arrVal[(int)type] = (uint)Math.Min(uint.MaxValue, _arrVal[(int)type] + Math.Max(0, val));

    /// <summary>Notes a value if it is the hero's best. In the arena the smallest place is the best, and 0 is none.</summary>
    public void OnValChange(eAchievementType type, long val)
    {
        uint best = _arrVal[(int)type];
        if (type == eAchievementType.eATArenaRank ? best == 0 || val < best : val > best)
            _arrVal[(int)type] = (uint)Math.Clamp(val, 0, uint.MaxValue);
    }

    public bool CanFinishArchievement(eAchievementType type) => _newerData is null && isEnable(type) && !isArchievementGone(type) && GetCurrentTargetValue(type) is var target
        && (type == eAchievementType.eATArenaRank ? _arrVal[(int)type] != 0 && _arrVal[(int)type] <= target : _arrVal[(int)type] >= target);

    public uint GetCanFinishArchievementAmount() => (uint)Enabled.Count(CanFinishArchievement);

    public uint GetArchievementStep(eAchievementType type) => _arrStep[(int)type];

    /// <summary>True if all five steps are claimed.</summary>
    public bool isArchievementGone(eAchievementType type) => _arrStep[(int)type] >= Steps;

    public uint GetFinishStep() => (uint)Enabled.Sum(type => _arrStep[(int)type]);

    public static uint GetTotalStep() => (uint)(Steps * Enabled.Count());

    public uint GetCurrentValue(eAchievementType type) => isArchievementGone(type) ? GetCurrentTargetValue(type) : _arrVal[(int)type];

    public uint GetCurrentTargetValue(eAchievementType type) => Row(type)?._arrData1[Math.Min(_arrStep[(int)type], Steps - 1)] ?? 0;

    /// <summary>Returns the progress to the next step, from 0 to 1. In the arena it grows as the place gets smaller.</summary>
    public float GetCurrentPercent(eAchievementType type)
    {
        float value = GetCurrentValue(type), target = GetCurrentTargetValue(type);
        return isArchievementGone(type) ? 1 : type == eAchievementType.eATArenaRank ? value == 0 ? 0 : Math.Min(1, target / value) : Math.Min(1, value / target);
    }

    /// <summary>Returns the gems for the next step; 0 if all are claimed.</summary>
    public uint GetCurrentReward(eAchievementType type) => isArchievementGone(type) ? 0 : Row(type)?._arrGemReward[_arrStep[(int)type]] ?? 0;

    /// <summary>Claims the next step. Returns false if the hero hasn't reached it.</summary>
    public bool OnFinishArchievement(eAchievementType type, int nMulti = 1)
    {
        if (!CanFinishArchievement(type))
            return false;
        uint gems = GetCurrentReward(type);
        _arrStep[(int)type]++;
        hero.GetReward(Resource.Gems, (long)gems * nMulti, "Archievement.OnFinishArchievement " + type, GainKind.Promised);
        return true;
    }

    public JsonArray PackJsonData() => _newerData?.DeepClone().AsArray()
        ?? [Version, .. _arrVal.Zip(_arrStep).SelectMany(static kind => new[] { kind.First.ToJsonText(), kind.Second.ToJsonText() })];

    /// <summary>Reads a save, also in the two old formats, which had other achievements too.</summary>
    public void UnpackFromJsonData(JsonNode data)
    {
        if (data is JsonObject old)
            Read(WithoutRemoved(Enumerable.Range(0, Math.Clamp(old["arch_cnt"].As(0), 0, OldKinds)).Select(kind => (old["_arch" + kind]?["arch_val"], old["_arch" + kind]?["arch_step"]))));
        else if (data is JsonArray list && list.Count > 0)
            if (!list[0].IsInteger())
                Read(WithoutRemoved(Pairs(list)));
            else if (list[0].As(0) == Version)
                Read(Pairs(list.Skip(1)));
            else
            {
                _newerData = list.DeepClone().AsArray();
                Log.Error("成就数据版本号错误" + list[0].Text());
            }
    }

    static AchievementData? Row(eAchievementType type) => DataManager.Instance().GetAchievementDataByType(type);

    static IEnumerable<(JsonNode? Value, JsonNode? Step)> Pairs(IEnumerable<JsonNode?> list) =>
        list.Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (pair[0], pair[1]));

    /// <summary>Leaves out the achievements of old saves that no longer exist.</summary>
    static IEnumerable<(JsonNode? Value, JsonNode? Step)> WithoutRemoved(IEnumerable<(JsonNode?, JsonNode?)> old) => old.Where(static (_, kind) => kind is not (26 or >= 31 and <= 36));

    void Read(IEnumerable<(JsonNode? Value, JsonNode? Step)> saved)
    {
        foreach (var (kind, (value, step)) in saved.Take(Kinds).Index())
            (_arrVal[kind], _arrStep[kind]) = (value.As(0u), Math.Min(Steps, step.As(0u)));
    }
}
