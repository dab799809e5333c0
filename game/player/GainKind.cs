namespace Gloamhold;

/// <summary>Why the hero gets something. It decides what limits hold, and among which of his life's sums it counts.</summary>
public enum GainKind
{
    /// <summary>Found or earned: what the mines store stops at their limit.</summary>
    Ordinary,

    /// <summary>Promised: it may pass the limit.</summary>
    Promised,

    /// <summary>Paid for, or thanks for that.</summary>
    Bought,
}
