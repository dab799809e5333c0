namespace Gloamhold;

public sealed partial class DataManager
{
    GameConfig? _gameconfig;

    /// <summary>Returns the numbers that balance the game; defaults until their table is loaded.</summary>
    public GameConfig GetGameConfig() => _gameconfig ??= new(new(new("@config", null)));

    [Loads(1, "@config", "LoadGameConfigData failed!")]
    bool LoadGameConfigData()
    {
        var rows = new ConfigRows(GameApplication.Instance.LoadCsv("@config"));
        _gameconfig = new(rows);
        return rows.IsValid;
    }
}
