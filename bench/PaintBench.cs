/*
 * Compares painting the interface's pictures with reading them back from a folder on the disk.
 * Open fills that folder through one Skins and keeps its pen, which Collect_a_frame reuses. The
 * other picture benchmarks build a new Skins per call, so nothing painted in an earlier call is
 * held in memory.
 */
using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>What the interface's pictures and texts cost: painting them at the first start, reading them from the disk at later ones, and drawing them in each frame.</summary>
[MemoryDiagnoser]
public class PaintBench
{
    const float Scale = 1;

    readonly string _folder = Path.Combine(Path.GetTempPath(), "gloamhold-paint-bench");
    Assets _assets = null!;
    IconBook _icons = null!;
    TextStyles _styles = null!;
    TextLayouter _layouter = null!;
    Pen _pen = null!;
    TextRun[] _texts = [];

    [GlobalSetup]
    public void Open()
    {
        _assets = Desktop.Program.OpenAssets();
        _icons = IconBook.Read(_assets.Text("icons.txt")!, _assets.Text("icons.json")!, (_, what) => throw new InvalidDataException(what));
        _styles = TextStyles.Read(_assets.Text("styles.txt")!);
        _layouter = new(Fonts.Load(name => _assets.Bytes(name)));
        _texts = [.. Enumerable.Range(0, 200).Select(LayOutText)];
        var skins = new Skins(_icons, _folder);
        _pen = new(skins);
        PaintAll(skins, _pen);
        // Each turn begins a frame and finishes the skins, because one pass isn't enough to get
        // all the pictures stored. Without it Read_all_from_disk could find an incomplete folder.
        for (int frame = 0; frame < 300; frame++) // until the pictures are cached on the disk
        {
            _pen.Begin(Scale);
            skins.Finish();
        }
    }

    [GlobalCleanup]
    public void Delete()
    {
        _assets.Dispose();
        Directory.Delete(_folder, true);
    }

    [Benchmark]
    public void Paint_all_on_all_cores()
    {
        // Without a folder there is nothing to read back, so the pictures must be painted.
        var skins = new Skins(_icons);
        PaintAll(skins, new(skins));
    }

    [Benchmark]
    public void Read_all_from_disk() => new Pen(new(_icons, _folder)).Begin(Scale);

    [Benchmark]
    public TextRun Set_a_paragraph() => LayOutText(0);

    /// <summary>A full window: 200 texts with outlines on 200 parts.</summary>
    [Benchmark]
    public void Collect_a_frame()
    {
        _pen.Begin(Scale);
        for (int i = 0; i < _texts.Length; i++)
        {
            // Four columns, 160 apart, and rows 24 apart: text 5 lands at (160, 24). Parts are 60
            // high, so neighbouring rows overlap.
            _pen.Skin("card", new(i % 4 * 160, i / 4 * 24, 150, 60), Colour.White);
            _pen.Text(_texts[i], i % 4 * 160, i / 4 * 24, Colour.White);
        }
    }

    TextRun LayOutText(int i) => _layouter.LayOut($"The vault of the seventh layer holds {i} <color=#C80000>gems</color>", _styles["h3"], 150, 60, wrap: true, min: 12);

    /// <summary>
    /// Asks for each skin and icon once between Begin and Finish; a name that isn't requested here
    /// is neither painted by the benchmark nor cached by Open.
    /// </summary>
    void PaintAll(Skins skins, Pen pen)
    {
        pen.Begin(Scale);
        foreach (string part in Skins.Names)
            pen.Skin(part, new(0, 0, 100, 100), Colour.White);
        foreach (string icon in _icons.Names)
            pen.Icon(icon, new(0, 0, 90, 90), Colour.White);
        skins.Finish();
    }
}
