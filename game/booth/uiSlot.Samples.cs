/*
 * Offers named sample states of the window, each led through ShowSample, which stocks the hero,
 * opens a page, runs the sample's own action and refreshes.
 */
namespace Gloamhold;

public sealed partial class uiSlot
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowSample(0)),
        ("turning", () => ShowSample(0, () => _wheel.ShowSpins(Hero.Spin(3)))),
        ("tickets", () => ShowSample(0, _ticketDialog.Open)),
        ("film", () =>
        {
            // Set before ShowSample, so that the page is drawn with it.
            Hero._adSlotTimes.data = 1;
            ShowSample(0);
        }),
        ("wheelodds", () => ShowSample(0, OnClickShowOdds)),
        ("artifactodds", () => ShowSample(2, OnClickShowOdds)),
        ("summon", () => ShowSample(1)),
        ("chest", () => ShowSample(1, () => _summon.OpenBox(3))),
        ("summoning", () => ShowSample(1, () => _summon.ShowSummoned(Hero.Summon(10)))),
        ("artifacts", () => ShowSample(2)),
        ("drawn", () => ShowSample(2, () =>
        {
            _artifacts.TickBreakDown(1);
            _artifacts.Draw(10);
            // Ends the animation at once, so the sample shows all cards turned up.
            _animation.Finish();
        })),
    ];

    void ShowSample(int page, Action? then = null)
    {
        if (Game.GetServerTime() == 0)
            Game.SetServerTime(1_782_900_000);
        foreach (uint currency in (ReadOnlySpan<uint>)[Resource.SlotTickets, Resource.SoulBeads, Resource.SoulGems, Resource.ArtifactGems])
            Hero.GetReward(currency, 240, "sample", shows: false);
        (Hero._nCallSlotTime.data, Hero._callTimesLeft.data, Hero._callBoxTimes.data) = (100, 43, 1);
        // Raises a low level to 120 and leaves a higher one, such as 150, alone.
        Hero._uMaxMapLevel.data = Math.Max(120, Hero._uMaxMapLevel.data);
        ShowPage(page);
        // Runs on the open page; the refresh after it draws what the action changed.
        then?.Invoke();
        Refresh();
    }
}
