/*
 * Lays out texts with the game's own fonts and checks line breaks, tags, fitting, links and
 * readable colours. TextLayouter.LayOut gives a TextRun whose characters point back into the
 * source text by index, and Lines uses this to rebuild what is seen on each line. xUnit makes a
 * new object for each case, so a changed Scale doesn't reach the next one.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class TextTests
{
    static readonly TextStyle _body = new("body", Title: false, Size: 20, Colour.White, Colour.White, Outline: 0, Colour.Black, Drop: 0);

    readonly TextLayouter _layouter = new(GameAssets.Fonts());

    [Theory]
    [InlineData("The sword of frost", 100, "The sword|of frost")]
    [InlineData("Меч из синего льда", 125, "Меч из|синего льда")]
    [InlineData("Шапка из меха", 110, "Шапка|из меха")] // a Russian preposition goes with its word, unless this takes another line
    [InlineData("Внизу 10-й этаж", 110, "Внизу|10-й этаж")]
    [InlineData("Синий меч — лёд", 112, "Синий|меч — лёд")] // a dash never starts a line
    [InlineData("One\n\nThree\r\nfour", 0, "One||Three|four")]
    [InlineData("背包已满了请整理", 81, "背包已满|了请整理")]
    [InlineData("背包已满，请整理", 81, "背包已|满，请整|理")] // a comma never starts a line
    [InlineData("戰鬥龍（寶箱）嗎", 81, "戰鬥龍|（寶箱）|嗎")] // an opening bracket never ends a line
    [InlineData("背包已经满了。", 121, "背包已经|满了。")] // a full stop never stands alone on a line
    [InlineData("宝箱会打开。它们习惯了。", 161, "宝箱会打开。|它们习惯了。")] // a line ends after punctuation if the rest fits into the next one
    [InlineData("护盾持续12秒。", 121, "护盾持续|12秒。")]
    [InlineData("获得100金币", 65, "获得|100金|币")] // numbers stay whole
    [InlineData("Gloamhold", 45, "Gloa|mho|ld")] // a word that is too long is cut
    public void Lines_end_where_they_may(string text, float width, string lines)
    {
        // A width of 0 stands for no wrapping; just the line breaks in the text count then.
        var run = _layouter.LayOut(text, _body, width, wrap: width > 0);
        Assert.Equal(lines, string.Join('|', Lines(text, run)));
        Assert.Equal(run.Lines * 25, run.Height);
        Assert.True(width == 0 || run.Width <= width);
    }

    [Theory]
    [InlineData("<color=#ff0000>Red</color> <size=30>tall</size> <b>bold</b>", "Red tall bold")]
    [InlineData("<color=#ff000080><b>Left open", "Left open")]
    [InlineData("<color=red>no</color> <size=big>no <b", "<color=red>no</color> <size=big>no <b")]
    [InlineData("1 < 2 > 0 </a> <a href=> <#> <>", "1 < 2 > 0 </a> <a href=> <#> <>")]
    [InlineData("\u200eAl\u00addren\ufe0f \u200d\u0007the", "Aldren the")] // control characters are invisible
    public void Tags_format_a_text_and_anything_else_stays_text(string text, string seen)
    {
        Assert.Equal([seen], Lines(text, _layouter.LayOut(text, _body)));
        var plain = _layouter.LayOut(Markup.Escape(text), _body);
        // Escaped, the same text shows its tags too, so there must be one character for each
        // visible rune.
        Assert.Equal(text.EnumerateRunes().Count(Markup.IsVisible), plain.Characters.Length);
    }

    [Fact]
    public void Best_fit_shrinks_until_all_fits_but_not_below_its_least_size()
    {
        const string Text = "Unlock the vault of the seventh layer";
        var whole = _layouter.LayOut(Text, _body);
        // The line must shrink to .8 of its width, so size 20 becomes 16 or slightly less; the
        // height of 30 is no limit here.
        var line = _layouter.LayOut(Text, _body, whole.Width * .8f, 30, min: 10);
        Assert.True(line.Fits && line.Width <= whole.Width * .8f + 1);
        Assert.InRange(line.Size, 15, 16);

        var block = _layouter.LayOut(Text, _body, 120, 60, wrap: true, min: 8);
        // The height may exceed the 60 by a tenth.
        Assert.True(block.Fits && block.Lines > 1 && block.Height <= 66);
        // At size 16 the text is too big for 60 by 30, so Fits is false rather than the size going
        // below min.
        Assert.False(_layouter.LayOut(Text, _body, 60, 30, wrap: true, min: 16).Fits);

        _layouter.Scale = 1.5f; // sizes are in canvas units at any scale
        Assert.InRange(_layouter.LayOut(Text, _body).Width, whole.Width - 2, whole.Width + 2);
    }

    [Fact]
    public void A_link_has_a_box_on_each_of_its_lines()
    {
        const string Text = "Read the <a href=https://gloamhold.example/rules>rules of the house</a> first";
        var run = _layouter.LayOut(Text, _body, 150, 200, Align.Left | Align.Bottom, wrap: true);
        var link = Assert.Single(run.Links);
        Assert.Equal(2, link.Boxes.Count);
        Assert.Equal("https://gloamhold.example/rules", run.LinkAt(link.Boxes[0].Centre));
        Assert.Equal("https://gloamhold.example/rules", run.LinkAt(link.Boxes[1].Centre));
        Assert.Null(run.LinkAt(new Vector2(5, link.Boxes[0].Centre.Y))); // the link begins after "Read"
        Assert.Equal(25, link.Boxes[0].Y - link.Boxes[1].Y); // y points up
    }

    [Theory]
    [InlineData(0x0070C0)]
    [InlineData(0xC80000)]
    [InlineData(0x000000)]
    [InlineData(0x101010)]
    [InlineData(0xF0F0A0)]
    public void A_dark_colour_is_lightened_just_until_it_can_be_read(uint rgb)
    {
        // F0F0A0 has a luminance of about .84 and stays as it is; the others, even black, end
        // between .375 and .4.
        var lifted = Colour.Of(rgb).MakeReadable();
        if (rgb == 0xF0F0A0)
            Assert.Equal(Colour.Of(rgb), lifted);
        else
            Assert.InRange(Luminance(lifted), .375, .4);
    }

    static double Luminance(Colour colour)
    {
        return .2126 * Linear(colour.R) + .7152 * Linear(colour.G) + .0722 * Linear(colour.B);
        static double Linear(byte part) => Math.Pow(part / 255.0, 2.2);
    }

    static IEnumerable<string> Lines(string text, TextRun run)
    {
        var lines = new string[run.Lines];
        Array.Fill(lines, "");
        foreach (var character in run.Characters)
            lines[(int)MathF.Round((run.Height - character.Place.Top) / 25)] += text[character.Index];
        // A space at a break stays at the end of its line and isn't part of the expected text.
        return lines.Select(line => line.TrimEnd());
    }
}
