/*
 * Keeps numbers in guarded structs and hands them out as plain ones through indexers. All indexed
 * access goes through CheckIndex, so a bad index ends in an exception that carries the array's
 * name. The two-dimensional form lays its rows one after another in the same flat array.
 */
using System.Collections;

namespace Gloamhold;

/// <summary>An array of guarded numbers, all 0 at first. See <see cref="RandomData"/>.</summary>
public abstract class ArrayTemplate<TGuard, T>(int count, string name) : IEnumerable<T> where TGuard : struct, IGuarded<T>
{
    /// <summary>
    /// No constructor runs for the elements, so the array starts at 0 only as long as a default
    /// TGuard reads as 0.
    /// </summary>
    readonly TGuard[] _items = new TGuard[count];

    public int Length => _items.Length;

    /// <exception cref="IndexOutOfRangeException">There is no such element.</exception>
    public T this[int index]
    {
        // The cast turns a negative index into a huge one (-1 becomes 4294967295), so a single
        // comparison rejects both ends.
        get => _items[CheckIndex((uint)index)].data;
        set => _items[CheckIndex((uint)index)].data = value;
    }

    /// <inheritdoc cref="this[int]"/>
    public T this[uint index]
    {
        get => _items[CheckIndex(index)].data;
        set => _items[CheckIndex(index)].data = value;
    }

    public IEnumerator<T> GetEnumerator() => _items.Select(static item => item.data).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private protected uint CheckIndex(uint index) =>
        index < (uint)_items.Length ? index : throw new IndexOutOfRangeException($"{name} out of index");
}

public sealed class ArrayTemplate_INT(int count) : ArrayTemplate<RandomData._INT, int>(count, nameof(ArrayTemplate_INT))
{
    /// <summary>Returns an array that contains the same number several times.</summary>
    public static ArrayTemplate_INT Of(int count, int number)
    {
        var all = new ArrayTemplate_INT(count);
        for (int i = 0; i < count; i++)
            all[i] = number;
        return all;
    }
}

public sealed class ArrayTemplate_UINT(int count) : ArrayTemplate<RandomData._UINT, uint>(count, nameof(ArrayTemplate_UINT));

public sealed class ArrayTemplate_FLOAT(int count) : ArrayTemplate<RandomData._FLOAT, float>(count, nameof(ArrayTemplate_FLOAT));

/// <summary>Rows and columns of guarded numbers.</summary>
public sealed class ArrayTemplate_DUINT(int rows, int columns) : ArrayTemplate<RandomData._UINT, uint>(rows * columns, nameof(ArrayTemplate_UINT))
{
    /// <inheritdoc cref="ArrayTemplate{TGuard, T}.this[int]"/>
    public uint this[int row, int column]
    {
        get => this[IndexOf(row, column)];
        set => this[IndexOf(row, column)] = value;
    }

    /// <summary>
    /// The column needs its own check: with 4 columns, [0, 5] would otherwise reach element 5,
    /// which is [1, 1]. A bad column asks for uint.MaxValue, which CheckIndex rejects; a bad row
    /// falls outside the array and fails in the indexer.
    /// </summary>
    uint IndexOf(int row, int column) => (uint)column < (uint)columns ? (uint)(row * columns + column) : CheckIndex(uint.MaxValue);
}
