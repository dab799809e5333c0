/*
 * Opens small layouts through Hand and checks the resulting boxes, the binding of nodes to fields
 * and click methods of a code object, and the faults raised when that object lacks them. Positions
 * count upwards from the lower left corner of a canvas that the expected numbers show to be 720 by
 * 1280. The binding tests lay out a Code object, whose fields and counters show what the layout
 * did to it.
 */
namespace Gloamhold.Tests;

public class LayoutTests
{
    /// <summary>
    /// In the row with align c the visible children take 50 + 10 + 40 = 100 of 300, so the first
    /// begins at 100 and a at 160; the child with off adds neither width nor gap. In the grid two
    /// columns fill 110, so the sixth child stands in the third row, at 1280 - 3 * 20 - 2 * 4 =
    /// 1212.
    /// </summary>
    [Theory]
    [InlineData("<node name='a' at='tl 10 -20 100 50'/>", 10, 1210, 100, 50)]
    [InlineData("<node name='a' at='br -10 20 *-20 50%'/>", -0, 20, 700, 640, -10)]
    [InlineData("<node at='c 0 0 200 100'><node name='a' at='r 6 4 32 32'/></node>", 434, 628, 32, 32)]
    [InlineData("<row at='bl 0 0 300 40' gap='10' align='c'><node at='50 20'/><node at='70 20' off='1'/><node name='a' at='40 30'/></row>", 160, 5, 40, 30)]
    [InlineData("<row at='bl 0 0 300 40' gap='10' pad='5' align='r'><node at='50 20'/><node name='a' at='40 *'/></row>", 255, 5, 40, 30)]
    [InlineData("<row at='bl 0 0 300 40' gap='10'><node/><node at='60 *'/><node at='* 10' off='1'/><node name='a'/></row>", 190, 0, 110, 40)]
    [InlineData("<col at='bl 0 0 300 400' gap='10'><node at='50 20'/><node name='a' at='50% 30'/></col>", 0, 340, 150, 30)]
    [InlineData("<col name='a' at='tl 0 0 300 1' gap='10' fit='h' pad='0 4'><node at='50 20'/><col at='* 1' fit='h'><node at='50 30'/><node at='50 30'/></col></col>", 0, 1182, 300, 98)]
    [InlineData("<grid at='tl 0 0 110 1' gap='10 4' fit='h'><rep n='5'><node name='n{i}' at='50 20'/></rep><node name='a' at='50 20'/></grid>", 60, 1212, 50, 20)]
    [InlineData("<scroll at='bl 0 0 100 100'><node name='a' at='tl 10 -10 80 300'/></scroll>", 10, -210, 80, 300)]
    public void Boxes_stand_where_the_layout_says(string layout, float x, float y, float width, float height, float shift = 0)
    {
        var box = new Hand().Open(layout.Replace('\'', '"'))["a"].Box;
        // Only the br case has a shift: 0 - 10 + 20 gives 10, which is 720 - 10 - 700.
        Assert.Equal(new Box(x + shift + (shift < 0 ? 20 : 0), y, width, height), box);
    }

    [Fact]
    public void Sizes_follow_what_changes()
    {
        var window = new Hand().Open("""<col name="all" at="tl 0 0 300 1" fit="h" gap="10"><node name="a" at="300 50"/><node name="b" at="300 70"/></col>""");
        Assert.Equal(130, window["all"].Size.Y);
        window["b"].Active = false;
        Assert.Equal(50, window["all"].Size.Y);
        window["b"].Height = 20;
        // A hidden child accepts a new height but takes no room until it is shown again.
        Assert.Equal(50, window["all"].Size.Y);
        window["b"].Active = true;
        window["b"].Index = 0;
        // Now 20 + 10 + 50 = 80, and b, moved to the front, has its lower edge at 1280 - 20.
        Assert.Equal((80, 1260), (window["all"].Size.Y, window["b"].Box.Y));
    }

    class Base
    {
        /// <summary>
        /// Private and in the base class, so binding has to look through inherited fields to fill
        /// it.
        /// </summary>
        readonly Widget _title = null!;
        public Widget Title => _title;
    }

    sealed class Code : Base, ILaidOut
    {
        public readonly Button[] Lines = [];
        public int Clicks, Times;

        void OnClickBuy(Widget button) => Clicks += button.Name == "1" ? 10 : 1;

        public void OnLaidOut() => Times++;
    }

    const string Lines = """<txt f="_title"/><rep n="2"><use t="line" name="{i}" f="Lines" click="OnClickBuy"><node name="inner"/></use></rep>""";
    const string Line = """<btn id="line" at="{w=100} 50"><node name="content"/></btn>""";

    [Fact]
    public void Code_gets_its_fields_and_clicks_again_when_the_file_changes()
    {
        var hand = new Hand();
        var code = new Code();
        var window = hand.Open(Lines, code, Line);
        Assert.Equal(["0", "1"], code.Lines.Select(line => line.Name));
        Assert.Same(window["1/content/inner"].ParentWidget, code.Lines[1]["content"]);
        hand.Tap(code.Lines[1]); // both buttons have the same place, and the last one is on top
        Assert.Equal(10, code.Clicks);

        var (before, title) = (code.Lines, code.Title);
        string folder = Directory.CreateTempSubdirectory().FullName, file = Path.Combine(folder, "test.xml");
        File.WriteAllText(file, $"<window>{Lines.Replace("n=\"2\"", "n=\"3\"")}</window>");
        hand.Canvas.Layouts.Reload(file);
        // A reload replaces the nodes inside the window but keeps the window itself, so references
        // to old children are dead and only the refilled fields lead to the new ones.
        Assert.True(title.Gone && before[0].Gone && !window.Gone);
        Assert.Equal((3, 2), (code.Lines.Length, code.Times));

        // The first slip is unfinished XML. The second has a good f before a bad one: had Lines
        // been filled before the fault was found, it would hold one button and Lines[2] would
        // throw.
        foreach (string slip in new[] { "<window><txt", """<window><btn f="Lines"/><btn f="Linse"/></window>""" })
        {
            File.WriteAllText(file, slip);
            hand.Canvas.Layouts.Reload(file);
            Assert.True(window.Shown && code.Lines[2]); // after a broken layout the window stays as it was
        }
        Directory.Delete(folder, true);
    }

    [Theory]
    [InlineData("<node/>\n<txt f=\"_tilte\"/>", "test.xml:2: Code has no field _tilte")]
    [InlineData("<btn click=\"OnClickSell\"/>", "test.xml:1: Code has no method OnClickSell")]
    [InlineData("<node/>\n<use t=\"sale\" click=\"OnClickSell\"/>", "test.xml:2: Code has no method OnClickSell")]
    [InlineData("<txt f=\"_title\"/><txt f=\"_title\"/>", "test.xml:1: _title stands 2 times, but the field is no array")]
    [InlineData("<txt f=\"Lines\"/>", "test.xml:1: Lines is a Button, but the layout has a Widget")]
    public void What_code_lacks_is_named_with_its_place(string layout, string message) =>
        Assert.Equal(message, Assert.Throws<LayoutFault>(() => new Hand().Open(layout, new Code(), "<node id=\"sale\"><btn click=\"{click}\"/></node>")).Message);
}
