/*
 * Shows opponents, past duels and rank rewards on three pages, and lays a timed banner over them
 * after a duel. Show asks the server for opponents when the hero's list is empty or from another
 * day, and repeats that until a usable list is there. Refresh copies the opponents and records
 * into arrays and sets the list counts; the callbacks from OnLaidOut then fill single lines out of
 * these copies. ShowResultWnd stores the rank before the duel, which Refresh compares with the
 * present one for the banner's last sentence. OnFrame counts the banner down, and Hide clears it.
 */
namespace Gloamhold;

/// <summary>Lady Fanfare's arena: the hero's opponents, his past duels, and the daily reward for his rank.</summary>
[Window(eUIGameWndType.eDialogArenaType, Layer = 20)]
public sealed partial class uiArena : uiGameWnd
{
    const float BannerSeconds = 5, Height = .8f;
    const float RetryDelay = 3; // seconds until opponents are requested again if no answer came
    const float EqualPowerMargin = .06f; // share of the hero's power: a smaller difference doesn't matter
    const uint FirstGreeting = 2001060; // text id
    const int GreetingCount = 10;

    static readonly Colour _easy = Colour.Of(0x9BE87A), _hard = Colour.Of(0xFF8A76);

    readonly Widget _duels = null!, _log = null!, _rewards = null!, _nobody = null!, _quiet = null!;
    readonly Widget _place = null!, _best = null!, _power = null!, _says = null!, _tokens = null!, _change = null!;
    readonly Widget _own = null!, _result = null!, _rays = null!, _verdict = null!, _words = null!, _climb = null!;
    readonly Countdown _next = null!;
    readonly ListView _rivals = null!, _records = null!, _bands = null!;
    readonly Slot[] _prizes = null!;
    readonly Button _take = null!;
    readonly Tab[] _pages = null!;
    readonly CameraPicture _view = null!, _fighter = null!;

    PlayerInfo[] _foes = []; // a copy, because the server can send others at any moment
    PVPRecord[] _shownRecords = [];
    uint _greeting = FirstGreeting + 3; // Lady Fanfare's words at the first visit
    /// <summary>
    /// Refresh tells of a climb only if the present rank is a smaller number than this. Both 0, the
    /// value before any duel, and uint.MaxValue therefore give no such sentence.
    /// </summary>
    uint _rankBeforeDuel;
    bool _hasKeptRank; // the hero has beaten a rival below him, which doesn't change his rank
    float _resultSeconds; // seconds until the result disappears

    /// <summary>Shows the result of a duel for some seconds.</summary>
    public void ShowResultWnd(bool bWin, uint rankBefore)
    {
        (_rankBeforeDuel, _resultSeconds) = (rankBefore, BannerSeconds);
        (_result.Active, _rays.Active) = (true, bWin);
        // The first record is taken for the duel just fought, so it has to be in the list before
        // this call. A change of 0 places after a victory means that the rank was kept; an empty
        // list gives false.
        _hasKeptRank = bWin && Hero._arrPVPRecord is [{ _keyvalue: 0 }, ..];
        _verdict.TextId = bWin ? "@victory" : "@defeat";
        _words.TextId = bWin ? "@arenaWon" : "@arenaLost";
        var hero = _fighter.Stand(Hero.GetViewModel(), Height);
        Hero.Dress(hero);
        hero.Animator.Play(bWin ? "DANCE" : "STUN");
        Game.Sound.Interface.Play(bWin ? "uiareanwin" : "uiareanlose");
        _pages[0].On = true;
        Windows.Show(this);
    }

    public override void Show()
    {
        base.Show();
        // This comes after base.Show because AskForRivals sends nothing while the window's node is
        // inactive.
        AskForRivals();
        Hero.Dress(_view.Stand(Hero.GetViewModel(), Height));
    }

    /// <summary>Closes the window. The next visit begins on the first page.</summary>
    public override void Hide()
    {
        base.Hide();
        _pages[0].On = true;
        OnClickHideResult();
        // The greeting is drawn on closing and not in Refresh, so Lady Fanfare doesn't change her
        // words in the middle of a visit.
        _greeting = FirstGreeting + (uint)Game.Scene.Dice.Whole(0, GreetingCount);
    }

