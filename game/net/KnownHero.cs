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

    /// <summary>All of them, who has left last first.</summary>
    public static IEnumerable<KnownHero> All => Waiting.Select(static one => one.Who).Concat(Listed).DistinctBy(static one => one.Code);

    /// <summary>What he is called here, also before he has told his name.</summary>
    public string Title => Name.Length > 0 ? Name : GameApplication.Instance.Texts["@hero"];

    static IEnumerable<KnownHero> Listed => GameApplication.Instance.Preferences.Get(Key, "").Split('\n').Select(Parse).OfType<KnownHero>();

    static IEnumerable<(KnownHero Who, SafeFile File)> Waiting =>
        from file in new DirectoryInfo(DataFolder.File(Folder)) is { Exists: true } folder ? folder.GetFiles($"*{Ending}*") : []
        orderby file.LastWriteTimeUtc descending
        group file by file.FullName[..(file.FullName.LastIndexOf(Ending, StringComparison.Ordinal) + Ending.Length)] into one // a write that was cut off leaves only what stands beside it
        where GameApplication.Instance.GetPlayer() is null || Path.GetFileName(one.Key) != Path.GetFileName(FileOf(UserData.GetUUID())) // who plays doesn't wait
        let safe = new SafeFile(one.Key)
        let who = safe.Read(UserData.ReadWho)
        where who is not null
        select (who, safe);

    /// <summary>Who he is by now.</summary>
    public static KnownHero Of(Player hero, string code) => new(code, hero.GetLevel(), hero.GetMaxMapLev(), hero.HasName ? hero.GetName() : "");

    /// <summary>Reads what <see cref="ToString"/> gave; null if it is something else.</summary>
    public static KnownHero? Parse(string line) => line.Split('\t', Parts) is [var code, var level, var layer, var name] ? new(code, Number(level), Number(layer), name) : null;

    /// <summary>Remembers who the one who plays is by now. A world that began anew has given him another code: the one before brings nobody back.</summary>
    public static void Note(string code, Player hero) => Keep(Others(code).Where(static other => other.Code != Network.RecoveryCode).Prepend(Of(hero, code)));

    /// <summary>Nothing of him is left here.</summary>
    public void Delete()
    {
        foreach (var (_, file) in Waiting.Where(one => one.Who.Code == Code).ToArray())
            Array.ForEach(Directory.GetFiles(DataFolder.File(Folder), Path.GetFileName(file.Path) + "*"), File.Delete);
        Keep(Others(Code));
    }

    /// <summary>The file in which a player's hero waits.</summary>
    internal static string FileOf(string player) => Path.Combine(Folder, Uri.EscapeDataString(player) + Ending);

    /// <summary>The save of the hero who waits here and has this code, and whose he is; none if there is only the world's copy.</summary>
    internal static (UserData Save, string Player, KnownHero Who)? Find(string code)
    {
        foreach (var (who, file) in Waiting.Where(one => one.Who.Code == code))
        {
            string player = "";
            if (file.ReadPatiently(data => UserData.Read(data, out player)) is { Hero: not null } save)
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
