namespace Gloamhold;

public abstract partial class IRole
{
    RandomData._INT64 _nHp;
    RandomData._INT _nMp;

    /// <summary>True after the first deadly blow of a fight. The advantage that leaves an actor with 1 health only works for that one.</summary>
    bool _trigerDieFirst;

    public long GetHp() => _nHp.data;

    public int GetMp() => _nMp.data;

    /// <summary>The share of health that is left, from 0 to 1. It is rounded to float, so that it can equal a share from the tables.</summary>
    public double GetHpRate() => (float)(GetHp() / (double)GetMaxHp());

    /// <summary>Adds health, or removes it if the number is negative. Returns the actual change.</summary>
    public virtual long AddHp(long hp)
    {
        if (hp < 0 && _roleStatus.IsGodStatus())
            return 0;
        long old = GetHp();
        _nHp.data = Math.Min(hp > long.MaxValue - old ? long.MaxValue : old + hp, GetMaxHp());
        if (GetHp() >= 1)
            return GetHp() - old;
        if (!_trigerDieFirst && _roleRight.GetRight(eAddonEffectType.eAETDieToHP1) is { } rescue)
        {
            (_nHp.data, _trigerDieFirst) = (1, true);
            _roleStatus.AddStatus((uint)rescue._data._value, durationOverride: 0, unsaved: false, skillOwner: null);
            return 1 - old;
        }
        (_nHp.data, _trigerDieFirst) = (0, true);
        if (old > 0)
            OnDead();
        return GetHp() - old;
    }

    public void AddMp(int mp) => _nMp.data = (int)Math.Clamp((long)GetMp() + mp, 0, GetMaxMp());

    /// <summary>Sets the current health. Less than 1 means the maximum, unless <paramref name="dontcheck"/> is true.</summary>
    public void ResetHp(long hp, bool dontcheck = false) => _nHp.data = hp < 1 && !dontcheck ? GetMaxHp() : Math.Max(0, hp);

    public void ResetMp(int mp, bool dontcheck = false) => _nMp.data = mp < 1 && !dontcheck ? GetMaxMp() : Math.Max(0, mp);

    public virtual long GetMaxHp()
    {
        long all = (long)_roleAttr.GetVal(eRoleAttr.eRAHpVal);
        long own = _roleRight.Effect(all, eAddonEffectType.eAETAddRoleAttrHp);
        return this is not IPlayer ? own : GameApplication.Instance.Mode switch
        {
            FightMode.Dungeon or FightMode.Ladder => ApplyRights(own, eAddonEffectType.eAETAddHpValueInGame, eAddonEffectType.eAETAddHpPercentInGame),
            FightMode.Tower => GetTowerMaxHp(),
            FightMode.Duel => ApplyRights(own, eAddonEffectType.eAETAddHpValueInPvp, eAddonEffectType.eAETAddHpPercentInPvp),
            _ => own,
        };
    }

    public int GetMaxMp()
    {
        long own = _roleRight.Effect((uint)_roleAttr.GetVal(eRoleAttr.eRAMpVal), eAddonEffectType.eAETAddRoleAttrMP);
        return (int)Math.Min(int.MaxValue, GameApplication.Instance.Mode switch
        {
            FightMode.Dungeon or FightMode.Ladder => ApplyRights(own, eAddonEffectType.eAETAddMpValueInGame, eAddonEffectType.eAETAddMpPercentInGame),
            FightMode.Tower => GetTowerMaxMp(),
            FightMode.Duel => ApplyRights(own, eAddonEffectType.eAETAddMpValueInPvp, eAddonEffectType.eAETAddMpPercentInPvp),
            _ => own,
        });
    }

    public long GetTowerMaxHp() =>
        ApplyRights((long)_roleAttr.GetVal(eRoleAttr.eRAHpVal), eAddonEffectType.eAETAddHpValueInTower, eAddonEffectType.eAETAddHpPercentInTower);

    public int GetTowerMaxMp() =>
        (int)Math.Min(int.MaxValue, ApplyRights((uint)_roleAttr.GetVal(eRoleAttr.eRAMpVal), eAddonEffectType.eAETAddMpValueInTower, eAddonEffectType.eAETAddMpPercentInTower));

    long ApplyRights(long value, eAddonEffectType first, eAddonEffectType second) => _roleRight.Effect(_roleRight.Effect(value, first), second);

    float ApplyRights(float value, eAddonEffectType first, eAddonEffectType second) => _roleRight.Effect(_roleRight.Effect(value, first), second);
}
