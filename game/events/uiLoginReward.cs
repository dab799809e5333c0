/*
 * Draws the sign-in gifts from the hero's counters and lets him take the next one. Refresh
 * compares each place's index with SignedDays or SignedSteps, and ShowGift marks it as taken,
 * waiting or still to come. A click leads to Hero.TakeSignInGift or Hero.TakeSignInStep, and the
 * gift is shown only if that succeeds. Watching a film, or having the pass that replaces films,
 * selects the larger daily gift.
 */
namespace Gloamhold;

/// <summary>The sign-in gifts: one for each day, and extra ones for days in a row.</summary>
[Window(eUIGameWndType.eDialogLoginReward)]
public sealed class uiLoginReward : uiGameWnd
{
    const float TakenAlpha = .4f;

    readonly Widget[] _days = null!, _steps = null!;
    readonly Widget _takeText = null!, _more = null!, _points = null!, _row = null!;
    readonly Button _take = null!, _film = null!;
    readonly ProgressBar _bar = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("row", () =>
        {
            Hero._uVipRewardLv.data = (uint)Data._dicVipLevelData.Count; // so that no window about a new VIP level opens
            for (uint day = 0; day < 12; day++)
            {
                // The clock moves on by a day before each gift, which makes twelve days in a row.
                Game.SetServerTime(1_800_000_000 + day * Calendar.Day);
                Hero.TakeSignInGift();
            }
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        bool film = Hero.IsBuyADVIP(); // with the film pass, the player gets more without watching a film
        // Indexes start at 0, the shown days at 1. With SignedDays at 3, indexes 0 to 2 are taken,
        // and index 3, shown as day 4, waits if the hero can sign in now.
        for (int day = 0; day < _days.Length; day++)
            ShowGift(_days[day], Hero.GetSignInGift(day, film), day + 1, day < Hero.SignedDays, Hero.CanSignIn && day == Hero.SignedDays, OnClickGetDayReward);
        for (int step = 0; step < _steps.Length; step++)
            ShowGift(_steps[step], Hero.GetSignInStep(step), (step + 1) * (int)Player.DaysPerExtraGift, step < Hero.SignedSteps,
                Hero.CanTakeSignInStep && step == Hero.SignedSteps, OnClickGetContinueReward);
        _take.EnableIf(Hero.CanSignIn);
        _takeText.TextId = Hero.CanSignIn ? "951007" : "1261007";
        _film.Active = Hero.CanSignIn && !film;
        // What a film would add to the next gift: the amount with a film minus the amount without.
        int more = Hero.GetSignInGift(Hero.SignedDays, film: true)._nItemNum - Hero.GetSignInGift(Hero.SignedDays)._nItemNum;
        _more.Text = $"+{GameApplication.GetKMBTxt(more)}";
        _points.Text = Game.Texts.Format("81028", Hero.GetSignInPoints(film));
        _row.Text = Game.Texts.Format("8054", Hero.SignedDaysInRow);
        // The cast keeps the fraction, which a division of whole numbers would drop; a row longer
        // than the maximum stays at a full bar.
        _bar.Fill = Math.Min(1, Hero.SignedDaysInRow / (float)CommonDefine._nLoginDayRewardMaxDay);
    }

    protected override void OnLaidOut()
    {
        // Which days are doubled depends only on the index, so Refresh needn't repeat this.
        foreach (var (day, place) in _days.Index())
            place["twice"].Active = Player.IsDoubleGiftDay(day);
    }

    static void ShowGift(Widget place, CItemInfo gift, int day, bool had, bool waits, Action take)
    {
        var slot = place.Get<Slot>("slot");
        slot.Show(gift);
        slot.Alpha = had ? TakenAlpha : 1;
        slot.Mark("select", waits);
        slot.Mark("has", waits);
        if (waits)
            slot.Clicked = take;
        place["done"].Active = had;
        place["day"].Text = Game.Texts.Format("9940027", day);
    }

    void OnClickGetDayReward() => Take(film: Hero.IsBuyADVIP());

    /// <summary>Plays a film that adds to the gift, if the bag has room for that.</summary>
    void OnClickShowAd()
    {
        if (!Hero.Refuses(Hero.GetSignInGift(Hero.SignedDays, film: true)))
            Windows.Of<uiVideo>().Watch(static () => Take(film: true));
    }

    static void Take(bool film)
    {
        // Read before taking, because SignedDays selects the gift and taking it moves that on;
        // afterwards, this would give the next day's gift.
        var gift = Hero.GetSignInGift(Hero.SignedDays, film);
        if (Hero.TakeSignInGift(film))
            Windows.Of<uiGetTips>().ShowRewards([gift]);
    }

    void OnClickGetContinueReward()
    {
        // Read first for the same reason: SignedSteps points to the gift that is about to be
        // taken.
        var gift = Hero.GetSignInStep((int)Hero.SignedSteps);
        if (Hero.TakeSignInStep())
            Windows.Of<uiGetTips>().ShowRewards([gift]);
    }
}
