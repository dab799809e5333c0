using System.Text.Json.Nodes;

namespace Gloamhold;

// Notices from a server with many players. The server that comes with the game never sends any.
public sealed partial class Network
{
    readonly HashSet<string> _readNotices = [];

    /// <summary>Shows the player a notice in the answer. Returns false if the server has logged him out, so that no more requests follow.</summary>
    bool HandleNotice(JsonObject answer)
    {
        switch (answer["result"].Text())
        {
            case "serverupgrade" when !App.Windows.IsOpen<uiTip>() && Hero is { _bFightingStatus: false } && _readNotices.Add(answer["idMsg"].Text()): // at a bad moment it waits for the next poll
                App.NoticeReceived?.Invoke(new(WorldNotice.Kinds.Message, answer["title"].Text(), answer["context"].Text(), answer["countdown"].As(0)));
                break;
            case "recovery":
                App.NoticeReceived?.Invoke(new(WorldNotice.Kinds.NewerCopy));
                break;
            case "kick" or "kickbyother":
                _isLoggedIn = false;
                App.NoticeReceived?.Invoke(new(WorldNotice.Kinds.LoggedOut));
                return false;
        }
        return true;
    }
}
