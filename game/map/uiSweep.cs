/*
 * Drives the hero's sweep through three views: choosing the rounds, the running sweep, and its
 * result. The state lives in Hero.Sweep, and Refresh picks the view from it. While a sweep runs,
 * OnFrame collects finished rounds and redraws the window when something has changed. OnClickBegin
 * starts a sweep, OnClickEnd stops it early, and OnClickCollect resets it and closes the window.
 */
namespace Gloamhold;

/// <summary>The window of sweeps, which clear a layer while the hero stays at home: the number of rounds, the time left and the gains.</summary>
public sealed class uiSweep : uiGameWnd
{
    const float ChoiceHeight = 520, SweepHeight = 900;
    const string RoundsKey = "_nSetTicketsCount"; // the number of rounds that the player has chosen last

    /// <summary>
    /// The place of an id here is the index of its widget in _gains, so the order must match the
    /// layout. A gain whose id is missing here would give the index -1 and throw in Refresh.
    /// </summary>
    static readonly uint[] _gainOrder = [Resource.Exp, Resource.Gold, Resource.Obsidian, Resource.PetFood, Resource.PetBalls];

    readonly Widget _card = null!, _found = null!, _layer = null!, _about = null!, _choosing = null!, _running = null!, _over = null!;
    readonly Widget _rounds = null!, _price = null!, _round = null!, _left = null!, _film = null!, _bonus = null!, _hurry = null!, _takes = null!, _energy = null!, _tickets = null!, _none = null!;
    readonly Button _less = null!, _more = null!;
    readonly Widget[] _gains = null!;
    readonly Button[] _sells = null!;
    readonly ProgressBar _time = null!;
    readonly ListView _bag = null!;

