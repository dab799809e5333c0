/*
 * Draws the visit from Data._monsterAttack and lays the result of a fight over it. Refresh decides
 * which panels are visible and keeps the state and ranking it draws in _shownState and _ranking,
 * which the list callbacks from OnLaidOut read when they fill a cell. ShowBossResult and
 * ShowGuardResult both go through ShowResult, which resets the result panel and shows the window;
 * ShowPrize and ShowLoot add the winnings afterwards, so they must be called later.
 */
namespace Gloamhold;

/// <summary>The window of Mount Hiccup and his three guards, with his remaining health, the prizes, and the ranking by damage.</summary>
[Window(eUIGameWndType.eDialogMonsterAttack, Layer = 10)]
public sealed partial class uiMonsterAttack : uiGameWnd
{
    const float ModelSize = 1.04f;

    readonly Widget _boss = null!, _stage = null!, _prizes = null!, _ranks = null!, _nobody = null!, _me = null!;
    readonly Widget _name = null!, _buff = null!, _myDamage = null!, _myRank = null!, _txtChallenge = null!;
    readonly Widget _result = null!, _rays = null!, _txtDefeat = null!, _monsterDamage = null!, _txtRewardLv = null!, _won = null!;
    readonly Widget[] _objMonsters = null!;
    readonly ProgressBar _barHp = null!;
    readonly Countdown _left = null!, _away = null!;
    readonly CameraPicture _view = null!;
    readonly ListView _lines = null!, _steps = null!, _fighters = null!;
    readonly Button[] _btnAI = null!;
    readonly Button _btnBitBoss = null!;
    readonly Slot[] _slots = null!;
    readonly Tab[] _pages = null!;

    /// <summary>
    /// The state that Refresh drew last, null before the first one. Cells are filled from it rather
    /// than from State, so that they match the counts set with it even if State has become null
    /// since.
    /// </summary>
    MonsterAttackInfo? _shownState;
    IReadOnlyList<PlayerInfo> _ranking = [];

    static MonsterAttackInfo? State => Data._monsterAttack;

    public override void Show()
    {
        base.Show();
        AskServer((network, failed) =>
        {
            if (!_result.Active) // after a fight, the answer to its report brings the state
                network.RequestMonsterAttackInfo(failed);
        });
    }

    /// <summary>Closes the window. It opens again on its first page.</summary>
    public override void Hide()
    {
        base.Hide();
        (_pages[0].On, _result.Active) = (true, false);
    }

    /// <summary>
    /// Without a visit, only the notice with the wait remains and the method returns early, leaving
    /// _shownState and the lists as they were. Otherwise _shownState is set before the lists and
    /// the hero's line, because these read it without a null check.
    /// </summary>
    public override void Refresh()
    {
        uint now = Game.GetServerTime();
        bool here = State is { } visit && (visit.IsHere(now) || _result.Active); // a fight may end after the visit
        (_boss.Active, _prizes.Active, _ranks.Active, _away.Active) = (here && _pages[0].On, here && _pages[1].On, here && _pages[2].On, !here);
        _stage.Active = !_result.Active;
        foreach (var page in _pages)
            page.Active = here;
        if (!here || State is not { } state)
        {
            // A positive wait means that the next visit is known and is counted down. At 0 the
            // text tells whether the server is silent or its answer is still awaited.
            uint wait = Data.GetWaitFor(eEventType.eEventWorldBoss);
            (_away.Sentence, _away.Remaining) = (wait > 0 ? "@mountainAway" : IsServerSilent ? "@noAnswer" : "@oneMoment", wait);
            return;
        }
        (_shownState, _ranking) = (state, Data._monsterAttackRank);
        ShowBoss(state, now);
        foreach (var (i, card) in _objMonsters.Index())
            ShowGuard(card, i, state, now);
        // One list holds both kinds of prizes: with 6 damage steps and 4 rank prizes it has 10
        // cells, and ShowStep gets both lists to tell them apart by index.
        _steps.Count = state.Prizes.Steps.Count + state.RankPrizes.Count;
        _fighters.Count = _ranking.Count;
        _nobody.Active = _ranking.Count == 0;
        ShowFighter(_me, RankLines.MakeHeroEntry(Hero), state.Rank, state.Damage);
    }

    /// <summary>Shows the result of a fight against Mount Hiccup.</summary>
    public void ShowBossResult(long damage, bool fled)
    {
        // ShowResult empties the prize line, so the text for a fled fight can only be set after
        // it.
        ShowResult("8051", !fled);
        _monsterDamage.Text = Game.Texts["8047"] + GameApplication.GetWholeTxt(damage);
        if (fled)
            _txtRewardLv.TextId = "@mountainUnheard";
    }

    /// <summary>Shows the result of a fight against a guard. The loot follows when the server has answered.</summary>
    public void ShowGuardResult(MonsterData guard, bool won)
    {
        ShowResult(won ? "1042010" : "1042011", won);
        _monsterDamage.Text = guard.getName();
    }

