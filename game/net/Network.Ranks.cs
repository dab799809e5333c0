using System.Text.Json.Nodes;

namespace Gloamhold;

// Rankings, and the heroes in them.
public sealed partial class Network
{
    /// <summary>Requests a page of a ranking of the hero's town. It replaces the page before.</summary>
    public void RequestRankListInfo(eC2SRankType kind, uint page = 0, Action? failed = null) =>
        Ask(Game, CreateHeroRequest("rank", (int)kind, page), eNetworkError.eRequestRanklistInfoFailed, answer =>
        {
            var list = PlayerInfo.ReadAll(answer["data"], "key");
            Data.SetRank(kind, list);
            Hero?.SetRank(kind, answer["currank"].As(0u));
            Data.SaveCacheData();
        }, failed);

    /// <summary>Requests a page of a ranking of all towns. It also contains the hero's own place.</summary>
    public void RequestWorldRankListInfo(eC2SRankType kind, uint page = 0, Action? failed = null)
    {
        var request = CreateHeroRequest("getworldrank", null, page);
        request["ranktype"] = (int)kind;
        Ask("/getworldrank.php", request, eNetworkError.eRequestWorldRanklistInfoFailed, answer =>
            Data.SetWorldRank(kind, PlayerInfo.ReadAll(answer["data"], kind == eC2SRankType.eC2SRTPlayerMapLevel ? "maplev" : "power")), failed);
    }

    /// <summary>Gets a hero of this town with his build, which is requested only once.</summary>
    public void RequestPlayerInfo(uint idplayer, Action<PlayerInfo> answered, Action? failed = null)
    {
        if (Data.GetPlayerInfoFromPool(idplayer) is { _playerdata.Length: > 0 } known)
        {
            answered(known);
            return;
        }
        Ask(Game, new JsonObject { ["rc"] = "player", ["action"] = "player", ["idplayer"] = idplayer }, eNetworkError.eRequestPlayerInfoFailed,
            answer => answered(Data.UpdatePlayerInfoPool(idplayer, ReadBuild(answer), answer["power"].As(0u))), failed);
    }

    /// <summary>Gets a hero of any town with his build, which is requested only once.</summary>
    public void RequestWorldPlayerInfo(uint idplayer, uint idserver, Action<PlayerInfo> answered, Action? failed = null)
    {
        if (Data.GetWorldPlayerInfoFromPool(idplayer, idserver) is { _playerdata.Length: > 0 } known)
        {
            answered(known);
            return;
        }
        Ask("/getplayerinfo.php", new JsonObject { ["rc"] = "player", ["action"] = "player", ["idplayer"] = idplayer, ["idserver"] = idserver },
            eNetworkError.eRequestPlayerInfoFailed,
            answer => answered(Data.UpdateWorldPlayerInfoPool(idplayer, idserver, ReadBuild(answer), answer["power"].As(0u))), failed);
    }

    /// <summary>Sends the server the hero's current name and portrait, which other players see.</summary>
    public void SavePlayerBaseInfo() =>
        Ask(Game, new JsonObject { ["rc"] = "player", ["action"] = "updatebaseinfo", ["frameid"] = Hero?._uFrame, ["faceid"] = Hero?._uFace },
            eNetworkError.eLoginWorldRequestError);

    /// <summary>True if a ranking is still valid. No ranking is valid for an hour or more: such a time was set while the clock was ahead.</summary>
    internal static bool IsStillValid(uint until) => App.GetServerTime() is var now && now < until && until < now + Calendar.Hour;

    /// <exception cref="FormatException">The answer contains no build.</exception>
    static string ReadBuild(JsonObject answer) => answer["data"].Text() is { Length: > 0 } build ? build : throw new FormatException("The server sent no build.");

    /// <summary>Creates a request with the hero's portrait and power, as rankings show them.</summary>
    static JsonObject CreateHeroRequest(string rc, JsonNode? action, uint page = 0) => new()
    {
        ["rc"] = rc,
        ["action"] = action,
        ["page"] = page,
        ["face"] = Hero?._uFace,
        ["frame"] = Hero?._uFrame,
        ["viplev"] = Hero?._uVipLevel.data,
        ["power"] = Hero?.GetRankingPower(),
    };
}
