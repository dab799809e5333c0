namespace Gloamhold;

public sealed partial class Monster
{
    /// <summary>True for gatekeepers deep in the dungeon, who get stronger if the fight lasts too long.</summary>
    public bool _isCrazyBoss { get; set; }

    /// <summary>Seconds until the gatekeeper gets stronger; 0 if that has happened or never will.</summary>
    public float SecondsUntilCrazy => _isCrazyBoss ? Math.Max(0, DataManager.Instance().GetGameConfig()._crazyTime.data - _fEnterFightingTime) : 0;

    protected override IEnumerable<Skill> CastableSkills => _arrSkill.OfType<Skill>();

    void Fight(float dt)
    {
        var config = DataManager.Instance().GetGameConfig();
        float before = _fEnterFightingTime;
        _fFightingDelayTime = 0;
        _fEnterFightingTime += dt;
        if (_isCrazyBoss && before < config._crazyTime.data && _fEnterFightingTime >= config._crazyTime.data)
            _roleStatus.AddStatus(config._crazyStatusID.data, durationOverride: 0, unsaved: false, skillOwner: null);
        foreach (var trick in _aiCtrl)
            trick.UpdateAI(dt);
        if (GetAttackTarget() is not { } target || _freeze > 0)
            return;
        if (_lastSkill is null)
            Cast(target);
        UpdateAttack(dt);
    }

    /// <summary>Casts the first skill whose conditions are met. Others have to wait until its blow has landed.</summary>
    void Cast(IRole target)
    {
        for (int i = 0; i < _arrSkill.Length; i++)
            if (_arrSkill[i] is { } skill && IsConditionMet(i) && !skill.IsInCoolTime() && skill._data._fStartTimeForMonster <= _fEnterFightingTime && FitsCurrentSet(skill) && skill.CanCast())
            {
                BeginCast(skill, target);
                return;
            }
        if (_aiCtrl.Find(static trick => trick._useAiSkill) is { } trick)
        {
            trick._useAiSkill = false;
            BeginCast(trick._aiSkill!, target);
        }
    }

    void BeginCast(Skill skill, IRole target)
    {
        uint id = skill.Cast(target, decMp: true)._id; // another skill's id, if this one copies it
        _lastSkill = id == skill._id ? skill : Array.Find(_arrSkill, other => other?._id == id);
        _fNextPhysicAttackLeaveTimeSecond = GetAttackSpeedMS() / 1000;
    }

    bool IsConditionMet(int skill) => _data._arrAISkillConditionType[skill] switch
    {
        eMonsterAIType.eMAIEnterFighting => true,
        eMonsterAIType.eMAIHPLess => GetHpRate() < _data._arrAISkillConditionData[skill],
        eMonsterAIType.eMAIFightingTime or eMonsterAIType.eMAIKillTarget => _fEnterFightingTime >= _data._arrAISkillConditionData[skill],
        _ => false,
    };

    void UpdateAttack(float dt)
    {
        if (dt < _fNextPhysicAttackLeaveTimeSecond)
        {
            _fNextPhysicAttackLeaveTimeSecond -= dt;
            return;
        }
        if (_lastAnimName is "SKILL" or "ROAR" && _anim is { Clip.Loops: false, Progress: < 1 })
            return; // the clip of a skill must end first
        _fNextPhysicAttackLeaveTimeSecond += GetAttackSpeedMS() / 1000 - dt;
        PlayAnim(PreCalculatePhysicDamageDunt() ? "DUNT" : "ATTACK");
    }
}
