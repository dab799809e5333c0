namespace Gloamhold.Bench;

/// <summary>What somebody makes of his skills who has read what a boss is up to.</summary>
static class Wits
{
    const float Long = 25; // of cool-down: such a skill comes once or twice in a fight
    const float Soon = .12f; // of a foe's health: so long before a good moment he keeps back every skill

    /// <summary>1 if a skill is just what is needed now, -1 if he keeps it back, 0 if the trick has nothing to do with it.</summary>
    public static int Weigh(Player hero, Monster foe, SkillData skill)
    {
        var lies = foe.GetRoleStatus();
        bool hits = skill._fAttackAddonPercent + skill._fAttackAsElement > 0;
        if (hits && lies.GetHurtBack() > 0 || Listens(hero.GetRoleStatus()))
            return -1;
        foreach (var trick in foe.Tricks)
            if (trick.Data is { } row)
            {
                var answers = Answers(hero, row).ToArray();
                if (answers.Length > 0 && !answers.Contains(skill) && hero.GetMp() < Mana(skill) + 2 * answers.Min(Mana))
                    return -1; // he will need it for that
                if (Comes(row).Any(own => Ends(skill, own)))
                    return Comes(row).Any(own => lies.HasStatus(own) && Ends(skill, own)) ? 1 : HasAnother(hero, skill, row) ? 0 : -1;
                if (hits && row._selfStatus.Length > 0 && row._hpMax < 1 && foe.GetHpRate() - row._hpMax is > 0 and var left && (left < Soon || skill._fCoolTimeSecond >= Long))
                    return -1;
            }
        return hits && Stops(lies, skill) ? -1 : 0;

        int Mana(SkillData of) => of.GetConsumeMP((int)hero.GetLevel());
    }

    /// <summary>Something could be done against one of a foe's tricks, but not by him.</summary>
    public static bool LacksAnswer(Player hero, Monster foe) => foe.Tricks.Any(trick => trick.Data is { } row && !Answers(hero, row).Any()
        && DataManager.Instance()._arrSkillData.Any(skill => Comes(row).Any(own => Ends(skill, own))));

    /// <summary>What a trick can lay on the foe himself.</summary>
    static IEnumerable<uint> Comes(AICtrlData trick) => trick._selfStatus.Concat(DataManager.Instance().GetSkillData(trick._skill)?._randomStatus.Select(static lot => lot.Status) ?? []);

    /// <summary>What a skill leaves takes such a status away.</summary>
    static bool Ends(SkillData skill, uint status) => DataManager.Instance().GetStatusData(status) is { } own
        && skill._idTargetStatus.Keys.Any(one => DataManager.Instance().GetStatusData(one)!._szClearGroup.Keys.Any(own._uGroup.Contains));

    /// <summary>All his skills that put an end to a trick.</summary>
    static IEnumerable<SkillData> Answers(Player hero, AICtrlData trick) => hero._playerSkill.Learned.Select(static skill => skill._data)
        .Where(skill => (!skill._bPetSkill || hero.GetCurrentFollowPet()?._data?._idSkill == skill._id) && hero._playerSkill.GetNewSkill(skill.GetSkillGroundID()) is null
            && Comes(trick).Any(own => Ends(skill, own)));

    /// <summary>He has another answer ready, so he needn't save this one.</summary>
    static bool HasAnother(Player hero, SkillData skill, AICtrlData trick) =>
        Answers(hero, trick).Any(other => other._id != skill._id && hero._playerSkill.GetCurrentPetSkill(other._id)!.CanCast());

    /// <summary>Whoever casts something now pays for it.</summary>
    static bool Listens(RoleStatus lies)
    {
        for (int i = 0; lies.GetStatusByIdx(i) is { } status; i++)
            if (status is { _data: { _uType: eStatusType.eStatusTypeSkillAttack, _triggerTarget: 1 }, _templeStatus: true } && status._data._uContinueSecond > 0)
                return true;
        return false;
    }

    /// <summary>A barrier lies there against its kind.</summary>
    static bool Stops(RoleStatus lies, SkillData skill)
    {
        var barrier = skill switch
        {
            { _fFireDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedFire,
            { _fIceDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedIce,
            { _fThunderDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedThunder,
            { _fToxicDamagePercent: > 0 } => eStatusType.eStatusTypeMagicProtectedToxic,
            _ => eStatusType.eStatusTypeMagicProtectedPhy,
        };
        for (int i = 0; lies.GetStatusByIdx(i) is { } status; i++)
            if (status._data._uType == barrier)
                return true;
        return false;
    }
}
