/*
 * Carries selected fields of DataManager from one session to the next in a file of encrypted JSON.
 * The table _cachedValues pairs a writer with a reader for each value; PackValues runs the
 * writers, while UnpackFromJsonData resets the manager and runs the readers. Restore is the way in
 * at the start and returns a filled manager or a fresh one. Later, SaveCacheData asks for a write,
 * for which PackCache gathers the values and leaves the encryption to a function that can run
 * afterwards.
 */
using System.Text.Json.Nodes;
using static Gloamhold.CacheForms;

namespace Gloamhold;

// The cache: data that is kept between two starts of the game, but belongs neither to the tables nor to the save.
public sealed partial class DataManager
{
    const string CacheName = "torvane_gh_cache.data", CacheEntry = "cache";

    /// <summary>How each value is written to the cache and read from it. A value that is null is left out.</summary>
    static readonly (Action<DataManager, JsonObject> Pack, Action<DataManager, JsonObject> Unpack)[] _cachedValues =
    [
        CachedValue("patchName", static data => data._patchName, static (data, value) => data._patchName = value.Text()),
        (static (data, cache) => PackPlayers(data._arrCombatRank, cache, "CMR_"), static (data, cache) => UnpackPlayers(cache, data._arrCombatRank, "CMR_")),
        (static (data, cache) => PackPlayers(data._arrExploreMapLevelRank, cache, "MLR_"), static (data, cache) => UnpackPlayers(cache, data._arrExploreMapLevelRank, "MLR_")),
        (static (data, cache) => PackPlayers(data._arrPvpRank, cache, "PVPR_"), static (data, cache) => UnpackPlayers(cache, data._arrPvpRank, "PVPR_")),
        CachedValue("RIDE_RANK", static data => PackRideRanks(data._dicRideRank), static (data, value) => UnpackRideRanks(value, data._dicRideRank)),
        CachedValue("RIDE_RANK_TIME", static data => PackPairs(data._lastRequestRideRankTime), static (data, value) => UnpackPairs(value, data._lastRequestRideRankTime)),
        CachedValue("pvptargetlist", static data => PackTargets(data.ArenaRivals), static (data, value) => UnpackTargets(value, data._arrCurrentPvpTargetList)),
        CachedValue("_oneKeyPetAttr", static data => PackFlags(data._oneKeyPetAttr), static (data, value) => UnpackFlags(value, data._oneKeyPetAttr)),
        CachedValue("_oneKeyAttrVaule", static data => PackFlags(data._oneKeyAttrVaule), static (data, value) => UnpackFlags(value, data._oneKeyAttrVaule)),
        CachedValue("_oneKeyMaxAttr", static data => data._oneKeyMaxAttr, static (data, value) => data._oneKeyMaxAttr = value.As(false)),
        CachedValue("uiEvent", static data => PackTexts(data._arrShowEvent.Select(static id => id.ToString())),
            static (data, value) => data._arrShowEvent.AddRange(Items(value).Select(static id => id.As(0u)))),
        CachedValue("_useRaidTicket", static data => data._useRaidTicket ? 1 : 0, static (data, value) => data._useRaidTicket = value.Text() == "1"),
        CachedValue("_bAutoRecast", static data => data._bAutoRecast, static (data, value) => data._bAutoRecast = value.As(false)),
        CachedValue("_arrAutoRecastSettings", static data => PackTexts(data._arrAutoRecastSettings?.Select(static id => id.ToString())),
            static (data, value) => data._arrAutoRecastSettings = [.. Items(value).Where(static id => id.TryAs<uint>(out _)).Select(Number)]),
        CachedValue("payStep", static data => PackTexts(data._dicPayStep), static (data, value) => data._dicPayStep.AddRange(Items(value).Select(static step => step.Text()))),
        CachedValue("logdata", static data => PackLog(data._dicLogData.Values), static (data, value) => UnpackLog(value, data._dicLogData)),
        CachedValue("hideSkipADUI", static data => data._hideSkipADUI, static (data, value) => data._hideSkipADUI = value.As(0u)),
        CachedValue("showSealedLandStory", static data => data._showSealedLandStory.ToString(), static (data, value) => data._showSealedLandStory.data = value.As(0)),
        CachedValue("sealedLandBeginTime", static data => data._sealedLandBeginTime, static (data, value) => data._sealedLandBeginTime = value.Text()),
        (static (_, _) => { }, static (data, cache) => data._oldMails.AddRange(OldHero.Mails(cache))),
    ];

