namespace Gloamhold.Pack;

/// <summary>A row as its file or recipe gives it: a cell for each column of the table, null where none is given.</summary>
sealed record TableRow(Origin Origin, string?[] Cells);
