namespace Gloamhold.Pack;

/// <summary>Thrown when a table, a recipe or a formula is wrong.</summary>
sealed class TableFault(string what) : Exception(what);
