/*
 * Runs the ticket wheel: Refresh copies the hero's prizes, prices and counts to the widgets, and a
 * spin button leads to Spin, which gets the stops from the hero and hands them to ShowSpins. The
 * stops are thus settled before the hand moves; the animation only plays them. ShowSpins queues
 * them, and the hand's landing calls _onStopped, which after a pause starts the next turn or ends
 * the animation. The end callback given to the animation shows the prizes, whether the turns ran
 * out or the player cut them short. OnCreated must come before ShowSpins, as it makes the hand.
 */
namespace Gloamhold;

/// <summary>The page of the wheel: ten prizes, and a hand that stops at one of them.</summary>
sealed class WheelPage(Widget page, TicketDialog ticketDialog, BoothAnimation animation) : BoothPage
{
    const float Radius = 204, PauseSeconds = .5f, TakenAlpha = .35f;
    const uint FirstGreetingId = 2001050;
    const int GreetingCount = 10;

    /// <summary>
    /// Turns for each button of _spins, by the same index: button 0 turns once, button 1 three
    /// times.
    /// </summary>
    static readonly int[] _turns = [1, 3];

    readonly Widget _tickets = page["tickets/txt"], _gems = page["gems/txt"], _saying = page["saying"], _wheel = page["wheel"];
    readonly CameraPicture _maybe = page.Get<CameraPicture>("maybe");
    readonly Countdown _timeLeft = page.Get<Countdown>("fresh");
    readonly Widget[] _places = [.. page["places"].Children.OfType<Widget>()];
    readonly ProgressBar _turnsToBigPrize = page.Get<ProgressBar>("way");
    readonly Button[] _spins = [.. page["spins"].Children.OfType<Button>()];
    readonly Button _redraw = page.Get<Button>("redraw");

    WheelHand _hand = null!;
    /// <summary>
    /// The wheel that Refresh last drew. CanSpin compares it with the hero's present one, so that a
    /// turn isn't paid for prizes the player hasn't seen.
    /// </summary>
    SlotRewardData? _shownPrizes;
    Action? _onStopped;

    public override (string Rules, IEnumerable<PossiblePrize> Odds) RulesAndPrizes => ("1522", Odds());

    public void Greet()
    {
        _maybe.Stand("madammaybe", size: 1);
        _saying.TextId = (FirstGreetingId + (uint)Scene.Dice.Whole(0, GreetingCount)).ToString();
    }

    public override void Refresh()
    {
        var wheel = _shownPrizes = Hero.GetWheel();
        uint big = Data.GetGameConfig()._slotBigTimes.data;
        _tickets.Text = GameApplication.GetKMBTxt(Hero.GetSlotTicket());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _timeLeft.Remaining = wheel?.GetTimeLeft(Game.GetServerTime()) ?? 0;
        _redraw["price"].ShowPrice(Resource.Gems, Player.RedrawPrice);
        // Signed arithmetic: a count above big gives a negative number, where unsigned would wrap
        // to a huge one. With big at 100 and a count of 40, 60 are left.
        _turnsToBigPrize.ShowDrawsLeft("1514", (long)big - (wheel?._uSlotTime.data ?? 0), big);
        foreach (var (place, view) in _places.Index())
        {
            var slot = view.Get<Slot>("slot");
            slot.Active = wheel is not null;
            if (wheel is null)
                continue;
            slot.Show(wheel._arrItemID[place], wheel._arrAmount[place]);
            slot.Alpha = 1;
            // Taken into a local before the handler is replaced: read at click time, slot.Clicked
            // would be the lambda below calling itself.
            var showDetails = slot.Clicked;
            slot.Clicked = () => (animation.IsPlaying ? animation.Finish : showDetails)?.Invoke();
        }
        foreach (var (i, button) in _spins.Index())
        {
            var bill = Hero.GetSpinBill(_turns[i]);
            if (_turns[i] == 1 && Hero.IsFilmNextOnWheel)
                button.ShowFilmCost(Hero.VideosForWheel, GameSwitch._adSlotTimes);
            else
            {
                string? free = bill.Tickets > 0 ? null : Game.Texts.Format("1283", Hero.GetTotalFreeSlotTime());
                button.ShowCost(Resource.SlotTickets, bill.Tickets, free, DrawButton.GetEventPriceShare(eEventType.eEventSlot));
            }
        }
        ticketDialog.Refresh();
    }

    protected override void OnCreated()
    {
        _hand = page["hand"].Add(new WheelHand(OnPlacePassed, () => _onStopped?.Invoke()));
        foreach (var (place, view) in _places.Index())
            view.Position = PointOnCircle(place, _places.Length, Radius);
        page["aura"].Position = _places[0].Position;
        page["aura"].TurnBy(new(0, 0, -360), AuraTurnSeconds).Times(0).Real(); // for ever
        _timeLeft.Ended = Windows.Changed;
        _wheel.Clicked = animation.Finish;
        _redraw.Clicked = Redraw;
        page["buy"].Clicked = () =>
        {
            animation.Finish();
            ticketDialog.Open();
        };
        foreach (var (i, button) in _spins.Index())
            button.Clicked = () => Spin(_turns[i]);
    }

