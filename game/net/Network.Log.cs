using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The log of what the hero gets and pays. The server keeps it, so that a loss can be explained.
public sealed partial class Network
{
    const string LogScript = "/serverlog.php";
    const int MaxUnsentEntries = 2000; // if the server takes no entries, the oldest are dropped

    /// <summary>Logs that the hero got something, or paid it if the number is negative. The entries are sent later, several at once.</summary>
    public void RequestResLog(uint resid, long resnum, string strfun)
    {
        if (!GameSwitch._logres || Hero is not { } hero)
            return;
        hero._nLogID++;
        Data._dicLogData[hero._nLogID] = new(hero._nLogID, hero._idPlayer, App.GetServerTime(), resid, resnum, strfun);
        if (Data._dicLogData.Count > MaxUnsentEntries)
            Data._dicLogData.Remove(Data._dicLogData.Keys.First());
    }

    /// <summary>Sends the oldest log entries. Each is kept until the server has confirmed it.</summary>
    void RequestResLog()
    {
        Loginfo[] oldest = [.. Data._dicLogData.Values.Take(GameSwitch._nMaxLogMsgNum)];
        if (oldest.Length == 0)
            return;
        var request = new JsonObject { ["rc"] = "serverlog", ["action"] = "reslog", ["lognum"] = oldest.Length };
        foreach (var (i, entry) in oldest.Index())
            request[$"logv_{i + 1}"] = entry.PackJsonData().Write();
        Ask(LogScript, request, eRequestResLogFinishError, answer =>
        {
            if (answer["msgid"].Text().Split(';').Count(id => ulong.TryParse(id, out ulong taken) && Data._dicLogData.Remove(taken)) > 0)
                RequestResLog(); // there may be more entries
        });
    }

    /// <summary>Sends the steps of purchases that the server doesn't know yet.</summary>
    void RequestSendBuyLog()
    {
        string[] steps = [.. Data._dicPayStep];
        if (steps.Length > 0)
            Ask(Game, new() { ["rc"] = "paylog", ["log"] = string.Join("\r\n", steps) }, eRequestServerLogFailed, _ => Data.ClearBuyLog(steps.Length));
    }
}
