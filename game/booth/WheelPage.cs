namespace Gloamhold;

/// <summary>The page of the wheel: ten prizes, and a hand that stops at one of them.</summary>
sealed class WheelPage(Widget page, TicketCounter counter, BoothShow show) : BoothPage
{
    const float Radius = 204, Breath = .5f, Taken = .35f;
    const uint FirstSaying = 2001050;
    const int Sayings = 10;

    static readonly int[] _turns = [1, 3];

    readonly Widget _tickets = page["tickets/txt"], _gems = page["gems/txt"], _saying = page["saying"], _wheel = page["wheel"];
    readonly CameraPicture _maybe = page.Get<CameraPicture>("maybe");
    readonly Countdown _fresh = page.Get<Countdown>("fresh");
    readonly Widget[] _places = [.. page["places"].Children.OfType<Widget>()];
    readonly ProgressBar _wayToBig = page.Get<ProgressBar>("way");
    readonly Button[] _spins = [.. page["spins"].Children.OfType<Button>()];
    readonly Button _redraw = page.Get<Button>("redraw");

    WheelHand _hand = null!;
    SlotRewardData? _shown;
    Action? _landed;

    public override (string Rules, IEnumerable<Prospect> Odds) Luck => ("1522", Odds());

    /// <summary>Shows Madam Maybe with a random greeting.</summary>
    public void Greet()
    {
        _maybe.Stand("madammaybe", size: 1);
        _saying.TextId = (FirstSaying + (uint)Scene.Dice.Whole(0, Sayings)).ToString();
    }

    public override void Refresh()
    {
        var wheel = _shown = Hero.GetWheel();
        uint big = Data.GetGameConfig()._slotBigTimes.data;
        _tickets.Text = GameApplication.GetKMBTxt(Hero.GetSlotTicket());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _fresh.Remaining = wheel?.GetTimeLeft(Game.GetServerTime()) ?? 0;
        _redraw["price"].ShowPrice(Resource.Gems, Player.RedrawPrice);
        _wayToBig.ShowWay("1514", (long)big - (wheel?._uSlotTime.data ?? 0), big);
        foreach (var (place, view) in _places.Index())
        {
            var slot = view.Get<Slot>("slot");
            slot.Active = wheel is not null;
            if (wheel is null)
                continue;
            slot.Show(wheel._arrItemID[place], wheel._arrAmount[place]);
            slot.Alpha = 1;
            var look = slot.Clicked;
            slot.Clicked = () => (show.GoesOn ? show.Finish : look)?.Invoke();
        }
        foreach (var (i, button) in _spins.Index())
        {
            var bill = Hero.GetSpinBill(_turns[i]);
            if (_turns[i] == 1 && Hero.IsFilmNextOnWheel)
                button.CostFilm(Hero.VideosForWheel, GameSwitch._adSlotTimes);
            else
            {
                string? free = bill.Tickets > 0 ? null : Game.Texts.Format("1283", Hero.GetTotalFreeSlotTime());
                button.Cost(Resource.SlotTickets, bill.Tickets, free, DrawButton.ShareNow(eEventType.eEventSlot));
            }
        }
        counter.Refresh();
    }

    protected override void OnCreated()
    {
        _hand = page["hand"].Add(new WheelHand(Pass, () => _landed?.Invoke()));
        foreach (var (place, view) in _places.Index())
            view.Position = Around(place, _places.Length, Radius);
        page["aura"].Position = _places[0].Position;
        page["aura"].TurnBy(new(0, 0, -360), AuraTurns).Times(0).Real();
        _fresh.Ended = Windows.Changed;
        _wheel.Clicked = show.Finish;
        _redraw.Clicked = Redraw;
        page["buy"].Clicked = () =>
        {
            show.Finish();
            counter.Open();
        };
        foreach (var (i, button) in _spins.Index())
            button.Clicked = () => Spin(_turns[i]);
    }

