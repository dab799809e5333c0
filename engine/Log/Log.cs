using System.Diagnostics;

namespace Gloamhold.Engine;

/// <summary>What the game has to tell its developers. Any thread may write, and writing never fails.</summary>
public static class Log
{
    static readonly Lock _door = new();
    static LogFile? _file;
    [ThreadStatic] static bool _telling;

    /// <summary>Hears every line, on the thread that wrote it. Lines written by a listener reach the file only.</summary>
    public static event Action<LogLine>? Written;

    public static void Info(string message) => Write(LogLevel.Info, message, "");

    public static void Warn(string message) => Write(LogLevel.Warning, message, new StackTrace(1).ToString());

    public static void Error(string message) => Write(LogLevel.Error, message, new StackTrace(1).ToString());

    /// <summary>Notes an exception, with what was being done when it came.</summary>
    public static void Error(string doing, Exception exception) =>
        Write(LogLevel.Exception, $"{doing}: {exception.GetType().Name}: {exception.Message}", exception.StackTrace ?? "");

    /// <summary>From now on lines also go to this file, or to none. It and its ".old" keep the newest megabyte or two.</summary>
    public static void KeepIn(string? path)
    {
        lock (_door)
        {
            _file?.Dispose();
            _file = path is null ? null : new LogFile(path);
        }
    }

    /// <summary>Writes to the console, and to none from the moment it takes nothing more: it may be a file on a full disk.</summary>
    internal static void Print(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (IOException)
        {
            Console.SetError(TextWriter.Null);
        }
    }

    static void Write(LogLevel level, string message, string stack)
    {
        var line = new LogLine(DateTime.Now, level, message, stack);
        lock (_door)
            _file?.Write(line);
        if (level != LogLevel.Info)
            Print(line.ToString());
        if (!_telling)
            Tell(line);
    }

    static void Tell(LogLine line)
    {
        _telling = true;
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
            try
            {
                listener(line);
            }
            catch (Exception fault)
            {
                Error("A listener of the log failed", fault);
            }
        _telling = false;
    }
}
