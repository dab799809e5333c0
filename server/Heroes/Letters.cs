using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// The mails to a hero: a letter each week, and what codes bring. They come with every answer that can carry them until the game says that it has them.
/// The same letter always has the same number: the hero knows it again, even if the server has forgotten that it sent it.
/// </summary>
static class Letters
{
    /// <summary>The layer from which on people know him.</summary>
    public const int FirstLayer = 5;

    // A number is made of the week and the letter; words have weeks of their own, and so has each feast that has prizes.
    const int Kinds = 1000, Words = 1_000_000, PrizeDays = 2_000_000;
    const int Later = 50_000; // stands between the number of a prize and that of what a better one has more; no day is so late, so it shows
    const int Personal = 1;

    // What the game has heard of a letter: nothing for sure, all, and all before it began anew.
    const int Untold = 0, Known = 1, ToldBefore = 2;

    public static void Prepare(Database data) =>
        data.Run($"CREATE TABLE IF NOT EXISTS post(player TEXT, week INTEGER, letter INTEGER, time INTEGER, known INTEGER, PRIMARY KEY(player, week))");

    /// <summary>Those that the game doesn't have yet.</summary>
    public static JsonArray Waiting(Ask ask)
    {
        LetterData[] weekly = [.. DataManager.Instance()._arrLetter.Where(static letter => letter.IsWeekly)];
        int week = (ask.Day + 4) / 7; // on Sundays
        if (weekly.Length > 0 && ask.Whole("maplv") >= FirstLayer)
            Send(ask, weekly[week % weekly.Length], week);
        return [.. ask.Data.Rows($"SELECT week * {Kinds} + letter, letter, time FROM post WHERE player = {ask.Player} AND known <> {Known} ORDER BY week",
                static row => (Id: row.GetInt64(0), Letter: Find(row.GetInt64(1)), Time: row.GetInt64(2)))
            .Where(static mail => mail.Letter is not null).Select(mail => new JsonObject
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
                ["reward"] = GiftsOf(ask, mail.Id),
            })];
    }

    /// <summary>The letter that a word brings. False if it brings none, or he has had it: whoever heard no answer may say it again.</summary>
    public static bool Redeem(Ask ask, string code) => code.Length > 0
        && DataManager.Instance()._arrLetter.Find(letter => letter._code.Equals(code, StringComparison.OrdinalIgnoreCase)) is { } letter
        && (Send(ask, letter, Words + letter._id) || ask.Data.One($"SELECT known FROM post WHERE player = {ask.Player} AND week = {Words + letter._id}", Known) == Untold);

    /// <summary>The letter for a place among those who took part in something. If one came too early, since the clock was ahead, another brings what is more in it.</summary>
    /// <param name="occasion">A number that no other occasion has: the day on which it began, or that and some hundred thousands.</param>
    public static void SendPrize(Ask ask, eEventType kind, uint place, uint occasion)
    {
        long number = PrizeDays + occasion;
        if (DataManager.Instance().GetPrizes(kind).FirstOrDefault(letter => place <= letter._place) is { } letter
            && !Send(ask, letter, number) && letter._place < Sent(ask, number)?._place)
            Send(ask, letter, number + Later);
    }

    public static void Acknowledge(Ask ask, long id) => ask.Data.Run($"UPDATE post SET known = {Known} WHERE player = {ask.Player} AND week = {id / Kinds}");

    /// <summary>All of them come again. A hero who was brought back may be older than some; those that he has he knows.</summary>
    public static void Repeat(Ask ask) => ask.Data.Run($"UPDATE post SET known = {ToldBefore} WHERE player = {ask.Player} AND known = {Known}");

    /// <summary>What is in a letter: nothing if the town writes no such letter any more. The hero takes it once.</summary>
    public static string GiftsOf(Ask ask, long id)
    {
        long number = id / Kinds;
        var had = number / Later % 2 > 0 ? Sent(ask, number - Later)?._gifts : null;
        if (Find(id % Kinds) is not { } letter)
            return "";
        var rest = letter._gifts.Select(gift => new CItemInfo(gift._uItemID, gift._nItemNum - (had?.Find(other => other._uItemID == gift._uItemID)?._nItemNum ?? 0)));
        return Gifts.Write(rest.Where(static gift => gift._nItemNum > 0));
    }

    static bool Send(Ask ask, LetterData letter, long week) => ask.Data.Run($"INSERT OR IGNORE INTO post VALUES({ask.Player}, {week}, {letter._id}, {ask.Now}, {Untold})") > 0;

    static LetterData? Sent(Ask ask, long week) => Find(ask.Data.One($"SELECT letter FROM post WHERE player = {ask.Player} AND week = {week}", 0L));

    static LetterData? Find(long id) => DataManager.Instance()._arrLetter.Find(letter => letter._id == id);
}
