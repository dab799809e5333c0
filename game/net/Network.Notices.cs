using System.Globalization;
using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// What a world of many players may have to say in place of news. One's own never does.
public sealed partial class Network
{
    readonly HashSet<string> _readNotices = [];

    /// <summary>Tells the player what follows for him. False if he has been sent away: then nothing more is asked in his name.</summary>
    bool Heed(JsonObject answer)
    {
        var tip = App.Windows.Of<uiTip>();
        switch (answer["result"].Text())
        {
            case "serverupgrade" when !App.Windows.IsOpen<uiTip>() && Hero is { _bFightingStatus: false } && _readNotices.Add(answer["idMsg"].Text()): // else at the next poll
                int left = answer["countdown"].As(0);
                string time = DateTime.Now.AddSeconds(left).ToString("HH:mm", CultureInfo.InvariantCulture);
                tip.Ask(new(answer["title"].Text(), left > 0 ? "@noticeFrom" : "@notice"), words: [answer["context"].Text(), time]);
                break;
            case "recovery":
                tip.Ask(TipLook.All[eCommonTipType.eCommonTipsNeedRecovery], static () => App.Windows.Show<uiRecovery>());
                break;
            case "kick" or "kickbyother":
                _isIn = false;
                tip.Ask(TipLook.All[eCommonTipType.eCommonTipsKick]);
                return false;
        }
        return true;
    }
}
