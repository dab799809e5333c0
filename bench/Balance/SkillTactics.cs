namespace Gloamhold.Bench;

/// <summary>Decides which skills to cast now and which to save against a boss whose tricks the player knows.</summary>
static class SkillTactics
{
    const float LongCooldown = 25; // seconds of cool-down; such a skill is ready once or twice in a fight
    const float HealthBeforeTrick = .12f; // share of a foe's health; when a trick is this close, all damaging skills are saved

    /// <summary>Returns 1 if a skill is the answer to a trick now, -1 if it has to be saved, and 0 if the tricks don't matter for it.</summary>
    public static int RateSkill(Player hero, Monster foe, SkillData skill)
    {
        var foeStatuses = foe.GetRoleStatus();
        bool hits = skill._fAttackAddonPercent + skill._fAttackAsElement > 0;
        if (hits && foeStatuses.GetHurtBack() > 0 || IsCastingPunished(hero.GetRoleStatus()))
            return -1;
        foreach (var trick in foe.Tricks)
            if (trick.Data is { } row)
            {
                var answers = GetAnswers(hero, row).ToArray();
                if (answers.Length > 0 && !answers.Contains(skill) && hero.GetMp() < Mana(skill) + 2 * answers.Min(Mana))
                    return -1; // the mana is needed for an answer to the trick
                if (GetTrickStatuses(row).Any(status => RemovesStatus(skill, status)))
                    return GetTrickStatuses(row).Any(status => foeStatuses.HasStatus(status) && RemovesStatus(skill, status)) ? 1 : HasOtherAnswer(hero, skill, row) ? 0 : -1;
                if (hits && row._selfStatus.Length > 0 && row._hpMax < 1 && foe.GetHpRate() - row._hpMax is > 0 and var left && (left < HealthBeforeTrick || skill._fCoolTimeSecond >= LongCooldown))
                    return -1; // saved for the trick, which begins when the foe has lost more health
            }
        return hits && HasBarrierAgainst(foeStatuses, skill) ? -1 : 0;

        int Mana(SkillData of) => of.GetConsumeMP((int)hero.GetLevel());
    }

    /// <summary>True if there are skills against one of the foe's tricks, but the hero has learned none of them.</summary>
    public static bool LacksAnswerToTrick(Player hero, Monster foe) => foe.Tricks.Any(trick => trick.Data is { } row && !GetAnswers(hero, row).Any()
        && DataManager.Instance()._arrSkillData.Any(skill => GetTrickStatuses(row).Any(status => RemovesStatus(skill, status))));

    static IEnumerable<uint> GetTrickStatuses(AICtrlData trick) => trick._selfStatus.Concat(DataManager.Instance().GetSkillData(trick._skill)?._randomStatus.Select(static lot => lot.Status) ?? []);

    /// <summary>True if a skill puts a status on its target that removes the given one.</summary>
    static bool RemovesStatus(SkillData skill, uint status) => DataManager.Instance().GetStatusData(status) is { } statusData
        && skill._idTargetStatus.Keys.Any(one => DataManager.Instance().GetStatusData(one)!._szClearGroup.Keys.Any(statusData._uGroup.Contains));

    static IEnumerable<SkillData> GetAnswers(Player hero, AICtrlData trick) => hero._playerSkill.Learned.Select(static skill => skill._data)
        .Where(skill => (!skill._bPetSkill || hero.GetCurrentFollowPet()?._data?._idSkill == skill._id) && hero._playerSkill.GetNewSkill(skill.GetSkillGroundID()) is null
            && GetTrickStatuses(trick).Any(status => RemovesStatus(skill, status)));

    /// <summary>True if another answer to the trick is ready, so that this skill needn't be saved.</summary>
    static bool HasOtherAnswer(Player hero, SkillData skill, AICtrlData trick) =>
        GetAnswers(hero, trick).Any(other => other._id != skill._id && hero._playerSkill.GetCurrentPetSkill(other._id)!.CanCast());

    static bool IsCastingPunished(RoleStatus heroStatuses)
    {
        for (int i = 0; heroStatuses.GetStatusByIdx(i) is { } status; i++)
            if (status is { _data: { _uType: eStatusType.eStatusTypeSkillAttack, _triggerTarget: 1 }, _templeStatus: true } && status._data._uContinueSecond > 0)
                return true;
        return false;
    }

    static bool HasBarrierAgainst(RoleStatus foeStatuses, SkillData skill)
    {
        var barrier = skill switch
        {
            { _fFireDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedFire,
            { _fIceDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedIce,
            { _fThunderDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedThunder,
            { _fToxicDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedToxic,
            _ => eStatusType.eStatusTypeMagicProtectedPhy,
        };
        for (int i = 0; foeStatuses.GetStatusByIdx(i) is { } status; i++)
            if (status._data._uType == barrier)
                return true;
        return false;
    }
}
