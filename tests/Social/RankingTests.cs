using System.Text.RegularExpressions;

namespace Gloamhold.Tests;

/// <summary>Rankings, which the game requests only now and then.</summary>
[Collection("game")]
public sealed partial class RankingTests : WorldTests
{
    static readonly DateTimeOffset _today = DateTimeOffset.UtcNow;

    public RankingTests() : base(_today)
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
    }

    /// <summary>The names and records of all heroes depend on the language.</summary>
    [Fact]
    public void After_a_change_of_language_rankings_are_requested_again()
    {
        var (hero, windows) = (_game.GetPlayer()!, _game.Windows);
        PlayUntil(() => hero._accountID.data != 0); // until the server has let the hero in
        AwaitAnswers();
        _now = _now.AddDays(300); // long enough for invited friends to come
        _game.Network!.RequestMyInvitePlayer();
        Action[] rankings = [() => windows.Show<uiTrainPveRank>(), () => windows.Show<uiRaceRank>(), () => windows.Show<uiWorldMineWarRank>(), () => windows.Of<uiRideRank>().ShowRanking(1), () => windows.Show<uiPopular>()];
        foreach (var language in (Language[])[Language.English, Language.Russian])
        {
            _game.Settings.Language = language;
            foreach (var show in rankings)
            {
                show();
                AwaitAnswers();
                Wait();
                var window = windows.Dialog!;
                string[] told = [.. window.Root.VisibleParts().Where(static part => part.Name is "name" or "val").Select(static part => part.Text.Replace("<icon=swords>", ""))];
                Assert.True(told.Length > 6, $"{window} shows nobody");
                Assert.DoesNotContain(told, text => (language == Language.English ? Cyrillic() : Latin()).IsMatch(text));
                window.Close();
                AwaitAnswers(); // the window may have sent another request
            }
        }
    }

    /// <summary>The same rival may have been shown in another language before.</summary>
    [Fact]
    public void The_page_of_a_rival_shows_the_name_and_the_power_of_the_ranking()
    {
        foreach (var language in (Language[])[Language.English, Language.Russian])
        {
            _game.Settings.Language = language;
            _game.Network!.RequestRankListInfo(eC2SRankType.eC2SRTPlayerPvp);
            AwaitAnswers();
            var rival = _game.Data.GetRank(eC2SRankType.eC2SRTPlayerPvp).Last(one => one._idPlayer != _game.GetPlayer()!._idPlayer);
            uiPlayerView.Open(_game.Data.GetRank(eC2SRankType.eC2SRTPlayerPvp)[0]); // the player has hit the wrong line first
            uiPlayerView.Open(rival);
            AwaitAnswers();
            Wait();
            foreach (string told in (string[])[rival._name, GameApplication.GetWholeTxt(rival._combat)])
                Assert.Contains(_game.Windows.Dialog!.Root.VisibleParts(), part => part.Text == told);
            _game.Windows.Dialog!.Close();
        }
    }

    [Fact]
    public void A_hero_behind_the_listed_riders_sees_100_and_more_as_his_place()
    {
        _game.Windows.Of<uiRideRank>().ShowRanking(1);
        AwaitAnswers();
        Wait();
        Assert.Contains(_game.Windows.Dialog!.Root.VisibleParts(), static part => part.Text == "100+");
    }

    /// <summary>The last answer seems valid for weeks, but once the clock is right, the game must ask again.</summary>
    [Fact]
    public void Rankings_are_requested_again_after_the_clock_was_ahead()
    {
        foreach (int days in (int[])[0, 40, 0])
        {
            _now = _today.AddDays(days);
            AwaitAnswers(); // a later answer with an older time would set the clock back
            _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
            var (riders, mining) = (_game.Data._dicRideRank.GetValueOrDefault(1u), _game.Data._arrWorldMineWarRank.FirstOrDefault());
            _game.Network!.RequestRideRank(1);
            _game.Network.RequestWorldMineWarRank();
            AwaitAnswers();
            Assert.NotSame(riders, _game.Data._dicRideRank[1]);
            Assert.NotSame(mining, _game.Data._arrWorldMineWarRank[0]);
            _game.Windows.Show<uiTrainPveRank>();
            AwaitAnswers();
            Wait();
            Assert.InRange(_game.Windows.Dialog!.Root.VisibleParts().OfType<Countdown>().Single().Remaining, 1, 600);
            _game.Windows.Dialog!.Close();
        }
    }

    [GeneratedRegex("[a-z]{2}")]
    private static partial Regex Latin();

    [GeneratedRegex(@"\p{IsCyrillic}{2}")]
    private static partial Regex Cyrillic();
}
