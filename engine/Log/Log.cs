using System.Diagnostics;

namespace Gloamhold.Engine;

/// <summary>The game's log, for its developers. Any thread may write, and writing never throws.</summary>
public static class Log
{
    static readonly Lock _fileLock = new();
    static LogFile? _file;
    [ThreadStatic] static bool _isNotifying;

    /// <summary>Raised for each line, on the thread that wrote it. Lines that a listener writes don't raise it again.</summary>
    public static event Action<LogLine>? Written;

    public static void Info(string message) => Write(LogLevel.Info, message, "");

    public static void Warn(string message) => Write(LogLevel.Warning, message, new StackTrace(1).ToString());

    public static void Error(string message) => Write(LogLevel.Error, message, new StackTrace(1).ToString());

    /// <summary>Logs an exception with its causes, and what the game was doing at the time.</summary>
    public static void Error(string doing, Exception exception)
    {
        string message = $"{doing}: {exception.GetType().Name}: {exception.Message}", stack = exception.StackTrace ?? "";
        for (var cause = exception.InnerException; cause is not null; cause = cause.InnerException)
            (message, stack) = ($"{message} Caused by {cause.GetType().Name}: {cause.Message}", $"{cause.StackTrace}{Environment.NewLine}{stack}");
        Write(LogLevel.Exception, message, stack);
    }

    /// <summary>Sets the file that gets all further lines; null for none. With the older file, ".old", it holds the last one to two megabytes.</summary>
    public static void SetFile(string? path)
    {
        lock (_fileLock)
        {
            _file?.Dispose();
            _file = path is null ? null : new LogFile(path);
        }
    }

    /// <summary>Writes a line to the console. If that fails, for example because the output goes to a file on a full disk, the console gets no more lines.</summary>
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
        lock (_fileLock)
            _file?.Write(line);
        if (level != LogLevel.Info)
            Print(line.ToString());
        if (!_isNotifying)
            NotifyListeners(line);
    }

    static void NotifyListeners(LogLine line)
    {
        _isNotifying = true;
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
            try
            {
                listener(line);
            }
            catch (Exception fault)
            {
                Error("A listener of the log failed", fault);
            }
        _isNotifying = false;
    }
}
