using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Experience, levels, and the points that levels bring.
public sealed partial class Player
{
    const uint PointsPerLevel = 4;

    /// <summary>The experience gained since the last level-up.</summary>
    [Saved(Needed = true)] public RandomData._INT64 _uExp;

    /// <summary>Attribute points that are not assigned yet.</summary>
    [Saved(Needed = true)] public RandomData._UINT _uLeaveAttrPoints;

    /// <summary>The seconds for which experience still counts twice. After many potions, a float would be too coarse to subtract the time of a frame.</summary>
    [Saved] public RandomData._DOUBLE _uDoubleEXPTime;

    /// <summary>True if the hero has reset his attribute points before. Only the first reset is free.</summary>
    [Saved("_FTRAP")] public bool _firstTimeResetAttrPoints;

    public long GetExp() => _uExp.data;

    /// <summary>Returns the progress to the next level, from 0 to 1. At the highest level it is 1.</summary>
    public float GetExpRate() => IsMaxLevel ? 1 : (float)GetExp() / GetNeedExp();

    public bool IsMaxLevel => GetNeedExp() == uint.MaxValue;

    public uint GetNeedExp() => DataManager.Instance().GetUpgradeNeedExp(GetLevel());

    public bool IsDoubleExpTime() => _uDoubleEXPTime.data > 0;

    public void AddDoubleExpTime(float seconds) => _uDoubleEXPTime.data = Math.Max(0, _uDoubleEXPTime.data + seconds);

    /// <summary>Gives the hero experience, and all levels that it is enough for.</summary>
    /// <param name="appliesBonuses">True if the bonuses on experience still have to be applied.</param>
    /// <returns>The experience gained, with all bonuses.</returns>
    public long AddExp(long exp, bool appliesBonuses = true)
    {
        if (exp <= 0)
            return 0;
        int times = appliesBonuses ? (IsDoubleExpTime() ? 2 : 1) + EventExp() : 1;
        if (appliesBonuses)
            exp = RoundByChance((decimal)exp * times * BonusFactor(eAETADDEXTEXP));
        _uExp.data = exp > long.MaxValue - GetExp() ? long.MaxValue : GetExp() + exp;
        ShowExpGain(exp, times);
        uint before = GetLevel();
        while (UpgradeLevel())
            _uLeaveAttrPoints.data += PointsPerLevel;
        if (GetLevel() > before)
            OnLevelUp();
        return exp;
    }

    /// <summary>Assigns free points to strength, intellect, agility or vitality. Returns false if there are too few.</summary>
    public bool AssignPoints(params (eRoleAttr Which, uint Count)[] points)
    {
        uint all = (uint)points.Sum(static given => given.Count);
        if (all == 0 || all > _uLeaveAttrPoints.data)
            return false;
        foreach (var (which, count) in points)
            AssignedPoints(which).data += count;
        _uLeaveAttrPoints.data -= all;
        Did(Deed.GavePoints);
        _changeSnapshot = true;
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
        return true;
    }

    public bool CanLearnSkill => _playerSkill.HasSkillToLearn(GetLevel());

    public bool CanLearnTalent => _playerSkill.HasTalentToLearn(GetLevel());

    /// <summary>Returns the hero's attributes as they would be with more points. The hero stays as he is.</summary>
    public RoleAttr PreviewAttributes(params (eRoleAttr Which, uint Count)[] points)
    {
        var preview = new RoleAttr();
        foreach (var (which, count) in points)
            AssignedPoints(which).data += count;
        base.CalaculatePlayerAttr(); // the override would record the preview as the hero's real power
        preview.Equip(_roleAttr);
        foreach (var (which, count) in points)
            AssignedPoints(which).data -= count;
        base.CalaculatePlayerAttr();
        return preview;
    }

    /// <summary>Learns the next step of a skill or talent. Returns false if the hero can't.</summary>
    public bool Learn(uint family)
    {
        if (_playerSkill.LearnSkillByGround(family, GetLevel()) is null)
            return false;
        Did(Deed.LearnedSkill);
        _changeSnapshot = true;
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
        return true;
    }