    readonly PlayerFile _cacheFile;

    /// <summary>
    /// Filled by the last row of _cachedValues, whose writer does nothing. As PackValues starts
    /// from an empty object, the next write of the cache no longer contains these mails.
    /// </summary>
    [OfHero] List<CMailData> _oldMails = []; // from a cache of an older version, which did not save them with the hero

    public DataManager()
    {
        _cacheFile = new(CacheName, PackCache);
        _saveFile = new(SaveName, () => _userdata?.Pack());
    }

    /// <summary>Reads the cache of the last session. If it can't be read, starts with an empty one.</summary>
    public static DataManager Restore()
    {
        var fresh = new DataManager();
        var known = fresh._cacheFile.ReadPatiently(static file =>
        {
            // Filled apart from fresh, so an exception halfway leaves no half-read values in the
            // manager that Restore falls back on.
            var data = new DataManager();
            var entries = Entries.Read(file);
            // Has to come before Decrypt: Encrypt was handed the player's id, but Decrypt gets
            // only the text.
            UserData.RestoreUUID(entries);
            string cache = UserData.Decrypt(entries.Get<string>(CacheEntry));
            if (cache.Length > 0) // empty if the cache belongs to another hero
                data.UnpackFromJsonData(cache);
            // Not null even if the decrypted text was empty: the session then starts without
            // cached values, but the file isn't given up.
            return data;
        });
        if (known is null)
            fresh._cacheFile.GiveUp(); // a file that can't be opened would block all writes until the next start
        return known ?? fresh;
    }

    /// <summary>Requests to write the cache. Called after each change of a cached value.</summary>
    public void SaveCacheData() => _cacheFile.RequestWrite();

    public string PackJsonData() => PackValues().Write();

    public void UnpackFromJsonData(string context)
    {
        // Parsed before the reset, so that an exception from the parser leaves the present values
        // as they are.
        var cache = Json.ParseObject(context);
        // Needed because some readers, such as those of uiEvent and payStep, add to a list instead
        // of replacing it, and because a key missing from the cache leaves its field untouched.
        ResetDataMgr();
        foreach (var (_, unpack) in _cachedValues)
            unpack(this, cache);
    }

    JsonObject PackValues()
    {
        var cache = new JsonObject();
        foreach (var (pack, _) in _cachedValues)
            pack(this, cache);
        return cache;
    }

    /// <summary>
    /// Works in two stages. The values and the id are taken at the call; the returned function only
    /// turns them into bytes and doesn't read the manager's fields again, so a change made in
    /// between has to wait for another write.
    /// </summary>
    Func<byte[]> PackCache()
    {
        var (cache, playerId) = (PackValues(), UserData.GetUUID());
        return () =>
        {
            var entries = new Entries();
            entries.Set(CacheEntry, UserData.Encrypt(cache.Write(), playerId));
            entries.Set(UserData.UuidEntry, playerId);
            return entries.Write();
        };
    }

    /// <summary>
    /// Makes a row for a value with a key of its own. Only null is left out: false and 0 become
    /// nodes and are written, so _bAutoRecast at false still gives "_bAutoRecast": false.
    /// </summary>
    static (Action<DataManager, JsonObject>, Action<DataManager, JsonObject>) CachedValue(string key, Func<DataManager, JsonNode?> pack, Action<DataManager, JsonNode> unpack) =>
    (
        (data, cache) =>
        {
            if (pack(data) is { } value)
                cache[key] = value;
        },
        (data, cache) =>
        {
            if (cache[key] is { } value)
                unpack(data, value);
        }
    );
}
