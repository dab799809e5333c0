/*
 * Checks how single rows of the data tables become records, and what is reported when a cell
 * doesn't fit. Most tests hand rows to BareGame.Read together with a record's own Load method and
 * then look at the surviving records and at Faults. A bad row is left out and logged with its
 * table, row and column, while the rows around it still load.
 */
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class RecordTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Faults in cells begin with the table's name, so the @ separates them from other messages.
    /// The query runs again at each use and sees the errors logged so far.
    /// </summary>
    IEnumerable<string> Faults => _game.Errors.Where(error => error.StartsWith('@'));

    [Fact]
    public void Commas_and_line_ends_alone_cut_a_table()
    {
        // Quotes protect nothing here: the comma inside them starts a new cell. The lone \n stays
        // in its cell, since \r\n is what ends a row. Cells outside the table read as empty.
        var table = new CsvReader("table", [.. "id,what\r\n7,\"a,\nb\"\r\n"u8], decode: false);
        Assert.Equal([2, 3, 1, 0, 0], ((int[])[0, 1, 2, 3, -1]).Select(table.getColCount)); // the last line break begins an empty row
        Assert.Equal(["7", "\"a", "\nb\"", "", ""], new[] { (1, 0), (1, 1), (1, 2), (1, 3), (2, 0) }.Select(place => table.getData(place.Item1, place.Item2)));
        Assert.Equal((true, 1, false, 0), (new CsvReader("empty", []).isValid(), new CsvReader("empty", []).getRowCount(), new CsvReader("missing", null).isValid(), new CsvReader("missing", null).getRowCount()));
    }

    [Fact]
    public void A_bad_cell_costs_its_row_alone_and_is_named()
    {
        // The rows with id 0 or an empty id are passed over without a fault, although their next
        // cell is x. Four rows are reported: a missing cell, a negative number, an empty cell and
        // a word as id.
        var suits = _game.Read<SuitData>(SuitData.Load, "@suit", "1,2,3,4", "2,8,5", "2,8,5,-6", "2,,5,6", "two,8,5,6", "0,x", ",x", "9,2,3,4");
        Assert.Equal([1u, 9u], suits.Select(suit => suit._id));
        Assert.Equal(["@suit, row 2, column 3", "@suit, row 3, column 3", "@suit, row 4, column 1", "@suit, row 5, column 0"],
            Faults.Select(error => error.Split(" (")[0]));
    }

    [Fact]
    public void Lists_and_pairs_in_a_cell_are_checked_too()
    {
        Assert.Equal([1u], _game.Read<CVipLevelData>(CVipLevelData.Load, "@viplevel",
            "1,10,1_100;201034_2,5;6,1",
            "2,20,,,", // no reward
            "3,30,1_100;5,,", // a reward without a count
            "1,40,1_100,,").Keys); // the level is there twice
        Assert.Equal([7u], _game.Read<DemonData>(DemonData.Load, "@demon",
            "7,1,0,0,0,0,201_5,9,2_50,50;30;20",
            "8,1,0,0,0,0,201_5,9,2_50,50;30", // a chance is missing
            "9,1,0,0,0,0,201,9,2_50,50;30;20").Select(demon => demon._idGroup)); // a price without a count
        // The last semicolon in the first row and the missing number after 1001 are both allowed.
        Assert.Equal([1u], _game.Read<SkillData>(SkillData.Load, "@skill",
            Row("skill", ("id", "1"), ("selfstatus", "1001;1002_3;")),
            Row("skill", ("id", "2"), ("selfstatus", "1001;1001"))).Select(skill => skill._id)); // a status twice
        // Errors add up over the three reads: 3 + 2 + 1.
        Assert.Equal(6, Faults.Count());
    }

    [Fact]
    public void Items_stand_in_the_order_of_their_ids_and_know_what_their_cells_say()
    {
        var items = _game.Read<ItemData>(ItemData.Load, "@item",
            Row("item", ("id", "20"), ("stack", "1")),
            Row("item", ("id", "10"), ("grade", "12_3"), ("exchange", "201035_2"), ("effect", "1_2;3"), ("gain.min%", "5")),
            Row("item", ("id", "20"), ("stack", "2")),
            Row("item", ("id", "15"), ("grade", "8"), ("exchange", "201035"), ("use", "15"), ("effect", "1_50_3_201_1")));
        // The two rows with id 20 are both kept, in the order of the table.
        Assert.Equal([(10u, 0u), (15u, 0u), (20u, 1u), (20u, 2u)], items.Select(item => (item._id, item._uOverlayCnt)));
        // A part left out counts as 0: grade 8 has no star. An exchange without a count is dropped
        // whole, so its id becomes 0 as well. With use 15 the effect stays a text and its numbers
        // stay 0.
        Assert.Equal(["12 3, 201035 2, 1 2 , 0.05, 24", "8 0, 0 0, 0 0 1_50_3_201_1, 0, 0"], items.Take(2).Select(item =>
            $"{item._order} {item._star}, {item._exchangeID} {item._exchangeCount}, {item._effectData0} {item._effectData1} {item._effectStr}"
            + $", {item._attrBase._arrAttrPercent[0]}, {item.getSoulOfDustID()}"));
    }
}
