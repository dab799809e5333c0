namespace Gloamhold;

/// <summary>A table with an index for fast lookups.</summary>
interface IIndexed
{
    /// <summary>Builds the index now, so that the first lookup doesn't have to wait.</summary>
    void Prepare();
}
