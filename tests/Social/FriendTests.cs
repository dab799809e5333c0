/*
 * Checks how heroes become friends, by codes typed into a window or by players whom the server
 * invites, and what prizes this brings. The constructor puts a hero of its own into the game and
 * keeps a second one as the friend, whose code is read whenever a test needs it. Tests of the
 * rules call the hero directly through EnterCode and TakePrizes. Tests of the windows and of
 * invited players connect a GameServer and play on until its answer has arrived.
 */
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Friends: invited players from the server, and players with a game of their own, who are only known by their codes.</summary>
[Collection("game")]
public sealed class FriendTests : GameTests
{
    readonly Player _hero, _friend;

    public FriendTests()
    {
        _game.BeginAtOnce();
        (_hero, _friend) = (CreateHero(1_790_000_000), CreateHero(1_790_000_001));
        _game.Data.Hero = _hero;
        // The 60 is what the gems of the hero grow by when the first code is entered.
        _game.Data._strInviteItem = "1_60";
    }

    [Fact]
    public void A_friend_code_has_the_hero_and_his_depth_and_any_other_text_is_refused()
    {
        // The code is written as hexadecimal digits, and the number lets the test damage single
        // bits.
        uint code = Convert.ToUInt32(_friend.FriendCode.ToString(), 16);
        Assert.Equal(_friend.FriendCode, FriendCode.Read($"Come along! Code: {code:X8} "));
        // The shift comes before the XOR, so each round flips one of the 32 bits, and each such
        // slip must be noticed. Eight digits keep leading zeros, so no code is refused merely for
        // being too short.
        Assert.All(Enumerable.Range(0, 32), bit => Assert.Null(FriendCode.Read($"{code ^ 1u << bit:x8}")));
        Assert.All(["", " ", "soup", "+1234567", "123456789"], static typed => Assert.Null(FriendCode.Read(typed)));
    }