    /// <summary>Returns the prizes on the wheel, followed by those that can come another time.</summary>
    static IEnumerable<PossiblePrize> Odds()
    {
        if (Hero.GetWheel() is not { } wheel)
            return [];
        PossiblePrize[] now =
        [
            .. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX)
                .Select(place => new PossiblePrize(wheel._arrItemID[place], (int)wheel._arrAmount[place], $"{wheel.GetChance(place) * 100:0.#}%")),
        ];
        // Rewards already on the wheel with the same id and count are left out; the same item in
        // another count stays. The level is raised to at least 1 for the lookup.
        return now.Concat(SlotRewardData.GetAllRewards(Math.Max(1, Hero.GetMaxMapLev()))
            .Where(prize => !now.Any(there => there.Id == prize._uItemID && there.Count == prize._nItemNum))
            .Select(static prize => new PossiblePrize(prize._uItemID, prize._nItemNum, Game.Texts["@atTimes"])));
    }

    /// <summary>
    /// A single turn goes by film when the hero's next one costs a film; other turns go through the
    /// bill. CanSpin is given as the check and runs once more in the action, so Hero.Spin is
    /// reached only if the answer still holds then.
    /// </summary>
    void Spin(int turns)
    {
        if (turns == 1 && Hero.IsFilmNextOnWheel)
            animation.BeginForFilm(static () => Hero.WhyNotSpinFree(1), () =>
            {
                Refresh(); // the prizes may have changed during the film
                ShowSpins(Hero.SpinForVideo());
            });
        else
            animation.Begin("OnClickRoll", () => CanSpin(turns), () => ShowSpins(CanSpin(turns) ? Hero.Spin(turns) : null));
    }

    /// <summary>True if the hero can turn the wheel for the prizes on the screen. If not, updates them or tells the player the reason.</summary>
    bool CanSpin(int turns)
    {
        if (Hero.GetWheel() != _shownPrizes)
        {
            Refresh();
            return false;
        }
        string? why = Hero.WhyNotSpin(turns);
        if (why is null)
            return true;
        Windows.HintText(why, bad: true);
        // Only a lack of tickets opens the dialog, filled with the shortfall: a bill of 3 with 1
        // ticket in hand asks for 2.
        if (why == Player.MissingMessage(Resource.SlotTickets))
            ticketDialog.Open(Hero.GetSpinBill(turns).Tickets - (int)Hero.GetSlotTicket());
        return false;
    }

    /// <summary>Turns the hand to the prizes that the hero has won, one after the other.</summary>
    public void ShowSpins(List<(int Place, Item Prize)>? stops)
    {
        if (stops is null)
            return;
        var waiting = new Queue<(int Place, Item Prize)>(stops);
        animation.SetPlaying(() =>
        {
            Cancel("next");
            // Must be cleared before the hand is forced home below: Finish lands it at once, and
            // the old handler would celebrate its place and schedule another step.
            _onStopped = null;
            // On a normal end the hand rests and the queue is empty, so the last place, already
            // celebrated, isn't celebrated again. Otherwise the hand jumps straight to the final
            // stop.
            if (_hand.IsTurning || waiting.Count > 0) // the player has skipped the animation
            {
                _hand.TurnTo(stops[^1].Place);
                _hand.Finish();
                CelebratePlace(stops[^1].Place);
            }
            ShowPrizes(stops);
        });
        Next();
        if (animation.IsSkipped)
            animation.Finish();

        void Next()
        {
            // Throws on an empty queue, so stops must hold at least one entry.
            var (place, _) = waiting.Dequeue();
            _onStopped = () =>
            {
                CelebratePlace(place);
                if (waiting.Count > 0)
                    _places[place]["slot"].Alpha = TakenAlpha; // the next turns skip this place
                Later("next", PauseSeconds, waiting.Count > 0 ? Next : animation.Finish, real: true);
            };
            _hand.TurnTo(place);
        }
    }

    void OnPlacePassed(int place)
    {
        _places[place]["light"].Flash(.35f);
        if (animation.IsPlaying)
            Game.Sound.Interface.Play("wheeltick");
    }

    void CelebratePlace(int place)
    {
        Game.Sound.Interface.Play("slotget");
        var view = _places[place];
        view["light"].Flash(1);
        view.ScaleBackFrom(1.35f, .4f);
        Sparks.Fly(view, place == 0 ? 60 : 16, 0xFFFFFF, 0xFFE27A, 0xFFB040, 0xC89AFF);
        if (place == 0)
            _wheel.Shake(new(8, 8, 0), .5f).Real();
    }

    /// <summary>Shows a single small prize as a short notice, and several or the big one in a window.</summary>
    void ShowPrizes(List<(int Place, Item Prize)> stops)
    {
        if (stops is [{ Place: > 0 } one] && !animation.IsSkipped)
            Game.Rewarded?.Invoke(one.Prize._idData, one.Prize._uOverlayCnt);
        else
            Windows.Of<uiGetTips>().ShowItems(stops.Select(static stop => stop.Prize));
    }

    void Redraw()
    {
        if (animation.IsPlaying || Hero.GetWheel() is null)
            return;
        // Read once, so the price asked is the one handed to BuyRedraw, even if it changes while
        // the question is open.
        int price = Player.RedrawPrice;
        Windows.Of<uiTip>().Ask(TipLook.All[eCommonTipType.eCommonTipsRefreshSlot], () => Hero.BuyRedraw(price), price: price);
        Windows.Of<uiTip>().OfferFilm("80025", Hero.VideosForRedraws, Hero.RedrawForVideo);
    }
}
