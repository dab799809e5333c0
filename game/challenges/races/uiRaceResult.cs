/*
 * Presents a finished race. ShowResult stores the result and opens the window after a delay;
 * Refresh fills in the texts and chests, and Show plays the entrance: the score counts up, the
 * earned stars leap in one by one, and a record comes last. Hide cancels the leaps still waiting.
 * The stored result outlives the closing, because running again reads the race from it.
 */
namespace Gloamhold;

/// <summary>The result of a race: its stars, the pay, and whether it is a record. From here the hero goes home or runs again.</summary>
public sealed class uiRaceResult : uiGameWnd
{
    const float OpenDelay = 1.1f; // seconds in which the player sees that the race is over
    const float CountSeconds = .9f, StarInterval = .35f, LeapSeconds = .4f;

    readonly Widget _name = null!, _score = null!, _prize = null!, _record = null!, _rays = null!, _before = null!;
    readonly Widget _gain = null!, _gainIcon = null!, _paid = null!, _next = null!, _week = null!, _place = null!;
    readonly Widget[] _stars = null!, _prizes = null!;

    RaceResult? _result;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Example(static race => race._uTartget[1] + 3, 0)),
        ("worse", static () => Example(static race => race._uTartget[0] / 2, 900)),
    ];

    /// <summary>Opens the window with a result, a moment after the end of the race.</summary>
    public void ShowResult(RaceResult result)
    {
        _result = result;
        // The delay is scheduled on the current run, so this has to be called while there is one.
        Game.Run!.Later("result", OpenDelay, () => Windows.Show(this));
    }

    public override void Refresh()
    {
        if (_result is not { Level: var race } result)
            return;
        _name.TextId = race._uLevelName.ToString();
        (_prize.Icon, _gainIcon.Icon) = (Data.GetItemData(result.Prize)?._icon, Data.GetItemData(result.Prize)?._icon);
        _record.Active = _rays.Active = result.IsRecord;
        _before.Text = Game.Texts.Format("@labelled", Records.Text(1773), Race.FormatResult(result.Before));
        _before.Active = result.Before > 0;
        _paid.Active = result.Gain > 0;
        _gain.Text = $"+{Race.FormatResult(result.Gain)}";
        // Stars doubles as the index of the next target. The subtraction can't wrap below 0 as
        // long as Stars came from GetStar for this score: with targets 100, 200 and 400, a score
        // of 250 has 2 stars and lacks 150.
        _next.Text = result.Stars < race._uTartget.Length
            ? Game.Texts.Format("@raceNextStar", Race.FormatResult(race._uTartget[result.Stars] - result.Score)) : Game.Texts["@raceAllStars"];
        RacePrizes.Show(_prizes, race);
        var record = Hero.GetSpecialRecordInfo(race._id);
        _week.Text = Game.Texts.Format("@raceWeek", Race.FormatResult(record?._curBestRecord.data ?? 0));
        _place.Text = record?._rank.data is > 0 and var place ? Game.Texts.Format("@racePlace", place) : ""; // the server may not have answered yet
    }

    public override void Show()
    {
        // Has to be read before the base call opens the window. Showing a window that is already
        // open must not replay the entrance.
        bool wasOpen = Node.Active;
        base.Show();
        if (wasOpen || _result is not { } result)
            return;
        _score.Tween(0, result.Score, CountSeconds, count => _score.Text = Race.FormatResult((uint)count)).Real();
        for (int i = 0; i < _stars.Length; i++)
        {
            var star = _stars[i];
            (star.Active, star.Scale) = (i < result.Stars, new(.01f));
            // The stars wait for the score to finish counting, then follow at intervals: after
            // 0.9, 1.25 and 1.6 seconds.
            if (star.Active)
                star.Later("leap", CountSeconds + i * StarInterval, () =>
                {
                    Game.Sound.Interface.Play("racestar");
                    star.Scale = new(2.5f);
                    star.ScaleTo(1, LeapSeconds).Ease(Ease.OutBack).Real();
                }, real: true);
        }
        if (!result.IsRecord)
            return;
        _record.Scale = new(.01f);
        // Leaps one interval after the last earned star: with 3 stars at 0.9 + 3 * 0.35 = 1.95
        // seconds, with none right after the count.
        _record.Later("leap", CountSeconds + result.Stars * StarInterval, () =>
        {
            Game.Sound.Interface.Play("levelupgrade");
            _record.ScaleTo(1, LeapSeconds).Ease(Ease.OutBack).Real();
        }, real: true);
    }

    /// <summary>Closes the window. Stars that have not appeared yet are cancelled, so that they don't ring afterwards.</summary>
    public override void Hide()
    {
        // The name must match the one given to Later in Show, for the stars and the record alike.
        foreach (var leaping in _stars.Append(_record))
            leaping.Cancel("leap");
        base.Hide();
    }

    /// <summary>Leads home instead of closing the window, because the race behind it is over.</summary>
    public override bool CanOnPressBack()
    {
        // Going home already closes the window, so false tells the caller not to do it as well.
        OnClickHome();
        return false;
    }

    protected override void OnLaidOut() => _rays.SpinForever();

    static void Example(Func<SpecialLevelData, uint> score, uint before)
    {
        var race = Data._dicSpecialLevelData.Values.First();
        uint got = score(race);
        if (Hero.GetSpecialRecordInfo(race._id) is { } record)
            (record._curBestRecord.data, record._rank.data) = (Math.Max(got, before), 12);
        var window = Windows.Of<uiRaceResult>();
        // The gain is 0 unless the new score beats the old one, because these unsigned numbers
        // would wrap: the "worse" sample may score far below 900.
        window._result = new(race, Resource.Gold, got, before, got > before ? got - before : 0, race.GetStar(got));
        Windows.Show(window);
    }

    void OnClickHome()
    {
        Close();
        // A sample can open this window without a run, and then there is nothing to leave.
        if (Game.Run is not null)
            Game.LeaveGame(bDead: false);
    }

    void OnClickRanks() => Windows.Of<uiRaceRank>().Open(_result!.Level);

    void OnClickAgain()
    {
        Close();
        Game.EnterRace(_result!.Level);
    }
}
