namespace Gloamhold;

public abstract partial class IRole
{
    readonly Dictionary<uint, int> _dicForbitSkill = [];
    float _skillPlusDt;
    Skill? _skillPlus;

    /// <summary>Keys of the rows that change its skills and statuses, with counters that rise whenever a list changes.</summary>
    public readonly List<uint> _skillEffectAddon = [], _statusEffectAddon = [];
    public uint _skillEffectFlag, _statusEffectFlag;

    /// <summary>Seconds that statuses add to the cool-down of its skills.</summary>
    public float _fMainSkillCDAddon;

    /// <summary>A skill is on its way that nothing may interrupt.</summary>
    public bool _bCantPauseSkill;

    protected int _freeze;

    /// <summary>Hits counted until a skill turns into another one.</summary>
    public Skill? _RandomSkill { get; private set; }

    public int _SkillCounter { get; protected set; }

    public int _MaxSkillBall { get; private set; }

    public bool CannotFightingStatus() => _freeze > 0;

    public virtual void OnAttack() { }

    public virtual void OnSkillAttack() { }

    public virtual void OnDanceEnd() { }

    /// <summary>A skill that follows another begins by itself; the next blow is its own.</summary>
    public virtual void OnFollowUp(Skill skill) { }

    public virtual void OnSkillCounter() { }

    public virtual void ResetRandomSkill(uint idGround, float coolTime) { }

    public virtual bool IsRandomReplaceSkill(uint idGround) => false;

    /// <summary>Holds the actor still, or lets go of it. False if it can't be held just now.</summary>
    public bool OnFreeze(bool freeze)
    {
        if (freeze && _bCantPauseSkill)
            return false;
        _freeze = freeze ? Math.Max(0, _freeze) + 1 : _freeze - 1;
        if (GetHp() > 0)
            PlayAnim("IDLE");
        _skillPlus = null;
        return true;
    }

    /// <summary>Several may forbid the same skill; it is free when all have let go.</summary>
    public void OnSkillForbit(uint idSkill, bool forbit)
    {
        int count = _dicForbitSkill.GetValueOrDefault(idSkill) + (forbit ? 1 : -1);
        if (count > 0)
            _dicForbitSkill[idSkill] = count;
        else
            _dicForbitSkill.Remove(idSkill);
    }

    public bool IsSkillForbit(uint idSkill) => _dicForbitSkill.ContainsKey(idSkill);

    /// <summary>Begins to count the hits until a skill turns into another one; null counts none.</summary>
    public void SetSkillBall(Skill? skill, int count) => (_RandomSkill, _SkillCounter, _MaxSkillBall) = (skill, 0, count);

    public Skill? GetSkillPlus() => _skillPlus;

    /// <summary>A skill's follow-up hasn't begun yet.</summary>
    protected bool FollowsUp => _skillPlus?.HasPlusSkill() == true && _skillPlusDt >= 0;

    /// <summary>Lets a skill's follow-up begin when the clip that plays has ended.</summary>
    public void SetSkillPlus(Skill? skill)
    {
        if (_skillPlus != skill)
            _skillPlus?.DropPlusSkill();
        _skillPlus = skill;
        if (skill is not null && _anim is not null)
            _skillPlusDt = GetAnimContinueTime();
    }

    void UpdateBalls()
    {
        if (_RandomSkill is not null && GameApplication.Instance.IsWatched && _objModel is { Gone: false } model)
            (model.Get<AverageBall>() ?? model.Add(new AverageBall()))._showCount = _bFightingStatus ? Math.Max(0, _MaxSkillBall - _SkillCounter) : 0;
    }

    void UpdateSkillPlus(float dt)
    {
        if (_skillPlus is not { } skill || !skill.HasPlusSkill() || _skillPlusDt < 0)
            return;
        _skillPlusDt -= dt;
        if (_skillPlusDt > 0 || _target is null)
            return;
        _skillPlusDt = -1;
        skill.GetPlusSkill(false)?.Cast(_target, false);
    }
}
