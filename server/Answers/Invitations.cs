using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Who has come down because of the hero, and whether a code may be his friend's.</summary>
[Answers("/myinvite.php")]
[Answers("/acceptinvite.php")]
sealed class Invitations : IAnswer, INews
{
    const float Share = 1 / 50f; // of all who set out after him: one in some nine days
    const int Remembered = 800; // days
    const uint Newcomer = 30; // layers
    const uint Question = 1 << 20; // of chance: no other one is so high

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS inviter(who INTEGER PRIMARY KEY, player TEXT)");

    public JsonObject Answer(Ask ask)
    {
        if (ask.Body["code"] is not null) // whoever plays here can't be his friend
            return ask.Data.One($"SELECT count(*) FROM inviter WHERE who = {ask.Whole("code")}", 0) == 0 ? Ask.Yes() : Ask.No();
        uint who = (uint)ask.Whole("invitecode");
        ask.Data.Run($"INSERT OR REPLACE INTO inviter VALUES({who}, {ask.Player})");
        int since = Math.Max((int)Calendar.DayOf((uint)ask.Whole("since")), ask.Day - Remembered);
        var friends = Career.Begun(ask.Town, since, ask.Day).Where(id => Luck.Of(id, Question + who) < Share).Select(id => Rivals.Find(ask, id)).OfType<Contender>();
        return Ask.Yes(("invitelayer", Newcomer), ("inviteitem", "1_60"), ("players", new JsonArray([.. friends.OrderByDescending(static one => one.Layer).Select(one =>
        {
            var row = ask.Describe(one);
            (row["maxmaplev"], row["data"]) = (one.Layer.Digits(), RivalBuild.Of(one));
            return row;
        })])));
    }

    /// <summary>They go on each day, and somebody new may have come.</summary>
    public void Tell(Ask ask, JsonObject news) => news["invite_version"] = $"{ask.Day}";
}
