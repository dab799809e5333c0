using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>All skills and talents that a hero has learned, one level of each family.</summary>
public sealed partial class PlayerSkill(IRole owner)
{
    const float CommonCoolTime = 1;

    readonly List<Skill> _arrSkillList = [];
    readonly UnknownEntries _unknownSkills = new();
    float _fCommonCoolTime;

    /// <summary>The id of the last skill cast, including pet skills. <see cref="_idLastSkillCopy"/> leaves those out, because they can't be copied.</summary>
    public uint _idLastSkill { get; private set; }

    public uint _idLastSkillCopy { get; private set; }

    /// <summary>True if the skill bar has to be redrawn.</summary>
    public bool _bExchangeSkill;

    public IReadOnlyList<Skill> Learned => _arrSkillList;

    public void Update(float dt)
    {
        _fCommonCoolTime = Math.Max(0, _fCommonCoolTime - dt);
        foreach (var skill in _arrSkillList)
            skill.Update(dt);
    }

    public float GetCommonCoolTime() => _fCommonCoolTime;

    public void SetCommonCoolTime(float fTime)
    {
        _fCommonCoolTime = fTime;
        foreach (var skill in _arrSkillList)
            skill._fCoolLeaveTimeSec = Math.Max(skill._fCoolLeaveTimeSec, fTime);
    }

    /// <summary>Casts a learned skill. The caller must first check that the hero can cast it.</summary>
    public void UseSkill(uint id, IRole target)
    {
        if (GetCurrentPetSkill(id) is not { } skill)
            return;
        SetCommonCoolTime(CommonCoolTime);
        var cast = skill.Cast(target, decMp: true);
        _idLastSkill = cast._id;
        if (!cast._bPetSkill)
            _idLastSkillCopy = cast._id;
    }

    public void OnFollowUp(Skill skill) => _idLastSkill = skill._id;

    /// <summary>Called when the blow of the last skill lands. Returns the damage.</summary>
    public long OnSkillAttack(IRole? target, out bool critical, out bool instantKill)
    {
        foreach (var skill in _arrSkillList)
            if (skill.HasPlusSkill() && skill.GetPlusSkill(next: false) is { } plus && plus._id == _idLastSkill)
                return plus.OnSkillAttack(target, out critical, out instantKill);
            else if (skill._id == _idLastSkill)
                return skill.OnSkillAttack(target, out critical, out instantKill);
        (critical, instantKill) = (false, false);
        return 0;
    }

    public void OnEnterFight()
    {
        (_idLastSkill, _idLastSkillCopy, _bExchangeSkill) = (0, 0, false);
        foreach (var skill in _arrSkillList)
            skill.OnEnterFight();
    }

    public void OnLeaveFighting()
    {
        for (int i = _arrSkillList.Count - 1; i >= 0; i--)
        {
            _arrSkillList[i].OnLeaveFight();
            if (_arrSkillList[i]._TempleSkill)
                Forget(i);
        }
    }

    public void DeleteSkillByGround(uint family) => Forget(_arrSkillList.FindIndex(skill => SkillData.GetGroundID(skill._id) == family));

    public uint GetUnactiveSkillAmount() => (uint)_arrSkillList.Count(static skill => skill._data._bUnactiveSkill);

    public uint GetActiveSkillAmount() => (uint)_arrSkillList.Count(IsActive);

    public Skill? GetActiveSkillByIdx(uint idx)
    {
        foreach (var skill in _arrSkillList)
            if (IsActive(skill) && idx-- == 0)
                return skill;
        return null;
    }

    /// <summary>Returns the learned skill with this id, despite the name not only a pet's; null if there is none.</summary>
    public Skill? GetCurrentPetSkill(uint idSkill)
    {
        foreach (var skill in _arrSkillList)
            if (skill._id == idSkill)
                return skill;
        return null;
    }

    public Skill? GetSkillByGroundID(uint family)
    {
        foreach (var skill in _arrSkillList)
            if (SkillData.GetGroundID(skill._id) == family)
                return skill;
        return null;
    }

    /// <summary>Returns the talent that replaces the skill of a family; null if there is none.</summary>
    public Skill? GetNewSkill(uint family)
    {
        foreach (var skill in _arrSkillList)
            if (IsGift(skill._id) && skill._data._giftReplaceSkillID == family)
                return skill;
        return null;
    }

    /// <summary>Returns the current skill of a family. A talent can replace it, and enough hits can turn it into another one.</summary>
    public Skill? GetCurrentSkill(uint family)
    {
        if (GetSkillByGroundID(family) is not { } skill)
            return null;
        skill = GetNewSkill(family) ?? skill;
        for (int turns = 0; turns < _arrSkillList.Count && skill.IsChangeToRandomSkill() && GetSkillByGroundID(skill._data._skillRandom[2]) is { } other; turns++)
            skill = other;
        return skill;
    }

    /// <summary>Forgets all skills, or all talents. Pet skills stay.</summary>
    public void ForgetAll(bool gifts)
    {
        for (int i = _arrSkillList.Count - 1; i >= 0; i--)
            if (!_arrSkillList[i]._data._bPetSkill && IsGift(_arrSkillList[i]._id) == gifts)
                Forget(i);
    }

    /// <summary>Adds a skill without checking any conditions. Returns null if the id is unknown.</summary>
    public Skill? LearnSkill(uint idSkill)
    {
        var skill = new Skill(owner);
        if (!skill.Create(idSkill))
            return null;
        _arrSkillList.Add(skill);
        owner._skillEffectFlag++; // refreshes all skills, because a talent may replace the new one
        skill.OnEnable();
        return skill;
    }

    public JsonArray PackJsonData() => _unknownSkills.AppendTo(_arrSkillList.Where(static skill => !skill._TempleSkill).Select(static skill => skill.PackJsonData()));

    public void UnpackFromJsonData(JsonNode? data)
    {
        foreach (var one in data.Entries("SKA", "SK"))
        {
            var skill = new Skill(owner);
            if (!skill.UnpackFromJsonData(one))
            {
                _unknownSkills.Add(one);
                continue;
            }
            if (GetSkillByGroundID(SkillData.GetGroundID(skill._id)) is not null)
                continue;
            _arrSkillList.Add(skill);
            skill.OnDisable(); // removes statuses of a passive skill that were saved too, or they would count twice
            skill.OnEnable();
        }
    }

    void Forget(int index)
    {
        if (index < 0)
            return;
        var skill = _arrSkillList[index];
        _arrSkillList.RemoveAt(index);
        skill.OnDisable();
    }

    static bool IsActive(Skill skill) => !skill._data._bUnactiveSkill && !skill._data._bPetSkill;
}
