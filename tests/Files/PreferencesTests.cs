/*
 * Checks that preferences survive a save and a reload, and what happens when their file is locked
 * or damaged. Each test has a path in its own temporary folder. It opens a second Preferences on
 * that path, so that the values come from the disk and not from memory.
 */
namespace Gloamhold.Tests;

public sealed class PreferencesTests : IDisposable
{
    readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Values_come_back_as_they_were_saved()
    {
        string path = _folder.File("preferences.json");
        var preferences = new Preferences(path);
        preferences.Set("graphic", 2);
        preferences.Set("time", long.MaxValue);
        preferences.Set("scale", .7f);
        preferences.Set("music", true);
        preferences.Set("account", "гость \"1\"");
        preferences.Set("gone", 1);
        preferences.Delete("gone");
        Assert.True(preferences.Save());

        preferences = new Preferences(path);
        Assert.Equal(
            (2, long.MaxValue, .7f, true, "гость \"1\"", -1),
            (preferences.Get("graphic", 0), preferences.Get("time", 0L), preferences.Get("scale", 0f), preferences.Get("music", false), preferences.Get("account", ""), preferences.Get("gone", -1)));
        Assert.False(preferences.Has("gone"));
    }

    [Fact]
    public void A_file_that_was_locked_at_the_start_is_read_before_the_next_save()
    {
        string path = _folder.File("preferences.json");
        File.WriteAllText(path, "{\"language\":2,\"music\":0,\"gone\":1}");
        Preferences preferences;
        // The exclusive handle makes the read in the constructor fail. Changes made meanwhile stay
        // in memory, and Save returns false rather than replace a file that it hasn't read.
        using (File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            preferences = new(path);
            preferences.Set("music", 1);
            preferences.Delete("gone");
            Assert.False(preferences.Save());
        }
        Assert.True(preferences.Save());
        preferences = new(path);
        // language comes from the file, while music is 1 instead of 0 and gone stays deleted: the
        // earlier changes win over the late read.
        Assert.Equal((2, 1, false), (preferences.Get("language", 0), preferences.Get("music", 0), preferences.Has("gone")));
    }

    /// <summary>
    /// Valid JSON that is no object, such as [2] or null, counts as damaged just like empty or cut
    /// text.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"graphic\":2")]
    [InlineData("[2]")]
    [InlineData("null")]
    public void A_damaged_file_is_kept_aside_and_defaults_hold(string damaged)
    {
        string path = _folder.File("preferences.json");
        File.WriteAllText(path, damaged);

        var preferences = new Preferences(path);
        Assert.Equal(1, preferences.Get("graphic", 1));
        // 0 differs from the default 1, so the last read proves that it was saved.
        preferences.Set("graphic", 0);
        Assert.True(preferences.Save());

        Assert.Equal(0, new Preferences(path).Get("graphic", 1));
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(_folder.Path, "*.damaged-*"))));
    }
}
