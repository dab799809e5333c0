namespace Gloamhold.Tests;

/// <summary>What shows for a moment and goes by itself.</summary>
[Collection("game")]
public sealed class BriefTests : GameTests
{
    static readonly Dictionary<string, (Func<uiManager, Widget> Part, Action<uiManager> Show)> _all = new()
    {
        ["a hint"] = (static windows => windows.Of<uiNotify>().Root.All().First(static part => part.Skin == "tip"), static windows => windows.HintText("1064")),
        ["gains"] = (static windows => windows.Of<uiGains>().Root, static windows => windows.Of<uiGetTips>().ShowRewards([new(Resource.Gems, 5)])),
        ["power"] = (static windows => windows.Of<uiNotify>().Root.All().First(static part => part.Icon == "swords").Above!, static windows => windows.Of<uiNotify>().ShowFightValueChange(0)),
    };

    public static TheoryData<string> All => [.. _all.Keys];

    [Theory]
    [MemberData(nameof(All))]
    public void What_comes_again_stays_as_long_as_the_first_time(string what)
    {
        _game.Begin();
        _game.BeginAtOnce();
        var (part, show) = (_all[what].Part(_game.Windows), _all[what].Show);
        for (int time = 0; time < 2; time++)
        {
            show(_game.Windows);
            Wait(1.3f);
            Assert.Equal((true, 1), (part.Active, part.Alpha));
        }
        Wait(3);
        Assert.False(part.Active);
    }
}
