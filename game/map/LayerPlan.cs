namespace Gloamhold;

/// <summary>The floor plan of a layer, turned as its page says. See docs/layers.md.</summary>
public sealed class LayerPlan
{
    const int Size = CommonDefine._mapMaxBlockRow, PlansPerBook = 100;

    readonly PlanCell[] _cells = new PlanCell[Size * Size];

    /// <param name="table">The drawn plan, with a cell for each block.</param>
    /// <param name="turn">0 as drawn, 1 to 3 turned by quarters, 4 to 7 the same mirrored.</param>
    public LayerPlan(CsvReader table, int turn)
    {
        for (int row = 0; row < Math.Min(Size, table.getRowCount()); row++)
            for (int column = 0; column < Math.Min(Size, table.getColCount(row)); column++)
                if (table.Cell(row, column) is { IsEmpty: false } text)
                    _cells[GetCellIndex(row, column, turn)] = PlanCell.Read(text);
    }

    public PlanCell this[int row, int column] => (uint)row < Size && (uint)column < Size ? _cells[row * Size + column] : default;

    /// <summary>Loads the floor plan on a page of a book; null if there is none.</summary>
    /// <param name="book">0 for the first ten layers, 1 to 10 for the regions, 11 to 13 for the layers between them.</param>
    /// <param name="scene">The page, from 1 on. 0 or less is the number of a plan itself, as on layers 1 to 3.</param>
    public static LayerPlan? Load(int book, int scene)
    {
        int plan = scene, turn = 0;
        if (scene > 0)
        {
            var pages = GameApplication.Instance.LoadCsv("@scenepages");
            int count = pages.getColCount(book) - 1; // the first cell names the book
            string page = count > 0 ? pages.getData(book, (scene - 1) % count + 1) : ""; // such as "6g": plan 6, and g for the turn
            if (page.Length < 2 || !int.TryParse(page.AsSpan(0, page.Length - 1), out plan))
                return null;
            plan += book * PlansPerBook;
            turn = page[^1] - 'a';
        }
        return Read($"@scene ({plan})", turn);
    }

    /// <summary>A plan by its number: 3 is drawn for layer 3 (its table is "scene (-3)"), and 703 is the third of the seventh region. Null if there is none.</summary>
    public static LayerPlan? OfNumber(int number) => Read($"@scene ({number switch { 1 => 0, 2 or 3 => -number, _ => number }})", turn: 0);

    /// <summary>The plan of a race, or null if there is none.</summary>
    public static LayerPlan? OfRace(int race) => Read($"@special_scene ({race})", turn: 0);

    static LayerPlan? Read(string table, int turn) => GameApplication.Instance.LoadCsv(table) is var plan && plan.isValid() ? new(plan, turn) : null;

    static int GetCellIndex(int row, int column, int turn)
    {
        for (int quarter = 0; quarter < turn % 4; quarter++)
            (row, column) = (column, Size - 1 - row);
        return row * Size + (turn < 4 ? column : Size - 1 - column);
    }
}
