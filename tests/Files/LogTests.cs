/*
 * Tests the static Log through its two outlets, the Written event and the file named by SetFile.
 * Both belong to the whole process, so each test takes back what it attached. Other tests may log
 * meanwhile, so the checks pick out their own lines.
 */
namespace Gloamhold.Tests;

public sealed class LogTests : IDisposable
{
    readonly TempFolder _folder = new();

    public void Dispose()
    {
        // The log has to let go of its file before the folder is deleted.
        Log.SetFile(null);
        _folder.Dispose();
    }

    [Fact]
    public void Listeners_hear_what_any_thread_writes_and_can_not_harm_it()
    {
        var heard = new System.Collections.Concurrent.ConcurrentQueue<LogLine>();
        // The broken listener is attached first and throws for "fault 0" only; if that ended the
        // calls, the good one would hear 7 faults, not 8.
        Action<LogLine> good = heard.Enqueue, broken = line => _ = line.Message == "fault 0" ? throw new InvalidOperationException("a broken listener") : 0;
        Log.Written += broken;
        Log.Written += good;
        Parallel.For(0, 8, i => Log.Error($"fault {i}"));
        try
        {
            throw new TypeInitializationException("Table", new FormatException("no number"));
        }
        catch (TypeInitializationException fault)
        {
            Log.Error("Reading a table", fault);
        }
        Log.Written -= broken;
        Log.Written -= good;

        Assert.Equal(8, heard.Count(line => line.Message.StartsWith("fault ") && line.Level == LogLevel.Error && line.Stack.Contains(nameof(LogTests))));
        var last = Assert.Single(heard, line => line.Level == LogLevel.Exception && line.Message.StartsWith("Reading a table: TypeInitializationException: ") && line.Message.EndsWith(" Caused by FormatException: no number"));
        Assert.Contains(nameof(LogTests), last.Stack);
    }

    [Fact]
    public void The_file_keeps_the_newest_lines_and_stays_small()
    {
        string path = _folder.File("logs/game.log"), line = new('x', 1000);
        Log.SetFile(path);
        // About 5 MB go in, but only 1 to 3 MiB may remain, so old lines have to be dropped while
        // the last one survives.
        Parallel.For(0, 5000, _ => Log.Info(line));
        Log.Info("the last line");
        Log.SetFile(null); // or other tests that log could replace the files while they are read

        string[] files = Directory.GetFiles(_folder.File("logs"));
        Assert.Contains(files.SelectMany(File.ReadLines), found => found.EndsWith("the last line"));
        Assert.InRange(files.Sum(file => new FileInfo(file).Length), 1 << 20, 3 << 20);
    }
}
