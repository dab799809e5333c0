using System.Security.Cryptography;

namespace Gloamhold.Server;

/// <summary>The register of all heroes who have ever logged in, with their recovery codes and copies. An unknown hero is added at once.</summary>
static class HeroRegister
{
    const int FirstNumber = 100_001, CodeLength = 10;
    const string CodeCharacters = "abcdefghjkmnpqrstuvwxyz23456789"; // without characters that look alike

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS hero (number INTEGER PRIMARY KEY, player TEXT UNIQUE NOT NULL, since INTEGER NOT NULL, code TEXT UNIQUE NOT NULL, copy TEXT)");
    }

    /// <summary>Returns the permanent number of the player's hero.</summary>
    public static long GetNumber(Ask ask)
    {
        if (Find() is not 0 and var known)
            return known;
        long number = Math.Max(FirstNumber, ask.Data.FirstValue($"SELECT max(number) FROM hero", 0L) + 1);
        ask.Data.Run($"INSERT INTO hero VALUES ({number}, {ask.Player}, {ask.Now}, {$"{number}@{RandomNumberGenerator.GetString(CodeCharacters, CodeLength)}"}, NULL)");
        return number;

        long Find() => ask.Data.FirstValue($"SELECT number FROM hero WHERE player = {ask.Player}", 0L);
    }

    /// <summary>Returns when the hero was added, in seconds since 1970.</summary>
    public static long GetCreationTime(Ask ask) => ask.Data.FirstValue($"SELECT since FROM hero WHERE number = {GetNumber(ask)}", 0L);

    /// <summary>Saves a copy of the hero in place of the last one. Returns the code that restores him.</summary>
    public static string SaveCopy(Ask ask, string copy)
    {
        long number = GetNumber(ask);
        ask.Data.Run($"UPDATE hero SET copy = {copy} WHERE number = {number}");
        return ask.Data.FirstValue($"SELECT code FROM hero WHERE number = {number}", "");
    }

    /// <summary>Returns the copy and the player's id of the hero with a recovery code; null if there is none.</summary>
    public static (string Player, string Copy)? FindByCode(Ask ask, string code) =>
        ask.Data.Rows($"SELECT player, copy FROM hero WHERE code = {code} AND copy IS NOT NULL", static row => (row.GetString(0), row.GetString(1))) is [var hero] ? hero : null;
}
