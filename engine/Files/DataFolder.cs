namespace Gloamhold.Engine;

/// <summary>Where the game keeps what it writes: the place that the platform gives to a program's own data.</summary>
public static class DataFolder
{
    /// <summary>This environment variable keeps the data elsewhere.</summary>
    public const string Variable = "GLOAMHOLD_DATA";

    /// <summary>The folder, made when it is first asked for. A program that is told another one sets it before that.</summary>
    public static string Path
    {
        get => field ??= Directory.CreateDirectory(Find()).FullName;
        set => field = Directory.CreateDirectory(value).FullName;
    }

    /// <summary>The full path of a file in the folder.</summary>
    public static string File(string name) => System.IO.Path.Combine(Path, name);

    // Linux: ~/.local/share (XDG), Windows: AppData/Local, macOS: ~/Library/Application Support.
    static string Find() =>
        Environment.GetEnvironmentVariable(Variable) is { Length: > 0 } own
            ? own
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Gloamhold");
}
