namespace Gloamhold;

// The colours that show how good an item is.
public sealed partial class Item
{
    /// <summary>The colours by colour level, as drawn and as written in texts. The last one is for higher levels.</summary>
    static readonly (Colour Painted, string Written)[] _levelColours =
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

    public static Colour GetItemColorLevColor(uint lev) => ColourOfLevel(lev).Painted;

    /// <summary>Returns a name with the markup for its colour.</summary>
    public static string GetItemColorTxt(string name, uint levColor) => $"<color=#{ColourOfLevel(levColor).Written}FF>{name}</color>";

    static (Colour Painted, string Written) ColourOfLevel(uint level) => _levelColours[Math.Min(level, (uint)_levelColours.Length - 1)];
}
