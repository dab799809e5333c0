using System.Security.Cryptography;
using System.Text;
using Gloamhold.Engine;

namespace Gloamhold;

// Who plays here. The save is hidden with it, so the save carries it too: lost preferences must not cost a hero.
public sealed partial class UserData
{
    const string UuidKey = "GHUUUUUID", UuidEntry = "playerUUID";
    const int KeyLength = 4; // letters of the id that hide the save

    /// <summary>The player's id, made when it is first asked for.</summary>
    public static string GetUUID() => GameApplication.Instance.Preferences.Get(UuidKey, "") is { Length: >= KeyLength } uuid ? uuid : RefreshUUID();

    /// <summary>Another hero is another player.</summary>
    public static string RefreshUUID()
    {
        string uuid = Guid.NewGuid().ToString("n");
        SaveUUID(uuid);
        return uuid;
    }

    /// <summary>Hides a text from those who open a file in passing.</summary>
    public static string Encrypt(string str) => Encrypt(str, GetUUID());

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

    static void SaveUUID(string uuid)
    {
        if (uuid.Length < KeyLength || uuid == GameApplication.Instance.Preferences.Get(UuidKey, ""))
            return;
        GameApplication.Instance.Preferences.Set(UuidKey, uuid);
        GameApplication.Instance.Preferences.Save();
    }

    static byte[] Key(string player) => Encoding.Unicode.GetBytes(player[..KeyLength]);
}