    public override void Refresh()
    {
        (_duels.Active, _log.Active, _rewards.Active) = (_pages[0].On, _pages[1].On, _pages[2].On);
        _pages[2]["new"].Active = Hero.HasArenaReward;
        _says.Text = Game.Texts.Format("@fanfareSays", Records.Text(_greeting));
        _place.Text = Hero.IsRanked ? Hero.GetPVPRank().ToString() : "–";
        _best.Text = Hero._uPVPRankMax == 0 ? "" : Game.Texts.Format("@arenaBest", Hero._uPVPRankMax.data);
        _power.Text = GameApplication.GetWholeTxt(Hero.GetFightVaule());
        _tokens.Text = Hero.GetPVPToken().ToString();
        _change.Active = Hero.NewOpponentsPrice > 0;
        _change.ShowPrice(Resource.Gems, Hero.NewOpponentsPrice);
        // The copy is replaced before the count is set, because FillCell uses the index of a line
        // to read from this array.
        _foes = [.. Data.ArenaRivals];
        _rivals.Count = _foes.Length;
        _nobody.Active = _rivals.Count == 0;
        _shownRecords = [.. Hero._arrPVPRecord];
        _records.Count = _shownRecords.Length;
        _quiet.Active = _records.Count == 0;
        // A smaller number is a better rank: 1300 before and 1240 now is a climb. The climb is
        // tested first, so the sentence about a kept rank appears only without one.
        _climb.Text = !Hero.IsRanked ? ""
            : Hero.GetPVPRank() < _rankBeforeDuel && _rankBeforeDuel < uint.MaxValue ? Game.Texts.Format("@arenaClimb", _rankBeforeDuel, Hero.GetPVPRank())
            : _hasKeptRank ? Game.Texts.Format("@arenaKept", Hero.GetPVPRank()) : "";
        ShowRewards();
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        (_next.Sentence, _next.Ended) = ("@arenaPaid", Windows.Changed);
        // The lambda reads the field when a line is filled, so it finds the newest copy and
        // needn't be set again after a refresh.
        _rivals.FillCell = (index, line) => ShowRival(line, _foes[index]);
        _records.FillCell = (index, line) => ShowRecord((Button)line, _shownRecords[index]);
        _bands.FillCell = static (index, line) => ShowBand(line, Data._arrPVPReward[index], index);
    }

    protected override void OnFrame()
    {
        // The first test stops the countdown at 0, so the banner is hidden once and not again in
        // each later frame. It runs on real time.
        if (_resultSeconds > 0 && (_resultSeconds -= Scene.Clock.RealDelta) <= 0)
            OnClickHideResult();
    }

    /// <summary>Requests new opponents if the hero has none of today, again and again until they come.</summary>
    void AskForRivals()
    {
        Root.Cancel("rivals"); // a timer may be left from the last visit
        // Days are compared, not hours: a list becomes stale with the change of day, however young
        // it is.
        bool stale = Calendar.DayOf(Hero._uLastFlashPVPTargetListTime.data) != Calendar.DayOf(Game.GetServerTime());
        // The callback plans this same method again after RetryDelay. Each try tests everything
        // anew, so the chain ends by itself once the window is closed or today's list is filled.
        if (Node.Active && (stale || Data._arrCurrentPvpTargetList.Count == 0))
            Game.Network?.RequestPVPList(stale, () => Root.Later("rivals", RetryDelay, AskForRivals, real: true));
    }

    void ShowRival(Widget line, PlayerInfo rival)
    {
        var look = line.Get<Button>("look");
        look["portrait"].ShowRoundFace(rival);
        look["name"].Text = rival._name;
        look["rank/txt"].Text = $"#{rival._keyvalue}";
        look["level"].Text = Phrases.Level(rival._level);
        look["power"].Text = GameApplication.GetWholeTxt(rival._combat);
        look.Clicked = () => uiPlayerView.Open(rival);
        // The rival's lead as a share of the hero's power: 1300 against 1000 gives 0.3, and 850
        // gives -0.15. The lower bound of 1 prevents a division by zero.
        float lead = rival._combat / MathF.Max(1, Hero.GetFightVaule()) - 1;
        var odds = line["odds"];
        bool below = Hero.IsRanked && rival._keyvalue > Hero.GetPVPRank(); // a victory then brings no better rank
        // A lower-ranked rival gets that remark whatever his power is, since it matters more for
        // the choice. With a margin of 0.06, a rival of 1050 against 1000 still counts as even.
        odds.TextId = below ? "@arenaBelow" : lead < -EqualPowerMargin ? "@arenaEasier" : lead > EqualPowerMargin ? "@arenaHarder" : "@arenaEven";
        look["power"].TextColour = lead < -EqualPowerMargin ? _easy : lead > EqualPowerMargin ? _hard : null;
        // The remark about rank stays uncoloured, while the power above it keeps its green or red.
        odds.TextColour = below ? null : look["power"].TextColour;
        line.Get<Button>("duel").Clicked = () => OnClickPVP(rival);
    }

