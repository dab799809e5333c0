namespace Gloamhold;

/// <summary>A first name and a byname, in all languages. Any two go together.</summary>
public sealed class RivalNameData(CsvRow row)
{
    const int Languages = 4;

    public readonly string[] _first = [.. Enumerable.Range(1, Languages).Select(row.Text)];
    public readonly string[] _byname = [.. Enumerable.Range(1 + Languages, Languages).Select(row.Text)];

    public static bool Load(List<RivalNameData> list) => Records.Load("@rivalname", list, row => new(row));

    /// <summary>Somebody with this first name and the byname of <paramref name="family"/>, as a language puts them.</summary>
    public string With(RivalNameData family, Language language)
    {
        string first = _first[(int)language - 1], byname = family._byname[(int)language - 1];
        return language is Language.Simplified or Language.Traditional ? byname + first : $"{first} {byname}";
    }
}
