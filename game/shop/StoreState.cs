namespace Gloamhold;

/// <summary>Whether he can have a product of the store, in the order in which they stand there.</summary>
public enum StoreState
{
    Here,

    /// <summary>There is more in some days.</summary>
    Later,

    /// <summary>He must have seen a layer.</summary>
    Deeper,

    /// <summary>There was one for him, and he has it.</summary>
    Had,
}
