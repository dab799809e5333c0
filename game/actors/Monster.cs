namespace Gloamhold;

/// <summary>A monster, alone or in a group.</summary>
public sealed partial class Monster : IRole
{
    const string Death = "DEATH";
    const float DeathSeconds = 1.5f;

    readonly Skill?[] _arrSkill = new Skill?[MonsterData._maxMonsterSkill];
    readonly List<AICtrl> _aiCtrl = [];
    RandomData._INT64 _maxHp;
    float _fDeathPassTime;
    MonsterData? _disguise; // the monster whose name and looks this one has taken on; null for its own

    public Monster(MonsterData data, MonsterGroup? group = null, ReadOnlySpan<uint> tricks = default)
    {
        (_data, Group) = (data, group);
        CalculateRoleAttr();
        ResetHp((long)_roleAttr.GetVal(eRoleAttr.eRAHpVal));
        ResetMp((int)_roleAttr.GetVal(eRoleAttr.eRAMpVal));
        MakeSkills();
        foreach (uint trick in tricks)
            AddAI(trick);
    }

    public MonsterData _data { get; private set; }

    public MonsterGroup? Group { get; }

    public bool IsBoss => _data.IsBoss;

    /// <summary>True if the hero has beaten the monster before, and came back for its companions. It then leaves nothing more and doesn't count again.</summary>
    public bool HasLeftLoot { get; set; }

    public IReadOnlyList<AICtrl> Tricks => _aiCtrl;

    /// <summary>The skill that the monster is casting; null for none.</summary>
    public Skill? _lastSkill { get; private set; }

    public MonsterData GetMonsterData() => _data;

    public override string GetName() => (_disguise ?? _data).getName();

    public override uint GetLevel() => _data._uLevel;

    public override string GetFaceUrl() => (_disguise ?? _data)._icon;

    public override uint GetTeamMemberAmount() => Group?.GetMonsterAmount() ?? 1;

    public override IRole GetTeamMemberByIdx(uint idx) => Group?.GetMonsterByIdx(idx) ?? this;

    public override long GetMaxHp() => _maxHp.data >= 1 ? _maxHp.data : base.GetMaxHp();

    /// <summary>Sets a maximum health other than that in the row; 0 restores the row's.</summary>
    public void SetMaxHp(long val) => _maxHp.data = val;

    public void AddAI(uint id) => _aiCtrl.Add(new(id, this));

    public void CalculateRoleAttr()
    {
        _bAttrNeedCalculate = false;
        _roleAttr.Clear();
        _roleAttr.Equip(_data._attr);
        for (int i = 0; _roleStatus.GetStatusByIdx(i) is { } status; i++)
            if (status._delayEffect <= 0)
                _roleAttr.Equip(status._data._attr);
    }

    public override void OnEnterFighting()
    {
        base.OnEnterFighting();
        foreach (var skill in _arrSkill)
            skill?.OnEnterFight();
        _lastSkill = null;
    }

    public override void OnLeaveFighting()
    {
        base.OnLeaveFighting();
        foreach (var skill in _arrSkill)
            skill?.OnLeaveFight();
    }

    public override void OnDead()
    {
        base.OnDead();
        PlayAnim(Death);
    }

    /// <summary>Called when the blow of a plain attack lands. Does nothing while the monster casts a skill.</summary>
    public override void OnAttack()
    {
        if (_lastSkill is not null || GetAttackTarget() is not { } target)
            return;
        target.OnDamage(this, out bool critical, out _, out bool kill);
        if (critical || kill)
            GameApplication.Instance.ShakeCamera();
    }

    public override void OnFollowUp(Skill skill) => _lastSkill = skill;

    public override void OnSkillAttack() => _lastSkill?.OnSkillAttack(GetAttackTarget(), out _, out _);

    public override void Update(float dt)
    {
        base.Update(dt);
        if (GetHp() == 0 && _lastAnimName == Death)
        {
            _fDeathPassTime += dt;
            if (_fDeathPassTime >= DeathSeconds && _anim is not { Progress: < 1 })
            {
                Group?.OnMonsterDead(this);
                return;
            }
        }
        _roleStatus.Update(dt);
        foreach (var skill in _arrSkill)
            skill?.Update(dt);
        if (!_bFightingStatus || GetHp() <= 0)
            return;
        if (_target!.GetHp() == 0)
        {
            SetAttackTarget(null);
            return;
        }
        if (_bAttrNeedCalculate)
            CalculateRoleAttr();
        if (dt < _fFightingDelayTime)
            _fFightingDelayTime -= dt;
        else if (!GameApplication.Instance.IsHeldByLesson)
            Fight(dt);
    }

    void MakeSkills()
    {
        for (int i = 0; i < _arrSkill.Length; i++)
            _arrSkill[i] = _data._arrSkillID[i] != 0 && new Skill(this) is var skill && skill.Create(_data._arrSkillID[i]) ? skill : null;
    }
}
