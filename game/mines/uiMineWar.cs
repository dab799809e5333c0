/*
 * Shows a mine war on two pages, map and log, with a panel for one mine and notes about news.
 * Handlers mostly change fields such as _detailMine, and Refresh derives from these and from War
 * what is visible. OnFrame reports a change about once a second, so times and yields move on
 * between server states. RequestState asks for a new state when the window opens, when the
 * countdown ends and when War._hasLog is set. A subclass can show another war by overriding War
 * and the texts that go with it.
 */
using static Gloamhold.MineWar;

namespace Gloamhold;

/// <summary>The war for the mines of the hero's town: all mines, details of one of them, and the log.</summary>
[Window(eUIGameWndType.eDialogMineWar)]
public partial class uiMineWar : uiGameWnd
{
    const float RefreshInterval = 300; // seconds
    const float StrongHolderFactor = 1.2f;
    const uint StrongHolderColour = 0xFF8A76, OwnColour = 0xF6EE03;
    /// <summary>
    /// A size with the number 2 uses text 1575.
    /// </summary>
    const int SizeTextBase = 1573; // text id, to which the size is added

    readonly Widget _map = null!, _head = null!, _log = null!, _areaID = null!, _holds = null!, _tries = null!, _quiet = null!;
    readonly Widget _title = null!, _portrait = null!, _holder = null!, _from = null!, _power = null!, _swords = null!, _rule = null!;
    readonly Widget _rays = null!, _noteTitle = null!, _noteTime = null!, _noteText = null!, _nothing = null!, _take = null!;
    /// <summary>
    /// These are read by position. _titles follows the order in which the sizes first appear in the
    /// war's mines; _figures has time left, time to the next day, defences and fights.
    /// </summary>
    readonly Widget[] _titles = null!, _figures = null!, _facts = null!;
    /// <summary>
    /// The index is the mine's Number. It is also used as the position in war.Mines, so that list
    /// has to be in the order of the numbers.
    /// </summary>
    readonly Button[] _mines = null!;
    readonly Button _detail = null!, _note = null!, _view = null!, _fight = null!, _retreat = null!;
    readonly Slot _gain = null!;
    readonly ListView _entries = null!;
    readonly Tab[] _pages = null!;
    readonly Countdown _txtRefresh = null!;

    /// <summary>
    /// The list cells read this copy and not the log itself, so their indexes stay valid if the log
    /// changes before the next Refresh.
    /// </summary>
    MineWarLog[] _shownEntries = []; // the newest first
    int _detailMine = -1; // the index of the mine whose details are shown; -1 for none
    float _updateTime;
    /// <summary>
    /// The entry of the open note, whose reward is still to be collected; null if there is none.
    /// </summary>
    MineWarLog? _notedEntry;

    protected virtual MineWar War => Hero._mineWar;

    /// <summary>The ids of the texts with the war's name and its explanation.</summary>
    protected virtual (string Name, string Text) Explanation => ("1570", "1616");

    /// <summary>The question that offers another fight when the hero has none left.</summary>
    protected virtual eCommonTipType OfferQuestion => eCommonTipType.eCommonTipsBuyChallenge2;

    /// <summary>
    /// Unsigned, so a subtraction from it wraps if the other time lies ahead. The spans below limit
    /// the start to Now for this reason.
    /// </summary>
    static uint Now => Game.GetServerTime();

    public override void Show()
    {
        base.Show();
        if (Windows.IsWaiting)
            _txtRefresh.Remaining = RefreshInterval; // the server is about to send the state
        else
            RequestState();
    }

    public override void Hide()
    {
        base.Hide();
        (_detailMine, _note.Active, _notedEntry) = (-1, false, null); // an unread note opens again at the next visit
        _pages[0].On = true; // notes only open on the first page
    }

    /// <summary>
    /// Each press closes one layer: first the note, which also collects its reward, then the
    /// details. Only with neither open does it return true.
    /// </summary>
    public override bool CanOnPressBack()
    {
        if (_note.Active)
            OnClickCollectLog();
        else if (_detailMine >= 0)
            OnClickUnshowDetail();
        else
            return true;
        return false;
    }

