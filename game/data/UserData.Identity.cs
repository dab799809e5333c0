using System.Security.Cryptography;
using System.Text;

namespace Gloamhold;

// Who plays here. The save is hidden with it, so the save carries it too: lost preferences must not cost a hero.
public sealed partial class UserData
{
    internal const string UuidEntry = "playerUUID";

    const string UuidKey = "GHUUUUUID", WhoEntry = "who", UploadKey = "key_uploadtime";
    const int KeyLength = 4; // letters of the id that hide the save

    /// <summary>After so many seconds the world gets another copy of the hero; 0 leaves that to others.</summary>
    public static uint uploadInterval = 1200;

    /// <summary>The player's id, made when it is first asked for.</summary>
    public static string GetUUID() => GameApplication.Instance.Preferences.Get(UuidKey, "") is { Length: >= KeyLength } uuid ? uuid : RefreshUUID();

    /// <summary>Another hero is another player.</summary>
    public static string RefreshUUID()
    {
        string uuid = Guid.NewGuid().ToString("n");
        SaveUUID(uuid);
        return uuid;
    }

    /// <summary>Where the preferences are lost, the file that is read first still tells who plays.</summary>
    internal static void Recall(Entries kept)
    {
        if (!GameApplication.Instance.Preferences.Has(UuidKey) && kept.Has(UuidEntry))
            SaveUUID(kept.Get<string>(UuidEntry));
    }

    /// <summary>Hides a text from those who open a file in passing.</summary>
    /// <param name="str">What to hide.</param>
    /// <param name="player">The id of the player who alone can read it.</param>
    public static string Encrypt(string str, string player) => Convert.ToBase64String(Des.Encrypt(Encoding.Unicode.GetBytes(str), Key(player)));

    /// <summary>The hidden text; nothing if it is none, or was hidden for another player.</summary>
    public static string Decrypt(string str) => Decrypt(str, GetUUID());

    /// <inheritdoc cref="Decrypt(string)"/>
    public static string Decrypt(string str, string player)
    {
        try
        {
            return Encoding.Unicode.GetString(Des.Decrypt(Convert.FromBase64String(str), Key(player)));
        }
        catch (Exception fault) when (fault is FormatException or CryptographicException)
        {
            return "";
        }
    }

    /// <summary>From now on this player plays. What was known of the one before isn't true of him.</summary>
    internal static void SaveUUID(string uuid)
    {
        var preferences = GameApplication.Instance.Preferences;
        if (uuid.Length < KeyLength || uuid == preferences.Get(UuidKey, ""))
            return;
        if (preferences.Has(UuidKey))
        {
            preferences.Delete(UploadKey);
            Network.LeaveCode();
        }
        preferences.Set(UuidKey, uuid);
        preferences.Save();
    }

    /// <summary>The world has a copy of the hero as he is now.</summary>
    public static void SaveUploadTime()
    {
        GameApplication.Instance.Preferences.Set(UploadKey, Now);
        GameApplication.Instance.Preferences.Save();
    }

    /// <summary>Its copy has become old.</summary>
    public static bool IsUploadTime() => uploadInterval > 0 && Math.Abs(Now - GameApplication.Instance.Preferences.Get(UploadKey, 0L)) >= uploadInterval;

    /// <summary>Of this machine: the world's clock may not be known.</summary>
    static long Now => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    static byte[] Key(string player) => Encoding.Unicode.GetBytes(player[..KeyLength]);
}
