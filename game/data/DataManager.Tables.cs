namespace Gloamhold;

// What all features share.
public sealed partial class DataManager
{
    GameConfig? _gameconfig;

    public readonly List<string> _listThanksList = [];

    /// <summary>The numbers that balance the game; the usual ones until their table is read.</summary>
    public GameConfig GetGameConfig() => _gameconfig ??= new(new(new("@config", null)));

    [Loads(1, "@config", "LoadGameConfigData failed!")]
    bool LoadGameConfigData()
    {
        var rows = new ConfigRows(GameApplication.Instance.LoadCsv("@config"));
        _gameconfig = new(rows);
        return rows.IsValid;
    }

    [Loads(1, "@thankslist", "LoadThanksListData failed!")]
    bool LoadThanksListData() => LoadWords("@thankslist", _listThanksList);

    // One word a row. A blank keeps a row from being empty.
    static bool LoadWords(string table, List<string> words)
    {
        words.Clear();
        return GameApplication.Instance.LoadCsv(table).Read(row =>
        {
            if (row[0] is not " ")
                words.Add(row.Text(0));
        });
    }
}
