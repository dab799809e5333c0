using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class Network
{
    /// <summary>The channel through which this build is published.</summary>
    const string PublishChannel = "WINDOWS";

    /// <summary>Adds the hero, the player's id, the language and the build to a request.</summary>
    static void AddaBaseInfoToParam(JsonObject param)
    {
        if (Hero is { } hero)
        {
            param["playerid"] = hero._idPlayer;
            param["serverid"] = hero._idServer;
            param["maplv"] = hero.GetMaxMapLev();
            param["accountid"] = hero._accountID.data;
            param["playerlev"] = hero.GetLevel();
            param["gametime"] = hero._fGameTime;
            param["playername"] = hero.GetName();
            param["gifts"] = hero._lastGift;
        }
        param["uuid"] = UserData.GetUUID();
        param["build"] = CommonDefine._buildversion;
        param["subbuild"] = CommonDefine._subbuildversion;
        param["lancode"] = App.Texts.Language.ToString();
        param["publishchannel"] = PublishChannel;
        param["ingame"] = App.IsInGame;
    }
}