    public override void Refresh()
    {
        var war = War;
        // The list of mines is empty until a state has been unpacked. Until then the map and the
        // details stay hidden, and war.Mines is not indexed.
        bool known = war.Mines.Count > 0;
        (_head.Active, _map.Active, _log.Active, _detail.Active) = (_pages[0].On, _pages[0].On && known, _pages[1].On, _detailMine >= 0 && known);
        _pages[1]["new"].Active = war.HasUnreadLog();
        _shownEntries = [.. Enumerable.Reverse(war.Log)];
        _entries.Count = _shownEntries.Length;
        _tries.Text = war.ChallengesLeft.ToString();
        if (_map.Active)
            ShowWar(war);
        else
            (_areaID.Text, _holds.Text) = ("", Game.Texts["@oneMoment"]);
        if (_detail.Active)
            ShowDetail(war, war.Mines[_detailMine]);
        // Opens one note at a time, and none over the log page. While a note is open this is
        // skipped, so a refresh doesn't replace it or repeat its sound.
        if (_log.Active)
            ShowLog(war);
        else if (!_note.Active && war.FirstUntoldEntry is { } news)
            ShowNote(news);
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        foreach (var (mineIndex, button) in _mines.Index())
            button.Clicked = () => OnClickShowDetail(mineIndex);
        _entries.FillCell = (index, line) => ShowEntry(line, _shownEntries[index]);
        _pages[1].Clicked = () =>
        {
            // Goes through a copy, because a List can throw if it is changed while a loop runs
            // over it.
            foreach (var entry in War.Log.ToArray()) // the hero also gets the rewards of entries that are read in the log
                War.CollectReward(entry);
        };
        _txtRefresh.Ended = () =>
        {
            // A hidden window asks for nothing and lets the countdown rest; Show starts it again.
            if (Node.Active)
                RequestState();
        };
    }

    protected override void OnFrame()
    {
        // Counts real seconds and drops the surplus: 0.9 and then 0.2 make 1.1, which triggers the
        // update and starts again at 0.
        if ((_updateTime += Scene.Clock.RealDelta) <= 1)
            return;
        _updateTime = 0;
        Windows.Changed();
        // RequestState clears the flag, so one signal leads to one request and not to one each
        // second.
        if (War._hasLog)
            RequestState();
    }

    /// <summary>Requests the state of the war, and again after some minutes.</summary>
    void RequestState()
    {
        // Set before the request goes out, so that another try follows even if this one fails.
        _txtRefresh.Remaining = RefreshInterval;
        War._hasLog = false;
        Game.Network?.RequestMineWar(War, static () => Windows.HintText("1582", bad: true));
    }

    static string NameOf(_MineType size) => Records.Text((uint)(SizeTextBase + (int)size));

    /// <summary>
    /// Hours don't roll over into days: 3725 gives 01:02:05 and 90,000 gives 25:00:00.
    /// </summary>
    static string FormatSpan(long seconds) => $"{seconds / 3600:d2}:{seconds / 60 % 60:d2}:{seconds % 60:d2}";

    void ShowWar(MineWar war)
    {
        _areaID.Text = Game.Texts.Format("1610", war._curMineWar);
        // If the start lies ahead of the clock, Math.Min makes the span 0.
        _holds.Text = war.HeldMine is { } own ? $"{NameOf(own.Size)} · {Records.Text(1608)}{FormatSpan(Now - Math.Min(Now, own.Since))}" : Game.Texts["@mineNone"];
        // Takes the first mine of each size for its title, so the mines of one size have to share
        // their metal and output. Zip stops at the shorter list.
        foreach (var (title, first) in _titles.Zip(war.Mines.DistinctBy(static mine => mine.Size)))
        {
            (title["size"].Text, title["metal"].Icon) = (NameOf(first.Size), Data.GetItemData(MetalOf(first.Kind))?._icon);
            title["output"].Text = Game.Texts.Format("1578", GameApplication.GetKMBTxt(first.Output));
        }
        foreach (var mine in war.Mines)
            ShowMine(_mines[mine.Number], mine);
    }

