namespace Gloamhold;

/// <summary>Records in the order of their table, found by a key at once. Of several with the same key it is the first one. It is always filled as a whole.</summary>
public sealed class KeyedList<TKey, T>(Func<T, TKey> key) : List<T> where TKey : notnull where T : class
{
    readonly Dictionary<TKey, T> _byKey = [];
    int _known;
    T? _first; // a table that is read again makes new records, even if there are as many as before

    /// <summary>The record of a key, or null.</summary>
    public T? Of(TKey wanted)
    {
        if (_known != Count || Count > 0 && this[0] != _first)
        {
            _byKey.Clear();
            foreach (var record in this)
                _byKey.TryAdd(key(record), record);
            (_known, _first) = (Count, this.FirstOrDefault());
        }
        return _byKey.GetValueOrDefault(wanted);
    }
}
