namespace Gloamhold.Engine;

/// <summary>Where the game keeps what it writes: the place that the platform gives to a program's own data.</summary>
public static class DataFolder
{
    /// <summary>This environment variable keeps the data elsewhere.</summary>
    public const string Variable = "GLOAMHOLD_DATA";

    const long Spare = 1 << 20; // bytes that are left for the saves

    static FileStream? _claim;

    /// <summary>The folder, made when it is first asked for. A program that is told another one sets it before that.</summary>
    public static string Path
    {
        get => field ??= Directory.CreateDirectory(Find()).FullName;
        set => field = Directory.CreateDirectory(value).FullName;
    }

    /// <summary>Pictures that the game can paint anew at any time.</summary>
    public static string Pictures => File("pictures");

    /// <summary>The disk is so full that nothing but the saves should grow.</summary>
    public static bool IsNarrow
    {
        get
        {
            try
            {
                return new DriveInfo(Path).AvailableFreeSpace < Spare;
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return false; // a folder of the network doesn't tell
            }
        }
    }

    /// <summary>Deletes what the game can make again, for something that it can't. False if there was nothing.</summary>
    public static bool MakeRoom()
    {
        try
        {
            Directory.Delete(Pictures, recursive: true);
            Log.Warn("The disk takes no more, so the painted pictures were deleted.");
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>False if the game is already open on this folder: two of them would save over each other.</summary>
    public static bool Claim()
    {
        const int Shared = unchecked((int)0x80070020), Locked = unchecked((int)0x80070021), Again = 11, AgainOnMac = 35; // another program has it
        try
        {
            _claim = new FileStream(File("open"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); // until the program ends, however it ends
            return true;
        }
        catch (IOException fault) when (fault.HResult is Shared or Locked or Again or AgainOnMac)
        {
            return false;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return true; // where nothing can be written, nothing is saved over
        }
    }

    /// <summary>The full path of a file in the folder.</summary>
    public static string File(string name) => System.IO.Path.Combine(Path, name);

    // Linux: ~/.local/share (XDG), Windows: AppData/Local, macOS: ~/Library/Application Support.
    static string Find() =>
        Environment.GetEnvironmentVariable(Variable) is { Length: > 0 } own
            ? own
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Gloamhold");
}
