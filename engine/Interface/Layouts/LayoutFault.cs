namespace Gloamhold.Engine;

/// <summary>A layout does not fit the code that opens it, or can't be read. The message names file, line and what is wrong.</summary>
public sealed class LayoutFault(string file, int line, string what) : Exception($"{file}:{line}: {what}");
