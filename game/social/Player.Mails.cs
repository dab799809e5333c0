namespace Gloamhold;

// His mails, and which of them he has read and emptied.
public sealed partial class Player
{
    /// <summary>The mails that he has; those with gifts wait until he takes them.</summary>
    [Saved("mails")] public readonly List<CMailData> _ListMailData = [];

    [Saved("maillist")] public readonly List<CMailStatus> _ListMailStatus = [];

    /// <summary>The mails with gifts that he hasn't taken yet, the oldest first.</summary>
    public IEnumerable<CMailData> WaitingMails => _ListMailData.Where(mail => mail._ListReward.Count > 0 && IsUnread(mail));

    /// <summary>His mails as they lie in the box: the meal, then the others, the newest first.</summary>
    public IEnumerable<CMailData> Mailbox => _ListMailData.OrderByDescending(static mail => mail._uID == (uint)_eLocalMailID.Energy)
        .ThenByDescending(static mail => mail._uPutTime.data).ThenByDescending(static mail => mail._uID);

    /// <summary>Something waits in the box: gifts, or words that he hasn't read.</summary>
    public bool HasNeverGetItemMail() => _ListMailData.Exists(IsUnread);

    /// <summary>There are mails that he could throw away.</summary>
    public bool HasReadMail => _ListMailData.Exists(IsDone);

    /// <summary>All that he finds in a mail: of a product of the stores what comes with it.</summary>
    public List<CItemInfo> GetGifts(CMailData mail) => Joined(mail._ListReward.SelectMany(gift => ProductOf(gift) is { } product ? GetGifts(product) : [gift]));

    public CMailData? GetMailByID(uint uid) => _ListMailData.Find(mail => mail._uID == uid);

    /// <summary>Sends him a mail of the game's own. If the last one of its kind still holds something, that comes along.</summary>
    /// <param name="title">The id of a text, as is <paramref name="content"/>.</param>
    public void SendMail(_eLocalMailID kind, uint title, uint content, params IEnumerable<CItemInfo> gifts)
    {
        uint now = GameApplication.Instance.GetServerTime();
        var mail = new CMailData { _uID = (uint)kind, _uPlayerID = _idPlayer, _uTitleID = title, _uContentID = content, _uPutTime = now.Guarded() };
        var left = GetMailStatus(mail._uID) is { nHaveGet: CMailStatus.Waiting } ? GetMailByID(mail._uID)?._ListReward : null;
        mail._ListReward.AddRange(Joined(gifts.Concat(left ?? []).Where(static gift => gift._nItemNum > 0)));
        AddMailList(mail);
        uiManager.Instance.Changed();
    }

    /// <summary>Puts a mail among his, in place of one with the same number. What is in it can be taken once.</summary>
    public void AddMailList(CMailData mail)
    {
        _ListMailData.RemoveAll(other => other._uID == mail._uID);
        _ListMailData.Add(mail);
        DelMailStatus(mail._uID);
        AddMailStatus(new() { uMailID = mail._uID, nType = mail._nType });
        DataManager.Instance().SaveUserData();
    }

    /// <summary>He hasn't taken what is in it; of one without gifts, he hasn't read it.</summary>
    public bool IsUnread(CMailData mail) => GetMailStatus(mail._uID) is { nHaveGet: CMailStatus.Waiting };

    /// <summary>Takes all that is in a mail; one without gifts is read by that. False if he has done so before, or if his bag is too full, which he is told.</summary>
    public bool ReceiveItems(CMailData mail)
    {
        if (GetMailStatus(mail._uID) is not { nHaveGet: CMailStatus.Waiting } status || Refuses(GetGifts(mail)))
            return false;
        (status.nHaveGet, status.uGetTime) = (CMailStatus.Taken, GameApplication.Instance.GetServerTime());
        TakeGifts(mail._ListReward, nameof(ReceiveItems));
        return true;
    }

    /// <summary>
    /// Takes what is in some mails, the oldest first, as far as there is room; the rest stays where it is.
    /// The world is asked for what is in its own: he is shown that when it comes.
    /// </summary>
    /// <returns>What he got at once.</returns>
    public List<CItemInfo> TakeMails(IEnumerable<CMailData> mails)
    {
        var unread = mails.Where(IsUnread).OrderBy(static mail => mail._uPutTime.data).ToLookup(static mail => mail.IsOfWorld && mail._ListReward.Count > 0);
        GameApplication.Instance.Network?.RequestMailReward([.. unread[true].Where(mail => !Refuses(GetGifts(mail)))]);
        return Joined(unread[false].Select(mail => (Mail: mail, Gifts: GetGifts(mail))).Where(one => ReceiveItems(one.Mail)).SelectMany(static one => one.Gifts));
    }

    /// <summary>Throws away what he has read and emptied.</summary>
    public void DeleteReadMails()
    {
        foreach (var mail in _ListMailData.FindAll(IsDone))
        {
            GetMailStatus(mail._uID)!.nHaveGet = CMailStatus.Deleted;
            _ListMailData.Remove(mail);
        }
        DataManager.Instance().SaveUserData();
    }

    public CMailStatus? GetMailStatus(uint uMailID) => _ListMailStatus.Find(mail => mail.uMailID == uMailID);

    public void AddMailStatus(CMailStatus status)
    {
        if (GetMailStatus(status.uMailID) is null)
            _ListMailStatus.Add(status);
    }

    public void DelMailStatus(uint uMailID) => _ListMailStatus.RemoveAll(mail => mail.uMailID == uMailID);

    bool IsDone(CMailData mail) => mail._nCanDel == 1 && GetMailStatus(mail._uID) is { nHaveGet: CMailStatus.Taken };
}
