using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>The damage of one hit, split into physical damage and four elements. Damage is negative, and limited so that it can be negated without overflow.</summary>
public struct DamageShares
{
    const long MaxDamage = long.MaxValue;

    public static readonly eRoleAttr[] Elements = [eRAFireDamage, eRAIceDamage, eRAThunderDamage, eRAToxicDamage];

    public long Physic, Fire, Ice, Thunder, Toxic;

    public readonly long Total => (long)Int128.Clamp((Int128)Physic + Fire + Ice + Thunder + Toxic, -MaxDamage, MaxDamage);

    public long this[eRoleAttr element]
    {
        readonly get => element switch
        {
            eRAFireDamage => Fire,
            eRAIceDamage => Ice,
            eRAThunderDamage => Thunder,
            _ => Toxic,
        };
        set
        {
            switch (element)
            {
                case eRAFireDamage:
                    Fire = value;
                    break;
                case eRAIceDamage:
                    Ice = value;
                    break;
                case eRAThunderDamage:
                    Thunder = value;
                    break;
                default:
                    Toxic = value;
                    break;
            }
        }
    }

    public readonly DamageShares Times(float factor) => new()
    {
        Physic = Multiply(Physic, factor),
        Fire = Multiply(Fire, factor),
        Ice = Multiply(Ice, factor),
        Thunder = Multiply(Thunder, factor),
        Toxic = Multiply(Toxic, factor),
    };

    /// <summary>Returns the damage times a factor. It never turns into healing: a negative factor gives 0.</summary>
    public readonly DamageShares ScaleDamage(float factor)
    {
        var scaled = Times(factor);
        return new()
        {
            Physic = Math.Min(0, scaled.Physic),
            Fire = Math.Min(0, scaled.Fire),
            Ice = Math.Min(0, scaled.Ice),
            Thunder = Math.Min(0, scaled.Thunder),
            Toxic = Math.Min(0, scaled.Toxic),
        };
    }

    /// <summary>Returns the same mixture with another total. The physical part takes what rounding leaves.</summary>
    public readonly DamageShares WithTotal(long total)
    {
        long whole = Total;
        if (total == whole)
            return this;
        var shares = new DamageShares();
        foreach (var element in Elements)
            shares[element] = whole == 0 ? 0 : (long)((Int128)this[element] * total / whole);
        shares.Physic = Math.Min(0, total - shares.Total);
        return shares;
    }

    /// <summary>Lets the target's barriers absorb damage, first those against everything, then those against one kind. Returns the rest.</summary>
    public readonly DamageShares PassBarriers(RoleStatus barriers)
    {
        var left = Total == 0 ? this : WithTotal(barriers.OnDecHp(Total));
        return new()
        {
            Physic = barriers.OnDecHp(left.Physic, eStatusType.eStatusTypeMagicProtectedPhy),
            Fire = barriers.OnDecHp(left.Fire, eStatusType.eStatusTypeMagicProtectedFire),
            Ice = barriers.OnDecHp(left.Ice, eStatusType.eStatusTypeMagicProtectedIce),
            Thunder = barriers.OnDecHp(left.Thunder, eStatusType.eStatusTypeMagicProtectedThunder),
            Toxic = barriers.OnDecHp(left.Toxic, eStatusType.eStatusTypeMagicProtectedToxic),
        };
    }

    /// <summary>The element with more damage than the physical part and each other element; null if there is none.</summary>
    public readonly eRoleAttr? DominantElement
    {
        get
        {
            foreach (var element in Elements)
            {
                long share = this[element];
                bool most = share < Physic;
                foreach (var other in Elements)
                    most &= other == element || share < this[other];
                if (most)
                    return element;
            }
            return null;
        }
    }

    static long Multiply(long share, float factor) => Math.Max(-MaxDamage, (long)(share * factor));
}
