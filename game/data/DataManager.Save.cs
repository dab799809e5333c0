namespace Gloamhold;

// The save: one file, and one way to write it.
public sealed partial class DataManager
{
    /// <summary>The preference that holds the code with which the world gives the hero back.</summary>
    internal const string RecoveryKey = "GHRECOVERYKEY";

    const string SaveName = "torvane_gh_local.data";

    readonly KeptFile _saveFile;

    UserData? _userdata;

    /// <summary>The save that nobody can read, or null. It keeps its place until another hero is saved; the player should know before that.</summary>
    public string? UnreadableSave => _userdata is { Hero: null } ? _saveFile.Damaged : null;

    /// <summary>Another program holds the save, as a backup does for a moment. The loading waits for it.</summary>
    public bool IsSaveHeld => _saveFile.IsHeld;

    /// <summary>The disk takes no save. The player should know before he goes on.</summary>
    public bool IsSaveRefused => _saveFile.IsRefused;

    /// <summary>None before it is loaded.</summary>
    public UserData? GetUserData() => _userdata;

    /// <summary>Something changed that must not be lost. All changes of a frame are written together when the next one begins, so call it freely.</summary>
    public void SaveUserData() => _saveFile.Mark();

    /// <summary>Reads the save. One that can't be read is never written over.</summary>
    public bool LoadUserData()
    {
        _saveFile.Write(atOnce: true);
        _userdata = _saveFile.Read(UserData.Read) ?? new();
        return true;
    }

    /// <summary>Another hero goes on from here. The save of this one, as he is now, is kept aside.</summary>
    /// <param name="player">The id of the player to whom the other belongs.</param>
    /// <exception cref="IOException">The disk takes no copy; nothing has changed.</exception>
    public void ReplaceUserData(Player hero, string player)
    {
        SaveUserData();
        _saveFile.Write(atOnce: true);
        if (IsSaveRefused)
            throw new IOException("The save can't be written.");
        _saveFile.KeepCopy();
        UserData.SaveUUID(player);
        ResetDataMgr();
        _userdata = new() { Hero = hero };
        SaveUserData();
        _saveFile.Write(atOnce: true); // before anybody remembers his code as this hero's
    }
}
