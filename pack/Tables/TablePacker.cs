/*
 * Runs the steps in an order that each next one depends on: schema, balance, rows from recipes and
 * CSV files, tables, references, and last the packed output and texts. Faults are mostly reported
 * to Packing instead of ending the run, so one run can show many of them. ReadSchema and
 * ReadBalance can also be called on their own, but the balance needs a schema that has been read.
 */
using System.Text;

namespace Gloamhold.Pack;

/// <summary>Makes the game's tables from assets/tables, and checks every cell. See docs/tables.md.</summary>
/// <param name="texts">Packs all texts, including those that recipes make.</param>
sealed class TablePacker(TextPacker texts) : IPacker
{
    public void Pack(Packing packing)
    {
        var schema = ReadSchema(packing);
        var book = new TableBook(schema, ReadBalance(packing, schema), packing);
        // Recipes run before the CSV files, so their rows come first in tables that keep the
        // written order.
        foreach (string file in packing.Files("tables", "*.rows"))
            RowRecipe.Run(file, File.ReadAllLines(file), book);
        // Files in a folder named lists are no tables; ReadBalance reads them as lists for
        // formulas.
        foreach (string file in packing.Files("tables", "*.csv").Where(static file => Path.GetFileName(Path.GetDirectoryName(file)) != "lists"))
            try
            {
                // The name up to the first dot picks the table, so items.csv and items.swords.csv
                // both fill items.
                book.ReadRows(book.FindShape(Path.GetFileName(file).Split('.')[0]), file, File.ReadAllLines(file));
            }
            catch (TableFault fault)
            {
                packing.ReportFault(file, 0, fault.Message);
            }

        var check = new TableCheck(schema, packing);
        // ToList builds all tables now. Left lazy, they would not all have stored their references
        // when the next line needs them. A single record without rows is left out, while any other
        // table is packed even if it has only a head.
        var tables = schema.Tables.Values.Where(shape => !shape.IsSingleRecord || book.Rows(shape).Count > 0).Select(shape => new Table(shape, book.Rows(shape), check, packing)).ToList();
        check.CheckReferences(tables.ToDictionary(table => table.Shape.Name, table => table.Ids));
        foreach (var table in tables)
        {
            if (table.Shape.NeedsReferences)
                table.ReportUnusedRows(check);
            packing.Add($"tables/@{table.Shape.Name}", TableScrambler.Encode(Encoding.UTF8.GetBytes(table.Text)));
        }
        texts.Pack(packing, book.Texts);
    }

    public static Schema ReadSchema(Packing packing)
    {
        var schema = new Schema();
        schema.Read([.. packing.Files("tables/schema", "*.txt").Select(static file => (file, File.ReadAllLines(file)))], packing.ReportFault);
        return schema;
    }

    public static Balance ReadBalance(Packing packing, Schema schema)
    {
        var balance = new Balance(schema.Names);
        foreach (string file in packing.Files("tables/lists", "*.csv"))
            balance.Add(Path.GetFileNameWithoutExtension(file), ListRow.Read(Path.GetFileName(file), File.ReadAllLines(file), (line, what) => packing.ReportFault(file, line, what)));
        foreach (string file in packing.Files("tables", "balance.txt"))
            foreach (var (i, line) in File.ReadLines(file).Index())
                if (line.Length > 0 && line[0] != '#')
                    try
                    {
                        // A remark after " # " is cut off before the line is read.
                        balance.ReadLine(line.Split(" # ")[0]);
                    }
                    catch (TableFault fault)
                    {
                        packing.ReportFault(file, i + 1, fault.Message);
                    }
        return balance;
    }
}
