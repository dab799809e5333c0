namespace Gloamhold.Engine;

/// <summary>The folder for all files that the game writes: the one that the operating system provides for a program's own data.</summary>
public static class DataFolder
{
    /// <summary>The environment variable that can name another data folder.</summary>
    public const string Variable = "GLOAMHOLD_DATA";

    const long Spare = 1 << 20; // bytes

    static FileStream? _claim;

    /// <summary>The path of the folder, which is created at the first use. To use another folder, set it before that.</summary>
    public static string Path
    {
        get => field ??= Directory.CreateDirectory(Find()).FullName;
        set => field = Directory.CreateDirectory(value).FullName;
    }

    /// <summary>The folder of painted pictures. It is a cache: the game can paint them again.</summary>
    public static string Pictures => File("pictures");

    /// <summary>True if the disk is nearly full, so that only the saves may still grow.</summary>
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
                return false; // the free space of a network folder may be unknown
            }
        }
    }

    /// <summary>Deletes the painted pictures to make room for a save. Returns false if that fails or there are none.</summary>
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

    /// <summary>Locks the folder until the program ends. Returns false if another running game has locked it: two games would overwrite each other's saves.</summary>
    public static bool Claim()
    {
        const int Shared = unchecked((int)0x80070020), Locked = unchecked((int)0x80070021), Again = 11, AgainOnMac = 35; // the errors if another program has locked the file
        try
        {
            _claim = new FileStream(File("open"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); // stays open until the program ends, even if it crashes
            return true;
        }
        catch (IOException fault) when (fault.HResult is Shared or Locked or Again or AgainOnMac)
        {
            return false;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return true; // where nothing can be written, two games can't overwrite each other's saves
        }
    }

    /// <summary>Returns the full path of a file in the folder.</summary>
    public static string File(string name) => System.IO.Path.Combine(Path, name);

    // Linux: ~/.local/share (XDG), Windows: AppData/Local, macOS: ~/Library/Application Support.
    static string Find() =>
        Environment.GetEnvironmentVariable(Variable) is { Length: > 0 } own
            ? own
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Gloamhold");
}
