using System.Text.RegularExpressions;

namespace Gloamhold.Tests;

/// <summary>Rankings that are asked for only now and then.</summary>
[Collection("game")]
public sealed partial class RankingTests : WorldTests
{
    public RankingTests() : base(DateTimeOffset.UtcNow)
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
    }

    /// <summary>Everybody has a name in each language, and so has what he reached.</summary>
    [Fact]
    public void In_another_language_rankings_are_told_anew()
    {
        var (hero, windows) = (_game.GetPlayer()!, _game.Windows);
        Until(() => hero._accountID.data != 0); // the world lets him in
        HearAll();
        _now = _now.AddDays(300); // meanwhile friends have followed him
        _game.Network!.RequestMyInvitePlayer();
        Action[] rankings = [() => windows.Show<uiTrainPveRank>(), () => windows.Show<uiRaceRank>(), () => windows.Show<uiWorldMineWarRank>(), () => windows.Of<uiRideRank>().Tell(1), () => windows.Show<uiPopular>()];
        foreach (var language in (Language[])[Language.English, Language.Russian])
        {
            _game.Settings.Language = language;
            foreach (var show in rankings)
            {
                show();
                HearAll();
                Wait();
                var window = windows.Dialog!;
                string[] told = [.. window.Root.Seen().Where(static part => part.Name is "name" or "val").Select(static part => part.Text)];
                Assert.True(told.Length > 6, $"{window} shows nobody");
                Assert.DoesNotContain(told, text => (language == Language.English ? Cyrillic() : Latin()).IsMatch(text));
                window.Close();
                HearAll(); // it may have asked once more
            }
        }
    }

    [GeneratedRegex("[a-z]{2}")]
    private static partial Regex Latin();

    [GeneratedRegex(@"\p{IsCyrillic}{2}")]
    private static partial Regex Cyrillic();
}
