using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>The colours and the shine of a material, for reliefs.</summary>
sealed class Material
{
    static readonly Dictionary<string, Material> _all = new()
    {
        // colours of deep shadow, shadow, body, light and highlight; the strength of glints, and their sharpness
        ["steel"] = new("2E3757 5A6A92 93A5C6 CBD9EC FFFFFF", .55f, 26),
        ["iron"] = new("26293B 454B64 6F7791 A3ABC0 E4E8F2", .4f, 16),
        ["silver"] = new("4B5273 8790B4 C3CBE2 EDF1FB FFFFFF", .55f, 26),
        ["gold"] = new("6B2F12 B8651C F2A92C FFDB62 FFFBD6", .6f, 24),
        ["brass"] = new("3F1F16 8A5128 CC9148 F3CB83 FFF7DF", .55f, 22),
        ["darkbrass"] = new("2A1714 553222 8C5F38 C29257 F1D7A4", .4f, 18),
        ["bronze"] = new("4A2016 8C4424 C97A3D EFB071 FFE7C2", .45f, 20),
        ["copper"] = new("5A1E17 A2442B DE7748 FBAF7E FFE6CF", .45f, 20),

        ["leather"] = new("3A1A14 6B3523 9C5A36 C98A57 EFC493", .12f, 8),
        ["wood"] = new("3B1F15 6D3E22 A26A37 CF9A58 F3CF93", .1f, 8),
        ["bone"] = new("5D4A45 A08A74 DCC9A4 F6ECCF FFFFFF", .2f, 12),
        ["stone"] = new("2F3146 565A75 858BA4 B4BACD E8ECF5", .1f, 8),
        ["cloth"] = new("3B1130 7B2148 BC3C5C E97A83 FFD3C8", .08f, 8),
        ["blue"] = new("152558 274A9C 3F7BD6 86B7F6 E0F1FF", .12f, 10),
        ["green"] = new("133B2C 216A45 3A9E61 83D08F E1F8D2", .1f, 8),
        ["purple"] = new("2B1550 552B8E 8653C9 BC92EE F0E0FF", .12f, 10),
        ["paper"] = new("6E4A33 B58D60 E8CD97 FAEBC6 FFFFFF", .08f, 8),
        ["skin"] = new("6B2F25 B1664B E6A47A FBD0A6 FFF2DB", .1f, 8),
        ["meat"] = new("5C1715 A53A2A DD6F48 F7AC80 FFE5CB", .3f, 14),
        ["leaf"] = new("15431F 2B7A2E 58B53F A5E06A F1FFC8", .2f, 12),
        ["white"] = new("5F6690 A9B0D2 E2E6F6 FFFFFF FFFFFF", .2f, 14),
        ["dummy"] = new("1A1C38 2C3058 454B7E 656CA6 8F97CC", .1f, 8),

        ["ruby"] = new("5E0A22 B3163A F0405A FF8D8D FFECE4", .8f, 34, facet: .3f),
        ["sapphire"] = new("0E2170 1C4BC4 3D8BFF 86C8FF F0FBFF", .8f, 34, facet: .3f),
        ["emerald"] = new("0A4232 12854F 2FC871 8AF2A4 F0FFE9", .8f, 34, facet: .3f),
        ["amethyst"] = new("3A1268 7427BC B45CF5 DFA4FF FCEFFF", .8f, 34, facet: .3f),
        ["topaz"] = new("7A3208 D06F0C FFB020 FFDD6E FFFCE0", .8f, 34, facet: .3f),
        ["diamond"] = new("2B5E9C 5AA5DC A2E2FA DDF8FF FFFFFF", .9f, 34, facet: .3f),
        ["obsidian"] = new("1E1236 4A2F74 7E58B8 BC94EE F6E4FF", .8f, 34, facet: .25f),
        ["ice"] = new("1F4C94 3E8FDB 7DCBF8 C8F0FF FFFFFF", .7f, 26, facet: .2f),

        ["fire"] = new("8E1710 DE3E12 FF8A1C FFCB3D FFFBC9", .25f, 12, bevel: 1.3f),
        ["bolt"] = new("8A4A06 DB8E0C FFCB26 FFF07C FFFFFF", .3f, 14),
        ["poison"] = new("25480F 4C8A17 86CB2B C7F462 FBFFD8", .4f, 18),
        ["holy"] = new("93601C DBA63C FFE08A FFF6CF FFFFFF", .3f, 14),
        ["shadow"] = new("160E2E 35235F 60439B 9A7BD6 E3D4FF", .3f, 14),
        ["water"] = new("123E86 1E76C9 3FB2F2 9BE2FF FFFFFF", .7f, 26),
        ["glass"] = new("2C4A7E 5C8CC0 9CCBEA D9F3FF FFFFFF", .9f, 30),
    };

    readonly SKColor[] _ramp;

    Material(string ramp, float glint, float gloss, float bevel = 1, float facet = 0)
    {
        _ramp = [.. ramp.Split(' ').Select(SKColor.Parse)];
        Glint = glint;
        Gloss = gloss * 2.2f;
        Bevel = bevel;
        Facet = facet;
        Ink = new(_ramp[0].Red * .32f + 10, _ramp[0].Green * .28f + 7, _ramp[0].Blue * .32f + 14);
    }

    /// <summary>The strength of glints, 0 to 1, and their sharpness.</summary>
    public float Glint { get; }
    public float Gloss { get; }

    /// <summary>The steepness of the rounded edges; 1 is normal.</summary>
    public float Bevel { get; }

    /// <summary>How much the faces of a cut gem differ in brightness; 0 for other materials.</summary>
    public float Facet { get; }

    /// <summary>The nearly black colour of outlines around the material.</summary>
    public Tint Ink { get; }

    public static bool TryGet(string name, out Material material) => _all.TryGetValue(name, out material!);

    public static Material Of(string name) => _all[name];

    /// <summary>Returns the colour at a brightness from 0 to 1.</summary>
    public Tint At(float tone)
    {
        tone = Math.Clamp(tone, 0, .9999f) * (_ramp.Length - 1);
        int stop = (int)tone;
        float part = tone - stop;
        part = part * part * (3 - 2 * part) * .55f + part * .45f; // stays close to the given colours, for soft bands instead of an even gradient
        SKColor a = _ramp[stop], b = _ramp[stop + 1];
        return new(a.Red + (b.Red - a.Red) * part, a.Green + (b.Green - a.Green) * part, a.Blue + (b.Blue - a.Blue) * part);
    }
}
