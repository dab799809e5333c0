namespace Gloamhold;

/// <summary>Why the hero gets something. It decides whether store limits apply, and whether the gain counts as bought.</summary>
public enum GainKind
{
    /// <summary>Found or earned. A mine's store takes no more than its limit.</summary>
    Ordinary,

    /// <summary>Announced before, such as a gift. It may exceed the limit of a store.</summary>
    Promised,

    /// <summary>Bought, or given for a purchase. It may exceed the limit of a store.</summary>
    Bought,
}
