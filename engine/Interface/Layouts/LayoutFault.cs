namespace Gloamhold.Engine;

/// <summary>Thrown when a layout can't be read or does not fit the class behind it. The message names file, line and fault.</summary>
public sealed class LayoutFault(string file, int line, string what) : Exception($"{file}:{line}: {what}");
