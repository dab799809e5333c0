namespace Gloamhold;

/// <summary>All that the console can do.</summary>
public static partial class Commands
{
    const string Source = "console"; // of what it gives, for the log

    public static readonly Command[] All = [.. Days, .. Things, .. Growth, .. World];

    /// <summary>The one of that word, however it is typed.</summary>
    public static Command? Find(string word) => Array.Find(All, command => command.Word.Equals(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Those whose words begin so, typed as one likes.</summary>
    public static Command[] Like(string start) => Array.FindAll(All, command => command.Word.StartsWith(start, StringComparison.OrdinalIgnoreCase));

    static GameApplication Game => GameApplication.Instance;

    static DataManager Data => Game.Data;
}
