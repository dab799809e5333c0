namespace Gloamhold;

// The hero's mails, and which of them are read and emptied.
public sealed partial class Player
{
    [Saved("mails")] public readonly List<CMailData> _ListMailData = [];

    [Saved("maillist")] public readonly List<CMailStatus> _ListMailStatus = [];

    /// <summary>The mails with gifts that the hero hasn't taken yet, the oldest first.</summary>
    public IEnumerable<CMailData> WaitingMails => _ListMailData.Where(mail => mail._ListReward.Count > 0 && IsUnread(mail));

    /// <summary>The mails in the order of the mailbox: first the one with the free meal, then the others, the newest first.</summary>
    public IEnumerable<CMailData> Mailbox => _ListMailData.OrderByDescending(static mail => mail._uID == (uint)_eLocalMailID.Energy)
        .ThenByDescending(static mail => mail._uPutTime.data).ThenByDescending(static mail => mail._uID);

    /// <summary>True if a mail is unread or has gifts left.</summary>
    public bool HasNeverGetItemMail() => _ListMailData.Exists(IsUnread);

    public bool HasReadMail => _ListMailData.Exists(CanDeleteMail);

    /// <summary>Returns all gifts in a mail. A store product is replaced by its contents.</summary>
    public List<CItemInfo> GetGifts(CMailData mail) => MergeRewards(mail._ListReward.SelectMany(gift => ProductOf(gift) is { } product ? GetGifts(product) : [gift]));

    public CMailData? GetMailByID(uint uid) => _ListMailData.Find(mail => mail._uID == uid);

    /// <summary>Sends the hero a mail from the game itself. It replaces the last mail of the same kind, and takes over the gifts that are left there.</summary>
    /// <param name="title">The id of a text, as is <paramref name="content"/>.</param>
    public void SendMail(_eLocalMailID kind, uint title, uint content, params IEnumerable<CItemInfo> gifts)
    {
        uint now = GameApplication.Instance.GetServerTime();
        var mail = new CMailData { _uID = (uint)kind, _uPlayerID = _idPlayer, _uTitleID = title, _uContentID = content, _uPutTime = now.Guarded() };
        var left = GetMailStatus(mail._uID) is { nHaveGet: CMailStatus.Waiting } ? GetMailByID(mail._uID)?._ListReward : null;
        mail._ListReward.AddRange(MergeRewards(gifts.Concat(left ?? []).Where(static gift => gift._nItemNum > 0)));
        AddMailList(mail);
        uiManager.Instance.Changed();
    }

    /// <summary>Adds a mail as unread, in place of one with the same id. Its gifts can be taken once.</summary>
    public void AddMailList(CMailData mail)
    {
        _ListMailData.RemoveAll(other => other._uID == mail._uID);
        _ListMailData.Add(mail);
        DelMailStatus(mail._uID);
        AddMailStatus(new() { uMailID = mail._uID, nType = mail._nType });
        DataManager.Instance().SaveUserData();
    }

    /// <summary>True if a mail has gifts left or, without gifts, is unread.</summary>
    public bool IsUnread(CMailData mail) => GetMailStatus(mail._uID) is { nHaveGet: CMailStatus.Waiting };

    /// <summary>Takes all gifts from a mail, or marks one without gifts as read. Returns false if that was done before, or the bag is too full.</summary>
    public bool ReceiveItems(CMailData mail)
    {
        if (GetMailStatus(mail._uID) is not { nHaveGet: CMailStatus.Waiting } status || Refuses(GetGifts(mail)))
            return false;
        (status.nHaveGet, status.uGetTime) = (CMailStatus.Taken, GameApplication.Instance.GetServerTime());
        TakeGifts(mail._ListReward, nameof(ReceiveItems));
        return true;
    }

    /// <summary>Takes the gifts from mails, the oldest first, as far as the bag has room.</summary>
    /// <param name="taken">Called once with all gifts that the hero got: at once, or after the server has confirmed those in its mails.</param>
    public void TakeMails(IEnumerable<CMailData> mails, Action<List<CItemInfo>>? taken = null)
    {
        var unread = mails.Where(IsUnread).OrderBy(static mail => mail._uPutTime.data).ToLookup(static mail => mail.IsFromServer && mail._ListReward.Count > 0);
        var got = MergeRewards(unread[false].Select(mail => (Mail: mail, Gifts: GetGifts(mail))).Where(one => ReceiveItems(one.Mail)).SelectMany(static one => one.Gifts));
        CMailData[] unconfirmed = [.. unread[true].Where(mail => !Refuses(GetGifts(mail)))];
        if (unconfirmed.Length == 0 || GameApplication.Instance.Network is not { } network)
            taken?.Invoke(got);
        else
            network.RequestMailReward(unconfirmed, confirmed =>
            {
                if (GameApplication.Instance.GetPlayer() == this)
                    taken?.Invoke(MergeRewards([.. got, .. confirmed]));
            });
    }

    public void DeleteReadMails()
    {
        foreach (var mail in _ListMailData.FindAll(CanDeleteMail))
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

    bool CanDeleteMail(CMailData mail) => mail._nCanDel == 1 && GetMailStatus(mail._uID) is { nHaveGet: CMailStatus.Taken };
}