    [Fact]
    public void A_copied_invitation_is_accepted_as_a_friend_code_in_each_language()
    {
        string copied = "";
        // The notices must be open before the clicks, or the message about the failed copy could
        // not be seen at the end.
        _game.Windows.Show<uiNotify>();
        _game.Canvas.Copy = text =>
        {
            copied = text;
            return false; // as if another program blocked the clipboard
        };
        var copy = _game.Windows.Show<uiPopular>().Root.Buttons().First(static button => button.Skin == "blue");
        foreach (var language in Enum.GetValues<Language>())
        {
            _game.Texts.Language = language;
            copy.Click();
            Assert.Equal(_hero.FriendCode, FriendCode.Read(copied));
        }
        _game.Frame(Frame);
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), line => line.Text == _game.Texts["@notCopied"]);
    }

    /// <summary>The first friends bring a prize, and so does the first one who reaches a certain layer after his code was entered.</summary>
    [Fact]
    public void A_newcomer_accepts_one_code_and_friends_bring_what_they_reach_from_then_on()
    {
        long gems = _hero.GetGem();
        Assert.NotNull(_hero.WhyNotAcceptCode(_hero.FriendCode));
        // A code holds the depth at the moment it is read, so the depth has to be set first.
        _friend.SetMaxMapLev(120);
        EnterCode(_friend.FriendCode);
        Assert.NotNull(_hero.WhyNotAcceptCode(_friend.FriendCode));
        Assert.NotNull(_hero.WhyNotAcceptCode(new(7, 31))); // neither of the two is a newcomer
        EnterCode(new(8, 30)); // this friend is a newcomer
        // Two codes were entered, but the gift of 60 came only once.
        Assert.Equal(gems + 60, _hero.GetGem());

        var (first, deep) = (_game.Data._arrPopularTasks[0], _game.Data._arrPopularTasks.GetRange(1, 3)); // for layers 50, 100 and 150
        Assert.Equal(2u, TakePrizes(first));
        // The friend was at 120 when his code was entered, so layers 50 and 100 don't count for
        // him.
        Assert.All(deep, prize => Assert.Equal(0u, TakePrizes(prize)));
        _friend.SetMaxMapLev(150);
        EnterCode(_friend.FriendCode);
        EnterCode(new(8, 60));
        _game.Data._listMyInvitePlayer.Add(new() { _keyvalue = 70 });
        // The first prize comes for the third friend, the invited one. Layer 50 pays once, though
        // friends are now at 60 and 70. Layer 100 pays nothing, because the only friend beyond it
        // was there from the start. Layer 150 pays for the step from 120 to 150.
        Assert.Equal((uint[])[1, 1, 0, 1], deep.Prepend(first).Select(TakePrizes));
        Assert.False(_hero.HasFriendPrize);

        // A hero restored from his saved data must know his friends and also which prizes he has
        // taken, or he could take them twice.
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        Assert.Equal(_hero.Friends, again.Friends);
        Assert.False(again.HasFriendPrize);
    }

    [Fact]
    public void A_second_click_does_not_hide_that_the_code_was_accepted()
    {
        _game.Connect(new GameServer(new(_game.Assets)));
        var said = _game.Windows.Show<uiNotify>().Root;
        var window = _game.Windows.Show<uiPopular>().Root;
        var field = window.AllParts().OfType<TextField>().Single();
        var accept = window.Buttons().First(static button => button.VisibleParts().Any(static part => part.TextId == "1011035"));
        field.Text = _friend.FriendCode.ToString();
        accept.Click();
        // The field is emptied once the code is accepted, so the next click sends an empty text.
        PlayUntil(() => field.Text.Length == 0);
        accept.Click();
        Wait();
        Assert.Contains(said.VisibleParts(), line => line.Text == _game.Texts["1487"]);
    }

    [Fact]
    public void A_refused_code_can_be_corrected_without_a_click_on_its_field()
    {
        _game.Connect(new GameServer(new(_game.Assets)));
        _game.Data.Hero = _friend; // another hero on the same machine
        // This request makes the server know the other hero, whose code it then refuses to a hero
        // on the same machine.
        _game.Network!.RequestMyInvitePlayer();
        _game.Data.Hero = _hero;
        var field = _game.Windows.Show<uiPopular>().Root.AllParts().OfType<TextField>().Single();
        (_game.Canvas.Focus, field.Text) = (field, _friend.FriendCode.ToString());
        Press(Key.Enter);
        Assert.True(_game.Windows.IsWaiting);
        PlayUntil(() => !_game.Windows.IsWaiting);
        Press(Key.Erase);
        // Exactly one character is gone: the refused text was kept, and the field still had the
        // focus.
        Assert.Equal(_friend.FriendCode.ToString()[..^1], field.Text);
    }

    [Fact]
    public void Invited_players_appear_over_time_and_make_progress()
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(1_790_000_000);
        // The server reads the variable at each call, so moving it on below lets time pass for the
        // server.
        _game.Connect(new GameServer(new(_game.Assets)) { Clock = () => now });
        var friends = RequestFriends();
        Assert.Empty(friends);
        foreach (int most in (int[])[12, 20, 32])
        {
            now += TimeSpan.FromDays(60);
            var later = RequestFriends();
            Assert.InRange(later.Count, friends.Count + 1, most);
            // The lookup by key fails if an earlier friend has vanished, so this also checks that
            // friends stay.
            Assert.All(friends, friend => Assert.InRange(friend.Value._keyvalue, 1u, later[friend.Key]._keyvalue));
            friends = later;
        }
        uiPlayerView.Open(friends.Values.First());
        Assert.True(_game.Windows.IsOpen<uiPlayerView>());
        var picture = _game.Windows.Of<uiPlayerView>().Root.AllParts().OfType<CameraPicture>().Single();
        picture.Pressed!(default);
        picture.Released!(default);
        Assert.Equal("DANCE", picture.Figure!.Animator.State);

        _game.Data.Hero = _friend; // another hero on the same machine
        RequestFriends();
        // Null means that no answer has come yet, which false could not tell apart from a refusal.
        bool? mine = null, other = null;
        _game.Network!.RequestAcceptInvite(_hero.FriendCode, yes => mine = yes);
        _game.Network!.RequestAcceptInvite(new(7, 1), yes => other = yes);
        PlayUntil(() => mine is not null && other is not null);
        Assert.Equal((false, true), (mine, other));

        Dictionary<uint, PlayerInfo> RequestFriends()
        {
            // The answer fills this text even when there are no friends yet, so emptying it first
            // shows when the answer is there.
            _game.Data._strInviteItem = "";
            _game.Network!.RequestMyInvitePlayer();
            PlayUntil(() => _game.Data._strInviteItem.Length > 0);
            return _game.Data._listMyInvitePlayer.ToDictionary(static friend => friend._idPlayer);
        }
    }

    static Player CreateHero(uint time)
    {
        var hero = new Player();
        hero.Create(null);
        hero._createTime.data = time;
        return hero;
    }

    void EnterCode(FriendCode code)
    {
        Assert.Null(_hero.WhyNotAcceptCode(code));
        _hero.AcceptCode(code);
    }

    /// <summary>
    /// Takes a prize until there is none left, and returns how often that worked. A second call
    /// gives 0 unless friends have made progress in between.
    /// </summary>
    uint TakePrizes(PopularData prize)
    {
        uint taken = 0;
        while (_hero.TakeFriendPrize(prize))
            taken++;
        return taken;
    }
}
