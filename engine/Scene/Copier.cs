/*
 * Copies a tree in two passes: bare copies of its parts are registered through Add, then the
 * references they hold are renewed. Renew decides whether a value stays, is dropped or is
 * replaced, and leaves unregistered values to CopyPlan, which calls back here for collections and
 * nested values. The table of copies links these steps.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>Makes one copy of a tree and remembers what became of each part of the original.</summary>
sealed class Copier
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    readonly List<Living> _living = [];

    public Node Copy(Node original, Node parent, string name)
    {
        var copy = original.Bare(parent.Scene, this);
        // Begins only once the table is filled; a field pointing at a part registered later would
        // otherwise keep pointing at the original.
        foreach (var one in _living)
            CopyPlan.Of(one.GetType()).Renew(one, this);
        // From the leaves up: whoever puts himself in order can rely on what is below him.
        for (int i = _living.Count - 1; i >= 0; i--)
            _living[i].Copied();
        copy.Name = name;
        // Attaching can show the tree and so run Create and Refresh on its components, which need
        // their fields renewed by then.
        copy.Attach(parent);
        return copy;
    }

    public void Add(Living original, Living copy)
    {
        _copies.Add(original, copy);
        _living.Add(copy);
    }

    /// <summary>What the copy has in place of a value of the original.</summary>
    public object? Renew(object? value)
    {
        if (value is null or string)
            return value;
        if (value is Delegate)
            return null;
        if (_copies.TryGetValue(value, out var copy))
            return copy;
        return value is Living ? value : CopyPlan.Of(value.GetType()).Copy(value, this);
    }

    /// <summary>An array of any rank.</summary>
    public Array Array<T>(Array original)
    {
        var copy = (Array)original.Clone();
        // Registered before its elements are renewed, so an array that contains itself ends the
        // recursion, and two fields sharing it share the copy too.
        _copies[original] = copy;
        // A Node[2,3] is seen here as one span of 6 elements.
        Renew(MemoryMarshal.CreateSpan(ref Unsafe.As<byte, T>(ref MemoryMarshal.GetArrayDataReference(copy)), copy.Length));
        return copy;
    }

    public List<T> List<T>(List<T> original)
    {
        var copy = new List<T>(original);
        _copies[original] = copy;
        Renew(CollectionsMarshal.AsSpan(copy));
        return copy;
    }

    public Dictionary<TKey, T> Dictionary<TKey, T>(Dictionary<TKey, T> original) where TKey : notnull
    {
        var copy = new Dictionary<TKey, T>(original.Count, original.Comparer);
        _copies[original] = copy;
        // Entries are added anew, not overwritten, since a renewed key can hash differently.
        foreach (var (key, value) in original)
            copy.Add((TKey)Renew(key)!, (T)Renew(value)!);
        return copy;
    }

    public HashSet<T> Set<T>(HashSet<T> original)
    {
        var copy = new HashSet<T>(original.Count, original.Comparer);
        _copies[original] = copy;
        foreach (var value in original)
            copy.Add((T)Renew(value)!);
        return copy;
    }

    void Renew<T>(Span<T> values)
    {
        if (!RuntimeHelpers.IsReferenceOrContainsReferences<T>() || typeof(T) == typeof(string))
            return;
        foreach (ref var value in values)
            value = (T)Renew((object?)value)!;
    }
}
