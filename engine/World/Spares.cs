using System.Buffers;

namespace Gloamhold.Engine;

/// <summary>
/// A pool of arrays that one layer leaves to the next, so that a new layer causes little garbage. An array can be longer than requested and has old content.
/// The shared pool of .NET would lose the arrays, because the threads that build a layer end long before the next one.
/// </summary>
static class Spares<T>
{
    const int MaxLength = 1 << 20;
    const int MaxPerLength = 64; // a layer's 25 chunks have two arrays of vectors each

    public static readonly ArrayPool<T> Arrays = Open();

    static ArrayPool<T> Open()
    {
        var arrays = ArrayPool<T>.Create(MaxLength, MaxPerLength);
        arrays.Return(arrays.Rent(1)); // compiles the code of both calls now, so that no frame has to wait for that later
        return arrays;
    }
}
