namespace Gloamhold;

/// <summary>A monster in the sealed land that all heroes fight together.</summary>
public sealed record SealedFoe(uint Id, long Hp, long MaxHp, uint[] Tricks)
{
    public float HealthShare => MaxHp == 0 ? 0 : Hp / (float)MaxHp;
}
