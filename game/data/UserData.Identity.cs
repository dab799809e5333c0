using System.Security.Cryptography;
using System.Text;

namespace Gloamhold;

// The player id. The save is encrypted with it and also contains it, so that lost preferences don't cost the hero.
public sealed partial class UserData
{
    internal const string UuidEntry = "playerUUID";

    const string UuidKey = "GHUUUUUID", HeroInfoEntry = "who", UploadKey = "key_uploadtime";
    const int KeyLength = 4; // characters of the player id; they are the key for encryption

    /// <summary>Seconds until the server gets a new copy of the hero; 0 if the game doesn't send it by itself.</summary>
    public static uint uploadInterval = 1200;

    /// <summary>Returns the player id, and creates it at the first call.</summary>
    public static string GetUUID() => GameApplication.Instance.Preferences.Get(UuidKey, "") is { Length: >= KeyLength } uuid ? uuid : RefreshUUID();

    /// <summary>Creates a new player id. Each hero has one of his own.</summary>
    public static string RefreshUUID()
    {
        string uuid = Guid.NewGuid().ToString("n");
        SaveUUID(uuid);
        return uuid;
    }

    /// <summary>Takes the player id from a file if the preferences have lost it.</summary>
    internal static void RestoreUUID(Entries kept)
    {
        if (!GameApplication.Instance.Preferences.Has(UuidKey) && kept.Has(UuidEntry))
            SaveUUID(kept.Get<string>(UuidEntry));
    }

    /// <summary>Encrypts a text, so that nobody reads it by accident. This is no protection against cheating.</summary>
    /// <param name="playerId">The player id, which is needed to decrypt the text.</param>
    public static string Encrypt(string str, string playerId) => Convert.ToBase64String(Des.Encrypt(Encoding.Unicode.GetBytes(str), Key(playerId)));

    /// <summary>Decrypts a text. Returns an empty one if it is damaged or belongs to another player id.</summary>
    public static string Decrypt(string str) => Decrypt(str, GetUUID());

    /// <inheritdoc cref="Decrypt(string)"/>
    public static string Decrypt(string str, string playerId)
    {
        try
        {
            return Encoding.Unicode.GetString(Des.Decrypt(Convert.FromBase64String(str), Key(playerId)));
        }
        catch (Exception fault) when (fault is FormatException or CryptographicException)
        {
            return "";
        }
    }

    /// <summary>Changes the player id, and deletes what was stored for the old one.</summary>
    internal static void SaveUUID(string uuid)
    {
        var preferences = GameApplication.Instance.Preferences;
        if (uuid.Length < KeyLength || uuid == preferences.Get(UuidKey, ""))
            return;
        if (preferences.Has(UuidKey))
        {
            preferences.Delete(UploadKey);
            Network.KeepFormerCode();
        }
        preferences.Set(UuidKey, uuid);
        preferences.Save();
    }

    /// <summary>Called when the server has got a copy of the hero.</summary>
    public static void SaveUploadTime()
    {
        GameApplication.Instance.Preferences.Set(UploadKey, Now);
        GameApplication.Instance.Preferences.Save();
    }

    /// <summary>True if the server needs a new copy of the hero.</summary>
    public static bool IsUploadTime() => uploadInterval > 0 && Math.Abs(Now - GameApplication.Instance.Preferences.Get(UploadKey, 0L)) >= uploadInterval;

    /// <summary>Seconds since 1970 by the clock of this machine, because the server's time may be unknown.</summary>
    static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    static byte[] Key(string playerId) => Encoding.Unicode.GetBytes(playerId[..KeyLength]);
}
