namespace Gloamhold;

public sealed partial class uiSlot
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Try(0)),
        ("turning", () => Try(0, () => _wheel.Roll(Hero.Spin(3)))),
        ("tickets", () => Try(0, _counter.Open)),
        ("film", () =>
        {
            Hero._adSlotTimes.data = 1;
            Try(0);
        }),
        ("wheelodds", () => Try(0, OnClickShowOdds)),
        ("artifactodds", () => Try(2, OnClickShowOdds)),
        ("summon", () => Try(1)),
        ("chest", () => Try(1, () => _summon.OpenBox(3))),
        ("summoning", () => Try(1, () => _summon.Come(Hero.Summon(10)))),
        ("artifacts", () => Try(2)),
        ("drawn", () => Try(2, () =>
        {
            _household.Break(1);
            _household.Draw(10);
            _show.Finish();
        })),
    ];

    void Try(int page, Action? then = null)
    {
        if (Game.GetServerTime() == 0)
            Game.SetServerTime(1_782_900_000);
        foreach (uint currency in (ReadOnlySpan<uint>)[Resource.SlotTickets, Resource.SoulBeads, Resource.SoulGems, Resource.ArtifactGems])
            Hero.GetReward(currency, 240, "sample", shows: false);
        (Hero._nCallSlotTime.data, Hero._callTimesLeft.data, Hero._callBoxTimes.data) = (100, 43, 1);
        Hero._uMaxMapLevel.data = Math.Max(120, Hero._uMaxMapLevel.data);
        ShowPage(page);
        then?.Invoke();
        Refresh();
    }
}
