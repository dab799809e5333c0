using System.Text.Json.Nodes;

namespace Gloamhold;

// His friends, as the world knows them.
public sealed partial class Network
{
    /// <summary>Asks who has come down because of him.</summary>
    public void RequestMyInvitePlayer()
    {
        if (Hero is { } hero)
            Ask("/myinvite.php", new() { ["invitecode"] = hero.FriendCode.Who, ["since"] = hero._createTime.data }, eNetworkError.eRequestMyInvite, static answer =>
            {
                var players = PlayerInfo.ReadAll(answer["players"], "maxmaplev");
                (Data._uInviteLayer, Data._strInviteItem) = (answer["invitelayer"].As(Data._uInviteLayer), answer["inviteitem"].Text());
                Data._listMyInvitePlayer.Clear();
                Data._listMyInvitePlayer.AddRange(players);
                App.Windows.Changed();
            }, static () => Data._inviteVersion = "");
    }

    /// <summary>Asks whether a code can be a friend's: nobody is his own friend.</summary>
    public void RequestAcceptInvite(FriendCode friend, Action<bool> answered) =>
        Ask("/acceptinvite.php", new() { ["code"] = friend.Who }, eNetworkError.eRequestMyInvite,
            answer => Tell(answered, IsGood(answer)), static () => Say("@noAnswer"), any: true);

    [Hears("invite_version")]
    void OnInviteVersion(JsonNode told)
    {
        if (told.Text() is var version && version == Data._inviteVersion)
            return;
        Data._inviteVersion = version;
        App.Scene.Post(RequestMyInvitePlayer); // the same answer may tell when he first came
    }
}
