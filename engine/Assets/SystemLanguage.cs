using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>The language of the player's system, for the first start.</summary>
public static partial class SystemLanguage
{
    const int LongestName = 85; // the longest name of a locale in Windows, with the 0 at its end

    public static Language Find() => Of(Locale());

    /// <summary>Returns the game's language for a locale such as "zh_TW.UTF-8" or "ru-RU"; English if the game doesn't have it.</summary>
    public static Language Of(string locale)
    {
        string[] parts = locale.Split('_', '-', '.', '@');
        return parts[0].ToLowerInvariant() switch
        {
            "zh" when parts.Any(part => part.ToLowerInvariant() is "hant" or "tw" or "hk" or "mo") && !parts.Contains("Hans") => Language.Traditional,
            "zh" => Language.Simplified,
            "ru" => Language.Russian,
            _ => Language.English,
        };
    }

    // The program runs without culture data, so .NET itself can't tell.
    static string Locale()
    {
        if (OperatingSystem.IsWindows())
        {
            char[] name = new char[LongestName];
            int length = GetUserDefaultLocaleName(name, name.Length);
            return new string(name, 0, Math.Max(0, length - 1));
        }
        string[] settings = ["LC_ALL", "LC_MESSAGES", "LANG"];
        return settings.Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value)) ?? "";
    }

    [LibraryImport("kernel32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int GetUserDefaultLocaleName([Out] char[] name, int size);
}
