namespace Gloamhold;

/// <summary>
/// What the save keeps of the hero, under the field's name or this key: a number, a flag, a text, a list or a map of numbers, a row of
/// guarded ones, an <see cref="ISavedPart{T}"/>, or an <see cref="ISavedRecord{T}"/>, alone, in a list or in a map.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class SavedAttribute(string? key = null) : Attribute
{
    public string? Key => key;

    /// <summary>A save without it isn't whole.</summary>
    public bool Needed { get; init; }
}
