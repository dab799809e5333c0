namespace Gloamhold;

/// <summary>A trick of a monster: it gives statuses and prepares a skill as soon as the conditions of its <see cref="AICtrlData"/> are met.</summary>
public sealed class AICtrl(uint id, IRole owner)
{
    readonly AICtrlData? _aiCtrlData = DataManager.Instance().GetAICtrlData(id);
    int _selfDamageCount, _targetDamageCount, _triggerCount;
    float _secondsInRange, _selfSafeTime, _targetSafeTime, _cooldown;
    bool _wasInRange;

    public AICtrlData? Data => _aiCtrlData;

    /// <summary>The skill that the trick prepares; null before the first time. While <see cref="_useAiSkill"/> is true, the trick waits until the monster casts it.</summary>
    public Skill? _aiSkill { get; private set; }

    public bool _useAiSkill;

    /// <summary>Advances the trick by one fixed step of the fight.</summary>
    public void UpdateAI(float dt)
    {
        if (_aiCtrlData is not { } row || _useAiSkill)
            return;
        _cooldown = Math.Max(0, _cooldown - dt);
        bool inside = owner.GetHpRate() is var health && health >= row._hpMin && health <= row._hpMax;
        bool entered = inside && !_wasInRange;
        _wasInRange = inside;
        if (!inside)
            return;
        var target = owner.GetAttackTarget();
        if (entered)
            RestartCounters(target);
        ReadCounters(target);
        _secondsInRange += dt;
        if (IsDue(row, target))
            Trigger(row, target);
    }

    /// <summary>Called when the monster's health enters the trick's range. Resets each counter that the trick last read as 0, so that earlier hits don't count.</summary>
    void RestartCounters(IRole? target)
    {
        if (_selfDamageCount == 0)
            owner._hurtCount = 0;
        if (_selfSafeTime == 0)
            owner._noHurtTime = 0;
        if (target is not null && _targetDamageCount == 0)
            target._hurtCount = 0;
        if (target is not null && _targetSafeTime == 0)
            target._noHurtTime = 0;
    }

    void ReadCounters(IRole? target)
    {
        (_selfDamageCount, _selfSafeTime) = (owner._hurtCount, SecondsSinceHit(owner));
        if (target is not null)
            (_targetDamageCount, _targetSafeTime) = (target._hurtCount, SecondsSinceHit(target));
    }

    bool IsDue(AICtrlData row, IRole? target) =>
        _secondsInRange >= row._delay && _selfDamageCount >= row._selfDamageCount && _targetDamageCount >= row._targetDamageCount
        && _selfSafeTime >= row._selfSafeTime && _targetSafeTime >= row._targetSafeTime
        && (row._selfStatusHas == 0 || !owner.GetRoleStatus().HasStatus(row._selfStatusHas))
        && (row._targetStatusHas == 0 || target?.GetRoleStatus().HasStatus(row._targetStatusHas) != true)
        && _triggerCount < row._triggerCount && _cooldown <= 0;

    void Trigger(AICtrlData row, IRole? target)
    {
        _triggerCount++;
        _cooldown = row._cooldown;
        foreach (uint status in row._selfStatus)
            owner.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, owner);
        foreach (uint status in row._targetStatus)
            target?.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, owner);
        if (row._skill == 0)
            return;
        if (_aiSkill is null && new Skill(owner) is var skill && skill.Create(row._skill))
            _aiSkill = skill;
        _aiSkill?.OnEnable();
        _useAiSkill = _aiSkill is not null;
    }

    static float SecondsSinceHit(IRole role) => role._noHurtTime == 0 ? 0 : (float)GameApplication.Instance.Scene.Clock.Now - role._noHurtTime;
}
