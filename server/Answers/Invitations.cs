using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the rivals who have come because of the hero's friend code, and checks a code that the player enters.</summary>
[Answers("/myinvite.php")]
[Answers("/acceptinvite.php")]
sealed class Invitations : IAnswer, INews
{
    const float FriendShare = 1 / 50f; // the share of new rivals who use the hero's friend code: about one every nine days
    const int MaxFriendDays = 800; // days; friends who have come earlier are not listed
    const uint MaxGiftLayer = 30; // the deepest layer on which a hero gets the gift for a friend's code
    const uint FirstRandomIndex = 1 << 20; // plus the hero's number, the index of the random number that decides whether a rival uses his code

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS inviter(who INTEGER PRIMARY KEY, player TEXT)");

    public JsonObject Answer(Ask ask)
    {
        if (ask.Body["code"] is not null) // codes of heroes on this machine are refused: nobody can be his own friend
            return ask.Data.FirstValue($"SELECT count(*) FROM inviter WHERE who = {ask.Whole("code")}", 0) == 0 ? Ask.Yes() : Ask.No();
        uint who = (uint)ask.Whole("invitecode");
        ask.Data.Run($"INSERT OR REPLACE INTO inviter VALUES({who}, {ask.Player})");
        int since = Math.Max((int)Calendar.DayOf((uint)ask.Whole("since")), ask.Day - MaxFriendDays);
        var friends = Career.GetNewcomers(ask.Town, since, ask.Day).Where(id => FixedRandom.Of(id, FirstRandomIndex + who) < FriendShare).Select(id => Rivals.Find(ask, id)).OfType<Contender>();
        return Ask.Yes(("invitelayer", MaxGiftLayer), ("inviteitem", "1_60"), ("players", new JsonArray([.. friends.OrderByDescending(static one => one.Layer).Select(one => // "1_60" are 60 gems
        {
            var row = ask.Describe(one);
            (row["maxmaplev"], row["data"]) = (one.Layer.ToJsonText(), RivalBuild.Of(one));
            return row;
        })])));
    }

    /// <summary>Makes the game reload the friends each day, because they progress and new ones may come.</summary>
    public void AddNews(Ask ask, JsonObject news) => news["invite_version"] = $"{ask.Day}";
}
