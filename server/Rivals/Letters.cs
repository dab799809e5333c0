using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>The mails to a hero: a letter each week, and what codes bring. They come with every answer that can carry them until the game says that it has them.</summary>
static class Letters
{
    const int FirstId = 1001; // below 101 the game's own mails have their places
    const int Personal = 1;

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS letter(id INTEGER PRIMARY KEY AUTOINCREMENT, player TEXT, letter INTEGER, reason TEXT, time INTEGER, known INTEGER, UNIQUE(player, reason))");
        data.Run($"INSERT INTO sqlite_sequence(name, seq) SELECT 'letter', {FirstId} WHERE NOT EXISTS(SELECT 1 FROM sqlite_sequence WHERE name = 'letter')");
    }

    /// <summary>Those that the game doesn't have yet.</summary>
    public static JsonArray Waiting(Ask ask)
    {
        LetterData[] weekly = [.. DataManager.Instance()._arrLetter.Where(static letter => letter._code.Length == 0)];
        int week = (ask.Day + 4) / 7; // on Sundays
        if (weekly.Length > 0)
            Send(ask, weekly[week % weekly.Length], $"week {week}");
        return [.. ask.Data.Rows($"SELECT id, letter, time FROM letter WHERE player = {ask.Player} AND known = 0 ORDER BY id", static row => (Id: row.GetInt64(0), Letter: Find(row.GetInt64(1)), Time: row.GetInt64(2)))
            .Where(static mail => mail.Letter is not null).Select(static mail => new JsonObject
            {
                ["id"] = mail.Id.Digits(),
                ["type"] = Personal.Digits(),
                ["playerid"] = "0",
                ["titleid"] = mail.Letter!._title.Digits(),
                ["strtitle"] = "",
                ["contentid"] = mail.Letter._text.Digits(),
                ["strcontent"] = "",
                ["puttime"] = mail.Time.Digits(),
                ["gettime"] = "0",
                ["reward"] = Gifts(mail.Letter),
            })];
    }

    /// <summary>The letter that a word brings. False if it brings none, or he has had it.</summary>
    public static bool Redeem(Ask ask, string code) =>
        code.Length > 0 && DataManager.Instance()._arrLetter.Find(letter => letter._code.Equals(code, StringComparison.OrdinalIgnoreCase)) is { } letter && Send(ask, letter, $"code {letter._code}");

    public static void Acknowledge(Ask ask, long id) => ask.Data.Run($"UPDATE letter SET known = 1 WHERE player = {ask.Player} AND id = {id}");

    /// <summary>What is in one of his letters; null if it isn't his.</summary>
    public static string? GiftsOf(Ask ask, long id) => Find(ask.Data.One($"SELECT letter FROM letter WHERE player = {ask.Player} AND id = {id}", 0L)) is { } letter ? Gifts(letter) : null;

    static bool Send(Ask ask, LetterData letter, string reason) => ask.Data.Run($"INSERT OR IGNORE INTO letter(player, letter, reason, time, known) VALUES({ask.Player}, {letter._id}, {reason}, {ask.Now}, 0)") > 0;

    static LetterData? Find(long id) => DataManager.Instance()._arrLetter.Find(letter => letter._id == id);

    static string Gifts(LetterData letter) => string.Join(';', letter._gifts.Select(static gift => $"{gift._uItemID}_{gift._nItemNum}"));
}
