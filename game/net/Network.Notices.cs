using System.Text.Json.Nodes;

namespace Gloamhold;

// What a world of many players may have to say in place of news. One's own never does.
public sealed partial class Network
{
    readonly HashSet<string> _readNotices = [];

    /// <summary>Tells the player what follows for him. False if he has been sent away: then nothing more is asked in his name.</summary>
    bool Heed(JsonObject answer)
    {
        switch (answer["result"].Text())
        {
            case "serverupgrade" when !App.Windows.IsOpen<uiTip>() && Hero is { _bFightingStatus: false } && _readNotices.Add(answer["idMsg"].Text()): // else at the next poll
                App.Noticed?.Invoke(new(WorldNotice.Kinds.Message, answer["title"].Text(), answer["context"].Text(), answer["countdown"].As(0)));
                break;
            case "recovery":
                App.Noticed?.Invoke(new(WorldNotice.Kinds.OtherCopy));
                break;
            case "kick" or "kickbyother":
                _isIn = false;
                App.Noticed?.Invoke(new(WorldNotice.Kinds.SentAway));
                return false;
        }
        return true;
    }
}
