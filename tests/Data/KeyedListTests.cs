/*
 * Looks up entries of a new list from several threads in 300 rounds, so that a race between first
 * look-ups can show.
 */
namespace Gloamhold.Tests;

public class KeyedListTests
{
    [Fact]
    public void Several_threads_can_look_up_entries_at_once()
    {
        for (int round = 0; round < 300; round++)
        {
            var list = new KeyedList<int, string>(int.Parse);
            list.AddRange(Enumerable.Range(0, 300).Select(static i => i.ToString()));
            Parallel.For(0, 8, i => Assert.Equal($"{i * 37}", list.Of(i * 37)));
        }
    }
}