    /// <summary>Returns the prizes on the wheel, followed by those that can come another time.</summary>
    static IEnumerable<Prospect> Odds()
    {
        if (Hero.GetWheel() is not { } wheel)
            return [];
        Prospect[] now =
        [
            .. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX)
                .Select(place => new Prospect(wheel._arrItemID[place], (int)wheel._arrAmount[place], $"{wheel.ChanceOf(place) * 100:0.#}%")),
        ];
        return now.Concat(SlotRewardData.GetAllRewards(Math.Max(1, Hero.GetMaxMapLev()))
            .Where(prize => !now.Any(there => there.Id == prize._uItemID && there.Count == prize._nItemNum))
            .Select(static prize => new Prospect(prize._uItemID, prize._nItemNum, Game.Texts["@atTimes"])));
    }

    void Spin(int turns)
    {
        if (turns == 1 && Hero.IsFilmNextOnWheel)
            show.BeginForFilm(static () => Hero.WhyNotTurn(1), () =>
            {
                Refresh(); // the prizes may have changed during the film
                Roll(Hero.SpinForVideo());
            });
        else
            show.Begin("OnClickRoll", () => CanSpin(turns), () => Roll(CanSpin(turns) ? Hero.Spin(turns) : null));
    }

    /// <summary>True if the hero can turn the wheel for the prizes on the screen. If not, updates them or tells the player the reason.</summary>
    bool CanSpin(int turns)
    {
        if (Hero.GetWheel() != _shown)
        {
            Refresh();
            return false;
        }
        string? why = Hero.WhyNotSpin(turns);
        if (why is null)
            return true;
        Windows.HintText(why, bad: true);
        if (why == Player.LackOf(Resource.SlotTickets))
            counter.Open(Hero.GetSpinBill(turns).Tickets - (int)Hero.GetSlotTicket());
        return false;
    }

    /// <summary>Turns the hand to the prizes that the hero has won, one after the other.</summary>
    public void Roll(List<(int Place, Item Prize)>? stops)
    {
        if (stops is null)
            return;
        var waiting = new Queue<(int Place, Item Prize)>(stops);
        show.Play(() =>
        {
            Cancel("next");
            _landed = null;
            if (_hand.Turns || waiting.Count > 0) // the player has skipped the rest
            {
                _hand.TurnTo(stops[^1].Place);
                _hand.Finish();
                Win(stops[^1].Place);
            }
            Reveal(stops);
        });
        Next();
        if (show.IsSkipped)
            show.Finish();

        void Next()
        {
            var (place, _) = waiting.Dequeue();
            _landed = () =>
            {
                Win(place);
                if (waiting.Count > 0)
                    _places[place]["slot"].Alpha = Taken; // the next turns skip this place
                Later("next", Breath, waiting.Count > 0 ? Next : show.Finish, real: true);
            };
            _hand.TurnTo(place);
        }
    }

    void Pass(int place)
    {
        _places[place]["light"].Flash(.35f);
        if (show.GoesOn)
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

    /// <summary>Shows a single small prize as a short notice, and several or the big one in a window.</summary>
    void Reveal(List<(int Place, Item Prize)> stops)
    {
        if (stops is [{ Place: > 0 } one] && !show.IsSkipped)
            Game.Rewarded?.Invoke(one.Prize._idData, one.Prize._uOverlayCnt);
        else
            Windows.Of<uiGetTips>().ShowItems(stops.Select(static stop => stop.Prize));
    }

    void Redraw()
    {
        if (show.GoesOn || Hero.GetWheel() is null)
            return;
        int price = Player.RedrawPrice;
        Windows.Of<uiTip>().Ask(TipLook.All[eCommonTipType.eCommonTipsRefreshSlot], () => Hero.BuyRedraw(price), price: price);
        Windows.Of<uiTip>().OfferFilm("80025", Hero.VideosForRedraws, Hero.RedrawForVideo);
    }
}
