namespace Gloamhold.Tests;

/// <summary>Friends whose games know nothing of each other but the codes that they tell.</summary>
[Collection("game")]
public sealed class FriendTests : GameTests
{
    readonly Player _hero, _friend;

    public FriendTests()
    {
        _game.BeginAtOnce();
        (_hero, _friend) = (Begin(1_790_000_000), Begin(1_790_000_001));
        _game.Data.Hero = _hero;
    }

    [Fact]
    public void A_code_tells_who_has_come_how_deep_and_nothing_else_is_one()
    {
        Assert.False(Hear(_hero.FriendCode));
        Assert.True(Hear(_friend.FriendCode));
        Assert.False(Hear(_friend.FriendCode));
        _friend.SetMaxMapLev(120);
        Assert.True(_hero.HearOfFriend($"Come along! Code: {_friend.FriendCode.ToString().ToUpperInvariant()} ", out _));
        Assert.Equal([new FriendCode(_friend.FriendCode.Who, 120)], _hero.Friends);
        var again = new Player();
        again.Create(_hero.PackToJsonData(false));
        Assert.Equal(_hero.Friends, again.Friends);

        uint code = Convert.ToUInt32(_friend.FriendCode.ToString(), 16);
        Assert.All(Enumerable.Range(0, 32), bit => Assert.Null(FriendCode.Read($"{code ^ 1u << bit:x8}")));
        Assert.All(["", " ", "soup", "+1234567", "123456789"], static typed => Assert.Null(FriendCode.Read(typed)));
    }

    /// <summary>The first friends bring something, and so does the first who comes so deep.</summary>
    [Fact]
    public void Friends_bring_each_prize_as_often_as_there_is_one()
    {
        var (first, deep) = (_game.Data._arrPopularTasks[0], _game.Data._arrPopularTasks[1]);
        for (uint who = 1; who <= first._maxRewardCount + 1; who++)
            Assert.True(Hear(new(who, deep._param)));
        long gems = _hero.GetGem();
        Assert.Equal((first._maxRewardCount, 1u), (Take(first), Take(deep)));
        Assert.Equal(gems + first._maxRewardCount * first._items[0]._nItemNum + deep._items[0]._nItemNum, _hero.GetGem());
        Assert.False(_hero.HasFriendPrize);
    }

    static Player Begin(uint time)
    {
        var hero = new Player();
        hero.Create(null);
        hero._createTime.data = time;
        return hero;
    }

    bool Hear(FriendCode code) => _hero.HearOfFriend($"{code}", out _);

    uint Take(PopularData prize)
    {
        uint taken = 0;
        while (_hero.TakeFriendPrize(prize))
            taken++;
        return taken;
    }
}
