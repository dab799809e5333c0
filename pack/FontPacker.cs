using System.Text;
using SkiaSharp;

namespace Gloamhold.Pack;

/// <summary>Takes the fonts out of their packages, and sees that they can write every text.</summary>
sealed class FontPacker : IPacker
{
    // The serif that would suit Chinese titles weighs 15 MB more and reads worse under an outline; the heavy sans stands in.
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
            if (packing.Package($"@expo-google-fonts/{file}.ttf") is { } data)
            {
                packing.Add($"fonts/{entry}.ttf", data);
                if (entry is not ("text" or "chinese"))
                    continue;
                using var copy = SKData.CreateCopy(data);
                faces.Add(SKTypeface.FromData(copy));
            }
        var known = new HashSet<Rune>();
        foreach (string file in packing.Files("texts", "*.csv").Concat(packing.Files("tables", "*.*")))
            foreach (var (i, line) in File.ReadLines(file).Index())
                foreach (var letter in line.EnumerateRunes())
                    if (known.Add(letter) && !faces.Exists(face => face.ContainsGlyph(letter.Value)))
                        packing.Fault(file, i + 1, $"no font can write \"{letter}\"");
    }
}
