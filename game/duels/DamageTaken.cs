namespace Gloamhold;

/// <summary>The damage that a fighter has taken in a fight, by its kind.</summary>
public readonly record struct DamageTaken(long Physic, long Ice, long Fire, long Thunder, long Toxic)
{
    public long[] Kinds => [Physic, Ice, Fire, Thunder, Toxic];

    public long Sum => Physic + Ice + Fire + Thunder + Toxic;

    public string PerSecondText(float seconds) => GameApplication.Instance.Texts.Format("@dummyRate", GameApplication.GetWholeTxt(Sum / Math.Max(1, (int)MathF.Ceiling(seconds))));

    public static DamageTaken Of(IRole fighter) =>
        new(fighter._damagePhy, fighter._damageIce, fighter._damageFire, fighter._damageThrunder, fighter._damageToxic);
}
