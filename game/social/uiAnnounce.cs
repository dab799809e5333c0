/*
 * Both public methods set one of _mail and _announcement, clear the other and then show the
 * window, so Refresh can take each text from whichever is not null. The button that collects gifts
 * is visible only while a mail is unread. Collecting goes through Hero.TakeMails, and its callback
 * closes this window and lists the gifts.
 */
namespace Gloamhold;

/// <summary>Shows a mail with its whole text and all gifts, or an announcement of the server.</summary>
[Window(eUIGameWndType.eDialogAnnouce)]
public sealed class uiAnnounce : uiGameWnd
{
    const float HeightWithGifts = 580, HeightWithoutGifts = 340;

    readonly Widget _card = null!, _title = null!, _text = null!, _from = null!;
    readonly ListView _gifts = null!;
    readonly Button _get = null!, _fine = null!;

    CMailData? _mail;
    List<CItemInfo> _shownGifts = [];
    CAnnounce? _announcement;

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("words", () => ShowSample(_eLocalMailID.Gifts)),
        ("gifts", () => ShowSample(_eLocalMailID.WeekCardReturn)),
        .. Enumerable.Range(1, 2).Select(id => ($"news{id}", new Action(() => ShowSample(Data._arrAnnounce[id - 1])))),
    ];

    /// <summary>Opens a mail. One without gifts then counts as read.</summary>
    public void SetMail(CMailData mail)
    {
        (_mail, _announcement) = (mail, null);
        // This has to happen before the window is shown: Refresh then finds the mail read and
        // offers _fine instead of _get.
        if (mail._ListReward.Count == 0)
            Hero.ReceiveItems(mail);
        Windows.Show(this);
    }

    public void ShowAnnouncement(CAnnounce news)
    {
        (_mail, _announcement) = (null, news);
        Hero.DidSee(news);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        (_title.Text, _text.Text) = (_mail?.GetTitle() ?? _announcement?.GetTitle() ?? "", _mail?.GetContent() ?? _announcement?.GetContent() ?? "");
        _from.Icon = _mail?.SenderIcon ?? "wick"; // Captain Wick is the sender of all announcements
        bool waits = _mail is not null && Hero.IsUnread(_mail);
        // A mail that is already read yields an empty list here, which hides the gifts and gives
        // the card its low height. The list is replaced before the count below is set, because
        // FillCell indexes it.
        _shownGifts = waits ? Hero.GetGifts(_mail!) : [];
        _gifts.Active = _shownGifts.Count > 0;
        _gifts.Count = _shownGifts.Count;
        _card.Height = _gifts.Active ? HeightWithGifts : HeightWithoutGifts;
        (_get.Active, _fine.Active) = (waits, !waits);
    }

    protected override void OnLaidOut() => _gifts.FillCell = (index, cell) => ((Slot)cell).Show(_shownGifts[index]);

    void ShowSample(_eLocalMailID kind)
    {
        // The sample mails must be in the mailbox first, or the lookup by id finds nothing.
        uiMail.SendSamples();
        SetMail(Hero.GetMailByID((uint)kind)!);
    }

    void ShowSample(AnnounceData news) => ShowAnnouncement(new(news._id, string.Join(';', news._title), string.Join(';', news._text), _uCnt: 0, _nStartMapLevel: 0, _nEndMapLevel: 0, _uStartTime: 0, _uEndTime: 0));

    void OnClickGetMailItems() => Hero.TakeMails([_mail!], gifts =>
    {
        // An empty list means that nothing was collected, so the window stays open.
        if (gifts.Count == 0)
            return;
        Close();
        Windows.Of<uiGetTips>().ShowRewards(gifts);
    });
}
