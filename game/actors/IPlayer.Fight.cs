/*
 * Runs the hero's side of a fight. HeroUpdater calls Update in each fixed step, which advances
 * statuses and skills, refreshes the attributes and lets UpdateAttack start a clip when the
 * countdown ends. Damage is dealt apart from that, in OnAttack and OnSkillAttack. When a clip
 * ends, OnAnimationFinish chooses the next one. The name of the last clip is shared state: it
 * decides whether the hero may strike, flinch or still has a follow-up to land.
 */
namespace Gloamhold;

public abstract partial class IPlayer
{
    const uint HeavyHandStatus = 10241; // with this status, every blow looks critical

    /// <summary>
    /// PlayAnim stores the clip that ClipOf chose, not the action asked for: "ATTACK" may be stored
    /// as "ATTACK2". Tests for blows and skills therefore look for a part of the name.
    /// </summary>
    protected string _lastAnimName = "IDLEWEAPON";

    /// <summary>
    /// Set by HeroUpdater.Begin, which refuses to add a second one while IsOut is true.
    /// </summary>
    internal HeroUpdater? _updater;

    /// <summary>True while the hero is on a layer or in a fight.</summary>
    public bool IsOut => _updater;

    /// <summary>True if the hero has fled from the fight. He then doesn't recover health and mana at its end.</summary>
    public bool _bRunwayFlag { get; private set; }

    /// <summary>True as soon as the blow of the current attack clip has landed.</summary>
    public bool _bOnAttackEffect { get; protected set; }

    /// <summary>
    /// What the hero regained at the end of his last fight; 0 if he died or fled.
    /// </summary>
    public long _nLastRecoveryHP { get; private set; }

    public int _nLastRecoveryMP { get; private set; }

    /// <summary>
    /// Only skills against a Monster change this; after a skill on any other target the old value
    /// stays.
    /// </summary>
    public long _nLastSkillAttack { get; private set; }

    /// <summary>True while a follow-up of the hero's last skill is still to begin or to land.</summary>
    public bool HasPendingFollowUp => HasWaitingFollowUp || GetSkillPlus() is not null && _lastAnimName.Contains("SKILL");

    /// <summary>The hero's skills in their current form, and the skill of the pet that accompanies him.</summary>
    protected override IEnumerable<Skill> CastableSkills
    {
        get
        {
            for (uint family = 1; family <= PlayerSkill.Families; family++)
                if (_playerSkill.GetCurrentSkill(family) is { } skill)
                    yield return skill;
            if (GetCurrentFollowPet()?._data is { } pet && _playerSkill.GetCurrentPetSkill(pet._idSkill) is { } lent)
                yield return lent;
        }
    }

    /// <summary>
    /// Must be called before OnLeaveFighting, which reads the flag. The next OnEnterFighting clears
    /// it.
    /// </summary>
    public void SetRuanwayFlag() => _bRunwayFlag = true;

    public override void Update(float dt)
    {
        base.Update(dt);
        _roleStatus.Update(dt);
        _playerSkill.Update(dt);
        // Changes only set the flag, so several in one step cost one calculation. It comes before
        // UpdateAttack, so that a blow begun in this step uses the new values.
        if (_bAttrNeedCalculate)
            CalaculatePlayerAttr();
        if (_bFightingStatus && !GameApplication.Instance.IsHeldByLesson)
            UpdateAttack(dt);
    }

    public virtual bool IsCanPhysicAttack() => !_lastAnimName.Contains("SKILL") && _lastAnimName is not ("STUN" or Death);

    public virtual void OnAnimationFinish()
    {
        if (_lastAnimName == Death)
            return;
        // After a flinch or a skill the hero needn't wait for the rest of his countdown and can
        // strike in the next step.
        if (_lastAnimName == "BEAT" || _lastAnimName.Contains("SKILL"))
            _fNextPhysicAttackLeaveTimeSecond = 0;
        PlayAnim(!_bFightingStatus && IsMoving() ? "RUN" : "IDLE");
    }

    public override void OnEnterFighting()
    {
        ShowRide(false);
        _bRunwayFlag = false;
        base.OnEnterFighting();
        ShowWeaponBack(false);
        ShowTorch(GetGearModel(WeaponSlot).Length == 0); // an unarmed hero fights with his torch
        _playerSkill.OnEnterFight();
    }

    public override void OnLeaveFighting()
    {
        SetAttackTarget(null);
        base.OnLeaveFighting();
        ShowWeaponBack(true);
        _playerSkill.OnLeaveFighting();
        (_nLastRecoveryHP, _nLastRecoveryMP) = (0, 0);
        if (GetHp() > 0 && !_bRunwayFlag)
        {
            // The difference is what really arrived: if mana rises from 90 to 100, it is 10,
            // however high the recovery attribute is.
            int mana = GetMp();
            _nLastRecoveryHP = AddHp((long)_roleAttr.GetVal(eRoleAttr.eRAHpRecovery));
            AddMp((int)_roleAttr.GetVal(eRoleAttr.eRAMpRecovery));
            _nLastRecoveryMP = GetMp() - mana;
        }
        if (GameApplication.Instance.IsInGame && GetHp() > 0)
            ShowRide(true);
        ShowTorch(GameApplication.Instance.IsInGame);
    }

