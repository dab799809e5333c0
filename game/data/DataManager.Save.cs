namespace Gloamhold;

public sealed partial class DataManager
{
    /// <summary>The key of the preference with the recovery code, for which the server gives back the hero.</summary>
    internal const string RecoveryKey = "GHRECOVERYKEY";

    const string SaveName = "torvane_gh_local.data";
    const int FinalWriteTries = 30; // one every 100 ms

    readonly PlayerFile _saveFile;

    PlayerFile? _copyFile; // the current hero's own file

    UserData? _userdata;

    /// <summary>The path of a save that can't be read, or null. The file stays until another hero is saved, so the player should know before.</summary>
    public string? UnreadableSave => _userdata is { Hero: null } ? _saveFile.Damaged : null;

    /// <summary>True while another program, such as a backup, has locked the save. Loading waits for it.</summary>
    public bool IsSaveLocked => _saveFile.IsLocked;

    /// <summary>True if the save can't be written to the disk. The player should know before he plays on.</summary>
    public bool IsSaveRefused => _saveFile.IsFailing;

    /// <summary>Returns the content of the save; null until it is loaded.</summary>
    public UserData? GetUserData() => _userdata;

    /// <summary>Requests to write the save. All changes of a frame are written together when the next one begins, so call it freely.</summary>
    public void SaveUserData() => _saveFile.RequestWrite();

    /// <summary>Requests to write the hero to a file of his own too. It keeps him while another hero plays.</summary>
    public void SaveHeroFile()
    {
        string name = KnownHero.FileOf(UserData.GetUUID());
        if (_copyFile?.Name != name)
            _copyFile = new(name, () => _userdata?.Pack());
        _copyFile.RequestWrite();
    }

    /// <summary>Reads the save. A save that can't be read is never overwritten.</summary>
    public bool LoadUserData()
    {
        _saveFile.Write(atOnce: true);
        _userdata = _saveFile.Read(UserData.Read) ?? new();
        if (Hero is not { } hero)
            return true;
        hero._ListMailData.AddRange(_oldMails.Where(mail => hero.GetMailByID(mail._uID) is null && hero.GetMailStatus(mail._uID) is not { nHaveGet: CMailStatus.Deleted }));
        foreach (var mail in hero._ListMailData)
            hero.AddMailStatus(new() { uMailID = mail._uID, nType = mail._nType }); // a mail without a status has not been opened yet
        return true;
    }

    /// <summary>Stops waiting for a save that another program has locked, and treats it as damaged.</summary>
    public void GiveUpLockedSave() => _saveFile.GiveUp();

    /// <summary>Continues with another hero. The old one is first written to a file of his own.</summary>
    /// <param name="playerId">The player id of the new hero.</param>
    /// <exception cref="IOException">The old hero can't be written; nothing has changed.</exception>
    public void ReplaceUserData(UserData save, string playerId)
    {
        SaveUserData();
        SaveHeroFile();
        if (!_saveFile.Write(atOnce: true) || !_copyFile!.Write(atOnce: true))
            throw new IOException("The save can't be written.");
        UserData.SaveUUID(playerId);
        ResetDataMgr();
        SaveCacheData(); // the cache is encrypted with the player id, and has values for all heroes
        _userdata = save;
        SaveUserData();
        _saveFile.Write(atOnce: true); // the new hero must be on the disk before his recovery code is stored
    }

    /// <summary>Writes everything before the game ends, and tries again for three seconds if another program has locked a file. Returns false if the hero could not be saved.</summary>
    public bool WriteBeforeEnd()
    {
        SaveUserData();
        SaveHeroFile();
        bool saved = Write(atOnce: true);
        for (int tries = FinalWriteTries; !saved && tries > 0; tries--)
        {
            Thread.Sleep(100);
            saved = Write(atOnce: true);
        }
        return saved;
    }
}
