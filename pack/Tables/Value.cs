using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>Functions for the values of formulas: numbers (as double), texts, rows and lists. True is 1, false is 0.</summary>
static class Value
{
    public static double ToNumber(object value) => value is double number ? number : throw new TableFault($"\"{value}\" is no number");

    public static bool IsTrue(object value) => value is not (0d or "");

    /// <summary>Returns the number that a text holds, or the text itself if it is no number.</summary>
    public static object Parse(string text) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) ? number : text;

    public static string ToText(object value) => value switch
    {
        double number => number.ToString("0.######", CultureInfo.InvariantCulture),
        string text => text,
        _ => throw new TableFault("a whole row stands where one of its cells should"),
    };

    /// <summary>Returns the row of a list whose first cell equals the key.</summary>
    public static ListRow FindRow(object list, object key) => list is List<ListRow> rows
        ? rows.Find(row => row.Cells.Values.First().Equals(key)) ?? throw new TableFault($"the list has no row \"{key}\"")
        : throw new TableFault("what stands before [ ] is no list");

    public static double Calculate(double left, string sign, double right) => sign switch
    {
        "-" => left - right,
        "*" => left * right,
        "/" => left / right,
        "%" => left % right,
        "<" => left < right ? 1 : 0,
        "<=" => left <= right ? 1 : 0,
        ">" => left > right ? 1 : 0,
        _ => left >= right ? 1 : 0,
    };
}
