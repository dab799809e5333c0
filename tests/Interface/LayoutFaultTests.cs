/*
 * Feeds small faulty layouts to a LayoutReader and compares what it reports with the expected
 * text. The reader's two callbacks write into one list, so each case checks the wording, the line,
 * the number of reports and their order together.
 */
namespace Gloamhold.Tests;

public class LayoutFaultTests
{
    [Theory]
    [InlineData("<txt/>\n<imh/>", "2: there is no tag \"imh\"")]
    [InlineData("<img\n size=\"4\"/>", "1: \"img\" has no attribute \"size\"")]
    [InlineData("<img limit=\"4\"/>", "1: \"img\" has no attribute \"limit\"")]
    [InlineData("<img at=\"tl 10 100 50\"/>", "1: at=\"tl 10 100 50\" can't be read")]
    [InlineData("<img at=\"lt 0 0 100 50\"/>", "1: at=\"lt 0 0 100 50\" can't be read")]
    [InlineData("<img tint=\"#12345\"/>", "1: tint=\"#12345\" can't be read")]
    [InlineData("<use t=\"slto\"/>", "1: there is no template \"slto\"")]
    [InlineData("<use t=\"line\" icn=\"x\"/>", "1: \"btn\" has no attribute \"icn\"")]
    [InlineData("<use t=\"line\" w=\"x\"/>", "1: at=\"x 50\" can't be read")]
    [InlineData("<rep><img/></rep>", "1: \"rep\" needs a number n, or a list each")]
    [InlineData("<rep n=\"2\"><use t=\"line\" icon=\"gem{i}\" text=\"55\"/></rep>", "1: icon gem0, 1: text 55, 1: icon gem1, 1: text 55")]
    public void Each_fault_is_named_with_its_line(string layout, string expected)
    {
        var faults = new List<string>();
        var reader = new LayoutReader
        {
            Fault = (_, line, what) => faults.Add($"{line}: {what}"),
            AssetNamed = (kind, name, _, line) => faults.Add($"{line}: {kind} {name}"),
        };
        reader.ReadTemplates("common.xml", "<templates>\n\n\n\n\n\n\n<btn id=\"line\" at=\"{w=10} 50\"><img icon=\"{icon}\"/></btn></templates>");
        reader.ReadWindow("test.xml", $"<window>{layout}</window>");
        Assert.Equal(expected, string.Join(", ", faults));
    }
}
