using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// The letters to heroes: one each week, prizes, and those that codes bring. A letter is sent again until the game confirms it.
/// The same letter always has the same number, so the game recognizes it even if the server has lost its database.
/// </summary>
static class Letters
{
    /// <summary>The layer from which on a hero gets notices and the weekly letters.</summary>
    public const int FirstLayer = 5;

    // A letter's number consists of a week and the letter's id. Letters from codes and prizes have their own ranges of weeks.
    const int IdsPerWeek = 1000, FirstCodeWeek = 1_000_000, FirstPrizeWeek = 2_000_000;
    const int SecondPrizeOffset = 50_000; // added to a prize's week for a second letter, which brings the rest of a better prize; days never get this high
    const int PersonalType = 1;

    // Whether the game has a letter: not confirmed, confirmed, or confirmed before the last login.
    const int Unconfirmed = 0, Confirmed = 1, ConfirmedBefore = 2;

    public static void Prepare(Database data) =>
        data.Run($"CREATE TABLE IF NOT EXISTS post(player TEXT, week INTEGER, letter INTEGER, time INTEGER, known INTEGER, PRIMARY KEY(player, week))");

    /// <summary>Returns the letters that the game has not confirmed, with this week's letter.</summary>
    public static JsonArray GetUnconfirmed(Ask ask)
    {
        LetterData[] weekly = [.. DataManager.Instance()._arrLetter.Where(static letter => letter.IsWeekly)];
        int week = (ask.Day + 4) / 7; // a new letter comes on Sundays
        if (weekly.Length > 0 && ask.Whole("maplv") >= FirstLayer)
            Send(ask, weekly[week % weekly.Length], week);
        return [.. ask.Data.Rows($"SELECT week * {IdsPerWeek} + letter, letter, time FROM post WHERE player = {ask.Player} AND known <> {Confirmed} ORDER BY week",
                static row => (Id: row.GetInt64(0), Letter: Find(row.GetInt64(1)), Time: row.GetInt64(2)))
            .Where(static mail => mail.Letter is not null).Select(mail => new JsonObject
            {
                ["id"] = mail.Id.ToJsonText(),
                ["type"] = PersonalType.ToJsonText(),
                ["playerid"] = "0",
                ["titleid"] = mail.Letter!._title.ToJsonText(),
                ["strtitle"] = "",
                ["contentid"] = mail.Letter._text.ToJsonText(),
                ["strcontent"] = "",
                ["puttime"] = mail.Time.ToJsonText(),
                ["gettime"] = "0",
                ["reward"] = GiftsOf(ask, mail.Id),
            })];
    }

    /// <summary>Sends the letter that a code brings. Returns false if the code is wrong or used up. It can be repeated until the game confirms the letter.</summary>
    public static bool Redeem(Ask ask, string code) => code.Length > 0
        && DataManager.Instance()._arrLetter.Find(letter => letter._code.Equals(code, StringComparison.OrdinalIgnoreCase)) is { } letter
        && (Send(ask, letter, FirstCodeWeek + letter._id) || ask.Data.FirstValue($"SELECT known FROM post WHERE player = {ask.Player} AND week = {FirstCodeWeek + letter._id}", Confirmed) == Unconfirmed);

    /// <summary>Sends the prize for a place in a contest. If a smaller prize was sent too early, because the clock was ahead, a second letter brings the rest.</summary>
    /// <param name="contestNumber">A number that no other contest has: the day on which it began, plus a multiple of 100,000 to keep contests of the same day apart.</param>
    public static void SendPrize(Ask ask, eEventType kind, uint place, uint contestNumber)
    {
        long week = FirstPrizeWeek + contestNumber;
        if (DataManager.Instance().GetPrizes(kind).FirstOrDefault(letter => place <= letter._place) is { } letter
            && !Send(ask, letter, week) && letter._place < FindSent(ask, week)?._place)
            Send(ask, letter, week + SecondPrizeOffset);
    }

    public static void Acknowledge(Ask ask, long letterNumber) => ask.Data.Run($"UPDATE post SET known = {Confirmed} WHERE player = {ask.Player} AND week = {letterNumber / IdsPerWeek}");

    /// <summary>Sends all letters again, because a restored hero may be older than some of them. The game ignores those that he has.</summary>
    public static void SendAllAgain(Ask ask) => ask.Data.Run($"UPDATE post SET known = {ConfirmedBefore} WHERE player = {ask.Player} AND known = {Confirmed}");

    /// <summary>Returns the gifts in a letter; empty if the game no longer has this letter. The game lets the hero take them only once.</summary>
    public static string GiftsOf(Ask ask, long letterNumber)
    {
        long week = letterNumber / IdsPerWeek;
        var firstGifts = week / SecondPrizeOffset % 2 > 0 ? FindSent(ask, week - SecondPrizeOffset)?._gifts : null; // a second letter only brings what the first one lacked
        if (Find(letterNumber % IdsPerWeek) is not { } letter)
            return "";
        var rest = letter._gifts.Select(gift => new CItemInfo(gift._uItemID, gift._nItemNum - (firstGifts?.Find(other => other._uItemID == gift._uItemID)?._nItemNum ?? 0)));
        return Gifts.WriteItems(rest.Where(static gift => gift._nItemNum > 0));
    }

    static bool Send(Ask ask, LetterData letter, long week) => ask.Data.Run($"INSERT OR IGNORE INTO post VALUES({ask.Player}, {week}, {letter._id}, {ask.Now}, {Unconfirmed})") > 0;

    static LetterData? FindSent(Ask ask, long week) => Find(ask.Data.FirstValue($"SELECT letter FROM post WHERE player = {ask.Player} AND week = {week}", 0L));

    static LetterData? Find(long id) => DataManager.Instance()._arrLetter.Find(letter => letter._id == id);
}
