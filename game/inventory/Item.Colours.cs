namespace Gloamhold;

// The colours that tell how good a thing is.
public sealed partial class Item
{
    /// <summary>From plain to gold, and for what is beyond: as they are painted, and as they stand in a text.</summary>
    static readonly (Colour Painted, string Written)[] _colours =
    [
        (new(255, 255, 255), "FFFFFF"),
        (new(77, 186, 85), "4DBA37"),
        (new(0, 112, 192), "0070C0"),
        (new(162, 115, 211), "A273D3"),
        (new(229, 110, 10), "E56E1D"),
        (new(200, 0, 0), "C80000"),
        (new(255, 247, 0), "FFF700"),
        (new(255, 255, 255), "FD7913"),
    ];

    public static Colour GetItemColorLevColor(uint lev) => OfLevel(lev).Painted;

    /// <summary>A thing's name in its colour.</summary>
    public static string GetItemColorTxt(string name, uint levColor) => $"<color=#{OfLevel(levColor).Written}FF>{name}</color>";

    static (Colour Painted, string Written) OfLevel(uint level) => _colours[Math.Min(level, (uint)_colours.Length - 1)];
}
