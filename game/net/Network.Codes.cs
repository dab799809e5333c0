using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class Network
{
    /// <summary>Redeems a gift code. The gifts come as a mail.</summary>
    /// <param name="taken">Called if the code is valid.</param>
    public void RequestRedemption(string code, Action? taken = null) =>
        Ask(Game, new JsonObject { ["rc"] = "redemption", ["idplayer"] = Hero?._idPlayer, ["code"] = code }, eNetworkError.eRequestMsgReportFailed, answer =>
        {
            bool good = IsSuccess(answer);
            if (good)
                taken?.Invoke();
            if (good && answer["maillist"] is { } mails)
                OnMails(mails);
            App.Windows.HintText(good ? "1722" : "951014", bad: !good); // replaces the hint about a new mail
        }, static () => ShowHint("@noAnswer"), anyResult: true);
}
