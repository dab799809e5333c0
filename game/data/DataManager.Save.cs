namespace Gloamhold;

// The save: one file, and one way to write it.
public sealed partial class DataManager
{
    /// <summary>The preference that holds the code with which the world gives the hero back.</summary>
    internal const string RecoveryKey = "GHRECOVERYKEY";

    const string SaveName = "torvane_gh_local.data";
    const int LastTries = 30; // ten a second

    readonly KeptFile _saveFile;

    KeptFile? _copyFile; // of the hero who plays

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

    /// <summary>Keeps the hero who plays, as he is now, also in the file in which he waits while another one does.</summary>
    public void KeepHero()
    {
        string name = KnownHero.FileOf(UserData.GetUUID());
        if (_copyFile?.Name != name)
            _copyFile = new(name, () => _userdata?.Pack());
        _copyFile.Mark();
    }

    /// <summary>Reads the save. One that can't be read is never written over.</summary>
    public bool LoadUserData()
    {
        _saveFile.Write(atOnce: true);
        _userdata = _saveFile.Read(UserData.Read) ?? new();
        if (Hero is not { } hero)
            return true;
        hero._ListMailData.AddRange(_oldMails.Where(mail => hero.GetMailByID(mail._uID) is null && hero.GetMailStatus(mail._uID) is not { nHaveGet: CMailStatus.Deleted }));
        foreach (var mail in hero._ListMailData)
            hero.AddMailStatus(new() { uMailID = mail._uID, nType = mail._nType }); // of which nothing was noted, he hasn't taken
        return true;
    }

    /// <summary>The loading has waited long enough for a save that can't be opened: it goes on as with a damaged one.</summary>
    public void GiveUpHeldSave() => _saveFile.GiveUp();

    /// <summary>Another hero goes on from here. This one waits in his own file, as he is now.</summary>
    /// <param name="player">The id of the player to whom the other belongs.</param>
    /// <exception cref="IOException">The disk doesn't take this one; nothing has changed.</exception>
    public void ReplaceUserData(UserData save, string player)
    {
        SaveUserData();
        KeepHero();
        if (!_saveFile.Write(atOnce: true) || !_copyFile!.Write(atOnce: true))
            throw new IOException("The save can't be written.");
        UserData.SaveUUID(player);
        ResetDataMgr();
        SaveCacheData(); // only who plays can read it, and some of it is for all of them
        _userdata = save;
        SaveUserData();
        _saveFile.Write(atOnce: true); // before anybody remembers his code as this hero's
    }

    /// <summary>Writes all before the game ends. Nobody tries again after that, so it waits some seconds for whoever holds the save. False if the hero isn't on the disk then.</summary>
    public bool WriteLast()
    {
        SaveUserData();
        KeepHero();
        bool saved = Write(atOnce: true);
        for (int tries = LastTries; !saved && tries > 0; tries--)
        {
            Thread.Sleep(100);
            saved = Write(atOnce: true);
        }
        return saved;
    }
}
