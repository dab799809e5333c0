namespace Gloamhold;

/// <summary>A first name and a byname for rivals, in all languages. Each first name goes with the byname of any row.</summary>
public sealed class RivalNameData(CsvRow row)
{
    const int Languages = 4;

    public readonly string[] _first = [.. Enumerable.Range(1, Languages).Select(row.Text)];
    public readonly string[] _byname = [.. Enumerable.Range(1 + Languages, Languages).Select(row.Text)];

    public static bool Load(List<RivalNameData> list) => Records.Load("@rivalname", list, row => new(row));

    /// <summary>Returns this first name with the byname of <paramref name="other"/>, in the order that the language wants.</summary>
    public string CombineWith(RivalNameData other, Language language)
    {
        string first = _first[(int)language - 1], byname = other._byname[(int)language - 1];
        return language is Language.Simplified or Language.Traditional ? byname + first : $"{first} {byname}";
    }
}
