using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Experience, levels, and the points that they bring.
public sealed partial class Player
{
    const uint PointsALevel = 4;

    /// <summary>Experience within the level.</summary>
    [Saved(Needed = true)] public RandomData._INT64 _uExp;

    /// <summary>Points that he has not given to an attribute yet.</summary>
    [Saved(Needed = true)] public RandomData._UINT _uLeaveAttrPoints;

    /// <summary>Seconds in which experience counts twice.</summary>
    [Saved] public RandomData._FLOAT _uDoubleEXPTime;

    /// <summary>He has taken his points back before: the first time was free.</summary>
    [Saved("_FTRAP")] public bool _firstTimeResetAttrPoints;

    public long GetExp() => _uExp.data;

    /// <summary>How much of the way to the next level is done; all of it if there is none.</summary>
    public float GetExpRate() => IsOnTop ? 1 : (float)GetExp() / GetNeedExp();

    /// <summary>There is no further level.</summary>
    public bool IsOnTop => GetNeedExp() == uint.MaxValue;

    public uint GetNeedExp() => DataManager.Instance().GetUpgradeNeedExp(GetLevel());

    public bool IsDoubleExpTime() => _uDoubleEXPTime.data > 0;

    public void AddDoubleExpTime(float seconds) => _uDoubleEXPTime.data = Math.Max(0, _uDoubleEXPTime.data + seconds);

    /// <summary>Lets him learn from something, and rise as far as that leads.</summary>
    /// <param name="mul">What multiplies all that he learns hasn't done so yet.</param>
    /// <returns>What he has really learned.</returns>
    public long AddExp(long exp, bool mul = true)
    {
        if (exp <= 0)
            return 0;
        int times = mul ? (IsDoubleExpTime() ? 2 : 1) + EventExp() : 1;
        if (mul)
            exp = Whole((decimal)exp * times * Factor(eAETADDEXTEXP));
        _uExp.data = exp > long.MaxValue - GetExp() ? long.MaxValue : GetExp() + exp;
        TellExp(exp, times);
        uint before = GetLevel();
        while (UpgradeLevel())
            _uLeaveAttrPoints.data += PointsALevel;
        if (GetLevel() > before)
            OnLevelUp();
        return exp;
    }

    /// <summary>Gives free points to strength, intellect, agility or vitality. False if he hasn't as many.</summary>
    public bool AssignPoints(params (eRoleAttr Which, uint Count)[] points)
    {
        uint all = (uint)points.Sum(static given => given.Count);
        if (all == 0 || all > _uLeaveAttrPoints.data)
            return false;
        foreach (var (which, count) in points)
            GivenTo(which).data += count;
        _uLeaveAttrPoints.data -= all;
        Did(Deed.GavePoints);
        _changeSnapshot = true;
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>There is a skill that he is ready for.</summary>
    public bool CanLearnSkill => _playerSkill.HasSkillToLearn(GetLevel());

    /// <summary>He has a talent point, and something to give it to.</summary>
    public bool CanLearnTalent => _playerSkill.HasTalentToLearn(GetLevel());

    /// <summary>What he would be able to do with some more points. He doesn't get them.</summary>
    public RoleAttr Foresee(params (eRoleAttr Which, uint Count)[] points)
    {
        var seen = new RoleAttr();
        foreach (var (which, count) in points)
            GivenTo(which).data += count;
        base.CalaculatePlayerAttr(); // nobody hears of it
        seen.Equip(_roleAttr);
        foreach (var (which, count) in points)
            GivenTo(which).data -= count;
        base.CalaculatePlayerAttr();
        return seen;
    }

    /// <summary>Learns the next step of a skill or talent. False if he may not.</summary>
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

    /// <summary>The gems for which he may choose his skills or talents anew.</summary>
    public static long PriceOfSkills => DataManager.Instance().GetGameConfig()._uResetAttrOrSkillCostGem.data;

    /// <summary>The same for his points. The first time costs nothing.</summary>
    public long PriceOfPoints => _firstTimeResetAttrPoints ? PriceOfSkills : 0;

    /// <summary>Takes his points back for gems. False if he lacks them.</summary>
    public bool BuyPointsBack()
    {
        if (!Pay(PriceOfPoints, nameof(BuyPointsBack)))
            return false;
        ResetAttrPoint();
        return true;
    }

    /// <summary>Takes back what he has learned, for gems. False if he lacks them.</summary>
    /// <param name="talents">The talents too; they never go alone, for some of them stand on skills.</param>
    public bool BuySkillsBack(bool talents)
    {
        if (!Pay(PriceOfSkills, nameof(BuySkillsBack)))
            return false;
        ResetSkillAttrPoint(bUnactiveSkill: false);
        if (talents)
            ResetSkillAttrPoint(bUnactiveSkill: true);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Takes all points back, to be given anew.</summary>
    public void ResetAttrPoint()
    {
        _firstTimeResetAttrPoints = _changeSnapshot = true;
        FreePoints();
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Forgets all skills, or all talents.</summary>
    public void ResetSkillAttrPoint(bool bUnactiveSkill)
    {
        _changeSnapshot = true;
        _playerSkill.ForgetAll(bUnactiveSkill);
        CalaculatePlayerAttr();
    }

    ref RandomData._UINT GivenTo(eRoleAttr which)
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

    void TellExp(long exp, int times) => Tell(times > 1
        ? Text(9940039, "({0}X经验)+", exp).Replace("{0}", times.ToString(CultureInfo.InvariantCulture))
        : IsDoubleExpTime() ? Text(1112, "(2X)经验+", exp) : Text(1113, "经验+", exp), "heal");

    bool UpgradeLevel()
    {
        uint need = GetNeedExp();
        if (IsOnTop || GetExp() < need)
            return false;
        _uExp.data -= need;
        _uLevel.data++;
        return true;
    }

    void OnLevelUp()
    {
        CalaculatePlayerAttr();
        if (GetHp() > 0) // it wakes nobody up
            Restore();
        AddEnergy(1);
        PlayFX("levelup", "");
        GameApplication.Instance.Sound.Effects.Play("levelupgrade");
    }

    void FreePoints()
    {
        _uLeaveAttrPoints.data = GetLevel() * PointsALevel - PointsALevel;
        _uStrVal.data = _uIntVal.data = _uAgiVal.data = _uVitVal.data = 0;
    }

    /// <summary>Points that don't add up were tampered with, or come from other rules: he gives them anew.</summary>
    void CheckPoints()
    {
        if ((long)_uLeaveAttrPoints.data + _uStrVal.data + _uIntVal.data + _uAgiVal.data + _uVitVal.data != GetLevel() * (long)PointsALevel - PointsALevel)
            FreePoints();
        _playerSkill.CheckPoints(GetLevel());
    }
}
