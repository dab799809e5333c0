namespace Gloamhold;

// The texts of the lessons, in all languages.
public sealed partial class DataManager
{
    readonly Dictionary<uint, string[]> _helpTexts = [];

    /// <summary>Returns the text of a lesson in the player's language; empty if there is none.</summary>
    public string GetHelpText(uint id) => _helpTexts.TryGetValue(id, out var words) ? words[(int)GetLanguageCode() - 1] : "";

    [Loads(55, "@helptext", "Load helptext.txt failed!")]
    bool LoadHelpTexts() => Records.Load("@helptext", _helpTexts, static row =>
        [.. Enumerable.Range(1, LanguageCount).Select(language => Engine.Texts.DecodeCell(row.Text(language)))]);
}
