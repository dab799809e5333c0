namespace Gloamhold;

public abstract partial class IRole
{
    readonly Dictionary<uint, int> _dicForbitSkill = [];
    float _skillPlusDt; // seconds until the follow-up of the last skill begins; negative after that
    Skill? _skillPlus;

    /// <summary>The keys of the rows that change the actor's skills and statuses. Each list has a counter that rises when the list changes.</summary>
    public readonly List<uint> _skillEffectAddon = [], _statusEffectAddon = [];
    public uint _skillEffectFlag, _statusEffectFlag;

    /// <summary>Seconds that statuses add to the cool-down of the actor's skills.</summary>
    public float _fMainSkillCDAddon;

    /// <summary>True while the actor casts a skill that can't be interrupted.</summary>
    public bool _bCantPauseSkill;

    protected int _freeze; // above 0 while statuses freeze the actor

    /// <summary>The skill that turns into another one after a number of hits; null for none.</summary>
    public Skill? _RandomSkill { get; private set; }

    public int _SkillCounter { get; protected set; }

    public int _MaxSkillBall { get; private set; }

    public bool CannotFightingStatus() => _freeze > 0;

    public virtual void OnAttack() { }

    public virtual void OnSkillAttack() { }

    public virtual void OnDanceEnd() { }

    /// <summary>Called when a skill begins that follows another one automatically. The next blow belongs to it.</summary>
    public virtual void OnFollowUp(Skill skill) { }

    /// <summary>Counts a skill that has hit. After enough of them, <see cref="_RandomSkill"/> turns into another skill.</summary>
    public virtual void OnSkillCounter() { }

    /// <summary>Called when a skill is cast. If <see cref="_RandomSkill"/> has turned into it, turns it back and counts anew.</summary>
    public virtual void ResetRandomSkill(uint family, float coolTime) { }

    /// <summary>True for the family into which <see cref="_RandomSkill"/> turns.</summary>
    public virtual bool IsRandomReplaceSkill(uint family) => false;

    /// <summary>Freezes the actor, or releases it. Returns false if it casts a skill that can't be interrupted.</summary>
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

    /// <summary>Forbids a skill, or allows it again. A skill that was forbidden several times must be allowed as often.</summary>
    public void OnSkillForbit(uint idSkill, bool forbit)
    {
        int count = _dicForbitSkill.GetValueOrDefault(idSkill) + (forbit ? 1 : -1);
        if (count > 0)
            _dicForbitSkill[idSkill] = count;
        else
            _dicForbitSkill.Remove(idSkill);
    }

    public bool IsSkillForbit(uint idSkill) => _dicForbitSkill.ContainsKey(idSkill);

    /// <summary>Starts to count the hits until a skill turns into another one, and shows them as balls; null stops counting.</summary>
    public void SetSkillBall(Skill? skill, int count) => (_RandomSkill, _SkillCounter, _MaxSkillBall) = (skill, 0, count);

    public Skill? GetSkillPlus() => _skillPlus;

    /// <summary>True while a skill has a follow-up that hasn't begun.</summary>
    protected bool HasWaitingFollowUp => _skillPlus?.HasPlusSkill() == true && _skillPlusDt >= 0;

    /// <summary>Lets the follow-up of a skill begin when the current clip ends; null cancels it.</summary>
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
        skill.GetPlusSkill(next: false)?.Cast(_target, decMp: false);
    }
}
