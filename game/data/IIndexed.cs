namespace Gloamhold;

/// <summary>A table in which things are looked up.</summary>
interface IIndexed
{
    /// <summary>Gets ready for the first lookup, which would wait for it.</summary>
    void Prepare();
}
