using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>What the others have just done, for the line in which the town tells it: now and then something, never two things at once.</summary>
static class Notices
{
    const uint Pause = 900; // seconds from one to the next
    const uint LayersToBoast = 10;

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS notice(player TEXT PRIMARY KEY, turn INTEGER)");

    /// <summary>The newest one, if the hero hasn't heard it yet.</summary>
    public static JsonObject? Take(Ask ask)
    {
        uint turn = ask.Now / Pause;
        if (ask.Data.Run($"INSERT INTO notice VALUES({ask.Player}, {turn}) ON CONFLICT DO UPDATE SET turn = excluded.turn WHERE turn < excluded.turn") == 0)
            return null;
        var rivals = Rivals.All(ask);
        if (rivals.Length == 0)
            return null;
        var who = rivals[(int)(Luck.Of(turn, 1) * rivals.Length)];
        (string feat, uint what, uint level) = Luck.Of(turn, 2) switch
        {
            < .5f when who.Layer >= LayersToBoast => ("maplevel", 0u, who.Layer / LayersToBoast * LayersToBoast),
            < .75f => ("strengthenpos", (uint)(Luck.Of(turn, 3) * IPlayer.Slots), 1 + who.Layer / 6),
            _ => ("getpet", DataManager.Instance()._arrPetData is { Count: > 0 } pets ? pets[(int)(Luck.Of(turn, 3) * pets.Count)]._id : 0, 0u),
        };
        return new() { ["action"] = feat, ["playerid"] = who.Id, ["who"] = who.Name, ["what"] = what, ["level"] = level };
    }
}