    public bool HasGivenPoints => _uStrVal.data + _uIntVal.data + _uAgiVal.data + _uVitVal.data > 0;

    /// <summary>The price for resetting skills or talents, in gems.</summary>
    public static long SkillResetPrice => DataManager.Instance().GetGameConfig()._uResetAttrOrSkillCostGem.data;

    /// <summary>The price for resetting the attribute points, in gems; 0 the first time.</summary>
    public long PointResetPrice => _firstTimeResetAttrPoints ? SkillResetPrice : 0;

    /// <summary>Resets the attribute points for gems. Returns false if the hero can't pay.</summary>
    public bool BuyPointsBack()
    {
        if (!Pay(PointResetPrice, nameof(BuyPointsBack)))
            return false;
        ResetAttrPoint();
        return true;
    }

    /// <summary>Resets the skills for gems. Returns false if the hero can't pay.</summary>
    /// <param name="talents">True to reset the talents too. They are never reset alone, because some depend on skills.</param>
    public bool BuySkillsBack(bool talents)
    {
        if (!Pay(SkillResetPrice, nameof(BuySkillsBack)))
            return false;
        ResetSkillAttrPoint(bUnactiveSkill: false);
        if (talents)
            ResetSkillAttrPoint(bUnactiveSkill: true);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Takes back all assigned attribute points, so that they can be assigned anew.</summary>
    public void ResetAttrPoint()
    {
        _firstTimeResetAttrPoints = _changeSnapshot = true;
        UnassignPoints();
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Forgets all skills, or all talents if <paramref name="bUnactiveSkill"/> is true.</summary>
    public void ResetSkillAttrPoint(bool bUnactiveSkill)
    {
        _changeSnapshot = true;
        _playerSkill.ForgetAll(bUnactiveSkill);
        CalaculatePlayerAttr();
    }

    ref RandomData._UINT AssignedPoints(eRoleAttr which)
    {
        switch (which)
        {
            case eRoleAttr.eRAStrAttrVal: return ref _uStrVal;
            case eRoleAttr.eRAIntAttrVal: return ref _uIntVal;
            case eRoleAttr.eRAAgiAttrVal: return ref _uAgiVal;
            case eRoleAttr.eRAVitAttrVal: return ref _uVitVal;
            default: throw new ArgumentOutOfRangeException(nameof(which), which, "Points can't be given to it");
        }
    }

    void ShowExpGain(long exp, int times) => ShowFloatingText(times > 1
        ? TextWithNumber(9940039, "({0}X经验)+", exp).Replace("{0}", times.ToString(CultureInfo.InvariantCulture))
        : IsDoubleExpTime() ? TextWithNumber(1112, "(2X)经验+", exp) : TextWithNumber(1113, "经验+", exp), "heal");

    bool UpgradeLevel()
    {
        uint need = GetNeedExp();
        if (IsMaxLevel || GetExp() < need)
            return false;
        _uExp.data -= need;
        _uLevel.data++;
        return true;
    }

    void OnLevelUp()
    {
        CalaculatePlayerAttr();
        if (GetHp() > 0) // a level-up doesn't revive the hero
            RestoreHealthAndMana();
        AddEnergy(1);
        PlayFX("levelup", "");
        GameApplication.Instance.Sound.Effects.Play("levelupgrade");
    }

    void UnassignPoints()
    {
        _uLeaveAttrPoints.data = GetLevel() * PointsPerLevel - PointsPerLevel;
        _uStrVal.data = _uIntVal.data = _uAgiVal.data = _uVitVal.data = 0;
    }

    /// <summary>Resets attribute points that don't add up: the save was tampered with, or comes from other rules.</summary>
    void CheckPoints()
    {
        if ((long)_uLeaveAttrPoints.data + _uStrVal.data + _uIntVal.data + _uAgiVal.data + _uVitVal.data != GetLevel() * (long)PointsPerLevel - PointsPerLevel)
            UnassignPoints();
        _playerSkill.CheckPoints(GetLevel());
    }
}
