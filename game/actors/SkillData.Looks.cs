namespace Gloamhold;

public sealed partial class SkillData
{
    /// <summary>The skin behind the skill's icon. Its colour shows the element, physical damage, or a skill without damage.</summary>
    public string Plate => _fFireDamagePercent > 0 ? "skill-fire"
        : _fIceDamagePercent > 0 ? "skill-ice"
        : _fThunderDamagePercent > 0 ? "skill-bolt"
        : _fToxicDamagePercent > 0 ? "skill-dark"
        : _fAttackAddonPercent > 0 || _nHpDamage != 0 ? "skill-steel"
        : "skill-holy";
}
