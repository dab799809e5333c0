/*
 * Turns each kind of server notice into a dialog of the shared uiTip; only the notice about a
 * newer copy also passes an action, which opens uiRecovery.
 */
using System.Globalization;

namespace Gloamhold;

/// <summary>Shows the player a notice from the server, and leads him to what he can do about it.</summary>
static class WorldNoticeTip
{
    public static void Show(WorldNotice notice)
    {
        var tip = uiManager.Instance.Of<uiTip>();
        switch (notice.Kind)
        {
            case WorldNotice.Kinds.Message:
                // Counts from the local clock and drops the seconds: 90 seconds from 20:00:00
                // gives 20:01. At 0 the text without a start time is chosen.
                string time = DateTime.Now.AddSeconds(notice.SecondsUntilStart).ToString("HH:mm", CultureInfo.InvariantCulture);
                tip.Ask(new(notice.Title, notice.SecondsUntilStart > 0 ? "@noticeFrom" : "@notice"), words: [notice.Text, time]);
                break;
            case WorldNotice.Kinds.NewerCopy:
                tip.Ask(TipLook.All[eCommonTipType.eCommonTipsNeedRecovery], static () => uiManager.Instance.Show<uiRecovery>());
                break;
            case WorldNotice.Kinds.LoggedOut:
                tip.Ask(TipLook.All[eCommonTipType.eCommonTipsKick]);
                break;
        }
    }
}
