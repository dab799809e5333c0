/*
 * Parses with the invariant culture, so the decimal mark is a point whatever the system's
 * language.
 */
using System.Globalization;

namespace Gloamhold.Engine;

/// <summary>Reads numbers from asset files: "1", "-.07", "1.5".</summary>
static class AssetNumber
{
    /// <summary>
    /// Spaces, exponents and thousands separators are refused; the last check also refuses "NaN"
    /// and overflow to infinity.
    /// </summary>
    public static bool TryRead(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
}
