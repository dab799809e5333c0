namespace Gloamhold;

// The rankings as the servers last told them, and the builds of others that were asked for.
public sealed partial class DataManager
{
    /// <summary>Until when the ranking of a race is fresh.</summary>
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

    /// <summary>Somebody's place among those who own a ride; 0 if he isn't one of the best.</summary>
    public int GetRideRank(uint idRide, uint idPlayer) => 1 + _dicRideRank.GetValueOrDefault(idRide, []).FindIndex(rider => rider._idPlayer == idPlayer);

    /// <summary>Somebody of the hero's own server who is known.</summary>
    public PlayerInfo? GetPlayerInfoFromPool(uint idplayer) => Known(idplayer).FirstOrDefault();

    public PlayerInfo? GetWorldPlayerInfoFromPool(uint idplayer, uint idserver) => Known(idplayer, idserver).FirstOrDefault();

    /// <summary>Keeps a build with all who stand for its hero, and gives one of them.</summary>
    /// <param name="power">What rankings say of him too; 0 if nobody has told it.</param>
    public PlayerInfo UpdatePlayerInfoPool(uint idplayer, string data, uint power) =>
        Keep(data, [.. Known(idplayer)], _arrOtherPlayer, new() { _idPlayer = idplayer, _serverid = Hero?._idServer ?? 0, _combat = power });

    /// <inheritdoc cref="UpdatePlayerInfoPool"/>
    public PlayerInfo UpdateWorldPlayerInfoPool(uint idplayer, uint idserver, string data, uint power) =>
        Keep(data, [.. Known(idplayer, idserver)], _ListWorldOtherPlayer, new() { _idPlayer = idplayer, _serverid = idserver, _combat = power });

    /// <summary>Whoever was looked at is asked for again. What he is called stands in his build too.</summary>
    public void ForgetBuilds()
    {
        foreach (var known in (ReadOnlySpan<List<PlayerInfo>>)[_arrCombatRank, _arrExploreMapLevelRank, _arrOtherPlayer, _ListWorldPowerRank, _ListWorldExploreMapLevelRank, _ListWorldOtherPlayer])
            known.Clear();
    }

    IEnumerable<PlayerInfo> Known(uint neighbour) => _arrCombatRank.Concat(_arrExploreMapLevelRank).Concat(_arrOtherPlayer).Where(player => player._idPlayer == neighbour);

    IEnumerable<PlayerInfo> Known(uint idplayer, uint idserver) =>
        _ListWorldPowerRank.Concat(_ListWorldExploreMapLevelRank).Concat(_ListWorldOtherPlayer).Where(player => player._idPlayer == idplayer && player._serverid == idserver);

    static PlayerInfo Keep(string data, PlayerInfo[] known, List<PlayerInfo> others, PlayerInfo stranger)
    {
        if (known.Length == 0)
            others.Add(stranger);
        foreach (var player in known.Append(stranger))
            (player._playerdata, player._lastUpdateTime) = (data, GameApplication.Instance.GetServerTime());
        return known.FirstOrDefault(stranger);
    }
}
