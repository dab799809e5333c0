/*
 * Shows the wheel, lets the hero turn it and sells him tickets. OnClickRoll gets the stops, Roll
 * queues them and sends the pointer to one after the other; each landing runs _landed, which waits
 * a breath and then calls Next or Finish. While _finish is set an animation is playing, and clicks
 * on the slots end it. LayWheel has to run before Roll, because it makes the pointer, and
 * ShowWheel stores in _shown the wheel that CanRoll compares with the hero's.
 */
using Gloamhold.Engine;

namespace Gloamhold;

// The wheel itself: ten prizes, and a hand that stops on one of them.
public sealed partial class uiSlot
{
    const float Radius = 204, Turn = MathF.Tau / SlotRewardData.SLOTITEM_MAX, Breath = .5f, AuraTurns = 24, Taken = .35f;
    const uint FirstSaying = 2001050;
    const int Sayings = 10, Bundle = 100; // tickets

    static readonly int[] _turns = [1, 3];

    readonly Widget _tickets = null!, _gems = null!, _saying = null!, _wheel = null!, _aura = null!, _dlgExchange = null!, _exchangeCount = null!;
    readonly CameraPicture _maybe = null!;
    readonly Countdown _fresh = null!;
    readonly Widget[] _places = null!;
    readonly Widget _hand = null!;
    readonly ProgressBar _wayToBig = null!;
    readonly Button[] _spins = null!;
    readonly Button _exchange = null!, _redraw = null!;

    WheelHand _pointer = null!;
    SlotRewardData? _shown;
    Action? _landed;
    /// <summary>
    /// Changed by the exchange's buttons without touching a widget; ShowWheel writes it out.
    /// </summary>
    int _wanted; // tickets

    /// <summary>The next turn costs a film.</summary>
    static bool IsFilmWheel => Hero.GetTotalFreeSlotTime() == 0 && Hero.VideosForWheel > 0;

    static int RedrawPrice => Data.GetEventPrice(eEventType.eEventSlot, Data.GetGameConfig()._slotRefreshGem.data);

    public override void Show()
    {
        _maybe.Stand("madammaybe", size: 1);
        _saying.TextId = (FirstSaying + (uint)Scene.Dice.Whole(0, Sayings)).ToString();
        base.Show();
    }

    void LayWheel()
    {
        _pointer = _hand.Add(new WheelHand(Pass, OnLanded));
        // Place 0 holds the big prize and shares its spot with the aura, so the loop below starts
        // at 1.
        _aura.Position = _places[0].Position = Around(0, Turn);
        _aura.TurnBy(new(0, 0, -360), AuraTurns).Times(0).Real();
        for (int place = 1; place < _places.Length; place++)
            _places[place].Position = Around(place, Turn);
        _fresh.Sentence = "@freshIn";
        _fresh.Ended = Windows.Changed;
        foreach (var (i, button) in _spins.Index())
            button.Clicked = () => OnClickRoll(_turns[i]);
    }

    /// <summary>
    /// Sine for x and cosine for y start at (0, radius): with 10 places, place 0 lies at (0, 204)
    /// and place 5 at (0, -204).
    /// </summary>
    static System.Numerics.Vector3 Around(int place, float turn, float radius = Radius) => new(MathF.Sin(place * turn) * radius, MathF.Cos(place * turn) * radius, 0);

    void ShowWheel()
    {
        var wheel = _shown = Hero.GetWheel();
        uint big = Data.GetGameConfig()._slotBigTimes.data;
        _tickets.Text = GameApplication.GetKMBTxt(Hero.GetSlotTicket());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _fresh.Remaining = wheel?.GetTimeLeft(Game.GetServerTime()) ?? 0;
        _redraw["price"].ShowPrice(Resource.Gems, RedrawPrice);
        _turnsLeft.Text = Game.Texts.Format("@turnsLeft", Hero._uRefreshTimes[(int)_eRefreshType.Slot]);
        ShowWay(_wayToBig, "1514", (long)big - (wheel?._uSlotTime.data ?? 0), big);
        foreach (var (place, view) in _places.Index())
        {
            var slot = view.Get<Slot>("slot");
            slot.Active = wheel is not null;
            if (wheel is null)
                continue;
            slot.Show(wheel._arrItemID[place], wheel._arrAmount[place]);
            slot.Alpha = 1;
            // The slot's own handler, kept because the new one replaces it; a click shows the
            // details only while nothing plays.
            var look = slot.Clicked;
            slot.Clicked = () => (_finish is null ? look : Finish)?.Invoke();
        }
        foreach (var (i, button) in _spins.Index())
        {
            var bill = Hero.GetSpinBill(_turns[i]);
            if (i == 0 && IsFilmWheel)
                ShowFilm(button, Hero.VideosForWheel, GameSwitch._adSlotTimes);
            else
                ShowPrice(button, Resource.SlotTickets, bill.Tickets, bill.Tickets > 0 ? null : Game.Texts.Format("1283", Hero.GetTotalFreeSlotTime()), ShareNow(eEventType.eEventSlot));
        }
        _exchangeCount.Text = GameApplication.GetKMBTxt(_wanted);
        _exchange["price/txt"].Text = GameApplication.GetKMBTxt(_wanted);
        _exchange.Enabled = _wanted > 0;
    }

