namespace Gloamhold;

/// <summary>Shows a mail with its whole text and all gifts, or an announcement of the server.</summary>
[Window(eUIGameWndType.eDialogAnnouce)]
public sealed class uiAnnounce : uiGameWnd
{
    const float Tall = 580, Low = 340;

    readonly Widget _card = null!, _title = null!, _text = null!, _from = null!;
    readonly ListView _gifts = null!;
    readonly Button _get = null!, _fine = null!;

    CMailData? _mail;
    List<CItemInfo> _inside = [];
    CAnnounce? _news;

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
        (_mail, _news) = (mail, null);
        if (mail._ListReward.Count == 0)
            Hero.ReceiveItems(mail);
        Windows.Show(this);
    }

    /// <summary>Shows an announcement, and counts it as seen.</summary>
    public void Tell(CAnnounce news)
    {
        (_mail, _news) = (null, news);
        Hero.DidSee(news);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        (_title.Text, _text.Text) = (_mail?.GetTitle() ?? _news?.GetTitle() ?? "", _mail?.GetContent() ?? _news?.GetContent() ?? "");
        _from.Icon = _mail?.From ?? "wick"; // Captain Wick is the sender of all announcements
        bool waits = _mail is not null && Hero.IsUnread(_mail);
        _inside = waits ? Hero.GetGifts(_mail!) : [];
        _gifts.Active = _inside.Count > 0;
        _gifts.Count = _inside.Count;
        _card.Height = _gifts.Active ? Tall : Low;
        (_get.Active, _fine.Active) = (waits, !waits);
    }

    protected override void OnLaidOut() => _gifts.FillCell = (index, cell) => ((Slot)cell).Show(_inside[index]);

    void ShowSample(_eLocalMailID kind)
    {
        uiMail.Fill();
        SetMail(Hero.GetMailByID((uint)kind)!);
    }

    void ShowSample(AnnounceData news) => Tell(new(news._id, string.Join(';', news._title), string.Join(';', news._text), 0, 0, 0, 0, 0));

    void OnClickGetMailItems()
    {
        var got = Hero.TakeMails([_mail!]);
        if (got.Count == 0)
            return;
        Close();
        Windows.Of<uiGetTips>().ShowRewards(got);
    }
}
