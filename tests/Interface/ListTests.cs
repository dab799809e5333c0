/*
 * Tests how a ListView fills, places and reuses its cells, and how a ScrollView's glide copes with
 * content that shrinks. Several tests get a list from Open, set Count, which makes the list call
 * FillCell for the rows in sight, and compare the outcome through AssertRows. That checks text and
 * position together, so a reused cell with stale content or a wrong place is noticed.
 */
namespace Gloamhold.Tests;

public class ListTests
{
    static ListView Open(Hand hand, int columns = 1)
    {
        var list = (ListView)hand.Open($"""<list name="list" at="tl 0 0 400 500" cols="{columns}" gap="0 10" pad="0 5"><txt at="100 90"/></list>""")["list"];
        list.FillCell = (index, cell) => cell.Text = $"Row {index}";
        return list;
    }

    static void AssertRows(ListView list, int first, int last)
    {
        var visible = list.Visible.OrderBy(cell => cell.Index).ToList();
        Assert.Equal(Enumerable.Range(first, last - first + 1), visible.Select(cell => cell.Index));
        foreach (var (index, cell) in visible)
        {
            Assert.Equal($"Row {index}", cell.Text);
            Assert.Equal(1280 - 5 - index / list.Columns * 100 + list.ScrollPosition, cell.Box.Top, .01);
        }
    }

    [Fact]
    public void A_long_list_shows_the_right_rows_with_few_cells()
    {
        var hand = new Hand();
        var list = Open(hand);
        list.Count = 10_000;
        AssertRows(list, 0, 4);

        list.ScrollTo(7777);
        AssertRows(list, 7776, 7781);
        list.ScrollPosition = list.Range;
        AssertRows(list, 9994, 9999);
        Assert.Equal(10_000 * 100, list.ScrollPosition + 500);

        // Pulling down by 250 takes the list from its end at 999,500 to 999,250; rolling on lowers
        // that further.
        hand.Drag(new(200, 1250), new(200, 1000));
        hand.Wait(3); // until the list stops scrolling
        Assert.InRange(list.ScrollPosition, 998_000, 999_250);
        // At 998,640, for example, rows 998,635 / 100 = 9986 to 999,135 / 100 = 9991 are in sight.
        int first = (int)(list.ScrollPosition - 5) / 100;
        AssertRows(list, first, (int)(list.ScrollPosition + 495) / 100);
        Assert.InRange(list["Content"].Children.Count, 6, 7);
    }

    [Fact]
    public void Redrawing_keeps_the_place_and_a_shorter_list_its_end()
    {
        var hand = new Hand();
        var list = Open(hand, columns: 3);
        int filled = 0;
        list.FillCell += (_, _) => filled++;
        list.Count = 100;
        list.ScrollTo(50);
        AssertRows(list, 45, 62);
        filled = 0;
        list.RefillCells();
        Assert.Equal(18, filled);
        Assert.Equal("Row 50", list.Cell(50)?.Text);
        Assert.Null(list.Cell(5));

        list.Count = 20;
        AssertRows(list, 3, 19);
        list.RefillFromTop();
        AssertRows(list, 0, 14);
        list.Count = 0;
        Assert.Empty(list.Visible);

        list.Count = 3;
        AssertRows(list, 0, 2);
        list.Active = false;
        (list.Count, list.Height) = (0, 0);
        list.Active = true;
        Assert.Empty(list.Visible);
    }

    /// <summary>What a hidden list has shown may no longer exist.</summary>
    [Fact]
    public void A_hidden_list_asks_for_nothing_until_it_is_seen_again()
    {
        var hand = new Hand();
        var list = Open(hand);
        list.Count = 3;
        AssertRows(list, 0, 2);
        List<int> asked = [];
        list.FillCell += (index, _) => asked.Add(index);
        var window = list.Parent!;
        window.Active = false;
        hand.Canvas.Texts.Language = Language.Russian;
        list.Count = 2;
        hand.Wait(.1f);
        Assert.Empty(asked);
        window.Active = true;
        hand.Wait(.1f);
        Assert.Equal([0, 1], asked);
    }

    [Fact]
    public void A_callback_that_fills_a_cell_may_measure_it_change_the_list_or_fail()
    {
        var hand = new Hand();
        var list = Open(hand);
        var filled = new List<int>();
        list.FillCell += (index, cell) =>
        {
            filled.Add(index);
            _ = cell.Box;
            // Ten rows would show 0 to 4; the cut to 4 during the filling has to stop row 4 from
            // being asked for.
            if (index == 3)
                list.Count = 4;
        };
        list.Count = 10;
        AssertRows(list, 0, 3);
        Assert.Equal([0, 1, 2, 3], filled);

        hand.Canvas.Scene.Failed += (_, _) => filled.Clear();
        // Row 1 throws before its text is assigned, so it keeps the text of the earlier filling.
        // That filled ends up empty proves that Failed was raised.
        list.FillCell = (index, cell) => cell.Text = index == 1 ? throw new InvalidOperationException() : $"Row {index}";
        list.RefillCells();
        Assert.Empty(filled);
        AssertRows(list, 0, 3);
    }

    [Fact]
    public void Cells_follow_the_width_of_the_list()
    {
        var list = (ListView)new Hand().Open("""<list name="list" at="bl 0 0 100 300" cols="2"><node at="50% 50"/></list>""")["list"];
        list.Count = 4;
        Assert.Equal(new Box(50, 250, 50, 50), list.Cell(1)?.Box);
        list.Width = 200;
        Assert.Equal(new Box(100, 250, 100, 50), list.Cell(1)?.Box);
    }

    [Fact]
    public void A_glide_ends_where_the_content_does()
    {
        var hand = new Hand();
        var scroll = (ScrollView)hand.Open("""<scroll name="s" at="bl 0 0 100 100"><node name="all" at="100 1000"/></scroll>""")["s"];
        scroll.Glide(900);
        hand.Wait(.05f);
        scroll["all"].Height = 150;
        hand.Wait(1);
        scroll["all"].Height = 1000;
        hand.Wait(1);
        // With 150 of content in a view of 100 the range ends at 50; growing back must not revive
        // the glide to 900.
        Assert.Equal(50, scroll.ScrollPosition);
    }
}