    /// <summary>Shows the damage that counts according to the server, and the prize for it.</summary>
    public void ShowPrize(long damage)
    {
        // Needs the state for its prize steps. Damage below the first step still replaces the
        // damage text, but leaves the prize line and the loot alone.
        if (State is not { } state)
            return;
        _monsterDamage.Text = Game.Texts["8047"] + GameApplication.GetWholeTxt(damage);
        int step = state.Prizes.StepFor(damage);
        if (step < 0)
            return;
        // Steps count from 0 in the code and from 1 on the screen, so step 2 is shown as 3.
        _txtRewardLv.Text = Game.Texts["8052"] + (step + 1);
        ShowLoot([.. state.Prizes.Steps[step].Items.Select(PrizeLines.ToItem)]);
    }

    public void ShowLoot(IReadOnlyList<Item> items)
    {
        _won.Active = items.Count > 0;
        _slots.Fill(items, static (slot, item) => slot.Show(item));
    }

    protected override void OnLaidOut()
    {
        // When the countdown ends, Windows.Changed is called, since the end of the visit changes
        // what Refresh shows.
        _rays.SpinForever();
        (_left.Sentence, _left.Ended) = ("@mountainLeaves", Windows.Changed);
        _steps.FillCell = (index, cell) => PrizeLines.ShowStep(cell, _shownState!.Prizes, _shownState.RankPrizes, index);
        // The place comes from the position in the ranking, so the list must already be sorted:
        // index 0 is place 1.
        _fighters.FillCell = (index, line) => ShowFighter(line, _ranking[index], (uint)index + 1, _ranking[index]._damage);
        _pages[2].Clicked = static () => Game.Network?.RequestMonsterAttackRank();
    }

    void ShowBoss(MonsterAttackInfo state, uint now)
    {
        // For an unknown boss id the earlier picture and name stay, while the health below is
        // still updated.
        if (Data.GetMonsterData(state.BossId) is { } boss)
            FoeLook.Show(boss, _view, ModelSize, _name, _lines, sharedHealth: true);
        (_barHp.Fill, _barHp.Text) = (state.HealthShare, $"{GameApplication.GetWholeTxt(state.CurBossHp)} · {state.HealthShare * 100:F2}%");
        // Refresh also comes here after the visit has ended, while a result is open; the countdown
        // is hidden then. It runs to the second after EndTime: with EndTime 1000 and now 990 it
        // starts at 11.
        _left.Active = state.IsHere(now);
        if (_left.Active)
            _left.Remaining = state.EndTime + 1 - now;
        uiLayerAddonDesc.ShowTricksOn(_btnAI, state.Tricks);
        _buff.Text = Data.GetStatusData(state.Buff) is { } buff ? Game.Texts.Format("@labelled", $"<color=#E8B951FF>{buff.getName()}</color>", buff.getDesc()) : "";
        _myDamage.Text = Game.Texts.Format("8038", GameApplication.GetWholeTxt(state.Damage));
        _myRank.Text = Game.Texts.Format("8039", state.Rank == 0 ? "–" : state.Rank);
        // A beaten boss takes precedence over the number of fights left, and either reason alone
        // turns the button grey.
        _txtChallenge.Text = state.CurBossHp < 1 ? Game.Texts[GameApplication.AlreadyBeaten] : Game.Texts.Format("8046", state.FightsLeft);
        _btnBitBoss.Grey = state.FightsLeft < 1 || state.CurBossHp < 1;
    }

    static void ShowGuard(Widget card, int index, MonsterAttackInfo state, uint now)
    {
        // The guard depends on the hero's deepest layer and on the time, so the same card can show
        // another monster on another day. If no monster is found, the card is hidden.
        var guard = Data.GetMonsterData(state.GuardOf(index, Hero.GetMaxMapLev(), now));
        card.Active = guard is not null;
        if (guard is null)
            return;
        bool up = state.IsGuardReady(index, now);
        card.Skin = up ? "card" : "carddim";
        (card["face"].Icon, card["face"].Grey) = (guard._icon, !up);
        card["name"].Text = guard.getName();
        (card["go"].Active, card["done"].Active) = (up, !up);
        card["done/soon"].Active = state.IsHere(Calendar.StartOf(Calendar.DayOf(now) + 1)); // says that the guard returns tomorrow, if the visit lasts that long
        // Assigned anew on each refresh, so that the handler is replaced and one click starts one
        // fight.
        card.Get<Button>("go").Clicked = () => Game.ChallengeGuard(index);
    }

    void ShowFighter(Widget line, PlayerInfo player, uint place, long damage)
    {
        RankLines.Show(line, player, place, GameApplication.GetKMBTxt(damage));
        // Place 0 means that the hero has no rank, hence no prizes for it.
        PrizeLines.Show(line["prizes"], place == 0 ? [] : _shownState!.PrizesForPlace((int)place));
    }

    void ShowResult(string title, bool good)
    {
        // The result is made active before the window is shown, because Show skips its request for
        // the state while a result is open.
        _pages[0].On = true;
        (_result.Active, _rays.Active, _txtRewardLv.Text, _txtDefeat.TextId) = (true, good, "", title);
        // Removes the loot of the previous fight; the new loot arrives through ShowPrize or
        // ShowLoot.
        ShowLoot([]);
        Game.Sound.Interface.Play(good ? "towerwin" : "uiareanlose");
        Windows.Show(this);
    }

    void OnClickBitBoss() => Game.ChallengeMountain();

    void OnClickHideResult() => _result.Active = false;

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1160", "1742");
}
