/*
 * Shows Hero.Notice with its gifts and, once that is null, the meal. The click tests the same
 * property, so the hero receives what Refresh has shown. OnFrame looks for announcements, but only
 * while uiAnnounce is closed, so they appear one after the other.
 */
namespace Gloamhold;

/// <summary>The town hall's notice board: one notice with its gift after the other, then the meal. Announcements of the server open first.</summary>
[Window(eUIGameWndType.eDialogBoardType, Layer = 1)]
public sealed class uiBoard : uiGameWnd
{
    readonly Widget _text = null!, _pinned = null!, _thanks = null!;
    readonly Slot[] _gifts = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("meal", () => ShowSample(meal: 6)),
        ("read", () => ShowSample(meal: 0)),
    ];

    public override void Refresh()
    {
        var notice = Hero.Notice;
        // With no notice and no energy left this is empty, and the thanks replace the gifts.
        var gifts = notice?._gifts ?? Hero.Meal;
        (_pinned.Active, _thanks.Active) = (gifts.Count > 0, gifts.Count == 0);
        _text.TextId = notice?._text.ToString() ?? "@noticesMeal";
        PrizeLines.Show(_gifts, gifts);
    }

    protected override void OnFrame()
    {
        if (!Windows.IsOpen<uiAnnounce>() && Data.GetShowAnnounce() is { } news)
            Windows.Of<uiAnnounce>().ShowAnnouncement(news);
    }

    void OnClickRecieveReward() => Windows.Of<uiGetTips>().ShowRewards(Hero.Notice is null ? Hero.TakeMeal() : Hero.TakeNotice());

    void ShowSample(uint meal)
    {
        // Each call moves the hero on to the next notice; the empty list at the end stops the
        // loop, and Refresh then reaches the meal.
        while (Hero.TakeNotice().Count > 0) { }
        Hero._uCanGet12HourEnergy.data = meal;
        Windows.Show(this);
    }
}
