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
    eStatusTypeCannotFighting, // frozen
    eStatusTypeMagicProtected,
    eStatusTypeInvisible,
    eStatusTypeContineDecHpByAttack,
    eStatusTypeContinueDecHpByToxic,
    eStatusTypeMpShield,
    eStatusTypeGod,
    eStatusTypeContinueDecHpByElement,
    eStatusTypeAttAddon, // turns magic and mana into attack
    eStatusTypeAddStatus,
    eStatusTypeNormalAttack, // plain attacks, or skills, trigger other statuses
    eStatusTypeSkillAttack,
    eStatusTypeMagicProtectedPhy,
    eStatusTypeMagicProtectedIce,
    eStatusTypeMagicProtectedFire,
    eStatusTypeMagicProtectedThunder,
    eStatusTypeMagicProtectedToxic,
    eStatusTypeMainSkillCDAddon,
    eStatusTypeIgnoreAttack,
    eStatusTypeForbitSkill,
    eStatusTypeRecordDamage, // at its end, the owner takes or regains a share of the damage since its beginning
}
