namespace Gloamhold;

/// <summary>
/// Marks a field of the hero that is saved, under its own name or the given key. It can hold a number, bool or text, a list or map of numbers,
/// a guarded array, an <see cref="ISavedPart{T}"/>, or an <see cref="ISavedRecord{T}"/>, alone, in a list or in a map.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class SavedAttribute(string? key = null) : Attribute
{
    public string? Key => key;

    /// <summary>True if a save without this value is damaged.</summary>
    public bool Needed { get; init; }
}
