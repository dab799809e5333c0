using System.Globalization;

namespace Gloamhold;

// The texts of tables and code. Layouts use the same ones.
public sealed partial class DataManager
{
    const int LanguageCount = 4;

    /// <summary>The ids of texts that replace missing ones. Only a patch can contain this table.</summary>
    readonly Dictionary<uint, uint> _dicGameTextFix = [];

    /// <inheritdoc cref="Texts.ShowsIds"/>
    public bool _bShowGameTxtID
    {
        get => Texts.ShowsIds;
        set => Texts.ShowsIds = value;
    }

    static Texts Texts => GameApplication.Instance.Texts;

    public Language GetLanguageCode() => Texts.Language;

    /// <summary>Reads all texts again, because a patch may have changed them.</summary>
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

    /// <summary>Returns the text of an id in the player's language, or <paramref name="def"/> if there is none.</summary>
    public string GetGameText(uint idText, string def) =>
        Find(idText) ?? (_dicGameTextFix.TryGetValue(idText, out uint other) ? Find(other) : null) ?? def;

    /// <summary>Returns the player's language from a text in all four, as the server sends it: "English;Simplified;Traditional;Russian".</summary>
    public string GetGameTextByStr(string strInfo, string def) => strInfo.Split(';') is { Length: >= LanguageCount } parts ? parts[(int)Texts.Language - 1] : def;

    static string? Find(uint id)
    {
        Span<char> digits = stackalloc char[10];
        id.TryFormat(digits, out int length, provider: CultureInfo.InvariantCulture);
        return Texts.Find(digits[..length]);
    }
}
