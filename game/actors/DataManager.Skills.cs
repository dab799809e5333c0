/*
 * Holds four tables: skills and statuses in lists keyed by id, and the changes to them in
 * dictionaries. The methods marked with Loads fill them, and the getters only look up, so a getter
 * returns null for an id that its table lacks.
 */
namespace Gloamhold;

// Skills, statuses, and the changes ("fix") that talents and other advantages make to them.
public sealed partial class DataManager
{
    public readonly KeyedList<uint, SkillData> _arrSkillData = new(static skill => skill._id);
    public readonly KeyedList<uint, StatusData> _arrStatusData = new(static status => status._id);
    public readonly Dictionary<uint, SkillData> _dicSkillDataFix = [];
    public readonly Dictionary<uint, StatusData> _dicStatusDataFix = [];

    /// <summary>
    /// Unlike GetMonsterData, a miss is not logged, so the caller has to handle null.
    /// </summary>
    public SkillData? GetSkillData(uint idSkill) => _arrSkillData.Of(idSkill);

    public StatusData? GetStatusData(uint idStatus) => _arrStatusData.Of(idStatus);

    /// <summary>
    /// Searches only the changes; it never falls back to _arrSkillData.
    /// </summary>
    public SkillData? GetSkillDataFix(uint id) => _dicSkillDataFix.GetValueOrDefault(id);

    public StatusData? GetStatusDataFix(uint id) => _dicStatusDataFix.GetValueOrDefault(id);

    [Loads(5, "@status", "LoadStatusData failed!")]
    bool LoadStatuses() => StatusData.LoadStatusData(_arrStatusData);

    [Loads(6, "@skill", "LoadSkillData failed!")]
    bool LoadSkills() => SkillData.Load(_arrSkillData);

    [Loads(30, "@right_skill", "Load right_skill.txt failed!")]
    bool LoadSkillChanges() => SkillData.LoadChanges(_dicSkillDataFix);

    [Loads(31, "@right_status", "Load right_status.txt failed!")]
    bool LoadStatusChanges() => StatusData.LoadChanges(_dicStatusDataFix);
}
