/*
 * Compares the state of the game before a hero has entered with the state after a change to
 * another hero. One test fills the data by opening the windows and then looks for fields of
 * DataManager that differ from the first snapshot. The other does the same for an answer that the
 * tip window remembers. DescribeData makes the snapshots by reflection.
 */
using System.Collections;
using System.Reflection;

namespace Gloamhold.Tests;

/// <summary>Two heroes of one machine change places while the game runs. Nothing of the first one may stay.</summary>
[Collection("game")]
public sealed class TwinTests : WorldTests
{
    static readonly DateTimeOffset _sunday = new(2026, 10, 4, 4, 0, 0, TimeSpan.Zero); // the mountain is there, and the sealed land is open

    /// <summary>The fields of the game data that are the same for every hero.</summary>
    static readonly string[] _sharedFields =
    [
        "_copyFile", "_dicServerList", "_dicTownHeroes", "_arrRandomAttrRate", "_ListAnnounce", "_ListPetRechangeList", "_ListEventData", "_coming", "_calendarDay",
    ];

    public TwinTests() : base(_sunday) => _game.BeginAtOnce();

    [Fact]
    public void No_server_data_of_one_hero_is_left_for_the_next()
    {
        var before = DescribeData();
        SampleHero.Enter(_game);
        _game.Network!.RequestWorldLogin();
        foreach (var window in uiManager.Classes.Where(static window => uiManager.AttributeOf(window) is not null))
        {
            _game.Windows.Show(window);
            AwaitAnswers();
            _game.Windows.Of(window).Close();
        }
        // More than 9 fields must have changed by now, or the empty difference after the switch
        // would prove nothing.
        Assert.True(DescribeData().Except(before).Count() > 9);
        Assert.True(_game.SwitchHero(new() { Hero = SampleHero.Make(_game.Data) }, "another"));
        Assert.Empty(DescribeData().Except(before));
    }

    [Fact]
    public void A_question_that_was_switched_off_for_one_hero_is_asked_for_the_next()
    {
        var question = new TipLook("@quit", "@quitReally", TipAnswer.YesOrNo, "@yes", "@no", HasCheckBox: true);
        var tip = _game.Windows.Of<uiTip>();
        tip.Ask(question);
        tip.Root.VisibleParts().OfType<CheckBox>().Single().On = true;
        tip.Root.Buttons().Single(static button => button.Skin == "green").Click();
        // The ticked box and the green button stored the answer, so the same question now opens no
        // window.
        tip.Ask(question);
        Assert.False(_game.Windows.IsOpen<uiTip>());
        Assert.True(_game.SwitchHero(new() { Hero = SampleHero.Make(_game.Data) }, "another"));
        _game.Windows.Of<uiTip>().Ask(question);
        Assert.True(_game.Windows.IsOpen<uiTip>());
    }

    /// <summary>
    /// Describes a field by its text, or a collection by its count of entries that aren't null, so
    /// a list of 3 things becomes "3" whatever they are. A new field of DataManager takes part by
    /// itself; if its value is the same for all heroes, it belongs in _sharedFields.
    /// </summary>
    Dictionary<string, string> DescribeData() => typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => !_sharedFields.Contains(field.Name))
        .ToDictionary(static field => field.Name, field => field.GetValue(_game.Data) is IEnumerable all and not string ? $"{all.Cast<object?>().Count(static one => one is not null)}" : $"{field.GetValue(_game.Data)}");
}
