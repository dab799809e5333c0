namespace Gloamhold.Engine;

/// <summary>The folder for all files that the game writes: the one that the operating system provides for a program's own data.</summary>
public static class DataFolder
{
    /// <summary>The environment variable that can name another data folder.</summary>
    public const string EnvironmentVariable = "GLOAMHOLD_DATA";

    const long ReservedForSaves = 1 << 20; // bytes

    static FileStream? _lockFile;

    /// <summary>The path of the folder, which is created at the first use. To use another folder, set it before that.</summary>
    public static string Path
    {
        get => field ??= Directory.CreateDirectory(Find()).FullName;
        set => field = Directory.CreateDirectory(value).FullName;
    }

    /// <summary>The folder of painted pictures. It is a cache: the game can paint them again.</summary>
    public static string PictureFolder => File("pictures");

    /// <summary>True if the disk is nearly full, so that only the saves may still grow.</summary>
    public static bool IsDiskNearlyFull
    {
        get
        {
            try
            {
                return new DriveInfo(Path).AvailableFreeSpace < ReservedForSaves;
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return false; // the free space of a network folder may be unknown
            }
        }
    }

    /// <summary>Deletes the painted pictures to make room for a save. Returns false if that fails or there are none.</summary>
    public static bool FreeDiskSpace()
    {
        try
        {
            Directory.Delete(PictureFolder, recursive: true);
            Log.Warn("The disk takes no more, so the painted pictures were deleted.");
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Locks the folder until the program ends. Returns false if another running game has locked it: two games would overwrite each other's saves.</summary>
    public static bool TryLock()
    {
        const int SharingViolation = unchecked((int)0x80070020), LockViolation = unchecked((int)0x80070021), WouldBlock = 11, WouldBlockOnMac = 35; // the errors if another program has locked the file
        try
        {
            _lockFile = new FileStream(File("open"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); // stays open until the program ends, even if it crashes
            return true;
        }
        catch (IOException fault) when (fault.HResult is SharingViolation or LockViolation or WouldBlock or WouldBlockOnMac)
        {
            return false;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return true; // where nothing can be written, two games can't overwrite each other's saves
        }
    }

    public static string File(string name) => System.IO.Path.Combine(Path, name);

    // Linux: ~/.local/share (XDG), Windows: AppData/Local, macOS: ~/Library/Application Support.
    static string Find() =>
        Environment.GetEnvironmentVariable(EnvironmentVariable) is { Length: > 0 } own
            ? own
            : System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Gloamhold");
}