    readonly List<Item> _items = [];
    uint _chosenLayer = 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Of<uiSweep>().Ask(Hero.GetMaxMapLev())),
        ("tickets", static () =>
        {
            Hero.GetReward(Resource.RaidTickets, 2, "sample", shows: false);
            Windows.Of<uiSweep>().Ask(Hero.GetMaxMapLev());
        }),
        ("running", static () =>
        {
            Hero._nRaidTimeVideoNum.data = GameSwitch._nRaidTimeNum;
            Hero.SetMaxMapLev(GameSwitch._raidLayer);
            Hero.AddEnergy(3);
            Hero.Sweep.Begin(Hero.GetMaxMapLev(), 3);
            Windows.Show<uiSweep>();
        }),
        ("over", ShowFinishedSample),
        ("full", static () =>
        {
            Game.AsOnLayer(static () => SampleHero.FillBag(Hero, Data));
            ShowFinishedSample();
        }),
    ];

    static Sweep Sweep => Hero.Sweep;

    /// <summary>
    /// Each round needs one energy, so the energy caps the rounds as well as MaxRounds does.
    /// </summary>
    static int AffordableRounds => (int)Math.Min(Sweep.MaxRounds, Hero.GetEnergy());

    static int Rounds
    {
        // The stored wish is fitted to the energy only when read: a stored 5 with energy for 3
        // gives 3. Without energy both bounds are 0; a fixed lower bound of 1 would then exceed
        // the upper one, and Math.Clamp would throw.
        get => Math.Clamp(Game.Preferences.Get(RoundsKey, Sweep.MaxRounds), Math.Min(1, AffordableRounds), AffordableRounds);
        set
        {
            Game.Preferences.Set(RoundsKey, value);
            Game.Preferences.Save();
        }
    }

    static void ShowFinishedSample()
    {
        Game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;1"); // offers a film that doubles the gold
        Hero.SetMaxMapLev(GameSwitch._raidLayer);
        Hero.AddEnergy(3);
        Hero.GetReward(Resource.RaidTickets, 3, "sample", shows: false);
        Hero.Sweep.Begin(Hero.GetMaxMapLev(), 3);
        Hero.Sweep.CollectDoneRounds();
        Windows.Show<uiSweep>();
    }

    /// <summary>Lets the player choose how often to sweep a layer. If a sweep is running, shows that instead.</summary>
    public void Ask(uint layer)
    {
        _chosenLayer = Math.Max(1, layer);
        Windows.Show(this);
    }

    public override void Show()
    {
        base.Show();
        if (Sweep.IsRunning)
            Game.Sound.Music.Play("raid");
        else if (Sweep.IsOver)
            Celebrate();
    }

    public override void Hide()
    {
        base.Hide();
        if (!Game.IsInGame)
            Game.Sound.Music.Play("home");
    }

    public override void Refresh()
    {
        (_choosing.Active, _running.Active, _over.Active) = (!Sweep.IsRunningOrOver, Sweep.IsRunning, Sweep.IsOver);
        _found.Active = _bag.Active = !_choosing.Active;
        _card.Height = _choosing.Active ? ChoiceHeight : SweepHeight;
        _layer.Text = Phrases.Layer(_choosing.Active ? _chosenLayer : Sweep.Layer);
        (_rounds.Text, _price["txt"].Text) = (Rounds.ToString(), Rounds.ToString());
        _takes.Text = uiManager.GetFromTime((uint)Sweep.TimeFor(Rounds));
        _energy.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        (_tickets.Active, _tickets["txt"].Text) = (Sweep.Tickets > 0, Sweep.Tickets.ToString());
        (_less.Enabled, _more.Enabled) = (Rounds > 1, Rounds < AffordableRounds);
        for (int colour = 0; colour < _sells.Length; colour++)
            _sells[colour]["on"].Active = Hero._oneKeyRaidAutoSell[colour];
        // The round in progress is one more than those done. Once all are done, the minimum keeps
        // the text at 3 of 3 instead of 4 of 3.
        _round.Text = Game.Texts.Format("1209", Math.Min(Sweep.DoneRounds + 1, Sweep.Rounds), Sweep.Rounds);
        foreach (var (id, amount) in Sweep.Gains)
            _gains[Array.IndexOf(_gainOrder, id)]["txt"].Text = GameApplication.GetKMBTxt(amount);
        _bonus.Text = uiLevelComplete.BonusText(Sweep.Bonus);
        // The text of the bonus must be set before this, because its length decides whether the
        // film is offered.
        _film.Active = _bonus.Text.Length > 0 && !Hero.IsBuyADVIP();
        _hurry.Active = Sweep.FilmsLeft > 0;
        _hurry["txt"].Text = Game.Texts.Format("1551", GameSwitch._videoForRaidTime);
        _hurry["left"].Text = Game.Texts.Format("1692", Sweep.FilmsLeft);
        _items.Clear();
        // The limit counts places in the bag, so it must come before the empty ones are filtered
        // out.
        _items.AddRange(Hero.GetItemPackage().Items.Take((int)Hero.GetPackageSize()).Where(static item => !item.IsEmpty));
        _bag.Count = _items.Count;
        _none.Active = Sweep is { IsRunning: true, DoneRounds: 0 } && _items.Count == 0;
        // With 2 of 3 rounds done and a full bag, the text says that the sweep was cut short. If
        // the player ended it himself with room left in the bag, it gets the usual text.
        _about.Say(!Sweep.IsOver ? "@sweepAbout"
            : Sweep.DoneRounds == Sweep.Rounds || _items.Count < Hero.GetPackageSize() ? "@sweepBrought" : Game.Texts.Format("@sweepCutShort", Sweep.DoneRounds, Sweep.Rounds)); // the player may have missed the message about the full bag
        ShowTime();
    }

    protected override void OnLaidOut()
    {
        _bag.FillCell = (index, cell) => ((Slot)cell).Show(_items[index]);
        foreach (var (colour, sells) in _sells.Index())
            sells.Clicked = () =>
            {
                // Flips the switch of this colour, which is saved at once.
                Hero._oneKeyRaidAutoSell[colour] ^= true;
                Data.SaveUserData();
            };
    }

    protected override void OnFrame()
    {
        if (!Sweep.IsRunning)
            return;
        // The count from before the collection shows whether a round was added. If none was and
        // the sweep still runs, only the time is redrawn. IsRunning is asked again because
        // collecting can end the sweep.
        uint done = Sweep.DoneRounds;
        Sweep.CollectDoneRounds();
        ShowTime();
        if (done == Sweep.DoneRounds && Sweep.IsRunning)
            return;
        Windows.Changed();
        if (Sweep.IsOver)
            Celebrate();
    }

    void ShowTime()
    {
        uint left = Sweep.SecondsToNextRound;
        // The bar fills as the round passes: a quarter of the time left gives 0.75. The cast
        // prevents a whole-number division, which would drop the fraction.
        _time.Fill = 1 - left / (float)GameSwitch._raidTime;
        _left.Text = uiManager.GetFromTime(left);
    }

    void Celebrate()
    {
        if (!Game.Sound.Effects.IsPlaying("levelupgrade")) // the gained experience has raised the hero's level, which has its own sound
            Game.Sound.Effects.Play("towerwin");
        Game.Sound.Music.Play("home");
    }

    /// <summary>
    /// Counts down from the fitted number, not the stored one: with 5 stored and energy for 3, a
    /// click stores 2.
    /// </summary>
    void OnClickLess() => Rounds--;

    void OnClickMore() => Rounds++;

    void OnClickBegin()
    {
        // The music changes only if the sweep has really begun.
        if (Sweep.Begin(_chosenLayer, Rounds))
            Game.Sound.Music.Play("raid");
    }

    void OnClickEnd() => Windows.Of<uiTip>().Ask("@sweepEnds", "@sweepEndsReally", () =>
    {
        // OnFrame does nothing once the sweep has stopped running, so the end is celebrated here.
        Sweep.CollectDoneRounds(ends: true);
        Celebrate();
    });

    void OnClickVideoForRaidTime() => Windows.Of<uiVideo>().Watch(static () =>
    {
        // The hint appears only if the film did shorten the sweep.
        if (Sweep.ShortenByFilm())
            Windows.HintText(Game.Texts.Format("1552", GameSwitch._videoForRaidTime));
    });

    void OnClickVideo() => Windows.Of<uiVideo>().Watch(Sweep.TakeBonus);

    void OnClickCollect()
    {
        Sweep.Reset();
        Hero.CleanupToStorepackage();
        Data.SaveUserData();
        Close();
    }
}
