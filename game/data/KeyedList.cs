namespace Gloamhold;

/// <summary>Records in the order of their table, found by a key at once. Of several with the same key it is the first one. It is always filled as a whole; then any thread may read it.</summary>
public sealed class KeyedList<TKey, T>(Func<T, TKey> key) : List<T>, IIndexed where TKey : notnull where T : class
{
    volatile Index? _index; // made anew, never changed: the world's answers look things up while the game does

    /// <summary>The record of a key, or null.</summary>
    public T? Of(TKey wanted) => FreshIndex().Records.GetValueOrDefault(wanted);

    public void Prepare() => FreshIndex();

    Index FreshIndex()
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

    /// <param name="First">A table that is read again makes new records, even if there are as many as before.</param>
    sealed record Index(int Count, T? First, Dictionary<TKey, T> Records);
}
