namespace Gloamhold.Pack;

/// <summary>What an author said of a row: its cells by column, null where he said nothing.</summary>
sealed record TableRow(string File, int Line, string?[] Cells);
