namespace Gloamhold.Engine;

/// <summary>A line of the log. Warnings and errors have a stack trace, others an empty one.</summary>
public readonly record struct LogLine(DateTime Time, LogLevel Level, string Message, string Stack)
{
    public override string ToString() => $"{Time:yyyy-MM-dd HH:mm:ss.fff} {Level,-9} {Message}";
}
