/*
 * Checks that a damaged database falls back to its backup, and to an empty one if that is damaged
 * too. Each Note opens the file, adds a number and closes it again, so the numbers returned show
 * which state was opened.
 */
namespace Gloamhold.Tests;

public sealed class DatabaseTests : IDisposable
{
    readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Damage_costs_only_what_came_since_the_file_was_last_opened()
    {
        string path = _folder.File("world.db");
        Assert.Equal([1], Note(1));
        Assert.Equal([1, 2], Note(2));
        Damage(path);
        // Opening for 2 had kept a backup that held only 1, so the 2 is lost and 3 follows 1.
        Assert.Equal([1, 3], Note(3));
        Damage(path);
        Damage(path + ".back");
        Assert.Equal([4], Note(4)); // without a backup the database begins empty
        Assert.Equal([4, 5], Note(5));

        List<int> Note(int number)
        {
            using var data = Database.OpenOrReplace(path, static data => data.Run($"CREATE TABLE IF NOT EXISTS note (number INTEGER)"));
            data.Run($"INSERT INTO note VALUES ({number})");
            return data.Rows($"SELECT number FROM note ORDER BY number", static row => row.GetInt32(0));
        }

        // Cuts the file to half its length, as a broken write might.
        static void Damage(string file)
        {
            using var half = File.OpenWrite(file);
            half.SetLength(half.Length / 2);
        }
    }
}
