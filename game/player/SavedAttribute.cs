namespace Gloamhold;

/// <summary>What the save keeps of the hero: a number, a flag or a text, under the field's name or this key.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class SavedAttribute(string? key = null) : Attribute
{
    public string? Key => key;

    /// <summary>A save without it isn't whole.</summary>
    public bool Needed { get; init; }
}
