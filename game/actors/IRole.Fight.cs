namespace Gloamhold;

public abstract partial class IRole
{
    const float StartDelay = .5f, HistoryStep = .1f;

    readonly List<long> _statusStackHp = [];
    readonly List<int> _statusStackMp = [];
    readonly Queue<IRole> _beatenFoes = [];
    float _statusDt;

    /// <summary>How many seconds of health and mana values are kept, so that a skill can restore them; 0 for none.</summary>
    public float _statusInterval;

    /// <summary>Seconds since the first blow was allowed; 0 before that.</summary>
    protected float _fEnterFightingTime;
    protected float _fFightingDelayTime;
    protected float _fNextPhysicAttackLeaveTimeSecond; // seconds left until the next plain attack
    protected IRole? _target;

    public bool _bFightingStatus { get; private set; }

    public float _fDamageRate { get; private set; } = 1;

    /// <summary>The number of damaging hits in a row, and the scene time of the last one in seconds.</summary>
    public int _hurtCount;
    public float _noHurtTime;

    public long _damagePhy { get; private set; }

    public long _damageFire { get; private set; }

    public long _damageIce { get; private set; }

    public long _damageThrunder { get; private set; }

    public long _damageToxic { get; private set; }

    /// <summary>True if the actor is dead and its death clip has ended.</summary>
    public bool HasFinishedDying => GetHp() == 0 && _anim is { Clip.Loops: false, Progress: >= 1 };

    public bool IsFighting() => _fEnterFightingTime > 0;

    public float FightSeconds => _fEnterFightingTime;

    public void SetDamageRate(float fRate) => _fDamageRate = fRate;

    /// <summary>The damage factor for the current kind of fight.</summary>
    public float GetDamageRate() => GameApplication.Instance.Mode switch
    {
        FightMode.Dungeon or FightMode.Ladder => ApplyRights(_fDamageRate, eAddonEffectType.eAETAddAttackValueInGame, eAddonEffectType.eAETAddAttackPercentInGame),
        FightMode.Tower => ApplyRights(_fDamageRate, eAddonEffectType.eAETAddAttackValueInTower, eAddonEffectType.eAETAddAttackPercentInTower),
        FightMode.Duel => ApplyRights(_fDamageRate, eAddonEffectType.eAETAddAttackValueInPvp, eAddonEffectType.eAETAddAttackPercentInPvp),
        _ => _fDamageRate,
    };

    public IRole? GetAttackTarget() => _target;

    public virtual void SetAttackTarget(IRole? target)
    {
        if (GetHp() == 0)
            target = null; // a dead actor has no target
        var (before, fought) = (_target, _bFightingStatus);
        (_target, _bFightingStatus) = (target, target is not null);
        if (target is not null)
            _fNextPhysicAttackLeaveTimeSecond = 0;
        else if (fought)
            _roleStatus.RemoveStatusByCondition(eStatusRemoveCondition.eSRCLeaveFight);
        if (this is Player)
            ReportTarget(before, target);
    }

    public virtual void OnEnterFighting()
    {
        _fFightingDelayTime = StartDelay;
        SetSkillBall(null, 0); // the skill from the last fight may be forgotten by now
        _fEnterFightingTime = 0;
        (_hurtCount, _noHurtTime) = (0, 0);
        (_skillPlus, _bCantPauseSkill) = (null, false);
        (_damagePhy, _damageFire, _damageIce, _damageThrunder, _damageToxic) = (0, 0, 0, 0, 0);
        _trigerDieFirst = false;
        ForgetHistory();
        foreach (var right in _roleRight._arrRightList)
            if (right._data._type == eAddonEffectType.eAETAddStatusEnterFight)
                _roleStatus.AddStatus((uint)right._data._value, durationOverride: 0, unsaved: true, skillOwner: null);
    }

    public virtual void OnLeaveFighting()
    {
        ForgetHistory();
        _roleStatus.RemoveStatusByCondition(eStatusRemoveCondition.eSRCLeaveFight);
    }

    public virtual void OnDead()
    {
        var foe = _target;
        SetAttackTarget(null);
        _roleStatus.RemoveStatusByCondition(eStatusRemoveCondition.eSRCDead);
        if (foe?.GetHp() > 0)
            foe._beatenFoes.Enqueue(this);
    }

    /// <summary>Called when an actor that fought this one has died, by a blow or otherwise.</summary>
    public virtual void OnKillTarget(IRole target) { }

    /// <summary>Advances the actor by one fixed step.</summary>
    public virtual void Update(float dt)
    {
        ReportKills();
        KeepHistory(dt);
        UpdateBalls();
        UpdateSkillPlus(dt);
        UpdateScale(dt);
        _numbers.Update(dt);
    }

    /// <summary>Restores the oldest health and mana in the history. Does nothing for a dead actor.</summary>
    public void StatusStackRecover()
    {
        if (GetHp() == 0)
            return;
        if (_statusStackHp.Count > 0)
            _nHp.data = _statusStackHp[0];
        if (_statusStackMp.Count > 0)
            _nMp.data = _statusStackMp[0];
    }

    /// <summary>Calls <see cref="OnKillTarget"/> for each beaten foe. That has to wait until the blow is fully calculated.</summary>
    protected void ReportKills()
    {
        while (_beatenFoes.TryDequeue(out var fallen))
            OnKillTarget(fallen);
    }

    void ForgetHistory()
    {
        (_statusInterval, _statusDt) = (0, 0);
        _statusStackHp.Clear();
        _statusStackMp.Clear();
    }

    void KeepHistory(float dt)
    {
        if (_statusInterval <= 0)
            return;
        for (_statusDt += dt; _statusDt >= HistoryStep; _statusDt -= HistoryStep)
        {
            _statusStackHp.Add(GetHp());
            _statusStackMp.Add(GetMp());
        }
        if (_statusStackHp.Count > (int)(_statusInterval / HistoryStep))
        {
            _statusStackHp.RemoveAt(0);
            _statusStackMp.RemoveAt(0);
        }
    }
}