    static void ShowMine(Widget card, MinePlace mine)
    {
        var holder = mine.Holder;
        card.Skin = holder is null ? "carddim" : RankLines.IsHero(holder) ? "cardhot" : "card";
        (card["face"].Icon, card["face/frame"].Icon) = (holder is null ? "mine" : FaceOf(holder), FrameOf(holder));
        card["name"].Text = holder is null ? Game.Texts["@mineFree"] : NameOf(holder);
        card["name"].TextColour = holder is null ? SignalColours.Good : IsStrong(holder) ? Colour.Of(StrongHolderColour) : RankLines.IsHero(holder) ? Colour.Of(OwnColour) : null;
        card["from"].Text = holder is null ? "" : RankLines.NameOfOtherTown(holder._serverid);
        card["shield"].Active = mine.ProtectedUntil > Now;
        // Worked out for the present moment, so the amount grows between two states from the
        // server.
        card["val"].Text = holder is null ? "" : GameApplication.GetKMBTxt(mine.YieldAt(Now));
        card["val"].TextColour = holder is not null && RankLines.IsHero(holder) ? Colour.Of(OwnColour) : null;
    }

    /// <summary>
    /// The hero's own face is taken from his current data and not from the holder record, so a
    /// change shows at once.
    /// </summary>
    static string? FaceOf(PlayerInfo holder) => RankLines.IsHero(holder) ? Hero.GetFaceUrl() : Data.GetHeaderBoard(holder._uFace, isFace: true)?._strICON;

    static string? FrameOf(PlayerInfo? holder) =>
        holder is null ? null : Faces.RoundFrameIcon(RankLines.IsHero(holder) ? Hero.Frame : Data.GetHeaderBoard(holder._uFrame, isFace: false));

    static string NameOf(PlayerInfo holder) => RankLines.IsHero(holder) ? Game.Texts["@ranksYou"] : Markup.Escape(holder._name);

    /// <summary>
    /// With a strength of 1000, rivals count as strong above 1200, not at 1200 itself. The hero is
    /// never strong to himself, even if his record is out of date.
    /// </summary>
    static bool IsStrong(PlayerInfo? holder) => holder is not null && !RankLines.IsHero(holder) && Hero.GetFightVaule() * StrongHolderFactor < holder._combat;

    void ShowDetail(MineWar war, MinePlace mine)
    {
        var holder = mine.Holder;
        bool own = mine == war.HeldMine;
        // A free mine is held by the war's guard, whose name and picture stand in for those of a
        // player.
        var monster = holder is null ? Data.GetMonsterData(war.GuardMonster) : null;
        _title.Text = NameOf(mine.Size);
        (_portrait["face"].Icon, _portrait["frame"].Icon) = (holder is null ? monster?._icon : FaceOf(holder), FrameOf(holder));
        _portrait["ring"].Active = _portrait["frame"].Icon is null;
        _holder.Text = holder is null ? monster?.getName() ?? "" : NameOf(holder);
        _from.Text = holder is null ? "" : RankLines.NameOfOtherTown(holder._serverid);
        _swords.Active = holder is not null;
        _power.Text = holder is null ? Game.Texts["@mineSquatter"] : GameApplication.GetWholeTxt(own ? Hero.GetFightVaule() : holder._combat);
        _power.TextColour = IsStrong(holder) ? Colour.Of(StrongHolderColour) : null;
        // A free mine has no holding time and no prize, so only the middle fact stays.
        _facts[0].Active = _facts[2].Active = holder is not null;
        _facts[0]["val"].Text = FormatSpan(Now - Math.Min(Now, mine.Since));
        _facts[1]["name"].TextId = holder is null ? "@mineYields" : own ? "@mineTimeLeft" : "@mineDug";
        // This fact has three meanings: the output of a free mine, the time the hero may still
        // hold mines today, or what a rival has dug so far.
        _facts[1]["val"].Text = own ? FormatSpan(MineWarRules.MaxOccupyTime - war.GetTodayOccupyTime(Now)) : GameApplication.GetKMBTxt(holder is null ? mine.Output : mine.YieldAt(Now));
        string? metal = Data.GetItemData(MetalOf(mine.Kind))?._icon;
        (_facts[1]["icon"].Icon, _facts[2]["icon"].Icon) = (own ? "clock" : metal, metal);
        _facts[2]["name"].TextId = own ? "@mineBrings" : "@minePrize";
        _facts[2]["val"].Text = GameApplication.GetKMBTxt(own ? mine.YieldAt(Now) : mine.LootAt(Now));
        // The order matters: a shield on another's mine comes before the general rules, and a mine
        // that can't be attacked comes before the question whether it can be kept.
        string rule = mine.ProtectedUntil > Now && !own ? "90087" : !war.Rules.CanBeAttacked(mine.Number) ? "@mineSafe"
            : mine.Number < war.Rules.ReservedMine || holder is null ? "90096" : "90097"; // the small mines of rivals can only be robbed, but the hero can take his own
        // The rate is a fraction, so 0.25 is shown as 25.
        _rule.Text = Game.Texts.Format(rule, (int)(MineWarRules.PlunderRate * 100));
        (_view.Active, _fight.Active, _retreat.Active) = (holder is not null && !own, !own, own);
    }

