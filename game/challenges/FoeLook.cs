namespace Gloamhold;

/// <summary>Shows a monster as the windows of all challenges do.</summary>
static class FoeLook
{
    static readonly eRoleAttr[] _strengths = [eRoleAttr.eRAHpVal, eRoleAttr.eRAAttackMaxVal, eRoleAttr.eRADefenseVal, eRoleAttr.eRAAttackSpeedMS];

    /// <param name="size">How much of the picture the bare model fills.</param>
    /// <param name="shared">All fight him together: a bar tells his health.</param>
    public static void Show(MonsterData monster, CameraPicture view, float size, Widget name, ListView lines, bool shared = false)
    {
        view.Stand(monster._prefab, size);
        name.Text = monster.getName();
        lines.Show(Counted(monster._attr), kinds: AttributeLines.KindsOf(monster._attr, null)
            .Where(kind => kind != eRoleAttr.eRAMpVal && !(shared && kind == eRoleAttr.eRAHpVal))); // it never runs out of magic
    }

    /// <summary>The same as a fight counts it: with what everybody has by nature.</summary>
    public static RoleAttr Counted(RoleAttr set)
    {
        var counted = new RoleAttr();
        counted.Equip(set);
        counted._arrAttrVal[(int)eRoleAttr.eRAHitRatePercent] += CommonDefine._fDefaultHitRatePercent;
        counted._arrAttrVal[(int)eRoleAttr.eRAHuntAddonPercent] += CommonDefine._fDefaultHuntPercent;
        return counted;
    }

    /// <summary>What there is to tell of its strength: first what everybody has, then its own ways.</summary>
    public static IEnumerable<eRoleAttr> StrengthsOf(RoleAttr set) => _strengths.Concat(AttributeLines.KindsOf(set, null).Except([.. _strengths, eRoleAttr.eRAMpVal]));

    /// <summary>What it can do, a line for each skill.</summary>
    public static string SkillsOf(MonsterData monster) => string.Join("\n", monster._arrSkillID.Select(DataManager.Instance().GetSkillData).OfType<SkillData>()
        .Select(static skill => $"<color=#ffa200ff>{skill.getName()}</color> {skill.getDesc()}"));
}
