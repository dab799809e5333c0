namespace Gloamhold;

// His friends: those who have come down because of him, and those who play a game of their own. What he knows of these their codes have told him.
public sealed partial class Player
{
    [Saved("friends")] readonly Dictionary<uint, uint> _friends = []; // how deep each of them has been
    [Saved("friendsfrom")] readonly Dictionary<uint, uint> _friendsFrom = []; // how deep he was when he was first heard of
    [Saved("acceptinvite")] bool _hasAccepted;
    [Saved("popular")] readonly List<uint> _arrPopular = [];

    public FriendCode FriendCode => FriendCode.Of(this);

    /// <summary>Those who play a game of their own, the deepest first.</summary>
    public IEnumerable<FriendCode> Friends => _friends.Select(static friend => new FriendCode(friend.Key, friend.Value)).OrderByDescending(static friend => friend.Layer);

    /// <summary>A friend has brought something that he hasn't taken yet.</summary>
    public bool HasFriendPrize => DataManager.Instance()._arrPopularTasks.Exists(CanTakeFriendPrize);

    /// <summary>What he gets for a friend's code.</summary>
    public CItemInfo[] FriendGift => CanAccept ? Told.Items(DataManager.Instance()._strInviteItem.Split('_')) : [];

    /// <summary>A newcomer may say once who has brought him.</summary>
    bool CanAccept => !_hasAccepted && GetMaxMapLev() <= DataManager.Instance()._uInviteLayer;

    /// <summary>
    /// Why he takes no note of a code, as the id of a text; null if he does.
    /// One who plays too is his friend if either of them was new when they found each other.
    /// </summary>
    public string? WhyNotHear(FriendCode friend) =>
        friend.Who == FriendCode.Who ? "@friendIsYou"
        : _friends.TryGetValue(friend.Who, out uint known) ? friend.Layer > known ? null : "@friendSame"
        : friend.Layer <= DataManager.Instance()._uInviteLayer || CanAccept ? null : "@friendLate";

    /// <summary>Takes note of a friend's code.</summary>
    /// <returns>What he got for it.</returns>
    public CItemInfo[] Hear(FriendCode friend)
    {
        CItemInfo[] gift = [];
        if (!_friends.ContainsKey(friend.Who))
        {
            _friendsFrom[friend.Who] = friend.Layer;
            gift = FriendGift;
            _hasAccepted |= CanAccept;
            TakePrizes(gift, nameof(Hear));
        }
        _friends[friend.Who] = friend.Layer;
        DataManager.Instance().SaveUserData();
        return gift;
    }

    /// <summary>How deep those are who can bring him a prize, the deepest first: nobody brings one for a layer on which he was before they found each other.</summary>
    public IEnumerable<uint> FriendsFor(PopularData prize)
    {
        var players = _friends.Where(friend => prize._param == 0 || _friendsFrom.GetValueOrDefault(friend.Key) < prize._param).Select(static friend => friend.Value);
        return DataManager.Instance()._listMyInvitePlayer.Select(static friend => friend._keyvalue).Concat(players).OrderDescending();
    }

    /// <summary>How often he has earned a prize: once for each friend who has been so deep, up to its limit.</summary>
    public uint GetFriendPrizes(PopularData prize) => Math.Min(prize._maxRewardCount, (uint)FriendsFor(prize).Count(layer => layer >= prize._param));

    /// <summary>He has taken it as often as there is one.</summary>
    public bool HasAllOf(PopularData prize) => GetPopularStatus((int)prize._id) >= prize._maxRewardCount;

    public bool CanTakeFriendPrize(PopularData prize) => GetPopularStatus((int)prize._id) < GetFriendPrizes(prize);

    public bool TakeFriendPrize(PopularData prize)
    {
        if (!CanTakeFriendPrize(prize) || Refuses(prize._items))
            return false;
        SetPopularStatus((int)prize._id, GetPopularStatus((int)prize._id) + 1);
        TakePrizes(prize._items, nameof(TakeFriendPrize));
        return true;
    }

    /// <summary>How often he has taken a prize.</summary>
    public uint GetPopularStatus(int index) => _arrPopular.ElementAtOrDefault(index);

    public void SetPopularStatus(int index, uint count)
    {
        while (_arrPopular.Count <= index)
            _arrPopular.Add(0);
        _arrPopular[index] = count;
    }
}