    IEnumerable<Prospect> WheelOdds()
    {
        if (Hero.GetWheel() is not { } wheel)
            return [];
        // A chance of .125 reads "12.5%", one of .1 "10%". As now is an array, it isn't worked out
        // again for each reward compared below.
        Prospect[] now = [.. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX).Select(place => new Prospect(wheel._arrItemID[place], (int)wheel._arrAmount[place], $"{wheel.ChanceOf(place) * 100:0.#}%"))];
        return now.Concat(SlotRewardData.GetAllRewards(Math.Max(1, Hero.GetMaxMapLev()))
            .Where(prize => !now.Any(there => there.Id == prize._uItemID && there.Count == prize._nItemNum))
            .Select(static prize => new Prospect(prize._uItemID, prize._nItemNum, Game.Texts["@atTimes"])));
    }

    /// <summary>
    /// The film way refreshes before it rolls and doesn't ask CanRoll; the ticket way asks it as
    /// the check and again right before Hero.Spin.
    /// </summary>
    void OnClickRoll(int turns)
    {
        if (turns == 1 && IsFilmWheel)
            BeginForFilm(Hero.WhyNotTurn(1), () =>
            {
                Refresh(); // the prizes may be others by now
                Roll(Hero.SpinForVideo());
            });
        else
            Begin(nameof(OnClickRoll), () => CanRoll(turns), () => Roll(CanRoll(turns) ? Hero.Spin(turns) : null));
    }

    /// <summary>He can turn it for the prizes that he sees.</summary>
    bool CanRoll(int turns)
    {
        // A changed wheel is only redrawn: the player has to click again to turn for the new
        // prizes.
        if (Hero.GetWheel() != _shown)
        {
            Refresh();
            return false;
        }
        string? why = Hero.WhyNotSpin(turns);
        if (why is null)
            return true;
        Windows.HintText(why, bad: true);
        // This one reason opens the exchange with just the missing tickets: 3 needed and 1 owned
        // gives 2.
        if (why == "8021")
            ShowExchange(Hero.GetSpinBill(turns).Tickets - (int)Hero.GetSlotTicket());
        return false;
    }

    void Roll(List<(int Place, Item Prize)>? stops)
    {
        if (stops is null)
            return;
        var waiting = new Queue<(int Place, Item Prize)>(stops);
        Play(() =>
        {
            Cancel("next");
            // Cleared first, since the pointer's Finish lands it and would otherwise run the old
            // step again.
            _landed = null;
            // False after the last landing, whose prize Win has already celebrated.
            if (_pointer.Turns || waiting.Count > 0) // he has seen enough
            {
                _pointer.TurnTo(stops[^1].Place);
                _pointer.Finish();
                Win(stops[^1].Place);
            }
            Reveal(stops);
        });
        Next();
        // The first turn has begun by now, so Finish finds the hand turning and jumps to the last
        // stop.
        if (_skip.On)
            Finish();

        void Next()
        {
            // Needs an entry: _landed calls Next only while some wait, but an empty stops would
            // throw at the first call.
            var (place, _) = waiting.Dequeue();
            _landed = () =>
            {
                Win(place);
                if (waiting.Count > 0)
                    _places[place]["slot"].Alpha = Taken; // no place comes twice in a go
                Later("next", Breath, waiting.Count > 0 ? Next : Finish, real: true);
            };
            _pointer.TurnTo(place);
        }
    }

    void OnLanded() => _landed?.Invoke();

    /// <summary>
    /// The pointer calls this whenever its nearest place changes; the tick sounds only during an
    /// animation.
    /// </summary>
    void Pass(int place)
    {
        _places[place]["light"].Flash(.35f);
        if (_finish is not null)
            Game.Sound.Interface.Play("wheeltick");
    }

    void Win(int place)
    {
        Game.Sound.Interface.Play("slotget");
        var view = _places[place];
        view["light"].Flash(1);
        view.Leap(1.35f, .4f);
        Sparks.Fly(view, place == 0 ? 60 : 16, 0xFFFFFF, 0xFFE27A, 0xFFB040, 0xC89AFF);
        if (place == 0)
            _wheel.Shake(new(8, 8, 0), .5f).Real();
    }

    /// <summary>One prize flies up; several, or the big one, are shown in the light.</summary>
    void Reveal(List<(int Place, Item Prize)> stops)
    {
        // Matches exactly one stop that isn't place 0, and only if the skip box is clear.
        if (stops is [{ Place: > 0 } one] && !_skip.On)
            Game.Rewarded?.Invoke(one.Prize._idData, one.Prize._uOverlayCnt);
        else
            Windows.Of<uiGetTips>().ShowItems(stops.Select(static stop => stop.Prize));
    }

    void OnClickRefresh()
    {
        if (_finish is not null || Hero.GetWheel() is null)
            return;
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRefreshSlot, () => Hero.RedrawWheel(), price: RedrawPrice);
        Windows.Of<uiTip>().OfferFilm("80025", Hero.VideosForRedraws, Hero.RedrawForVideo);
    }

    void OnClickShowExchange() => ShowExchange((int)Math.Min(Bundle, Hero.GetGem()));

    void ShowExchange(int tickets)
    {
        // Ends a running go first, so its prizes are shown before the dialog opens.
        Finish();
        (_wanted, _dlgExchange.Active) = (tickets, true);
    }

    void OnClickHideExchange() => _dlgExchange.Active = false;

    /// <summary>
    /// The inner Max keeps an amount above the gems from falling: 250 wanted with 100 gems stays
    /// 250. With 130 gems, 100 becomes 130.
    /// </summary>
    void OnClickSlotTicketAdd() => _wanted = (int)Math.Min(_wanted + Bundle, Math.Max(_wanted, Hero.GetGem()));

    /// <summary>
    /// Stops at 0, for which ShowWheel disables the exchange button: 130 goes to 30, then to 0.
    /// </summary>
    void OnClickSlotTicketDec() => _wanted = Math.Max(0, _wanted - Bundle);

    void OnClickExchange()
    {
        Hero.BuySlotTickets(_wanted);
        OnClickHideExchange();
    }
}
