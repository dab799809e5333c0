namespace Gloamhold;

/// <summary>All that the console can do.</summary>
public static partial class Commands
{
    const string Source = "console"; // of what it gives, for the log

    public static readonly Command[] All = [.. Days, .. Things, .. Growth, .. World];

    public static Command? Find(string word) => Array.Find(All, command => command.Word == word);

    /// <summary>Those whose words begin so, however they are typed.</summary>
    public static Command[] Like(string start) => Array.FindAll(All, command => command.Word.StartsWith(start, StringComparison.OrdinalIgnoreCase));

    static GameApplication Game => GameApplication.Instance;

    static DataManager Data => Game.Data;
}
