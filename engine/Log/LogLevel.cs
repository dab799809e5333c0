namespace Gloamhold.Engine;

/// <summary>How grave a log line is. An exception is an error that carries where it came from.</summary>
public enum LogLevel { Info, Warning, Error, Exception }
