namespace Gloamhold;

// His friends who play too, each in a game of his own. What he knows of them their codes have told him.
public sealed partial class Player
{
    [Saved("friends")] readonly Dictionary<uint, uint> _friends = []; // how deep each of them has been
    [Saved("popular")] readonly List<uint> _arrPopular = [];

    public FriendCode FriendCode => FriendCode.Of(this);

    /// <summary>The deepest first.</summary>
    public IEnumerable<FriendCode> Friends => _friends.Select(static friend => new FriendCode(friend.Key, friend.Value)).OrderByDescending(static friend => friend.Layer);

    /// <summary>A friend has brought something that he hasn't taken yet.</summary>
    public bool HasFriendPrize => DataManager.Instance()._arrPopularTasks.Exists(CanTakeFriendPrize);

    /// <summary>Hears what a friend has sent. False if that is no code, or tells nothing new.</summary>
    /// <param name="answer">The id of a text that says so.</param>
    public bool HearOfFriend(string message, out string answer)
    {
        answer = "1488";
        if (FriendCode.Read(message) is not { } friend || friend.Who == FriendCode.Who)
            return false;
        answer = "@friendSame";
        if (_friends.TryGetValue(friend.Who, out uint layer) && friend.Layer <= layer)
            return false;
        answer = "1487";
        _friends[friend.Who] = friend.Layer;
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>How often he has earned a prize: once for each friend who has been so deep, up to its limit.</summary>
    public uint GetFriendPrizes(PopularData prize) => Math.Min(prize._maxRewardCount, (uint)_friends.Values.Count(layer => layer >= prize._param));

    public bool CanTakeFriendPrize(PopularData prize) => GetPopularStatus((int)prize._id) < GetFriendPrizes(prize);

    public bool TakeFriendPrize(PopularData prize)
    {
        if (!CanTakeFriendPrize(prize) || !HasSlotsFor(prize._items))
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
