/*
 * Shows the hero's league, his last duels and the coin shop from the state that the server last
 * sent, which lies in Data._topBattle. Show requests that state, and Refresh writes it into the
 * widgets and sets the list counts; the callbacks from OnLaidOut read the shared data again for
 * each line. The log is requested only when its page is open. One banner serves both duels and the
 * end of a week: OnFightResult shows a duel at once, ShowPay adds its points and coins later, and
 * ShowWeekResult reports a finished week once.
 */
using static Gloamhold.Calendar;

namespace Gloamhold;

/// <summary>The summit duel: the hero's league of this week, his last duels, and the shop for summit coins.</summary>
[Window(eUIGameWndType.eDialogTopBattle)]
public sealed class uiTopBattle : uiGameWnd
{
    const float BannerSeconds = 6;
    const float NameHeightAboveAmount = 32, NameHeight = 100;

    readonly Widget _ladder = null!, _log = null!, _shop = null!, _quiet = null!, _nobody = null!;
    readonly Widget _level = null!, _me = null!, _coins = null!, _txtChallenge = null!, _imgJew = null!, _purse = null!;
    readonly Widget _result = null!, _rays = null!, _verdict = null!, _words = null!, _paid = null!, _points = null!, _won = null!;
    readonly Widget[] _steps = null!;
    readonly ListView _players = null!, _duels = null!, _wares = null!;
    readonly Countdown _left = null!;
    readonly Tab[] _pages = null!;

