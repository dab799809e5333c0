using System.Security.Cryptography;

namespace Gloamhold.Server;

/// <summary>The heroes that the world knows, by their players' ids. Whoever asks for one that it doesn't know yet makes him known.</summary>
static class Heroes
{
    const int FirstNumber = 100_001, CodeLength = 10;
    const string CodeSigns = "abcdefghjkmnpqrstuvwxyz23456789"; // none looks like another

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS hero (number INTEGER PRIMARY KEY, player TEXT UNIQUE NOT NULL, since INTEGER NOT NULL, code TEXT UNIQUE NOT NULL, copy TEXT)");
    }

    /// <summary>A number that is his for ever.</summary>
    public static long Number(Ask ask)
    {
        if (Find() is not 0 and var known)
            return known;
        long number = Math.Max(FirstNumber, ask.Data.One($"SELECT max(number) FROM hero", 0L) + 1);
        ask.Data.Run($"INSERT INTO hero VALUES ({number}, {ask.Player}, {ask.Now}, {$"{number}@{RandomNumberGenerator.GetString(CodeSigns, CodeLength)}"}, NULL)");
        return number;

        long Find() => ask.Data.One($"SELECT number FROM hero WHERE player = {ask.Player}", 0L);
    }

    /// <summary>When he first came.</summary>
    public static long Since(Ask ask) => ask.Data.One($"SELECT since FROM hero WHERE number = {Number(ask)}", 0L);

    /// <summary>Keeps a copy of him, in place of the last one. The code that answers brings him back.</summary>
    public static string Keep(Ask ask, string copy)
    {
        long number = Number(ask);
        ask.Data.Run($"UPDATE hero SET copy = {copy} WHERE number = {number}");
        return ask.Data.One($"SELECT code FROM hero WHERE number = {number}", "");
    }

    /// <summary>The hero of a code, and whose he is; null if there is none.</summary>
    public static (string Player, string Copy)? Find(Ask ask, string code) =>
        ask.Data.Rows($"SELECT player, copy FROM hero WHERE code = {code} AND copy IS NOT NULL", static row => (row.GetString(0), row.GetString(1))) is [var hero] ? hero : null;
}
