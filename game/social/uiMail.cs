/*
 * Lists the hero's mails and lets him collect their gifts one by one or all at once. Refresh
 * copies the mailbox into _shownMails, and ShowMail fills a cell from that copy. A click on a cell
 * opens the mail in uiAnnounce, while its claim button calls Hero.TakeMails, whose callback
 * decides in ShowClaimed how the gifts appear.
 */
namespace Gloamhold;

/// <summary>The mailbox, with all mails and their gifts.</summary>
[Window(eUIGameWndType.eDialogMail)]
public sealed class uiMail : uiGameWnd
{
    const int MaxShownGifts = 5;

    readonly Widget _purses = null!, _empty = null!, _buttons = null!;
    readonly ListView _mails = null!;
    readonly Button _all = null!, _clear = null!;

    CMailData[] _shownMails = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("full", () =>
        {
            SendSamples();
            Windows.Show(this);
        }),
    ];

    public override void Show()
    {
        _mails.RefillFromTop();
        base.Show();
    }

    public override void Refresh()
    {
        PurseRow.Show(_purses, Hero);
        // The copy is made before the count is set, because FillCell uses the index of a cell to
        // look up its mail here.
        _shownMails = [.. Hero.Mailbox];
        _mails.Count = _shownMails.Length;
        (_empty.Active, _buttons.Active) = (_shownMails.Length == 0, _shownMails.Length > 0);
        _all.EnableIf(Hero.HasNeverGetItemMail());
        _clear.EnableIf(Hero.HasReadMail);
    }

    protected override void OnLaidOut() => _mails.FillCell = (index, cell) => ShowMail(cell, _shownMails[index]);

    internal static void SendSamples()
    {
        Hero.SendMail(_eLocalMailID.Gifts, 292000001, 292000101); // a text with a link
        Hero.SendMail(_eLocalMailID.SlotRefund, 1748, 1749, new CItemInfo(Resource.Gems, 340));
        // Collects this mail at once, so that the sample also contains one that is read and looks
        // faded.
        Hero.ReceiveItems(Hero.GetMailByID((uint)_eLocalMailID.SlotRefund)!);
        Hero.SendMail(_eLocalMailID.Energy, 981005, 981006, new CItemInfo(Resource.Energy, 6));
        // Seven gifts are more than a cell shows, so this mail displays "+2".
        uint[] many = [Resource.Gems, Resource.Gold, Resource.RaidTickets, 401001, 201034, 402005, 301001];
        Hero.SendMail(_eLocalMailID.WeekCardReturn, 1536, 1537, many.Select(static id => new CItemInfo(id, 12)));
    }

    void ShowMail(Widget cell, CMailData mail)
    {
        var gifts = Hero.GetGifts(mail);
        // The two flags give three looks: unread with gifts glows and can be claimed, unread
        // without gifts is marked as new, and read is marked as done.
        bool unread = Hero.IsUnread(mail), full = gifts.Count > 0;
        (cell["glow"].Active, cell["new"].Active) = (unread && full, unread && !full);
        (cell["plate"].Skin, cell["plate/from"].Icon) = (unread ? "color1" : "color7", mail.SenderIcon);
        (cell["title"].Text, cell["text"].Text, cell["date"].Text) = (mail.GetTitle(), mail.GetContent(), uiManager.GetDateTime(mail._uPutTime.data));
        cell["gifts"].Children.OfType<Slot>().Fill(gifts, (slot, gift) =>
        {
            slot.Show(gift);
            slot.Alpha = unread ? 1 : .45f;
        });
        // For example, 7 gifts give 7 - 5 = "+2", while 5 or fewer leave the text empty.
        cell["gifts/more"].Text = gifts.Count > MaxShownGifts ? $"+{gifts.Count - MaxShownGifts}" : "";
        (cell["claim"].Active, cell["done"].Active) = (unread && full, !unread);
        cell["claim"].Clicked = () => Hero.TakeMails([mail], gifts => ShowClaimed(cell, mail, gifts));
        cell.Clicked = () => Windows.Of<uiAnnounce>().SetMail(mail);
    }

    /// <summary>Lets the gifts of a mail fly from its cell. Gifts that the server had to confirm, and more than the cell shows, are listed instead.</summary>
    void ShowClaimed(Widget cell, CMailData mail, List<CItemInfo> gifts)
    {
        if (mail.IsFromServer || gifts.Count > MaxShownGifts)
        {
            Windows.Of<uiGetTips>().ShowRewards(gifts);
            return;
        }
        // Nothing was collected, so there is neither a sound nor a flight.
        if (gifts.Count == 0)
            return;
        Game.Sound.Interface.Play("uigetreward");
        // The index stays below MaxShownGifts, because longer lists have returned above; so it
        // runs from gift0 to gift4 at most.
        foreach (var (i, gift) in gifts.Index())
            PurseRow.FlyPrize(_purses, cell[$"gifts/gift{i}"], gift._uItemID, gift._nItemNum);
    }

    void OnClickReceiveAll() => Hero.TakeMails(Hero.Mailbox, static gifts => Windows.Of<uiGetTips>().ShowItems(gifts.Select(PrizeLines.ToItem)));

    void OnClickDelect()
    {
        Game.Sound.Interface.Play("uiTab");
        Hero.DeleteReadMails();
    }
}
