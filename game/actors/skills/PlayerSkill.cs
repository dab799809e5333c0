using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>All skills that a hero has learned, one of each family.</summary>
public sealed partial class PlayerSkill(IRole owner)
{
    const float CommonCoolTime = 1;

    readonly List<Skill> _arrSkillList = [];
    readonly Strays _strays = new();
    float _fCommonCoolTime;

    /// <summary>What was cast last; of a pet's skill there is no copy.</summary>
    public uint _idLastSkill { get; private set; }

    public uint _idLastSkillCopy { get; private set; }

    /// <summary>The skill bar has to be drawn anew.</summary>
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

    /// <summary>Casts a learned skill; whoever calls has asked before whether it can be cast.</summary>
    public void UseSkill(uint id, IRole target)
    {
        if (GetCurrentPetSkill(id) is not { } skill)
            return;
        SetCommonCoolTime(CommonCoolTime);
        var cast = skill.Cast(target, true);
        _idLastSkill = cast._id;
        if (!cast._bPetSkill)
            _idLastSkillCopy = cast._id;
    }

    /// <summary>The next blow is that of a follow-up.</summary>
    public void OnFollowUp(Skill skill) => _idLastSkill = skill._id;

    /// <summary>The blow of the last skill lands.</summary>
    public long OnSkillAttack(IRole? target, out bool bDunt, out bool bSeckill)
    {
        foreach (var skill in _arrSkillList)
            if (skill.HasPlusSkill() && skill.GetPlusSkill(false) is { } plus && plus._id == _idLastSkill)
                return plus.OnSkillAttack(target, out bDunt, out bSeckill);
            else if (skill._id == _idLastSkill)
                return skill.OnSkillAttack(target, out bDunt, out bSeckill);
        (bDunt, bSeckill) = (false, false);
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

    public void DeleteSkillByGround(uint idGround) => Forget(_arrSkillList.FindIndex(skill => SkillData.GetGroundID(skill._id) == idGround));

    public uint GetUnactiveSkillAmount() => (uint)_arrSkillList.Count(static skill => skill._data._bUnactiveSkill);

    public uint GetActiveSkillAmount() => (uint)_arrSkillList.Count(IsActive);

    public Skill? GetActiveSkillByIdx(uint idx)
    {
        foreach (var skill in _arrSkillList)
            if (IsActive(skill) && idx-- == 0)
                return skill;
        return null;
    }

    public Skill? GetCurrentPetSkill(uint idSkill)
    {
        foreach (var skill in _arrSkillList)
            if (skill._id == idSkill)
                return skill;
        return null;
    }

    public Skill? GetSkillByGroundID(uint idGround)
    {
        foreach (var skill in _arrSkillList)
            if (SkillData.GetGroundID(skill._id) == idGround)
                return skill;
        return null;
    }

    /// <summary>The talent that stands in for a family.</summary>
    public Skill? GetNewSkill(uint idGround)
    {
        foreach (var skill in _arrSkillList)
            if (IsGift(skill._id) && skill._data._giftReplaceSkillID == idGround)
                return skill;
        return null;
    }

    /// <summary>What a family is now: a talent can stand in for it, and enough hits turn it into another one.</summary>
    public Skill? GetStandIn(uint idGround)
    {
        if (GetSkillByGroundID(idGround) is not { } skill)
            return null;
        skill = GetNewSkill(idGround) ?? skill;
        for (int turns = 0; turns < _arrSkillList.Count && skill.IsChangeToRandomSkill() && GetSkillByGroundID(skill._data._skillRandom[2]) is { } other; turns++)
            skill = other;
        return skill;
    }

    /// <summary>Forgets all skills, or all talents. What a pet lends stays.</summary>
    public void ForgetAll(bool gifts)
    {
        for (int i = _arrSkillList.Count - 1; i >= 0; i--)
            if (!_arrSkillList[i]._data._bPetSkill && IsGift(_arrSkillList[i]._id) == gifts)
                Forget(i);
    }

    /// <summary>Adds a skill without asking; null if there is none of this id.</summary>
    public Skill? LearnSkill(uint idSkill)
    {
        var skill = new Skill(owner);
        if (!skill.Create(idSkill))
            return null;
        _arrSkillList.Add(skill);
        owner._skillEffectFlag++; // talents may stand in for what he has mastered now
        skill.OnEnable();
        return skill;
    }

    public JsonArray PackJsonData() => _strays.After(_arrSkillList.Where(static skill => !skill._TempleSkill).Select(static skill => skill.PackJsonData()));

    public void UnpackFromJsonData(JsonNode? data)
    {
        foreach (var one in data.Entries("SKA", "SK"))
        {
            var skill = new Skill(owner);
            if (!skill.UnpackFromJsonData(one))
            {
                _strays.Add(one);
                continue;
            }
            if (GetSkillByGroundID(SkillData.GetGroundID(skill._id)) is not null)
                continue;
            _arrSkillList.Add(skill);
            skill.OnDisable(); // a save may hold the statuses of a passive skill too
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
