/*
 * Measures two costs of the interface without drawing anything. The setup puts two layouts into
 * the assets, builds a canvas on them and keeps one filled list open. One benchmark then opens and
 * destroys a window in each call, while the other moves that shared list on from where the last
 * call left it.
 */
using System.Text;
using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>Opening a window of some 400 widgets, and scrolling lists of 20 and of 10,000 rows. The two lists should cost the same.</summary>
[MemoryDiagnoser]
public class InterfaceBench
{
    /// <summary>
    /// Each of the 40 cards has nine elements, which makes 360, plus the window and its column.
    /// </summary>
    const string WindowLayout = """
        <window><col at="t 0 0 652 1200" gap="9"><rep n="40"><img s="card" at="652 20">
        <img s="hglow" at="l 3 0 330 *-8" alpha=".34"/><txt text="Frostbite Blade" at="tl 142 -16 310 32" align="l" min="15"/>
        <row at="c 0 0 * 50" gap="4" align="c"><img icon="coin" at="38 38"/><txt text="2,480" style="btn" at="10 40" fit="w"/></row>
        <btn s="green" at="r -16 0 172 80"><txt text="Buy" at="c 0 4 *-16 40"/><img s="dot" at="tr 5 5 26 26" off="1"/></btn>
        </img></rep></col></window>
        """;

    const string ListLayout = """<window><list name="list" at="t 0 0 652 1000" gap="0 8"><img s="card" at="652 137"><txt name="txt" at="c 0 0 600 40"/></img></list></window>""";

    readonly Scene _scene = new();
    readonly Input _input = new();
    Canvas _canvas = null!;
    ListView _list = null!;

    [Params(20, 10_000)]
    public int Count { get; set; }

    [GlobalSetup]
    public void Open()
    {
        var assets = Desktop.Program.OpenAssets();
        // Both layouts must be in the assets before they are opened, by their file names without
        // folder and extension.
        assets.Put("interface/rows.xml", Encoding.UTF8.GetBytes(WindowLayout));
        assets.Put("interface/list.xml", Encoding.UTF8.GetBytes(ListLayout));
        _canvas = new(_scene, assets, new(assets.Text("texts.csv")!));
        _list = _canvas.Layouts.Open("list").Get<ListView>("list");
        _list.FillCell = (_, cell) => cell["txt"].Text = "A row";
        _list.Count = Count;
    }

    [Benchmark]
    public void OpenWindow()
    {
        var window = _canvas.Layouts.Open("rows");
        _ = window.Size;
        // Destroyed within the call, so that windows don't pile up on the canvas and slow later
        // calls.
        window.DestroyNow();
    }

    /// <summary>A frame in which the list moves by half a row.</summary>
    [Benchmark]
    public void Scroll()
    {
        // Rows lie 137 + 8 = 145 apart, so 70 is about half a row. At the end of the range the
        // list jumps back to 0, so that it can scroll for any number of calls.
        _list.ScrollPosition = _list.ScrollPosition < _list.Range ? _list.ScrollPosition + 70 : 0;
        _canvas.Handle(_input);
    }
}
