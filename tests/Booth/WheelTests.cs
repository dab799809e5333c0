/*
 * Drives the windows of the wheel and the summon, and the card that describes an artifact, and
 * checks them against the hero's own data. The constructor begins a game with a hero at map level
 * 120 and a fixed server time, and xUnit runs it again before every test, so no test sees
 * another's changes. The tests act through ClickButton or the methods of a window, let time pass
 * with Wait where a window needs it, and then compare the parts on the screen with the hero's
 * counters, save or items.
 */
namespace Gloamhold.Tests;

/// <summary>The windows of the booth.</summary>
[Collection("game")]
public sealed class WheelTests : GameTests
{
    readonly Player _hero;

    public WheelTests()
    {
        _hero = _game.BeginAtOnce();
        _hero.SetMaxMapLev(120);
        _game.SetServerTime(1_782_700_000);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_hero_has_his_prize_before_the_wheel_stops_and_a_tap_ends_the_show(bool taps)
    {
        // The first click uses up exactly these three turns, and the second must add none. Both
        // numbers are checked before any Wait, so the prizes can't depend on the end of the show.
        _hero._uFreeSlotTimes.data = 3;
        _game.Windows.Show<uiSlot>();
        int spun = 0;
        _hero.DeedDone += (deed, amount, _) => spun += deed == Deed.SpunWheel ? (int)amount : 0;
        ClickButton("@turnThrice");
        ClickButton("@turnThrice");
        Assert.Equal((3, 0u), (spun, _hero.GetTotalFreeSlotTime()));
        Wait(1);
        // The prizes are already counted, but their window must stay closed while the wheel turns.
        // It opens after a tap, or after about twelve seconds in all.
        Assert.False(_game.Windows.IsOpen<uiGetTips>());
        if (taps)
            _game.Windows.OnPressBack();
        else
            Wait(11);
        Wait(.1f);
        Assert.True(_game.Windows.IsOpen<uiGetTips>() && _game.Windows.IsOpen<uiSlot>());
        // The list of prizes and the wheel are both open here, so it takes two presses before the
        // wheel is gone.
        _game.Windows.OnPressBack();
        _game.Windows.OnPressBack();
        Assert.False(_game.Windows.IsOpen<uiSlot>());
    }

    [Fact]
    public void A_kill_of_the_game_while_the_wheel_turns_costs_neither_prizes_nor_tickets()
    {
        _hero.GetReward(Resource.SlotTickets, 1000, "test");
        _game.Windows.Show<uiSlot>();
        ClickButton("@turnThrice");
        Wait(.1f);
        // Taken from the running hero while the wheel still turns, and before OpenGame, so it is
        // the state that the next session must find again.
        string owned = _hero.PackToJsonData(bSynch: false);

        OpenGame();
        var again = _game.BeginAtOnce();
        // _hero is still the object of the first session, so its counters serve as the expected
        // values.
        Assert.Equal((_hero.GetSlotTicket(), _hero._uGemSlotTimes.data), (again.GetSlotTicket(), again._uGemSlotTimes.data));
        Assert.Equal(Own(owned, "slotData"), Own(again.PackToJsonData(bSynch: false), "slotData"));
        Assert.Equal(Own(owned, "normalitems"), Own(again.PackToJsonData(bSynch: false), "normalitems"));

        // Compares one entry below "extdata" as text, so a different order inside the entry would
        // count as a difference too.
        static string? Own(string save, string key) => System.Text.Json.Nodes.JsonNode.Parse(save)!["extdata"]![key]?.ToJsonString();
    }

    [Fact]
    public void Dots_lead_to_free_turns_for_films_until_the_player_has_seen_them()
    {
        _hero._uMaxMapLevel.data = 50; // the king's household is still closed
        _hero.UpdateTimeEvent();
        // Set after UpdateTimeEvent, so nothing that call does to the counter remains, and
        // HasFreeDraw must be true without any of these turns.
        _hero._uFreeSlotTimes.data = 0;
        Assert.True(_hero.HasFreeDraw);
        _game.Windows.Of<uiSlot>().OnClickShowSlotUI();
        // Opening the wheel puts out only its own dot. The door keeps its dot as long as the gate
        // has one, and the visit to the gate below puts out both.
        Assert.Equal((true, false, true), Dots());
        _game.Windows.Of<uiSlot>().OnClickShowCallUI();
        Assert.Equal((false, false, false), Dots());

        (bool Door, bool Wheel, bool Gate) Dots() => _game.Windows.Of<uiSlot>().Root.AllParts().OfType<Tab>().ToArray() is [var wheel, var gate, ..]
            ? (_hero.HasFreeDraw, wheel["new"].Active, gate["new"].Active) : default;
    }

    [Fact]
    public void The_summon_links_to_soul_beads_in_the_store_while_it_has_some()
    {
        _game.Windows.Of<uiSlot>().OnClickShowCallUI();
        var packs = _game.Windows.Of<uiSlot>().Root.AllParts().OfType<Button>().First(static part => part.Name == "packs");
        packs.Click();
        Assert.True(_game.Windows.IsOpen<uiVipStore>() && _game.IAPBuy("iap_spiritualcrystal5"));
        // Showing the window again must update the button found above, because the last check
        // reads that same object.
        _game.Windows.Of<uiSlot>().OnClickShowCallUI();
        Assert.False(packs.Active);
    }

    /// <summary>The list of odds shows this card for each colour.</summary>
    [Theory, InlineData(1u), InlineData(4u), InlineData(6u)]
    public void The_card_of_an_artifact_promises_as_many_bonuses_as_one_of_its_colour_has(uint colour)
    {
        var kind = _game.Data._dicArtifactData.Values.First();
        _game.Windows.ShowArtifactDescInfo(kind, colour);
        Wait(.1f);
        // A line counts as a bonus if it has a star and its lock is hidden. Lines with a visible
        // lock are those that this colour doesn't have.
        var bonuses = _game.Windows.Of<uiArtifactDescInfo>().Root.VisibleParts().Where(static line => line.Child("star") is not null && line.Child("lock") is { Active: false });
        // The hero gets a real artifact of the same kind and colour only now, and its rights other
        // than zero give the expected number.
        Assert.Equal(_hero.OnGetArtifact(kind.id, colour)!._rights.Count(static right => right != 0), bonuses.Count());
    }

    [Fact]
    public void The_card_of_an_artifact_shows_what_a_level_adds_at_its_number_of_stars()
    {
        var artifact = _hero.OnGetArtifact(_game.Data._dicArtifactData.Keys.First(), 6)!;
        // The stars are kept by the hero under the artifact's id, not in the artifact, and must be
        // set before the card is shown.
        _hero._dicArtifactStar[artifact._id] = 6;
        _game.Windows.ShowArtifactDescInfo(artifact._data!, 6, artifact);
        Wait(.1f);
        // The difference is cut to a whole number after the subtraction: 12.9 - 10.2 = 2.7 is
        // shown as "+2", not as 12 - 10 from values cut before.
        Assert.Contains(_game.Windows.Of<uiArtifactDescInfo>().Root.VisibleParts(), part => part is { Name: "val" } && part.Text == $"+{(long)(Attack(2) - Attack(1))}");

        float Attack(int level) => artifact.GetAttr(6, level)._arrAttrVal[(int)eRoleAttr.eRAAttackVal];
    }

    /// <summary>
    /// Finds a button by the id of its text, so the language doesn't matter. First throws if there
    /// is none, which ends the test.
    /// </summary>
    void ClickButton(string text) => _game.Windows.Of<uiSlot>().Root.AllParts().OfType<Button>().First(button => (button.Child("txt") as Widget)?.TextId == text).Click();
}
