using System.Text.Json.Nodes;

namespace Gloamhold;

// Friends whom the hero has invited.
public sealed partial class Network
{
    /// <summary>Requests the players who have followed the hero's invitation.</summary>
    public void RequestMyInvitePlayer()
    {
        if (Hero is { } hero)
            Ask("/myinvite.php", new() { ["invitecode"] = hero.FriendCode.Who, ["since"] = hero._createTime.data }, eNetworkError.eRequestMyInvite, static answer =>
            {
                var players = PlayerInfo.ReadAll(answer["players"], "maxmaplev");
                (Data._uInviteLayer, Data._strInviteItem) = (answer["invitelayer"].As(Data._uInviteLayer), answer["inviteitem"].Text());
                Data._listMyInvitePlayer.Clear();
                Data._listMyInvitePlayer.AddRange(players);
            }, static () => Data._inviteVersion = "");
    }

    /// <summary>Asks whether a friend's invitation code is valid. Those of the player's own heroes are not.</summary>
    public void RequestAcceptInvite(FriendCode friend, Action<bool> answered) =>
        Ask("/acceptinvite.php", new() { ["code"] = friend.Who }, eNetworkError.eRequestMyInvite,
            answer => PostCallback(answered, IsSuccess(answer)), static () => ShowHint("@noAnswer"), anyResult: true, waits: true);

    [Hears("invite_version")]
    void OnInviteVersion(JsonNode value)
    {
        if (value.Text() is var version && version == Data._inviteVersion)
            return;
        Data._inviteVersion = version;
        App.Scene.Post(RequestMyInvitePlayer); // later, because the same answer may still set the hero's creation time
    }
}
