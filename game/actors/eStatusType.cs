namespace Gloamhold;

/// <summary>What a status does.</summary>
public enum eStatusType
{
    eStatusTypeContinueDecHp,
    eStatusTypeContinueAddHp,
    eStatusTypeContinueDecMp,
    eStatusTypeContinueAddMp,
    eStatusTypeAttrAddon,
    eStatusTypeAttrDec,
    eStatusTypeCannotFighting,
    eStatusTypeMagicProtected,
    eStatusTypeInvisible,
    eStatusTypeContineDecHpByAttack,
    eStatusTypeContinueDecHpByToxic,
    eStatusTypeMpShield,
    eStatusTypeGod,
    eStatusTypeContinueDecHpByElement,
    eStatusTypeAttAddon,
    eStatusTypeAddStatus,
    eStatusTypeNormalAttack,
    eStatusTypeSkillAttack,
    eStatusTypeMagicProtectedPhy,
    eStatusTypeMagicProtectedIce,
    eStatusTypeMagicProtectedFire,
    eStatusTypeMagicProtectedThunder,
    eStatusTypeMagicProtectedToxic,
    eStatusTypeMainSkillCDAddon,
    eStatusTypeIgnoreAttack,
    eStatusTypeForbitSkill,
    eStatusTypeRecordDamage,
}