    float _resultSeconds; // seconds until the result disappears
    /// <summary>
    /// The state for which the log was last requested; null allows a new request.
    /// </summary>
    TopBattleState? _stateAtLogRequest;
    /// <summary>
    /// True only while OnFightResult opens the window, so that Show skips its own request.
    /// </summary>
    bool _expectsState;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(0, 0)),
        ("log", () => Example(1, 0)),
        ("silent", () =>
        {
            Data._topBattle = null;
            _pages[0].On = true;
            Windows.Show(this);
        }),
        ("shop", () => Example(2, 0)),
        ("higher", () => Example(0, 3)),
        ("won", () =>
        {
            Example(0, 0);
            ShowResult(true, "Bartholomew Marmalade", points: 20, coins: 20);
        }),
    ];

    /// <summary>
    /// Read anew at each use, and ShowWeekResult replaces it; Refresh therefore works with one
    /// local copy from beginning to end.
    /// </summary>
    static TopBattleState? State => Data._topBattle;

    public override void Show()
    {
        base.Show();
        if (!_expectsState)
            AskServer(static (network, failed) => network.RequestTopBattle(failed));
    }

    public override void Hide()
    {
        base.Hide();
        ResetPages();
        OnClickHideResult();
    }

    public override void Refresh()
    {
        bool known = State is not null;
        // This has to happen before the next line, which decides by the tabs which page is
        // visible.
        if (State is { LastLevel: > 0 })
            _pages[0].On = true; // the result of the last week is shown on the first page
        (_ladder.Active, _log.Active, _shop.Active, _nobody.Active) = (known && _pages[0].On, known && _pages[1].On, known && _pages[2].On, !known && IsServerSilent);
        // Without a state the lists and texts keep their old content, but the three pages around
        // them were just hidden.
        if (State is not { } state)
            return;
        _level.Text = TopBattleState.NameOf(state.Level);
        uint now = Game.GetServerTime();
        // Both times are unsigned, so a plain subtraction after the end of the week would wrap
        // round to a huge number instead of going below 0.
        _left.Remaining = state.EndTime > now ? state.EndTime - now : 0;
        _coins.Text = _purse.Text = GameApplication.GetWholeTxt(state.Coins);
        // At level 4 the steps with index 0 to 3 are lit, and the portrait stands on index 3.
        foreach (var (i, step) in _steps.Index()) // the hero's portrait stands on the step of his league
        {
            (step.Skin, step["here"].Active) = (i < state.Level ? "cardhot" : "carddim", i + 1 == state.Level);
            step["here/face"].Icon = Hero.GetFaceUrl();
        }
        _imgJew.Active = state.Price > 0;
        // With 2 duels begun and 5 free ones, the price is 0 and the text gets 3 and 5.
        _txtChallenge.Text = state.Price > 0 ? state.Price.ToString() : Game.Texts.Format("@summitFree", state.FreeDuels - state.DuelsToday, state.FreeDuels);
        _players.Count = state.Players.Count;
        var own = RankLines.MakeHeroEntry(Hero);
        // _keyvalue is unsigned, so negative points are shown as 0 instead of wrapping round.
        own._keyvalue = (uint)Math.Max(0, state.Points);
        ShowPlayer(_me, state, own, state.Rank);
        ShowLog(state);
        _wares.Count = Data._arrTopBattleShopData.Count;
        // This comes last because it replaces the shared state. LastLevel is 0 in the new one, so
        // the next refresh doesn't report the week again.
        if (state.LastLevel > 0)
            ShowWeekResult(state);
    }

    /// <summary>Opens the window with the result of a duel that was just reported to the server.</summary>
    public void OnFightResult(PlayerInfo foe, bool win)
    {
        _pages[0].On = true;
        // Points and coins of 0 hide the payment and play the sound now. ShowPay then comes with
        // the real amounts and, unless both are 0, makes no second sound.
        ShowResult(win, foe._name, points: 0, coins: 0);
        _expectsState = true; // no request is needed: the answer to the report contains the state of the league
        Windows.Show(this);
        _expectsState = false;
    }

    /// <summary>Adds the points and coins to the result of a duel, unless the player has left the window meanwhile.</summary>
    public void ShowPay(bool win, string foe, int points, int coins)
    {
        if (Root.Active)
            ShowResult(win, foe, points, coins);
    }

    void ShowResult(bool win, string foe, int points, int coins)
    {
        // Each call starts the time anew, so the banner stays for its full length after the
        // payment has been added.
        _resultSeconds = BannerSeconds;
        (_result.Active, _rays.Active, _paid.Active) = (true, win, points != 0 || coins != 0);
        _verdict.TextId = win ? "@victory" : "@defeat";
        _words.Text = Game.Texts.Format(win ? "40090155" : "40090156", foe);
        (_points.Text, _won.Text) = ($"{points:+0;-0;0}", $"{coins:+0;-0;0}");
        if (!_paid.Active)
            Game.Sound.Interface.Play(win ? "uiareanwin" : "uiareanlose");
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        // The list holds the best first, so the place is the index plus 1. A count above 0 is set
        // only from a state, which is why State is taken as present here.
        _players.FillCell = static (index, line) => ShowPlayer(line, State!, State!.Players[index], (uint)index + 1);
        _duels.FillCell = static (index, line) => ShowDuel(line, Data._topBattleLog![index]);
        _wares.FillCell = (index, line) => ShowWare(line, Data._arrTopBattleShopData[index]);
        _left.Ended = static () => Game.Network?.RenewTopBattle();
        foreach (var page in _pages)
            page.Clicked = ResetPages;
    }

    protected override void OnFrame()
    {
        if (_resultSeconds > 0 && (_resultSeconds -= Scene.Clock.RealDelta) <= 0)
            OnClickHideResult();
    }

    /// <summary>Prepares the next look at a page: the log can be requested again, and the amounts in the shop are 1.</summary>
    void ResetPages()
    {
        // After a request without an answer, the log would otherwise wait for another state from
        // the server; now a click on a tab or the next visit is enough.
        _stateAtLogRequest = null;
        foreach (var ware in Data._arrTopBattleShopData)
            ware._buycount = 1;
    }

    static void ShowPlayer(Widget line, TopBattleState state, PlayerInfo player, uint place)
    {
        RankLines.Show(line, player, place, player._keyvalue.ToString());
        line["way"].ShowTrend(state.MoveFrom(place));
    }

    static void ShowDuel(Widget line, TopBattleDuel duel)
    {
        line["result"].Skin = duel.Won ? "pill-green" : "pill-red";
        line["result/txt"].TextId = duel.Won ? "1042010" : "1042011";
        line["name"].Text = duel.Foe;
        // The inner minimum keeps a duel time ahead of the server's from wrapping round, and the
        // outer maximum shows at least one minute. 3100 seconds give 51 minutes, and 6200 give 1
        // hour.
        uint ago = Math.Max(Minute, Game.GetServerTime() - Math.Min(duel.Time, Game.GetServerTime()));
        string when = ago >= Hour ? Game.Texts.Format("40090160", ago / Hour) : Game.Texts.Format("40090159", ago / Minute);
        line["time"].Text = $"{Game.Texts[duel.IsChallenger ? "40090157" : "40090158"]} · {when}";
        line["points"].Text = $"{duel.Points:+0;-0;0}";
        (line["paid"].Active, line["paid/txt"].Text) = (duel.Coins != 0, $"{duel.Coins:+0;-0;0}");
    }

    void ShowLog(TopBattleState state)
    {
        var log = Data._topBattleLog;
        // Records compare by value, but their collections by reference, so a newly read state
        // differs even with equal numbers. This allows one request for each state and keeps
        // repeated refreshes from sending more.
        if (log is null && _stateAtLogRequest != state && _pages[1].On)
        {
            _stateAtLogRequest = state;
            Game.Network?.RequestTopBattleLog(ShowNoAnswer);
        }
        _duels.Count = log?.Count ?? 0;
        // Null means that no log has arrived, and only an empty one means that there were no
        // duels.
        _quiet.Active = log is { Count: 0 };
    }

    void ShowWare(Widget line, TopBattleShopData ware)
    {
        int left = State!.MaxPurchaseOf(ware);
        // The buttons below change the amount without a limit, and the limits are applied here
        // when the line is filled: 1 to 3 if 3 are left, and 0 if none are.
        ware._buycount = Math.Clamp(ware._buycount, Math.Min(1, left), left);
        line.Get<Slot>("slot").Show(ware._itemID, ware._count.data);
        line["title"].Text = Data.GetItemData(ware._itemID)?.getName() ?? "";
        line["Count"].Active = left > 1;
        line["title"].Height = left > 1 ? NameHeightAboveAmount : NameHeight;
        line["Count"].Text = $"{ware._buycount}/{left}";
        line.Get<Button>("Count/dec").Clicked = () => ware._buycount--;
        line.Get<Button>("Count/add").Clicked = () => ware._buycount++;
        var buy = line.Get<Button>("buy");
        (buy.Enabled, buy["price"].Active, buy["soldout"].Active) = (left > 0, left > 0, left == 0);
        long price = ware.PriceOf(ware._buycount);
        buy["price/txt"].Text = GameApplication.GetWholeTxt(price);
        buy["price/txt"].RedIf(price > State.Coins);
        // The chosen amount is handed over before it goes back to 1; the other way round, one
        // piece would be bought each time.
        buy.Clicked = () =>
        {
            Game.BuyAtSummit(ware, ware._buycount, ShowNoAnswer);
            ware._buycount = 1;
        };
    }

    /// <summary>Shows once how the last week has ended.</summary>
    void ShowWeekResult(TopBattleState state)
    {
        // Only the shared state forgets the last level. The parameter still has it, and the lines
        // below compare with it.
        Data._topBattle = state with { LastLevel = 0 };
        _resultSeconds = BannerSeconds;
        (_result.Active, _rays.Active, _paid.Active) = (true, state.Level > state.LastLevel, false);
        _verdict.TextId = state.Level > state.LastLevel ? "@summitUp" : state.Level < state.LastLevel ? "@summitDown" : "@summitStay";
        string now = TopBattleState.NameOf(state.Level);
        _words.Text = state.Level == state.LastLevel ? now : Game.Texts.Format("@summitWay", TopBattleState.NameOf(state.LastLevel), now);
        // Staying at the same level sounds like a success, though the rays are kept for a rise.
        Game.Sound.Interface.Play(state.Level < state.LastLevel ? "uiareanlose" : "uiareanwin");
    }

    void OnClickFight()
    {
        // An unknown state has no price, so the comparison is false and the challenge goes out
        // without a question.
        if (State?.Price > 0)
            Windows.Of<uiTip>().Ask(new("@summit", "@summitPay", TipAnswer.YesOrNo), () => Game.ChallengeForSummit(ShowNoAnswer), words: State.Price);
        else
            Game.ChallengeForSummit(ShowNoAnswer);
    }

    void OnClickHideResult() => (_result.Active, _resultSeconds) = (false, 0);

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("40000376", "40090163");

    static void ShowNoAnswer() => Windows.HintText("40090147", bad: true);

    void Example(int page, int lastLevel)
    {
        // The points fall by 9 a place from 480, so the twelfth has 381. That matches the rank and
        // points of the state below, and the next line gives this entry the hero's id.
        var players = SamplePlayers.Make(12, static (one, i) => one._keyvalue = 480 - i * 9);
        players[11]._idPlayer = Hero._idPlayer;
        Data._topBattle = new(Game.GetServerTime() + 300_000, Level: 4, Rank: 12, Points: 381, DuelsToday: 2, FreeDuels: 5, LastPlaceUp: 10, FirstPlaceDown: 41, Coins: 340, players, new Dictionary<uint, int> { [7] = 1 }, lastLevel);
        Data._topBattleLog = [.. players.Take(5).Select(static (foe, i) =>
            new TopBattleDuel(Won: i % 2 == 0, IsChallenger: i < 3, foe._name, Points: i % 2 == 0 ? 20 : -10, Coins: i < 3 ? 20 : 0, Game.GetServerTime() - (uint)i * 3100))];
        _pages[page].On = true;
        Windows.Show(this);
    }
}
