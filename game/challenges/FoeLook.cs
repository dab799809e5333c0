namespace Gloamhold;

/// <summary>Shows a monster in a window: its model, name and attributes.</summary>
static class FoeLook
{
    static readonly eRoleAttr[] _mainAttributes = [eRoleAttr.eRAHpVal, eRoleAttr.eRAAttackMaxVal, eRoleAttr.eRADefenseVal, eRoleAttr.eRAAttackSpeedMS];

    /// <param name="size">The size of the model; 1 fills the picture.</param>
    /// <param name="sharedHealth">True if all heroes share the fight. A bar in the window shows the health then, so the list leaves it out.</param>
    public static void Show(MonsterData monster, CameraPicture view, float size, Widget name, ListView lines, bool sharedHealth = false)
    {
        view.Stand(monster._prefab, size);
        name.Text = monster.getName();
        lines.Show(WithDefaults(monster._attr), kinds: AttributeLines.KindsOf(monster._attr, other: null)
            .Where(kind => kind != eRoleAttr.eRAMpVal && !(sharedHealth && kind == eRoleAttr.eRAHpVal))); // mana is left out, because monsters never run out of it
    }

    /// <summary>Returns the attributes as a fight counts them: with the accuracy and critical damage that everybody has.</summary>
    public static RoleAttr WithDefaults(RoleAttr set)
    {
        var counted = new RoleAttr();
        counted.Equip(set);
        counted._arrAttrVal[(int)eRoleAttr.eRAHitRatePercent] += CommonDefine._fDefaultHitRatePercent;
        counted._arrAttrVal[(int)eRoleAttr.eRAHuntAddonPercent] += CommonDefine._fDefaultHuntPercent;
        return counted;
    }

    /// <summary>Returns the attributes to show for a monster: first those that all have, then its special ones.</summary>
    public static IEnumerable<eRoleAttr> ShownAttributesOf(RoleAttr set) => _mainAttributes.Concat(AttributeLines.KindsOf(set, other: null).Except([.. _mainAttributes, eRoleAttr.eRAMpVal]));

    /// <summary>Returns the names and descriptions of a monster's skills, a line for each.</summary>
    public static string SkillsOf(MonsterData monster) => string.Join("\n", monster._arrSkillID.Select(DataManager.Instance().GetSkillData).OfType<SkillData>()
        .Select(static skill => $"<color=#ffa200ff>{skill.getName()}</color> {skill.getDesc()}"));
}
