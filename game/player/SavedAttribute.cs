namespace Gloamhold;

/// <summary>
/// Marks a field of the hero that is saved, under its own name or the given key. It can hold a number, bool or text, an <see cref="ISavedRecord{T}"/>,
/// a list of uint or of records, a map from uint to uint, BigInteger or records, a guarded array, or an <see cref="ISavedPart{T}"/>.
/// Any other type ends the game at its start. A new hero's list or map must be empty, not null.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class SavedAttribute(string? key = null) : Attribute
{
    public string? Key => key;

    /// <summary>True if a save without this value is damaged.</summary>
    public bool Needed { get; init; }
}
