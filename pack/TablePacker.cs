using System.Globalization;
using System.Text;

namespace Gloamhold.Pack;

/// <summary>
/// Checks the shape of assets/tables/*.csv and packs them. The first row heads the columns. A column that holds numbers holds one in every row,
/// unless its head ends in "?". No cell is quoted, so none holds a comma.
/// </summary>
sealed class TablePacker : IPacker
{
    public void Pack(Packing packing)
    {
        foreach (string file in packing.Files("tables", "*.csv"))
        {
            string[] lines = File.ReadAllLines(file);
            string[][] rows = [.. lines.Select(line => line.Split(','))];
            for (int i = 1; i < rows.Length; i++)
                if (rows[i].Length != rows[0].Length)
                    packing.Fault(file, i + 1, $"has {rows[i].Length} cells where the head has {rows[0].Length}");
            for (int column = 0; column < rows.FirstOrDefault([]).Length; column++)
                CheckColumn(packing, file, rows, column);
            packing.Add("tables/" + Path.GetFileName(file), Encoding.UTF8.GetBytes(string.Join("\r\n", lines)));
        }
    }

    static void CheckColumn(Packing packing, string file, string[][] rows, int column)
    {
        string head = rows[0][column];
        var cells = rows.Index().Skip(1).Where(row => column < row.Item.Length).Select(row => (Line: row.Index + 1, Text: row.Item[column])).ToList();
        if (head.EndsWith('?') || !cells.Any(cell => cell.Text.Length > 0) || !cells.All(cell => cell.Text.Length == 0 || IsNumber(cell.Text)))
            return;
        foreach (var (line, _) in cells.Where(cell => cell.Text.Length == 0))
            packing.Fault(file, line, $"the number \"{head}\" is empty");
    }

    static bool IsNumber(string text) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out _);
}
