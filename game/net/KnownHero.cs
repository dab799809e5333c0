using System.Globalization;

namespace Gloamhold;

/// <summary>A hero who has played on this machine. The world keeps him, and his code brings him back.</summary>
public sealed record KnownHero(string Code, uint Level, uint Layer, string Name)
{
    const string Key = "GHHEROES";
    const int Parts = 4;

    /// <summary>All of them, who has played last first.</summary>
    public static IEnumerable<KnownHero> All => GameApplication.Instance.Preferences.Get(Key, "").Split('\n').Select(static line => line.Split('\t', Parts)).Where(static parts => parts.Length == Parts)
        .Select(static parts => new KnownHero(parts[0], Number(parts[1]), Number(parts[2]), parts[3]));

    /// <summary>Remembers who he is by now.</summary>
    public static void Note(string code, Player hero)
    {
        if (hero.HasName)
            Keep(Others(code).Prepend(new(code, hero.GetLevel(), hero.GetMaxMapLev(), hero.GetName())));
    }

    /// <summary>From now on only his code leads to him.</summary>
    public static void Forget(string code) => Keep(Others(code));

    static IEnumerable<KnownHero> Others(string code) => All.Where(other => other.Code != code);

    static void Keep(IEnumerable<KnownHero> known)
    {
        GameApplication.Instance.Preferences.Set(Key, string.Join('\n', known.Select(static one => string.Join('\t', one.Code, one.Level, one.Layer, one.Name))));
        GameApplication.Instance.Preferences.Save();
    }

    static uint Number(string text) => uint.TryParse(text, CultureInfo.InvariantCulture, out uint number) ? number : 0;
}
