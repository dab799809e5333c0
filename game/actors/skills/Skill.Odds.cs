using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class Skill
{
    const double Paired = 10;

    /// <summary>Seconds from one cast to the next. What has no cool-down ends another skill, and comes as seldom as that.</summary>
    public double Pause => _data._fCoolTimeSecond == 0 ? Paired : Math.Max(1, GetCoolTime());

    /// <summary>The health that its blow takes from another, on average.</summary>
    public double BlowAgainst(IRole other) => Worth(other, other, average: true);

    /// <summary>The health that the statuses take which it leaves on another.</summary>
    public double LeftOn(IRole other)
    {
        double sum = 0;
        foreach (var (id, count) in _data._idTargetStatus)
            if (DataManager.Instance().GetStatusData(id) is { _nEffectLoopSecond: > 0 } status)
                sum += count * status._uContinueSecond / status._nEffectLoopSecond * status._fEffectData * status._uType switch
                {
                    eStatusTypeContinueDecHp or eStatusTypeContinueDecHpByElement => status._fEffectData < 1 ? other.GetMaxHp() : 1,
                    eStatusTypeContineDecHpByAttack or eStatusTypeContinueDecHpByToxic => RoleStatus.BaseOf(status, owner),
                    _ => 0,
                };
        return sum;
    }

    /// <summary>What it spares its caster who would lose so much health to another in so many seconds.</summary>
    public double SavedFrom(IRole other, double seconds, double lost)
    {
        double before = _data._fAIConditionLowHP == 0 ? 0 : (1 - _data._fAIConditionLowHP) * owner.GetMaxHp(); // until then nobody needs it
        return Math.Min(Barrier * Math.Ceiling(seconds / Pause), Math.Max(0, lost - before))
            + (Healing + _data._fDamageRecoveryPercent * BlowAgainst(other)) * seconds / Pause;
    }
}
