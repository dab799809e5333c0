using System.Text.Json.Nodes;

namespace Gloamhold;

// Codes that somebody has given him.
public sealed partial class Network
{
    /// <summary>What a code brings comes as a mail.</summary>
    /// <param name="taken">It was good.</param>
    public void RequestRedemption(string code, Action? taken = null) =>
        Ask(Game, new JsonObject { ["rc"] = "redemption", ["idplayer"] = Hero?._idPlayer, ["code"] = code }, eNetworkError.eRequestMsgReportFailed, answer =>
        {
            bool good = IsGood(answer);
            if (good)
                taken?.Invoke();
            if (good && answer["maillist"] is { } mails)
                OnMails(mails);
            App.Windows.HintText(good ? "1722" : "951014", bad: !good); // it says more than that a mail has come
        }, static () => Say("@noAnswer"), any: true);
}
