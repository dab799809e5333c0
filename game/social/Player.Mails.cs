namespace Gloamhold;

// Which mails he has read and emptied.
public sealed partial class Player
{
    [Saved("maillist")] public readonly List<CMailStatus> _ListMailStatus = [];

    public CMailStatus? GetMailStatus(uint uMailID) => _ListMailStatus.Find(mail => mail.uMailID == uMailID);

    public void AddMailStatus(CMailStatus status)
    {
        if (GetMailStatus(status.uMailID) is null)
            _ListMailStatus.Add(status);
    }

    public void DelMailStatus(uint uMailID) => _ListMailStatus.RemoveAll(mail => mail.uMailID == uMailID);

    /// <summary>The newest mail to everybody that he knows; the server sends him those after it.</summary>
    public uint GetMaxPublicMailMaxID() => _ListMailStatus.Where(static mail => mail.nType == CMailStatus.Public).Select(static mail => mail.uMailID).DefaultIfEmpty().Max();
}
