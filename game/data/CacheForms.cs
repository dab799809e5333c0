/*
 * Writes ranking lists, arena opponents, logs, number pairs, flags and texts as JSON nodes and
 * reads them back, in matching Pack and Unpack methods. Ranking lists and arena opponents share
 * one table of properties and two private methods, and differ only in the function that chooses
 * the keys. Rankings of riders use the format of the server's answers instead. Readers skip what
 * is absent where they can, but Number throws if a required number is missing or unreadable.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Converts lists to JSON for the cache, and back.</summary>
static class CacheForms
{
    const int MaxLogEntries = 301;

    /// <summary>The cached properties of another player: the key in ranking lists, the key in the list of arena opponents (null if it isn't saved there), and how to write and read the value.</summary>
    static readonly (string InRank, string? OfTarget, Func<PlayerInfo, JsonNode> Pack, Action<PlayerInfo, JsonNode?> Unpack)[] _playerKeys =
    [
        ("ID", "pvp_id", static player => player._idPlayer, static (player, value) => player._idPlayer = Number(value)),
        ("FC", "pvp_face", static player => player._uFace, static (player, value) => player._uFace = Number(value)),
        ("FR", "pvp_frame", static player => player._uFrame, static (player, value) => player._uFrame = value.As(0u)), // missing in caches of older versions
        ("KV", "pvp_keyvalue", static player => player._keyvalue, static (player, value) => player._keyvalue = Number(value)),
        ("LV", "pvp_level", static player => player._level, static (player, value) => player._level = Number(value)),
        ("NA", "pvp_name", static player => player._name, static (player, value) => player._name = value.Text()),
        ("PD", "pvp_data", static player => player._playerdata, static (player, value) => player._playerdata = value.Text()),
        ("PK", "pvp_pfkey", static player => player._strPFKey, static (player, value) => player._strPFKey = value.Text()),
        ("CB", "pvp_combat", static player => player._combat, static (player, value) => player._combat = Number(value)),
        ("WR", null, static player => player._uWorldRank, static (player, value) => player._uWorldRank = value.As(0u)), // missing in caches of older versions
        ("LT", null, static player => player._lastUpdateTime, static (player, value) => player._lastUpdateTime = Number(value)),
    ];

    /// <summary>
    /// Keys are prefix, property and index: with the prefix "A", two players give "ACNT" = 2, then
    /// "AID0", "AFC0" and so on up to "ALT1".
    /// </summary>
    public static void PackPlayers(IReadOnlyList<PlayerInfo> players, JsonObject cache, string prefix) => PackPlayers(players, cache, prefix + "CNT", (inRank, _) => prefix + inRank);

    public static void UnpackPlayers(JsonObject cache, List<PlayerInfo> players, string prefix) => UnpackPlayers(cache, players, prefix + "CNT", (inRank, _) => prefix + inRank);

    /// <summary>
    /// Properties whose second key is null are left out, so after reading back they have the
    /// defaults of a new PlayerInfo.
    /// </summary>
    public static JsonObject PackTargets(IReadOnlyList<PlayerInfo> players)
    {
        var targets = new JsonObject();
        PackPlayers(players, targets, "targetlistamount", static (_, ofTarget) => ofTarget);
        return targets;
    }

    public static void UnpackTargets(JsonNode targets, List<PlayerInfo> players) =>
        UnpackPlayers(targets.AsObject(), players, "targetlistamount", static (_, ofTarget) => ofTarget);

    /// <summary>
    /// Rides without players are left out, and null stands for a result without any rides.
    /// </summary>
    public static JsonArray? PackRideRanks(Dictionary<uint, List<PlayerInfo>> ranks)
    {
        var rides = new JsonArray();
        foreach (var (ride, players) in ranks)
            if (players.Count > 0)
                rides.Add(new JsonObject { ["rideID"] = ride.ToString(), ["list"] = new JsonArray([.. players.Select(PackRider)]) });
        return rides.Count > 0 ? rides : null;
    }

    /// <summary>
    /// Add throws on a ride that is already there, so the dictionary must not hold any of these
    /// rides beforehand. "fightval" has to match the key under which PackRider writes _keyvalue.
    /// </summary>
    public static void UnpackRideRanks(JsonNode rides, Dictionary<uint, List<PlayerInfo>> ranks)
    {
        foreach (var ride in Items(rides))
            ranks.Add(Number(ride["rideID"]), PlayerInfo.ReadAll(ride["list"], "fightval"));
    }

    /// <summary>Writes a player in a ranking of riders, in the format of the server's answers.</summary>
    static JsonObject PackRider(PlayerInfo player) => new()
    {
        ["playerid"] = player._idPlayer,
        ["name"] = player._name,
        ["face"] = player._uFace,
        ["frame"] = player._uFrame,
        ["viplev"] = player._viplev,
        ["fightval"] = player._keyvalue,
    };

    /// <summary>Writes the newest log entries. There are many only if the server hasn't answered for a long time.</summary>
    public static JsonArray? PackLog(IReadOnlyCollection<Loginfo> entries) => entries.Count > 0 ? [.. entries.TakeLast(MaxLogEntries).Select(static entry => entry.PackJsonData())] : null;

    /// <summary>
    /// Entries are merged into the log: one with a known id replaces the old entry, and those for
    /// which Unpack returns null are dropped.
    /// </summary>
    public static void UnpackLog(JsonNode data, SortedDictionary<ulong, Loginfo> log)
    {
        foreach (var entry in Items(data).Select(Loginfo.Unpack).OfType<Loginfo>())
            log[entry.Id] = entry;
    }

    /// <summary>
    /// Keys and values alternate in one flat list: {3: 7, 5: 1} becomes [3, 7, 5, 1].
    /// </summary>
    public static JsonArray? PackPairs(Dictionary<uint, uint> pairs) => pairs.Count > 0 ? [.. pairs.SelectMany(static pair => new JsonNode[] { pair.Key, pair.Value })] : null;

    /// <summary>
    /// Chunk(2) rebuilds the pairs that PackPairs has flattened. Add throws on a key that is
    /// already there, so the dictionary must not contain these keys yet.
    /// </summary>
    public static void UnpackPairs(JsonNode data, Dictionary<uint, uint> pairs)
    {
        foreach (var pair in Items(data).Chunk(2))
            pairs.Add(Number(pair[0]), Number(pair[^1]));
    }

    public static JsonArray PackFlags(bool[] flags) => [.. flags.Select(static on => (JsonNode)(on ? 1 : 0))];

    /// <summary>
    /// Only "1" sets a flag. Surplus entries are ignored, and with a shorter list the remaining
    /// flags keep their values.
    /// </summary>
    public static void UnpackFlags(JsonNode data, bool[] flags)
    {
        foreach (var (i, flag) in Items(data).Take(flags.Length).Index())
            flags[i] = flag.Text() == "1";
    }

    /// <summary>
    /// Any and Select each enumerate the texts, so the sequence must be one that can be run through
    /// twice.
    /// </summary>
    public static JsonArray? PackTexts(IEnumerable<string>? texts) => texts is not null && texts.Any() ? [.. texts.Select(static text => (JsonNode)text)] : null;

    /// <summary>
    /// Null, or a node that is no array, gives an empty sequence, so callers can loop without
    /// checks. Null elements are dropped, which moves later ones forward.
    /// </summary>
    public static IEnumerable<JsonNode> Items(JsonNode? data) => (data as JsonArray)?.OfType<JsonNode>() ?? [];

    /// <exception cref="InvalidDataException">The value is no number, so the cache is damaged.</exception>
    public static uint Number(JsonNode? value) => value.TryAs(out uint number) ? number : throw new InvalidDataException($"\"{value.Text()}\" is no number.");

    /// <summary>
    /// keyOf picks the key of a property from the two in the table, or returns null to leave the
    /// property out. The index is appended here, so PackPlayers and UnpackPlayers must build their
    /// keys in the same way.
    /// </summary>
    static void PackPlayers(IReadOnlyList<PlayerInfo> players, JsonObject data, string countKey, Func<string, string?, string?> keyOf)
    {
        data[countKey] = players.Count;
        foreach (var (i, player) in players.Index())
            foreach (var (inRank, ofTarget, pack, _) in _playerKeys)
                if (keyOf(inRank, ofTarget) is { } key)
                    data[key + i] = pack(player);
    }

    static void UnpackPlayers(JsonObject data, List<PlayerInfo> players, string countKey, Func<string, string?, string?> keyOf)
    {
        // The count is read once, before the first player; if it is missing, Number throws and the
        // list stays untouched.
        for (uint i = 0, playerCount = Number(data[countKey]); i < playerCount; i++)
        {
            // The id decides whether a player exists at this index, so the list can end up shorter
            // than the count. This needs the id to stay first in _playerKeys and to have a key in
            // both formats.
            if (!data.ContainsKey(keyOf(_playerKeys[0].InRank, _playerKeys[0].OfTarget) + i))
                continue;
            var player = new PlayerInfo();
            // Once the id is there, the other properties read with Number are required too, and a
            // missing one throws. Players added before that remain in the list.
            foreach (var (inRank, ofTarget, _, unpack) in _playerKeys)
                if (keyOf(inRank, ofTarget) is { } key)
                    unpack(player, data[key + i]);
            players.Add(player);
        }
    }
}
