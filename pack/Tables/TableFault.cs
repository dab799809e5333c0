namespace Gloamhold.Pack;

/// <summary>Something in a table, a recipe or a formula makes no sense.</summary>
sealed class TableFault(string what) : Exception(what);
