using System.Globalization;

namespace Gloamhold;

/// <summary>
/// A hero who has played on this machine. He waits in a file of his own, whoever plays meanwhile. The world has a copy too, for the day on which that file is gone.
/// </summary>
/// <param name="Code">It brings him back.</param>
public sealed record KnownHero(string Code, uint Level, uint Layer, string Name)
{
    const string Key = "GHHEROES", Folder = "heroes", Ending = ".data";
    const int Parts = 4;

    /// <summary>All who wait, who has left last first.</summary>
    public static IEnumerable<KnownHero> All =>
        from one in Files.Select(static file => file.Read(UserData.ReadWho)).OfType<KnownHero>().Concat(Listed).DistinctBy(static one => one.Code)
        where GameApplication.Instance.GetPlayer() is null || one.Code != Network.RecoveryCode // who plays is listed too, in case he is lost
        select one;

    /// <summary>What he is called here, also before he has told his name.</summary>
    public string Title => Name.Length > 0 ? Name : GameApplication.Instance.Texts["@hero"];

    static IEnumerable<KnownHero> Listed => GameApplication.Instance.Preferences.Get(Key, "").Split('\n').Select(Parse).OfType<KnownHero>();

    /// <summary>Those in which heroes wait.</summary>
    static IEnumerable<SafeFile> Files =>
        from file in new DirectoryInfo(DataFolder.File(Folder)) is { Exists: true } folder ? folder.GetFiles($"*{Ending}*") : []
        orderby file.LastWriteTimeUtc descending
        group file by file.FullName[..(file.FullName.LastIndexOf(Ending, StringComparison.Ordinal) + Ending.Length)] into one // a write that was cut off leaves only what stands beside it
        where GameApplication.Instance.GetPlayer() is null || one.Key != DataFolder.File(FileOf(UserData.GetUUID())) // his own may tell a code that he no longer has
        select new SafeFile(one.Key);

    /// <summary>Who he is by now.</summary>
    public static KnownHero Of(Player hero, string code) => new(code, hero.GetLevel(), hero.GetMaxMapLev(), hero.HasName ? hero.GetName() : "");

    /// <summary>Reads what <see cref="ToString"/> gave; null if it is something else.</summary>
    public static KnownHero? Parse(string line) => line.Split('\t', Parts) is [var code, var level, var layer, var name] ? new(code, Number(level), Number(layer), name) : null;

    /// <summary>Remembers who the one who plays is by now. A world that began anew has given him another code: the one before brings nobody back.</summary>
    public static void Note(string code, Player hero) => Keep(Others(code).Where(static other => other.Code != Network.RecoveryCode).Prepend(Of(hero, code)));

    /// <summary>Nothing of him is left here. False if another program holds his file: he stays until that lets go.</summary>
    public bool Delete()
    {
        try
        {
            foreach (var file in Files.Where(file => file.ReadPatiently(UserData.ReadWho)?.Code == Code))
                Array.ForEach(Directory.GetFiles(DataFolder.File(Folder), Path.GetFileName(file.Path) + "*"), File.Delete);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error("A hero's file could not be deleted", fault);
            return false;
        }
        Keep(Others(Code));
        return true;
    }

    /// <summary>The file in which a player's hero waits.</summary>
    internal static string FileOf(string player) => Path.Combine(Folder, Uri.EscapeDataString(player) + Ending);

    /// <summary>The save of the hero who waits here and has this code, and whose he is; none if there is only the world's copy.</summary>
    internal static (UserData Save, string Player, KnownHero Who)? Find(string code)
    {
        foreach (var file in Files)
        {
            string player = "";
            if (file.ReadPatiently(UserData.ReadWho) is { } who && who.Code == code && file.ReadPatiently(data => UserData.Read(data, out player)) is { Hero: not null } save)
                return (save, player, who);
        }
        return null;
    }

    public override string ToString() => string.Join('\t', Code, Level.ToString(CultureInfo.InvariantCulture), Layer.ToString(CultureInfo.InvariantCulture), Name);

    static IEnumerable<KnownHero> Others(string code) => Listed.Where(other => other.Code != code);

    static void Keep(IEnumerable<KnownHero> known)
    {
        GameApplication.Instance.Preferences.Set(Key, string.Join('\n', known));
        GameApplication.Instance.Preferences.Save();
    }

    static uint Number(string text) => uint.TryParse(text, CultureInfo.InvariantCulture, out uint number) ? number : 0;
}
