namespace Gloamhold;

/// <summary>Somebody in the sealed land whom all fight together.</summary>
public sealed record SealedFoe(uint Id, long Hp, long MaxHp, uint[] Tricks)
{
    public float Share => MaxHp == 0 ? 0 : Hp / (float)MaxHp;
}
