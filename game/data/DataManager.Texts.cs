using System.Globalization;

namespace Gloamhold;

// The texts of the tables and of the code. They all stand in the one store that layouts use too.
public sealed partial class DataManager
{
    const int Languages = 4;

    /// <summary>Which text stands in for one that there isn't. Only a patch has such a table.</summary>
    readonly Dictionary<uint, uint> _dicGameTextFix = [];

    /// <inheritdoc cref="Texts.ShowsIds"/>
    public bool _bShowGameTxtID
    {
        get => Texts.ShowsIds;
        set => Texts.ShowsIds = value;
    }

    static Texts Texts => GameApplication.Instance.Texts;

    public Language GetLanguageCode() => Texts.Language;

    /// <summary>Reads all texts anew: a patch may have brought others.</summary>
    [Loads(2, "@gametext", "LoadGameText failed!")]
    public bool LoadGameText()
    {
        if (GameApplication.Instance.Assets.Has("@gametextfix"))
            Records.Load("@gametextfix", _dicGameTextFix, static row => row.Uint(1));
        if (GameApplication.Instance.Assets.Text("texts.csv") is not { } texts)
            return false;
        Texts.Load(texts);
        return true;
    }

    /// <summary>The text of an id in the player's language; <paramref name="def"/> if there is none.</summary>
    public string GetGameText(uint idText, string def) =>
        Find(idText) ?? (_dicGameTextFix.TryGetValue(idText, out uint other) ? Find(other) : null) ?? def;

    /// <summary>The player's part of a text that says all in four languages, as servers send it: "English;Simplified;Traditional;Russian".</summary>
    public string GetGameTextByStr(string strInfo, string def) => strInfo.Split(';') is { Length: >= Languages } parts ? parts[(int)Texts.Language - 1] : def;

    static string? Find(uint id)
    {
        Span<char> digits = stackalloc char[10];
        id.TryFormat(digits, out int length, provider: CultureInfo.InvariantCulture);
        return Texts.Find(digits[..length]);
    }
}
