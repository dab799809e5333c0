namespace Gloamhold;

/// <summary>The records of a table in their order, with a fast lookup by key. If several have the same key, the first one counts. Once the list is filled, any thread may read it.</summary>
public sealed class KeyedList<TKey, T>(Func<T, TKey> key) : List<T>, IIndexed where TKey : notnull where T : class
{
    volatile Index? _index; // replaced, but never changed, because the server's thread reads it while the game does

    /// <summary>Returns the record of a key; null if there is none.</summary>
    public T? Of(TKey wanted) => GetIndex().Records.GetValueOrDefault(wanted);

    public void Prepare() => GetIndex();

    Index GetIndex()
    {
        var index = _index;
        if (index is null || index.Count != Count || Count > 0 && this[0] != index.First)
            _index = index = MakeIndex();
        return index;
    }

    Index MakeIndex()
    {
        var records = new Dictionary<TKey, T>(Count);
        foreach (var record in this)
            records.TryAdd(key(record), record);
        return new(Count, this.FirstOrDefault(), records);
    }

    /// <param name="First">The first record. A different one means that the table was read again.</param>
    sealed record Index(int Count, T? First, Dictionary<TKey, T> Records);
}
