using System.Buffers;

namespace Gloamhold.Engine;

/// <summary>
/// Arrays that a layer leaves to the next one, so that going down leaves little to collect. They may be longer than asked for, and still hold what was in them.
/// The runtime's own pool would lose them: the threads that build layers end while the hero walks about.
/// </summary>
static class Spares<T>
{
    const int Longest = 1 << 20;
    const int MostOfALength = 64; // a layer's 25 squares have two arrays of vectors each

    public static readonly ArrayPool<T> Arrays = Open();

    static ArrayPool<T> Open()
    {
        var arrays = ArrayPool<T>.Create(Longest, MostOfALength);
        arrays.Return(arrays.Rent(1)); // the code for it is made here, beside the game, and not where the first is given back
        return arrays;
    }
}