    public override void OnDead()
    {
        base.OnDead();
        PlayAnim(Death);
        GameApplication.Instance.Sound.Effects.Play(DataManager.Instance().GetSkinData(_curSkin.data)?._strDeathSound is { Length: > 0 } own ? own : "playerdead", GetPosition());
    }

    public override void OnAttack()
    {
        if (GetAttackTarget() is { } target)
        {
            target.OnDamage(this, out bool critical, out _, out bool kill);
            // The hero can be dead after his own blow; the target then stops aiming at him.
            if (GetHp() == 0)
                target.SetAttackTarget(null);
            if (critical || kill)
                GameApplication.Instance.ShakeCamera();
            ReportKills();
        }
        // Set even without a target. PlayAnim lets the hero flinch only after this, and clears it
        // when the next blow begins.
        _bOnAttackEffect = true;
    }

    public override void OnSkillAttack()
    {
        if (GetAttackTarget() is not { } target)
            return;
        long damage = _playerSkill.OnSkillAttack(target, out bool critical, out bool kill);
        if (critical || kill)
            GameApplication.Instance.ShakeCamera();
        if (target is Monster)
            _nLastSkillAttack = damage;
        ReportKills();
    }

    public override long OnDamage(IRole from, out bool critical, out bool missed, out bool instantKill)
    {
        long change = base.OnDamage(from, out critical, out missed, out instantKill);
        // A flinch must not replace the death clip.
        if (GetHp() != 0)
            PlayAnim(critical ? "BEAT2" : "BEAT");
        return change;
    }

    public override void OnFollowUp(Skill skill) => _playerSkill.OnFollowUp(skill);

    public override void OnSkillCounter()
    {
        if (_MaxSkillBall < 1 || _RandomSkill is not { } skill)
            return;
        _SkillCounter++;
        if (!skill.IsChangeToRandomSkill())
            return;
        uint family = skill._data._skillRandom[2];
        // The replacement is learned on first use. If that fails, the hero keeps his present
        // skill.
        if (_playerSkill.GetSkillByGroundID(family) is not { } other)
        {
            if (_playerSkill.LearnSkill(SkillData.GetFirstSkillIDByGroundID(family)) is not { } learned)
                return;
            other = learned;
            other._TempleSkill = true;
        }
        // The replacement takes over the remaining cooldown, so the exchange doesn't make a skill
        // ready early.
        other._fCoolLeaveTimeSec = skill._fCoolLeaveTimeSec;
        _playerSkill._bExchangeSkill = true;
    }

    public override void ResetRandomSkill(uint family, float coolTime)
    {
        if (!IsRandomReplaceSkill(family))
            return;
        // _RandomSkill can't be null here: IsRandomReplaceSkill compares null with a number in
        // that case, which gives false.
        _RandomSkill!.RestartHitCount();
        _playerSkill._bExchangeSkill = true;
        _RandomSkill._fCoolLeaveTimeSec = coolTime;
    }

    public override bool IsRandomReplaceSkill(uint family) => _RandomSkill?._data._skillRandom[2] == family;

    /// <summary>Counts down to the hero's next attack and begins it.</summary>
    void UpdateAttack(float dt)
    {
        // With 0.05 left and steps of 0.02, two steps only wait; the third finds 0.01 left and
        // already counts towards the attack.
        if (_fFightingDelayTime > dt)
        {
            _fFightingDelayTime -= dt;
            return;
        }
        _fFightingDelayTime = 0;
        _fEnterFightingTime += dt;
        // While the hero is fully frozen the countdown is held at 0, so he can strike in the first
        // step after the thaw.
        if (_freeze >= 1)
            _fNextPhysicAttackLeaveTimeSecond = 0;
        else if (_fNextPhysicAttackLeaveTimeSecond > dt || !IsCanPhysicAttack() || GetAttackTarget() is not { } target || target.GetHp() == 0)
            _fNextPhysicAttackLeaveTimeSecond -= dt;
        else
        {
            // Adds to the remainder instead of replacing it, so the rhythm doesn't depend on the
            // step length: 0.01 left, a step of 0.02 and an attack speed of 1500 ms give 1.49
            // seconds.
            _fNextPhysicAttackLeaveTimeSecond += GetAttackSpeedMS() / 1000 - dt;
            PlayAnim(PreCalculateSeckill() || PreCalculatePhysicDamageDunt() || _roleStatus.HasStatus(HeavyHandStatus) ? "DUNT" : "ATTACK");
        }
    }
}
