namespace Gloamhold.Engine;

/// <summary>One line of the log; warnings and graver ones know the calls that led to them.</summary>
public readonly record struct LogLine(DateTime Time, LogLevel Level, string Message, string Stack)
{
    public override string ToString() => $"{Time:yyyy-MM-dd HH:mm:ss.fff} {Level,-9} {Message}";
}