    static void ShowRecord(Button line, PVPRecord record)
    {
        bool good = record._result is PVPRecord.AttackWon or PVPRecord.DefenceHeld;
        line["portrait"].ShowRoundFace(record);
        line["name"].Text = record._name;
        line["level"].Text = Phrases.Level(record._level);
        line["power"].Text = GameApplication.GetWholeTxt(record._combat);
        // The result is added to the first text id, so the values of _result must keep the order
        // of these texts: 2 gives 40090073.
        line["time"].Text = Game.Texts.Format((40090071 + record._result).ToString(), record._time);
        line["result"].Skin = good ? "pill-green" : "pill-red";
        line["result/txt"].TextId = good ? "1042010" : "1042011";
        // The pattern's "or" binds before "&&", so the test for 0 applies to both results. A lost
        // attack or a held defence shows no change of rank, which lets "good" choose the direction
        // of the arrow.
        bool moved = record._result is PVPRecord.AttackWon or PVPRecord.DefenceLost && record._keyvalue != 0;
        (line["change"].Active, line["change/way"].Icon, line["change/txt"].Text) = (moved, good ? "arrow" : "down", record._keyvalue.ToString());
        line.Clicked = () => uiPlayerView.Open(record);
    }

    static void ShowBand(Widget line, PVPRewardData band, int index)
    {
        // The hero's own band is found by comparing with the row that his rank leads to, the same
        // row from which ShowRewards takes his prizes.
        line.Skin = band == Data.GetPvpRewardDataByRank(Hero.GetPVPRank()) ? "cardhot" : "card";
        line["crown"].Active = index < RankLines.PodiumPlaces;
        line["txt"].Text = band.GetDesc();
        PrizeLines.Show(line["prizes"], band.Prizes);
    }

    void ShowRewards()
    {
        _bands.Count = Data._arrPVPReward.Count;
        _own.Text = Hero.IsRanked ? Game.Texts.Format("@arenaBand", Hero.GetPVPRank()) : Game.Texts["@arenaBandNone"];
        PrizeLines.Show(_prizes, Data.GetPvpRewardDataByRank(Hero.GetPVPRank())?.Prizes ?? []);
        _take.EnableIf(Hero.HasArenaReward);
        _next.Remaining = Player.GetNextDayTimeSec();
        // The countdown to the next reward appears only when none is waiting, so it never stands
        // beside a button that can be pressed.
        _next.Active = !Hero.HasArenaReward && _next.Remaining > 0;
    }

    void OnClickPVP(PlayerInfo rival)
    {
        // Without a token the click leads to the offer to buy some, and the duel isn't begun; the
        // player has to choose the rival again.
        if (Hero.GetPVPToken() < 1)
            OnClickBuyPvpToken();
        else if (!Game.Challenge(rival))
            Windows.HintText("@arenaUnread", bad: true);
    }

    void OnClickBuyPvpToken() => Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsBuyPvpToken, static () => Hero.BuyPvpTokens(), price: Player.TokensPrice);

    void OnClickReflashTargetList()
    {
        // The price is read once into the pattern variable, so the test and the question use the
        // same number. Without a price or a network, Change runs without asking.
        if (Hero.NewOpponentsPrice is > 0 and var price && Game.Network is not null)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsReflashPVPTargetList, Change, price: price);
        else
            Change();

        static void Change() => Game.ChangeRivals(static () => Windows.HintText("40090147", bad: true));
    }

    void OnClickReceiveReward()
    {
        if (Hero.TakeArenaReward())
            Game.Sound.Interface.Play("gem");
    }

    /// <summary>
    /// The seconds are cleared too, so that OnFrame has nothing left to count down.
    /// </summary>
    void OnClickHideResult() => (_result.Active, _resultSeconds) = (false, 0);
}
