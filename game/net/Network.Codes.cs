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
                AddMails(mails, hint: null); // the next hint speaks of the mail
            App.Windows.HintText(good ? "1722" : "951014", bad: !good);
        }, static () => ShowHint("@noAnswer"), anyResult: true, waits: true);
}
