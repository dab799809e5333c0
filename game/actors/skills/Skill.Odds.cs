using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class Skill
{
    const double PairedInterval = 10;

    /// <summary>Seconds between two casts. A skill without a cool-down only ends what another skill has begun, so both are cast equally often.</summary>
    public double CastInterval => _data._fCoolTimeSecond == 0 ? PairedInterval : Math.Max(1, GetCoolTime());

    public double EstimateBlow(IRole other) => GetDamage(other, other, average: true);

    /// <summary>Returns the total damage of the statuses that the skill leaves on another actor.</summary>
    public double EstimateStatusDamage(IRole other)
    {
        double sum = 0;
        foreach (var (id, count) in _data._idTargetStatus)
            if (DataManager.Instance().GetStatusData(id) is { _nEffectLoopSecond: > 0 } status)
                sum += count * status._uContinueSecond / status._nEffectLoopSecond * status._fEffectData * status._uType switch
                {
                    eStatusTypeContinueDecHp or eStatusTypeContinueDecHpByElement => status._fEffectData < 1 ? other.GetMaxHp() : 1,
                    eStatusTypeContineDecHpByAttack or eStatusTypeContinueDecHpByToxic => RoleStatus.GetDamageBase(status, owner),
                    _ => 0,
                };
        return sum;
    }

    /// <summary>Returns how much of an expected loss of health the skill's barrier and healing make up for.</summary>
    public double EstimateSavedHealth(IRole other, double seconds, double lost)
    {
        double before = _data._fAIConditionLowHP == 0 ? 0 : (1 - _data._fAIConditionLowHP) * owner.GetMaxHp(); // the loss before the caster first uses the skill
        return Math.Min(Barrier * Math.Ceiling(seconds / CastInterval), Math.Max(0, lost - before))
            + (Healing + _data._fDamageRecoveryPercent * EstimateBlow(other)) * seconds / CastInterval;
    }
}
