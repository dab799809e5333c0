using System.Globalization;
using System.Numerics;

namespace Gloamhold;

public sealed partial class Player
{
    const double LowHealthRate = .1;

    /// <summary>Raised when the hero has beaten a monster and got its loot, if it had any left.</summary>
    public event Action<Monster>? Killed;

    /// <summary>Raised when the hero has died and lies on the ground. He stays there until <see cref="Relive"/> is called.</summary>
    public event Action? Fallen;

    /// <summary>Raised when a critical blow hits the hero, with the attacker.</summary>
    public event Action<IRole>? CriticallyHit;

    /// <summary>How often the hero was revived in this run.</summary>
    [Saved] RandomData._UINT _uReliveTimes;

    public override void Update(float dt)
    {
        base.Update(dt);
        if (GameApplication.Instance is { IsInGame: true } game && game.GetGameMap()?.Race is null)
            PassBonusTime(dt);
    }

    public override void SetAttackTarget(IRole? target)
    {
        base.SetAttackTarget(target);
        if (GetAttackTarget() is not { } foe)
            return;
        if (GetTransform() is { } own && foe.GetTransform() is { } other)
            own.LookAt(other.WorldPosition with { Y = own.WorldPosition.Y });
        if (!_lastAnimName.Contains("SKILL")) // a skill in progress goes on, and hits the new target
            PlayAnim("IDLE");
    }

    public override long OnDamage(IRole from, out bool critical, out bool missed, out bool instantKill)
    {
        long change = base.OnDamage(from, out critical, out missed, out instantKill);
        if (critical)
            CriticallyHit?.Invoke(from);
        return change;
    }

    public override void OnEnterFighting()
    {
        var data = DataManager.Instance();
        (data._myHpBegin, data._enterFightTime) = (GetHp(), GameApplication.Instance.GetServerTime());
        (data._plaDefense, data._plaPiercing) = (_roleAttr.GetVal(eRoleAttr.eRADefenseVal), _roleAttr.GetVal(eRoleAttr.eRAPiercingForce));
        data._tarDamageList.Clear();
        data._myDamageList.Clear();
        base.OnEnterFighting();
    }

    /// <summary>Records the hero's health at the end of a fight, and the time, for the server.</summary>
    public void ReportEnd()
    {
        var data = DataManager.Instance();
        (data._myHpEnd, data._leaveFightTime) = (GetHp(), GameApplication.Instance.GetServerTime());
    }

    public override void OnLeaveFighting()
    {
        ReportEnd();
        base.OnLeaveFighting();
        SetSkillPlus(null);
        if (GetHp() > 0)
            PlayAnim("IDLE");
        if (GameApplication.Instance.Mode is not (FightMode.None or FightMode.Dungeon or FightMode.Tower))
            return; // the other modes show a result instead
        if (_nLastRecoveryHP != 0)
            ShowFloatingText(TextWithNumber(1122, "生命+", _nLastRecoveryHP), "heal");
        if (_nLastRecoveryMP != 0)
            ShowFloatingText(TextWithNumber(1123, "魔法+", _nLastRecoveryMP), "mana");
    }

    public override long AddHp(long hp)
    {
        if (hp < 0)
            hp = -_roleRight.Effect(-Math.Max(hp, -long.MaxValue), eAddonEffectType.eAETReductHurtPercentInGame);
        long change = base.AddHp(hp);
        var warning = GameApplication.Instance.Sound.Warning;
        if (GetHp() == 0 || GetHpRate() >= LowHealthRate)
            warning.Stop();
        else
            warning.Play("lowhpwarning"); // also if the health was low before; a loop that is already playing doesn't start again
        return change;
    }

    public override void OnKillTarget(IRole target)
    {
        var monster = GameApplication.Instance.Mode == FightMode.Practice ? null : target as Monster;
        if (monster is { HasLeftLoot: true })
            ShowFloatingText(GameApplication.Instance.Texts["@emptyPockets"], "num");
        else if (monster is not null)
        {
            FoundAt = monster.GetTransform()?.WorldPosition;
            TakeSpoils(monster.GetMonsterData());
        }
        if (target == GetAttackTarget())
            SetAttackTarget(monster?.Group?.GetNextMonsterTarget());
        if (monster is null)
            return;
        if (!monster.HasLeftLoot)
            Did(Deed.Killed, what: monster.GetMonsterData()._idView);
        Killed?.Invoke(monster);
        DataManager.Instance().SaveUserData();
    }

    public override void OnDead()
    {
        base.OnDead();
        Did(Deed.Died);
        DataManager.Instance().SaveUserData();
    }

    public override void OnAnimationFinish()
    {
        base.OnAnimationFinish();
        if (HasFinishedDying)
            Fallen?.Invoke();
    }

    public uint GetReliveTimes() => _uReliveTimes.data;

    public void ClearReliveTimes() => _uReliveTimes.data = 0;

    public void AddReliveTimes(int nTime) => _uReliveTimes.data = (uint)Math.Max(0, _uReliveTimes.data + (long)nTime);

    public void RestoreHealthAndMana()
    {
        AddHp(GetMaxHp());
        AddMp(GetMaxMp());
    }

    /// <summary>Revives the hero with full health and mana.</summary>
    public void Relive()
    {
        RestoreHealthAndMana();
        ShowRide(GameApplication.Instance.IsInGame);
        PlayAnim("IDLE");
        SetSkillPlus(null);
        AddReliveTimes(1);
        if (GameApplication.Instance.GetGameMap()?.Layer > Expedition.LastFreeRiseLayer)
            Did(Deed.RoseAfterFall);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Shows a text that rises above the hero, after those before it.</summary>
    internal void ShowFloatingText(string text, string style)
    {
        if (GameApplication.Instance.Numbers is { Gone: false } texts && GetTransform() is { Gone: false } node)
            texts.Show(text, style, node, new Vector3(0, 3, 0), queued: true);
    }

    /// <summary>Returns a text that ends with a number, such as "Health +12".</summary>
    internal static string TextWithNumber(uint id, string fallback, long amount) => DataManager.Instance().GetGameText(id, fallback) + amount.ToString(CultureInfo.InvariantCulture);
}
