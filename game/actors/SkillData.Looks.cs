namespace Gloamhold;

public sealed partial class SkillData
{
    /// <summary>The skin of the plate on which its picture lies: the colour of its element, or of what helps.</summary>
    public string Plate => _fFireDamagePercent > 0 ? "skill-fire"
        : _fIceDamagePercent > 0 ? "skill-ice"
        : _fThunderDamagePercent > 0 ? "skill-bolt"
        : _fToxicDamagePercent > 0 ? "skill-dark"
        : _fAttackAddonPercent > 0 || _nHpDamage != 0 ? "skill-steel"
        : "skill-holy";
}
