namespace Gloamhold.Engine;

/// <summary>The severity of a log line. The last level is for exceptions that were caught.</summary>
public enum LogLevel { Info, Warning, Error, Exception }
