using System.Text;
using SkiaSharp;

namespace Gloamhold.Pack;

/// <summary>Packs the fonts from their npm packages, and checks that they have every character of the texts and tables.</summary>
sealed class FontPacker : IPacker
{
    // Chinese titles use a heavy sans-serif font: a serif one adds 15 MB and is harder to read with an outline.
    static readonly (string Entry, string File)[] _fonts =
    [
        ("text", "fira-sans/700Bold/FiraSans_700Bold"),
        ("digits", "fira-sans/800ExtraBold/FiraSans_800ExtraBold"),
        ("title", "alegreya/900Black/Alegreya_900Black"),
        ("chinese", "noto-sans-sc/700Bold/NotoSansSC_700Bold"),
        ("chinese-title", "noto-sans-sc/900Black/NotoSansSC_900Black"),
    ];

    public void Pack(Packing packing)
    {
        var faces = new List<SKTypeface>();
        foreach (var (entry, file) in _fonts)
            if (packing.ReadPackageFile($"@expo-google-fonts/{file}.ttf") is { } data)
            {
                packing.Add($"fonts/{entry}.ttf", data);
                if (entry is not ("text" or "chinese")) // the other fonts are bolder cuts of these two, or fall back on one
                    continue;
                using var copy = SKData.CreateCopy(data);
                faces.Add(SKTypeface.FromData(copy));
            }
        var known = new HashSet<Rune>();
        foreach (string file in packing.Files("texts", "*.csv").Concat(packing.Files("tables", "*.*")))
            foreach (var (i, line) in File.ReadLines(file).Index())
                foreach (var letter in line.EnumerateRunes())
                    if (known.Add(letter) && !faces.Exists(face => face.ContainsGlyph(letter.Value)))
                        packing.ReportFault(file, i + 1, $"no font can write \"{letter}\"");
    }
}
