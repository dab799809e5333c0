namespace Gloamhold;

/// <summary>All commands of the console.</summary>
public static partial class Commands
{
    const string RewardSource = "console"; // the reason for each reward, in the log

    public static readonly Command[] All = [.. Days, .. Things, .. Growth, .. World];

    /// <summary>Returns the command with this word, in upper or lower case; null if there is none.</summary>
    public static Command? Find(string word) => Array.Find(All, command => command.Word.Equals(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>Returns the commands that begin with these letters, in upper or lower case.</summary>
    public static Command[] FindMatching(string start) => Array.FindAll(All, command => command.Word.StartsWith(start, StringComparison.OrdinalIgnoreCase));

    static GameApplication Game => GameApplication.Instance;

    static DataManager Data => Game.Data;
}
