using System.Globalization;

namespace Gloamhold;

public sealed partial class GameApplication
{
    const long Thousand = 1000, Million = 1_000_000, Billion = 1_000_000_000, ShortenedFrom = 10 * Million;

    /// <summary>Returns a short form of a large number: 12.5K and 3M, or 12.5万 in Simplified Chinese.</summary>
    public static string GetKMBTxt(long val) => Instance.Texts.Language == Language.Simplified
        ? val switch
        {
            < 100_000 => val.ToString(CultureInfo.InvariantCulture),
            < 10_000_000 => string.Create(CultureInfo.InvariantCulture, $"{val / 10_000f:f1}万"),
            < 100_000_000 => string.Create(CultureInfo.InvariantCulture, $"{val / 10_000}万"),
            _ => string.Create(CultureInfo.InvariantCulture, $"{val / 100_000_000f:f2}亿"),
        }
        : val switch
        {
            < Thousand => val.ToString(CultureInfo.InvariantCulture),
            < Million => Shorten(val, Thousand, 'K'),
            < Billion => Shorten(val, Million, 'M'),
            _ => Shorten(val, Billion, 'B'),
        };

    /// <summary>Returns the short form of a number, or the number in full if another one beside it would look the same: a hero with 1010 iron can't pay 1090.</summary>
    public static string GetDistinctTxt(long val, long other) => val != other && GetKMBTxt(val) == GetKMBTxt(other) ? GetWholeTxt(val) : GetKMBTxt(val);

    /// <summary>Returns a number in full below ten million, and shortened from there on. For values of which every small step counts, such as power and health.</summary>
    public static string GetWholeTxt(long val) => val < ShortenedFrom ? val.ToString(CultureInfo.InvariantCulture) : GetKMBTxt(val);

    static string Shorten(long val, long unit, char letter) =>
        val % unit / (unit / 10) is not 0 and var tenth
            ? string.Create(CultureInfo.InvariantCulture, $"{val / unit}.{tenth}{letter}")
            : string.Create(CultureInfo.InvariantCulture, $"{val / unit}{letter}");
}