    void OnClickShowDetail(int mineIndex)
    {
        Game.Sound.Interface.Play("uiclick");
        _detailMine = mineIndex;
    }

    void OnClickUnshowDetail() => _detailMine = -1;

    void OnClickShowPlayer()
    {
        // ElementAtOrDefault gives null for -1 or for a list that has become shorter, so a late
        // click does nothing.
        if (War.Mines.ElementAtOrDefault(_detailMine)?.Holder is { } holder)
            uiPlayerView.Open(holder);
    }

    void OnClickRetreat()
    {
        _detailMine = -1;
        Game.LeaveMine(War);
    }

    /// <summary>Called when the hero wanted to fight, had no fight left, and has bought one.</summary>
    protected virtual void OnBought() { }

    /// <summary>Begins the fight for a mine. Asks first if the hero can't stay there, or would have to leave his current mine.</summary>
    protected void OnClickFight()
    {
        if (War.Mines.ElementAtOrDefault(_detailMine) is not { } mine)
            return;
        // Read once, so that the decision to ask and the choice of the question agree.
        bool isTimeUsedUp = War.IsTimeUsedUp(Now);
        // The refusal comes first, so that the player isn't offered a fight for a mine that he
        // can't attack. The question about leaving comes up only for mines that can be taken; if
        // the day's time is used up as well, that warning wins.
        if (War.RefusalText(mine, Now) is { } why)
            Windows.HintText(why, bad: true);
        else if (War.ChallengesLeft < 1)
            OfferChallenge(OfferQuestion, "1602", OnBought);
        else if (War.Rules.CanBeTaken(mine.Number) && (isTimeUsedUp || War.HeldMine is not null))
            Windows.Of<uiTip>().Ask(Explanation.Name, isTimeUsedUp ? "@mineOnlyRob" : "@mineLeaveOld", Go);
        else
            Go();

        // Runs at once or after the player agrees. It keeps the mine found above, so closing the
        // details first doesn't lose it.
        void Go()
        {
            _detailMine = -1;
            Game.FightForMine(War, mine);
        }
    }

    void OnClickShowAddChallengeTimes() => OfferChallenge(eCommonTipType.eCommonTipsBuyChallenge1, "1614", static () => { });

    void OfferChallenge(eCommonTipType question, string soldOut, Action then)
    {
        // No price means that no more fights are for sale, and the player gets the soldOut text.
        if (War.ChallengePrice is { } price)
            Windows.Of<uiTip>().ShowCommonTips(question, () =>
            {
                // The next step follows only a purchase that succeeded.
                if (War.BuyChallenge())
                    then();
            }, price: price, words: price);
        else
            Windows.HintText(soldOut, bad: true);
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain(Explanation.Name, Explanation.Text);
}
