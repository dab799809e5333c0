using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Creates news about rivals for the game's notice line, one piece every five minutes.</summary>
static class Notices
{
    const uint NoticeInterval = 300; // seconds
    const uint LayerStep = 10;
    const int NearbyLayers = 15; // layers above and below the hero's

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS notice(player TEXT PRIMARY KEY, turn INTEGER)");

    /// <summary>Returns the latest notice; null if the hero has had it. Half of them are about rivals near his layer, whose names the player will see again.</summary>
    public static JsonObject? TakeLatest(Ask ask)
    {
        uint turn = ask.Now / NoticeInterval;
        if (ask.Data.Run($"INSERT INTO notice VALUES({ask.Player}, {turn}) ON CONFLICT DO UPDATE SET turn = excluded.turn WHERE turn <> excluded.turn") == 0)
            return null;
        Contender[] all = [.. Rivals.InOwnTown(ask).OrderByDescending(Arena.Strength)], near = [.. all.Where(rival => Math.Abs(rival.Layer - ask.Whole("maplv")) < NearbyLayers)];
        var candidates = near.Length > 0 && FixedRandom.Of(turn, 1) < .5f ? near : all;
        if (candidates.Length == 0)
            return null;
        var who = candidates[(int)(FixedRandom.Of(turn, 2) * candidates.Length)];
        JsonObject[] feats = [.. FeatsOf(who, FixedRandom.Of(turn, 3), all)];
        if (feats.Length == 0)
            return null;
        var feat = feats[(int)(FixedRandom.Of(turn, 4) * feats.Length)];
        (feat["playerid"], feat["who"]) = (who.Id, who.Name);
        return feat;
    }

    /// <summary>Returns all deeds by which a rival may have got his typical gear and layer.</summary>
    /// <param name="random">A random number from 0 to 1 that picks the gear slot, pet or ride.</param>
    /// <param name="all">All rivals, the best in the arena first.</param>
    static IEnumerable<JsonObject> FeatsOf(Contender who, float random, Contender[] all)
    {
        var tables = DataManager.Instance();
        var typical = tables._arrTypicalHero[who.GearLayer - 1];
        uint slot = (uint)(random * IPlayer.GearSlots);
        if (who.Layer >= LayerStep)
            yield return new() { ["action"] = "maplevel", ["level"] = who.Layer / LayerStep * LayerStep };
        if (typical._strengthen > 0)
            yield return new() { ["action"] = "strengthenpos", ["what"] = slot, ["level"] = typical._strengthen };
        if (tables._arrPetData.Where(static pet => pet._uStarLev == 0).ToArray() is { Length: > 0 } pets && typical._petGrade > 0)
            yield return new() { ["action"] = "getpet", ["what"] = pets[(int)(random * pets.Length)]._id };
        if (typical._wing > 0)
            yield return new() { ["action"] = "wingupgrade", ["lev"] = RivalBuild.WingLevel(typical) };
        if (who.Layer >= Player.RideLayer && tables._dicRideData.Count > 0)
            yield return new() { ["action"] = "getride", ["what"] = tables._dicRideData.Keys.ElementAt((int)(random * tables._dicRideData.Count)) };
        if (typical._tier > 0)
            yield return new() { ["action"] = "bossequip", ["what"] = RivalBuild.GearId(slot, typical._tier), ["colorlev"] = Item.MaxProperties };
        if (Array.IndexOf(all, who) is var place && place + 1 < all.Length)
            yield return new() { ["action"] = "pvpwin", ["winwho"] = all[place + 1].Name, ["rank"] = place + 1 };
    }
}
