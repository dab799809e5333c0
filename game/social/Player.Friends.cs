namespace Gloamhold;

// The hero's friends: invited players from the server, and players with a game of their own, who are only known by their codes.
public sealed partial class Player
{
    [Saved("friends")] readonly Dictionary<uint, uint> _friends = []; // the deepest layer of each friend, by the number in his code
    [Saved("friendsfrom")] readonly Dictionary<uint, uint> _friendsFrom = []; // the same when his code was first entered
    [Saved("acceptinvite")] bool _hasAccepted;
    [Saved("popular")] readonly List<uint> _arrPopular = []; // how often the hero has taken each prize for friends, by its id

    public FriendCode FriendCode => FriendCode.Of(this);

    /// <summary>The friends who are known by their codes, the deepest first.</summary>
    public IEnumerable<FriendCode> Friends => _friends.Select(static friend => new FriendCode(friend.Key, friend.Value)).OrderByDescending(static friend => friend.Layer);

    public bool HasFriendPrize => DataManager.Instance()._arrPopularTasks.Exists(CanTakeFriendPrize);

    /// <summary>The gift for entering a friend's code; empty if the hero can't get it.</summary>
    public CItemInfo[] FriendGift => CanGetFriendGift ? ServerLists.Items(DataManager.Instance()._strInviteItem.Split('_')) : [];

    /// <summary>True if the hero is a newcomer and hasn't had the gift for a friend's code.</summary>
    bool CanGetFriendGift => !_hasAccepted && GetMaxMapLev() <= DataManager.Instance()._uInviteLayer;

    /// <summary>Returns the text id of the reason why a code isn't accepted; null if it is. For a new friendship, one of the two heroes must be a newcomer.</summary>
    public string? WhyNotAcceptCode(FriendCode friend) =>
        friend.Who == FriendCode.Who ? "@friendIsYou"
        : _friends.TryGetValue(friend.Who, out uint known) ? friend.Layer > known ? null : "@friendSame"
        : friend.Layer <= DataManager.Instance()._uInviteLayer || CanGetFriendGift ? null : "@friendLate";

    /// <summary>Adds a friend by his code, or updates his depth.</summary>
    /// <returns>The gift for the code; empty if there is none.</returns>
    public CItemInfo[] AcceptCode(FriendCode friend)
    {
        CItemInfo[] gift = [];
        if (!_friends.ContainsKey(friend.Who))
        {
            _friendsFrom[friend.Who] = friend.Layer;
            gift = FriendGift;
            _hasAccepted |= CanGetFriendGift;
            TakePrizes(gift, nameof(AcceptCode));
        }
        _friends[friend.Who] = friend.Layer;
        DataManager.Instance().SaveUserData();
        return gift;
    }

    /// <summary>Returns the depths of the friends who count for a prize, the deepest first. Those who were that deep when their code was entered don't count.</summary>
    public IEnumerable<uint> GetFriendDepths(PopularData prize)
    {
        var players = _friends.Where(friend => prize._param == 0 || _friendsFrom.GetValueOrDefault(friend.Key) < prize._param).Select(static friend => friend.Value);
        return DataManager.Instance()._listMyInvitePlayer.Select(static friend => friend._keyvalue).Concat(players).OrderDescending();
    }

    /// <summary>Returns how often the hero has earned a prize: once for each friend who has reached its layer, up to its limit.</summary>
    public uint GetFriendPrizes(PopularData prize) => Math.Min(prize._maxRewardCount, (uint)GetFriendDepths(prize).Count(layer => layer >= prize._param));

    public bool HasTakenAllOf(PopularData prize) => GetPopularStatus((int)prize._id) >= prize._maxRewardCount;

    public bool CanTakeFriendPrize(PopularData prize) => GetPopularStatus((int)prize._id) < GetFriendPrizes(prize);

    public bool TakeFriendPrize(PopularData prize)
    {
        if (!CanTakeFriendPrize(prize) || Refuses(prize._items))
            return false;
        SetPopularStatus((int)prize._id, GetPopularStatus((int)prize._id) + 1);
        TakePrizes(prize._items, nameof(TakeFriendPrize));
        return true;
    }

    public uint GetPopularStatus(int index) => _arrPopular.ElementAtOrDefault(index);

    public void SetPopularStatus(int index, uint count)
    {
        while (_arrPopular.Count <= index)
            _arrPopular.Add(0);
        _arrPopular[index] = count;
    }
}
