/*
 * Packs tables from small source files and compares either the finished table or the one expected
 * fault. Pack adds the schema, the price curve and the texts 7 and 8 to what the test wrote
 * before, runs TablePacker and hands back the Packing with its entries and faults. Table turns an
 * entry back into readable text. Since Pack writes its own files last, a test can't replace them
 * under the same names.
 */
using System.Text;
using Gloamhold.Pack;

namespace Gloamhold.Tests;

public sealed class TableTests : PackerTests
{
    /// <summary>
    /// A number before a name sets its value, so armour is 1 and weapon 9. An indented "2x" block
    /// repeats its columns, here as drop1, chance1, drop2, chance2. The items 1 to 60 are known
    /// without a row, which lets parts name item 1.
    /// </summary>
    const string Schema = """
        names slot helmet armour 9 weapon
        names attribute attack dodge
        table item key id known 1..60
          id     whole !
          name   text
          slot   slot
          gain   attributes
          price  whole 0..9000   # gold
          parts  item_whole;
          2x
            drop   item
            chance number
        table step key kind+level steps level
          kind   whole !
          level  whole !
          needs  whole_item_
        table start down
          gold   whole =5
          2x
            day  whole
            2x
              gift number
          food   whole
        """;

    [Fact]
    public void Rows_and_recipes_become_the_tables_that_the_game_counts_through()
    {
        Write("tables/item.potions.csv", "id,price,name,parts,drop2,chance2\n200,{price(2)},7,1_5;201_2,201,.5\n\n201,,8,,,");
        Write("tables/lists/metals.csv", "no,en,zh,tw,ru\n1,Oak,橡木,橡木,Дуб\n2,Iron,铁,鐵,Железо");
        // Oak gives the rows 1011 and 1012, Iron just 1022, since "when" drops n = 1 for it. The
        // price of 1022 is price(2) * 2 = 80, and {0} stays in the texts as it stands.
        Write("tables/gear.rows", """
            # All gear
            for metal in metals
              text {metal.no} {metal.en} {0} | {metal.zh}{0} | {metal.tw}{0} | {metal.ru} {0}
              for n in 1 to 2
                when n > 1 or metal.en = 'Oak'
                  let worth = price(metal.no) * n
                  row item
                    id     1{metal.no:00}{n}
                    slot   {if(n = 1, 'armour', 'weapon')}
                    name   {metal.no}
                    gain   dodge +{n * 5}%; attack {id}
                    price  {worth}
            """);
        // The * counts from 1: day becomes 7 and 14, and the gifts of the second day .5 and 1.
        Write("tables/start.rows", "row start\n  food 9\n  day* {n * 7}\n  gift2.* {n / 2}");
        var packing = Pack();
        Assert.Empty(packing.Faults);
        Assert.Equal("""
            id,name,slot,gain.attack,gain.attack%,gain.dodge,gain.dodge%,price,parts,drop1,chance1,drop2,chance2
            200,7,0,0,0,0,0,40,1_5;201_2,0,0,201,.5
            201,8,0,0,0,0,0,0,,0,0,0,0
            1011,1,1,1011,0,0,5,20,,0,0,0,0
            1012,1,9,1012,0,0,10,40,,0,0,0,0
            1022,2,9,1022,0,0,10,80,,0,0,0,0
            """.ReplaceLineEndings("\r\n"), Table(packing, "@item"));
        // A "down" table has one value a line, in the order of the schema: gold 5 by default, day
        // 7 with gifts 0 0, day 14 with gifts 0.5 1, then food 9.
        Assert.Equal("5 7 0 0 14 0.5 1 9", Table(packing, "@start").Replace("\r\n", " "));
        Assert.Contains("2,Iron {0},铁{0},鐵{0},Железо {0}\n", Encoding.UTF8.GetString(packing.Entries["texts.csv"]));
    }

    /// <summary>
    /// Levels are counted for each kind, so 3 follows 1 although kind 2 stands between them. In
    /// "99_1_98_2" the 99 is a plain number and the items begin after it, so 98 is the missing one.
    /// The loop with n.old runs three times but is reported once.
    /// </summary>
    [Theory]
    [InlineData("item.csv", "id,cost\n200,5", "item.csv:1: the table item has no column \"cost\"")]
    [InlineData("item.csv", "id,price\n200,5,6", "item.csv:2: has 3 cells where the head has 2")]
    [InlineData("item.csv", "id,price\n200,cheap", "item.csv:2: price: \"cheap\" is no whole number")]
    [InlineData("item.csv", "id,price\n200,9001", "item.csv:2: price: 9001 is not from 0 to 9000")]
    [InlineData("item.csv", "price\n200", "item.csv:2: id: is missing")]
    [InlineData("item.csv", "id,slot\n200,hat", "item.csv:2: slot: there is no slot \"hat\"; there are helmet, armour, weapon")]
    [InlineData("item.csv", "id,parts\n200,1_2_3", "item.csv:2: parts: \"1_2_3\" has 3 parts, not 2")]
    [InlineData("item.csv", "id,parts\n200,1_2;99_1", "item.csv:2: there is no item \"99\"")]
    [InlineData("item.csv", "id,name\n200,9", "item.csv:2: there is no text \"9\"")]
    [InlineData("item.csv", "id,price\n200,{price(}", "item.csv:2: \"price(\" can't be read at \"\"")]
    [InlineData("item.csv", "id\n200\n200", "item.csv:3: the item 200 stands twice, also in item.csv:2")]
    [InlineData("step.csv", "kind,level\n1,1\n2,1\n1,3", "step.csv:4: level jumps from 1 to 3")]
    [InlineData("step.csv", "kind,level,needs\n1,1,99_1_98_2", "step.csv:2: there is no item \"98\"")]
    [InlineData("a.rows", "for n in 1 to 3\n  row item\n    id {n + 100}\n    price {n.old}", "a.rows:2: what stands before .old is no row of a list")]
    [InlineData("a.rows", "row items\n  id 5", "a.rows:1: the schema has no table \"items\"")]
    [InlineData("a.rows", "for bread in breads\n  row item\n    id 200\n    name {bread.name}", "a.rows:2: there is no text \"9\" (made from breads.csv:3)")]
    public void A_fault_is_named_once_with_its_place(string file, string content, string fault)
    {
        Write("tables/lists/breads.csv", "no,name\n# The first bread:\n1,9");
        Write("tables/" + file, content);
        var packing = Pack();
        packing.CheckNeeds();
        Assert.Equal("assets/tables/" + fault, Assert.Single(packing.Faults));
    }

    Packing Pack()
    {
        Write("tables/schema/items.txt", Schema);
        Write("tables/balance.txt", "curve price 1:20 2:40\nhalf = price(1) / 2");
        Write("texts/a.csv", "7,Yes,是,是,Да\n8,No,否,否,Нет");
        var packing = Packing();
        new TablePacker(new()).Pack(packing);
        return packing;
    }

    static string Table(Packing packing, string name) => Encoding.UTF8.GetString(TableScrambler.Decode(packing.Entries["tables/" + name]));
}
