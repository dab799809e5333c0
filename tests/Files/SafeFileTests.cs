/*
 * Tests that SafeFile keeps whole content when a write is broken off, a file is damaged or another
 * program holds it. WriteHook breaks off a write at a chosen step, and the Read helper decides
 * which texts count as a valid save. Beside the main file there can be one ending in .back, which
 * is read when the main one makes no sense.
 */
using System.Text;

namespace Gloamhold.Tests;

public sealed class SafeFileTests : IDisposable
{
    readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Theory]
    [InlineData(null)]
    [InlineData("the old one")]
    public void A_kill_at_any_step_leaves_the_old_or_the_new_content_whole(string? old)
    {
        int kills = 0;
        // Round n lets n steps pass and breaks off at the next, until a round runs to its end.
        // Each round has its own file, so nothing is left over from the last.
        for (bool killed = true; killed; kills++)
        {
            string path = _folder.File($"hero-{kills}.save");
            if (old is not null)
                Write(new SafeFile(path), old);

            int stepsLeft = kills;
            killed = false;
            using (new WriteHook(_folder, Step))
                try
                {
                    new SafeFile(path).Write(file =>
                    {
                        file.Write("the n"u8);
                        file.Flush();
                        // One more step while only half of the text is written.
                        Step(path);
                        file.Write("ew one"u8);
                    });
                }
                catch (Killed)
                {
                    killed = true;
                }

            string? found = Read(new SafeFile(path));
            // The new text may be found even after a kill, if it was already in place; the old
            // one, or null if there was none, only after a kill.
            Assert.True(found == "the new one" || killed && found == old, $"step {kills}: {found}");
            Write(new SafeFile(path), "the next one");
            Assert.Equal("the next one", Read(new SafeFile(path)));

            void Step(string _)
            {
                // With kills at 2, two steps pass and the third throws. The counter is negative
                // from then on, so later steps pass.
                if (stepsLeft-- == 0)
                    throw new Killed();
            }
        }
        // The round without a kill is counted too, so this means at least five steps. If SafeFile
        // never called the hook, the step in the handler alone would give 2.
        Assert.True(kills > 5);
    }

    [Fact]
    public void A_file_that_makes_no_sense_keeps_its_place_until_another_is_written()
    {
        string path = _folder.File("hero.save");
        File.WriteAllText(path, "rubbish");
        File.WriteAllText(path + ".back", "the old one");
        var file = new SafeFile(path);
        Assert.Equal("the old one", Read(file));
        Assert.Equal(path, file.DamagedPath);

        File.WriteAllText(path + ".back", "more rubbish");
        Assert.Null(Read(file));
        Assert.Null(Read(file)); // the next start finds both files again
        Write(file, "the new one");
        Assert.Equal("the new one", Read(file));
        Assert.Equal(["more rubbish", "rubbish"], Directory.GetFiles(_folder.Path, "*.damaged-*").Select(File.ReadAllText).Order());
    }

    /// <summary>One of two damaged files may be gone before the game writes: the player has removed it, or only one could be set aside at first.</summary>
    [Fact]
    public void A_damaged_file_that_somebody_has_taken_away_keeps_nothing_from_being_written()
    {
        string path = _folder.File("hero.save");
        File.WriteAllText(path, "rubbish");
        File.WriteAllText(path + ".back", "more rubbish");
        var file = new SafeFile(path);
        Assert.Null(Read(file));
        File.Delete(path);
        Write(file, "the new one");
        Assert.Equal("the new one", Read(file));
        Assert.Equal("more rubbish", File.ReadAllText(Directory.GetFiles(_folder.Path, "*.damaged-*").Single()));
    }

    [Fact]
    public void A_file_that_another_program_holds_is_neither_damaged_nor_written_over()
    {
        string path = _folder.File("hero.save");
        File.WriteAllText(path, "the old one");
        var file = new SafeFile(path);
        using (File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.Null(Read(file));
            // A file that can't be opened tells nothing about its content, so it is locked but not
            // damaged.
            Assert.Equal((true, null), (file.IsLocked, file.DamagedPath));
            Assert.Throws<IOException>(() => Write(file, "the new one"));
        }
        Assert.Equal("the old one", Read(file));
        Write(file, "the new one");
        Assert.Equal("the new one", Read(file));
    }

    static void Write(SafeFile file, string text) => file.Write(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// The FormatException marks content as damaged. Half a write, "the n", lacks the ending and is
    /// refused.
    /// </summary>
    static string? Read(SafeFile file) => file.Read(data =>
        Encoding.UTF8.GetString(data) is var text && text.StartsWith("the ") && text.EndsWith(" one") ? text : throw new FormatException("no save"));

    /// <summary>
    /// A type of its own, so that the catch above hides no other failure.
    /// </summary>
    sealed class Killed : Exception;
}
