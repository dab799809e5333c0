using System.Globalization;

namespace Gloamhold;

/// <summary>A hero who has been played on this machine. His save has a file of its own. The server keeps a copy too, in case that file gets lost.</summary>
/// <param name="Code">The code that brings the hero back; the player's id if the server has never sent one.</param>
public sealed record KnownHero(string Code, uint Level, uint Layer, string Name)
{
    const string PreferenceKey = "GHHEROES", Folder = "heroes", FileExtension = ".data";
    const int PartCount = 4;

    /// <summary>All heroes but the current one, the most recently played first.</summary>
    public static IEnumerable<KnownHero> All =>
        from one in SaveFiles.Select(static file => file.Read(UserData.ReadHeroInfo)).OfType<KnownHero>().Concat(ListedHeroes).DistinctBy(static one => one.Code)
        where GameApplication.Instance.GetPlayer() is null || one.Code != Network.RecoveryCode // the current hero is in the list too, in case his save gets lost
        select one;

    /// <summary>The hero's name, or a placeholder if he has none yet.</summary>
    public string DisplayName => Name.Length > 0 ? Name : GameApplication.Instance.Texts["@hero"];

    static IEnumerable<KnownHero> ListedHeroes => GameApplication.Instance.Preferences.Get(PreferenceKey, "").Split('\n').Select(Parse).OfType<KnownHero>();

    /// <summary>The saves of all heroes but the current one, the newest first.</summary>
    static IEnumerable<SafeFile> SaveFiles =>
        from file in new DirectoryInfo(DataFolder.File(Folder)) is { Exists: true } folder ? folder.GetFiles($"*{FileExtension}*") : []
        orderby file.LastWriteTimeUtc descending
        group file by file.FullName[..(file.FullName.LastIndexOf(FileExtension, StringComparison.Ordinal) + FileExtension.Length)] into one // an interrupted write may leave only the new version or the backup
        where GameApplication.Instance.GetPlayer() is null || one.Key != DataFolder.File(FileOf(UserData.GetUUID())) // the current hero's file may hold an outdated code
        select new SafeFile(one.Key);

    /// <summary>Returns the list entry of a hero as he is now.</summary>
    public static KnownHero Of(Player hero, string code) => new(code, hero.GetLevel(), hero.GetMaxMapLev(), hero.HasName ? hero.GetName() : "");

    /// <summary>Parses the result of <see cref="ToString"/>; null if the line is something else.</summary>
    public static KnownHero? Parse(string line) => line.Split('\t', PartCount) is [var code, var level, var layer, var name] ? new(code, ParseNumber(level), ParseNumber(layer), name) : null;

    /// <summary>Updates the current hero in the list. His former code is removed: a server that has lost its data gives him a new one.</summary>
    public static void UpdateCurrent(string code, Player hero) => SaveList(ListedExcept(code).Where(static other => other.Code != Network.RecoveryCode).Prepend(Of(hero, code)));

    /// <summary>Deletes all that this machine has of the hero. Returns false if another program has locked his file; then he stays in the list.</summary>
    public bool Delete()
    {
        try
        {
            foreach (var file in SaveFiles.Where(file => file.ReadPatiently(UserData.ReadHeroInfo)?.Code == Code))
                Array.ForEach(Directory.GetFiles(DataFolder.File(Folder), Path.GetFileName(file.Path) + "*"), File.Delete);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error("A hero's file could not be deleted", fault);
            return false;
        }
        SaveList(ListedExcept(Code));
        return true;
    }

    /// <summary>Returns the path of a hero's save within the data folder.</summary>
    internal static string FileOf(string playerId) => Path.Combine(Folder, Uri.EscapeDataString(playerId) + FileExtension);

    /// <summary>Finds a hero's save by his code, and the id of his player. Returns null if this machine has none.</summary>
    internal static (UserData Save, string Player, KnownHero Who)? Find(string code)
    {
        foreach (var file in SaveFiles)
        {
            string playerId = "";
            if (file.ReadPatiently(UserData.ReadHeroInfo) is { } who && who.Code == code && file.ReadPatiently(data => UserData.Read(data, out playerId)) is { Hero: not null } save)
                return (save, playerId, who);
        }
        return null;
    }

    public override string ToString() => string.Join('\t', Code, Level.ToString(CultureInfo.InvariantCulture), Layer.ToString(CultureInfo.InvariantCulture), Name);

    static IEnumerable<KnownHero> ListedExcept(string code) => ListedHeroes.Where(other => other.Code != code);

    static void SaveList(IEnumerable<KnownHero> known)
    {
        GameApplication.Instance.Preferences.Set(PreferenceKey, string.Join('\n', known));
        GameApplication.Instance.Preferences.Save();
    }

    static uint ParseNumber(string text) => uint.TryParse(text, CultureInfo.InvariantCulture, out uint number) ? number : 0;
}
