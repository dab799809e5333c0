using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The town hall's board: first what the world announces, then one notice with its gift after the other, and thanks at the end.</summary>
[Window(eUIGameWndType.eDialogBoardType, Layer = 1)]
public sealed class uiBoard : uiGameWnd
{
    readonly Widget _text = null!, _pinned = null!, _thanks = null!;
    readonly Slot[] _gifts = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("read", () =>
        {
            while (Hero.TakeNotice().Count > 0) { }
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        var notice = Hero.Notice;
        (_pinned.Active, _thanks.Active) = (notice is not null, notice is null);
        if (notice is null)
            return;
        _text.TextId = notice._text.ToString();
        PrizeLines.Show(_gifts, notice._gifts);
    }

    protected override void OnFrame()
    {
        if (!Windows.IsOpen<uiAnnounce>() && Data.GetShowAnnounce() is { } news)
            Windows.Of<uiAnnounce>().Tell(news);
    }

    void OnClickRecieveReward() => Windows.Of<uiGetTips>().ShowRewards(Hero.TakeNotice());
}
