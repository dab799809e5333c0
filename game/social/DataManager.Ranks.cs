namespace Gloamhold;

// The rankings that the server sent last, and the rivals' builds that were requested. "World" stands for all towns; the other lists are those of the hero's town.
public sealed partial class DataManager
{
    /// <summary>The server time until which the ranking of a race is up to date, by race id.</summary>
    [OfHero] public Dictionary<uint, uint> _dicRaceRankUntil = [];

    public List<PlayerInfo> GetRank(eC2SRankType kind) => kind switch
    {
        eC2SRankType.eC2SRTPlayerPower => _arrCombatRank,
        eC2SRankType.eC2SRTPlayerMapLevel => _arrExploreMapLevelRank,
        _ => _arrPvpRank,
    };

    public List<PlayerInfo> GetWorldRank(eC2SRankType kind) => kind switch
    {
        eC2SRankType.eC2SRTPlayerPower => _ListWorldPowerRank,
        eC2SRankType.eC2SRTPlayerMapLevel => _ListWorldExploreMapLevelRank,
        _ => _ListWorldPvpRank,
    };

    public void SetRank(eC2SRankType kind, List<PlayerInfo> players)
    {
        var list = GetRank(kind);
        list.Clear();
        list.AddRange(players);
    }

    public void SetWorldRank(eC2SRankType kind, List<PlayerInfo> players)
    {
        var list = GetWorldRank(kind);
        list.Clear();
        list.AddRange(players);
    }

    /// <summary>Returns a player's place in the ranking of a ride; 0 if he isn't in it.</summary>
    public int GetRideRank(uint idRide, uint idPlayer) => 1 + _dicRideRank.GetValueOrDefault(idRide, []).FindIndex(rider => rider._idPlayer == idPlayer);

    /// <summary>Returns a cached player of the hero's own server; null if there is none.</summary>
    public PlayerInfo? GetPlayerInfoFromPool(uint idplayer) => FindCachedPlayers(idplayer).FirstOrDefault();

    public PlayerInfo? GetWorldPlayerInfoFromPool(uint idplayer, uint idserver) => FindCachedPlayers(idplayer, idserver).FirstOrDefault();

    /// <summary>Stores a player's build in all his cached entries, and returns one of them.</summary>
    /// <param name="power">The player's power as in the rankings; 0 if it is unknown.</param>
    public PlayerInfo UpdatePlayerInfoPool(uint idplayer, string data, uint power) =>
        StoreBuild(data, [.. FindCachedPlayers(idplayer)], _arrOtherPlayer, new() { _idPlayer = idplayer, _serverid = Hero?._idServer ?? 0, _combat = power });

    /// <inheritdoc cref="UpdatePlayerInfoPool"/>
    public PlayerInfo UpdateWorldPlayerInfoPool(uint idplayer, uint idserver, string data, uint power) =>
        StoreBuild(data, [.. FindCachedPlayers(idplayer, idserver)], _ListWorldOtherPlayer, new() { _idPlayer = idplayer, _serverid = idserver, _combat = power });

    /// <summary>Forgets the cached players, so that they are requested again. Needed after a change of language, because builds contain names.</summary>
    public void ClearPlayerCache()
    {
        foreach (var known in (ReadOnlySpan<List<PlayerInfo>>)[_arrCombatRank, _arrExploreMapLevelRank, _arrOtherPlayer, _ListWorldPowerRank, _ListWorldExploreMapLevelRank, _ListWorldOtherPlayer])
            known.Clear();
    }

    IEnumerable<PlayerInfo> FindCachedPlayers(uint neighbour) => _arrCombatRank.Concat(_arrExploreMapLevelRank).Concat(_arrOtherPlayer).Where(player => player._idPlayer == neighbour);

    IEnumerable<PlayerInfo> FindCachedPlayers(uint idplayer, uint idserver) =>
        _ListWorldPowerRank.Concat(_ListWorldExploreMapLevelRank).Concat(_ListWorldOtherPlayer).Where(player => player._idPlayer == idplayer && player._serverid == idserver);

    static PlayerInfo StoreBuild(string data, PlayerInfo[] known, List<PlayerInfo> cache, PlayerInfo newEntry)
    {
        if (known.Length == 0)
            cache.Add(newEntry);
        foreach (var player in known.Append(newEntry))
            (player._playerdata, player._lastUpdateTime) = (data, GameApplication.Instance.GetServerTime());
        return known.FirstOrDefault(newEntry);
    }
}
