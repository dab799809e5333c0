using System.Text.Json.Nodes;

namespace Gloamhold;

// Mails from the server. It hands out their gifts when the hero asks for them.
public sealed partial class Network
{
    /// <summary>Requests the gifts in some mails.</summary>
    /// <param name="taken">Called with the gifts that the hero got; with none if there is no answer.</param>
    public void RequestMailReward(IReadOnlyCollection<CMailData> mails, Action<List<CItemInfo>> taken) => RequestMailStatus(mails, "getmailreward", answer => OnMailReward(answer, taken), () =>
    {
        ShowHint("@noAnswer");
        PostCallback(taken, []);
    }, waits: true);

    [Hears("maillist")]
    void OnMails(JsonNode value) => AddMails(value, hint: "951013");

    /// <param name="hint">The id of the text that tells the player of new mails; null if he is told already.</param>
    void AddMails(JsonNode value, string? hint)
    {
        if (App.IsInGame || Hero is not { } hero || value is not JsonArray list)
            return; // the server sends unconfirmed mails again
        CMailData[] mails = [.. list.OfType<JsonObject>().Select(CMailData.Read).Where(static mail => mail.IsFromServer)];
        foreach (var mail in mails.Where(mail => hero.GetMailStatus(mail._uID) is null)) // a mail comes again until the server has the confirmation
        {
            hero.AddMailList(mail);
            if (hint is not null && !App.IsAtTitle)
                App.Windows.HintText(hint);
        }
        RequestMailStatus(mails, "getmail");
    }

    void OnMailReward(JsonObject answer, Action<List<CItemInfo>> taken)
    {
        var got = new List<CItemInfo>();
        foreach (var one in (answer["reward"] as JsonArray ?? []).OfType<JsonObject>())
            if (Hero?.GetMailByID(one["id"].As(0u)) is { IsFromServer: true } mail && Hero.IsUnread(mail))
            {
                mail.UpdateMailReward(one["reward"].Text());
                var gifts = Hero.GetGifts(mail);
                if (Hero.ReceiveItems(mail))
                    got.AddRange(gifts);
            }
        PostCallback(taken, got);
    }

    void RequestMailStatus(IReadOnlyCollection<CMailData> mails, string action, Action<JsonObject>? answered = null, Action? failed = null, bool waits = false)
    {
        if (mails.Count == 0)
            return;
        var request = new JsonObject { ["rc"] = "maillist", ["action"] = action, ["mailid"] = string.Join(';', mails.Select(static mail => mail._uID)) };
        Ask(Game, request, eNetworkError.eRequestMaillistInfoFailed, answered, failed, waits: waits);
    }
}
