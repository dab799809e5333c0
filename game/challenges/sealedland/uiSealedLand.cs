/*
 * Draws the event from Data._sealedLand, which is null until the server has answered. OnLaidOut
 * wires the clicks, countdowns and list cells once. Show asks the server for news and picks a
 * tower that still needs something. Refresh then decides which page and which panels are visible
 * and fills them for the current part. The cell callbacks run apart from Refresh and read
 * _shownState and _ranking, so these must be set before a list is filled.
 */
namespace Gloamhold;

/// <summary>The sealed land: its altars, then four guards, then Grandmother Weather, with the prizes and the rankings.</summary>
[Window(eUIGameWndType.eDialogSealedLand, Layer = 10)]
public sealed partial class uiSealedLand : uiGameWnd
{
    const float ModelSize = 1.04f, FadeSeconds = .8f;
    /// <summary>
    /// Indexes into _pages; page 0 is the land itself, where the result and the story also appear.
    /// </summary>
    const int PrizesPage = 1, RanksPage = 2;

    static readonly string[] _altarFaces = ["altar-spring", "altar-summer", "altar-autumn", "altar-winter"];
    static readonly string[] _storyModels = ["nightlamb", "mothermorel", "grandmotherweather"]; // the models that tell the story, one for each part

    readonly Widget _land = null!, _prizes = null!, _ranks = null!, _part1 = null!, _foe = null!, _chest = null!, _suffered = null!, _towerRow = null!;
    readonly Widget _txtPart = null!, _altar = null!, _txtWool = null!, _inside = null!, _name = null!;
    readonly Widget _txtChallenge = null!, _txtBeaten = null!, _imgChest = null!, _inChest = null!;
    readonly Widget _result = null!, _rays = null!, _txtDamage = null!, _txtRewardLv = null!, _kinds = null!, _whom = null!, _won = null!, _nobody = null!, _me = null!;
    readonly Widget _story = null!, _stage = null!, _txtStoryTitle = null!, _txtStory = null!;
    /// <summary>
    /// _rows holds the chest rows: index 0 for the hero's own wool, index 1 for the wool of all
    /// heroes. SealedLandInfo.ChestsOf counts the same rows from 1.
    /// </summary>
    readonly Widget[] _around = null!, _rows = null!, _elements = null!, _dealt = null!;
    readonly Button[] _towers = null!, _btnAI = null!;
    readonly Button _give = null!, _challenge = null!, _openChest = null!;
    readonly ProgressBar _barAltar = null!, _barHp = null!;
    readonly Countdown _next = null!, _away = null!, _nextRank = null!;
    readonly CameraPicture _view = null!;
    readonly ListView _steps = null!, _fighters = null!, _lines = null!;
    readonly Slot _wool = null!;
    readonly Slot[] _slots = null!;
    readonly Tab[] _pages = null!;
    readonly Toggle[] _rankOf = null!;

    /// <summary>
    /// Prizes wait here until ShowGifts has shown them; Hide doesn't drop them.
    /// </summary>
    readonly List<CItemInfo> _gifts = [];
    /// <summary>
    /// Counts from 0 and stands for an altar in part 1 and for a guard in part 2. In part 3 it
    /// doesn't change the foe.
    /// </summary>
    int _selectTower;
    (int Row, int Chest) _shownChest;
    /// <summary>
    /// The state that Refresh drew last. It stays set when the land shuts, so callbacks can still
    /// read it.
    /// </summary>
    SealedLandInfo? _shownState;
    SealedLandRank? _ranking;

    static SealedLandInfo? State => Data._sealedLand;

    /// <summary>True if there are prizes to show although the land is shut. The <see cref="Herald"/> then shows them.</summary>
    public bool HasLatePrizes => State is null && _gifts.Count > 0;

    public override void Show()
    {
        base.Show();
        AskServer((_, failed) =>
        {
            if (!_result.Active) // after a fight, the answer to its report brings the state
                Game.CheckSealedLandInfo(failed);
        });
        // A finished tower gives way to the first unfinished one. If all are finished, the
        // selection falls back to 0.
        if (State is { } state && state.IsTowerDone(_selectTower))
            _selectTower = Enumerable.Range(0, SealedLandInfo.TowerCount).FirstOrDefault(tower => !state.IsTowerDone(tower));
        ShowGifts();
    }

    public override void Hide()
    {
        base.Hide();
        // Otherwise the old result or story would still cover the land at the next opening. A
        // story closed this way doesn't return, because it was marked as seen when it began.
        _result.Active = _story.Active = false;
    }

    /// <summary>Takes prizes that the server has given the hero. The window shows them when it opens, or at once if it is open.</summary>
    public void AddGifts(IEnumerable<CItemInfo> gifts)
    {
        _gifts.AddRange(gifts);
        if (Root.Active)
            ShowGifts();
    }

    public override void Refresh()
    {
        uint now = Game.GetServerTime();
        // False without a state too, since null is not true. The result and the story are settled
        // next, because the land is shown only if neither covers it.
        bool here = State?.IsOpen(now) == true;
        (_result.Active, _story.Active) = (_result.Active && _pages[0].On, _story.Active && _pages[0].On && here);
        (_land.Active, _prizes.Active, _ranks.Active, _away.Active) = (here && _pages[0].On && !_result.Active && !_story.Active, here && _pages[PrizesPage].On, here && _pages[RanksPage].On, !here);
        foreach (var page in _pages)
            page.Active = here;
        if (!here || State is not { } state)
        {
            uint wait = Data.GetWaitFor(eEventType.eEventSealedLand);
            (_away.Sentence, _away.Remaining) = (wait > 0 ? "@sealedAway" : IsServerSilent ? "@noAnswer" : "@oneMoment", wait);
            return;
        }
        // Must come before the lists, ShowRanking and ShowStory, which read it directly or through
        // their callbacks.
        _shownState = state;
        uint until = state.NextPartTime != 0 ? state.NextPartTime : state.EndTime;
        _txtPart.Text = $"{Game.Texts[$"{40000318 + state.Part}"]} · {Game.Texts[$"{40090092 + state.Part}"]}";
        _next.Sentence = state.NextPartTime != 0 ? "@sealedNext" : "@sealedEnds";
        // Both times are unsigned, so a time already past would wrap round to a huge wait without
        // this test.
        _next.Remaining = until > now ? until - now : 0;
        // Only guards leave a chest. In part 3 the foe panel stays even when Grandmother Weather
        // has no health left.
        bool beaten = state.Part == 2 && state.Guards[_selectTower].Hp < 1;
        (_part1.Active, _towerRow.Active, _suffered.Active, _chest.Active, _foe.Active) = (state.Part == 1, state.Part < 3, state.Part == 3, beaten, state.Part > 1 && !beaten);
        foreach (var (i, tower) in _towers.Index())
            ShowTower(tower, i, state);
        if (state.Part == 1)
            ShowAltar(state);
        else if (beaten)
            ShowTowerChest(state);
        else
            ShowFoe(state);
        if (state.Part == 3)
            ShowElementDamage(state);
        // One list holds both kinds of prizes, those for damage and those for places, so its
        // length is the sum of the two.
        _steps.Count = state.Prizes.Steps.Count + state.RankPrizes[state.Part - 1].Length;
        ShowRanking(state);
        // Comes last because a starting story hides _land, which was switched on above.
        ShowStory(state.Part);
    }

    protected override void OnLaidOut()
    {
        _rays.SpinForever();
        _stage.PrepareStage();
        _next.Ended = static () => Game.CheckSealedLandInfo();
        (_nextRank.Sentence, _nextRank.Ended) = ("@ladderNew", Windows.Changed);
        // The callbacks read the fields when a cell is filled, not now, so they are set once and
        // still follow each new state.
        _steps.FillCell = (index, cell) => PrizeLines.ShowStep(cell, _shownState!.Prizes, _shownState.RankPrizes[_shownState.Part - 1], index);
        _fighters.FillCell = (index, line) => ShowFighter(line, _ranking!.Players[index], (uint)index + 1, _ranking.Players[index]._damage);
        foreach (var (i, tower) in _towers.Index())
            tower.Clicked = () => _selectTower = i;
        // The row is passed on counted from 1, as ChestsOf expects, but the chest counts from 0.
        foreach (var (row, chests) in _rows.Index())
            foreach (var (chest, button) in chests["chests"].Children.OfType<Button>().Index())
                button.Clicked = () => OnClickChest(row + 1, chest);
    }

    void ShowTower(Button tower, int i, SealedLandInfo state)
    {
        tower.Skin = i == _selectTower ? "cardhot" : "card";
        var bar = tower.Get<ProgressBar>(state.Part == 1 ? "warm" : "health");
        (tower["warm"].Active, tower["health"].Active, tower["done"].Active) = (state.Part == 1, state.Part == 2, state.IsTowerDone(i));
        // Limited to part 2, as the guards' chests can't be collected in the other parts' panels.
        tower["new"].Active = state.Part == 2 && state.HasTowerChest(i);
        if (state.Part == 1)
        {
            (tower["face"].Icon, tower["face"].Grey) = (_altarFaces[i], false);
            tower["name"].TextId = $"{40000335 + i}";
            (bar.Fill, bar.Text) = (state.AltarShareOf(i), Percent(state.AltarShareOf(i)));
            return;
        }
        var guard = state.Guards[i];
        var monster = Data.GetMonsterData(guard.Id);
        (tower["face"].Icon, tower["face"].Grey) = (monster?._icon, guard.Hp < 1);
        // A guard without monster data gets an empty name and no icon, but its health is still
        // shown.
        tower["name"].Text = monster?.getName() ?? "";
        (bar.Fill, bar.Text) = (guard.HealthShare, Percent(guard.HealthShare));
    }

    void ShowAltar(SealedLandInfo state)
    {
        long wool = Hero.GetItemAmount(Player.AltarWool);
        _altar.TextId = $"{40000335 + _selectTower}";
        (_barAltar.Fill, _barAltar.Text) = (state.AltarShareOf(_selectTower), Percent(state.AltarShareOf(_selectTower)));
        _wool.Show(Player.AltarWool, wool);
        _txtWool.Text = Game.Texts.Format(wool == 0 ? "@sealedNoWool" : "@sealedWool", wool);
        _give.Grey = wool == 0;
        ShowRow(_rows[0], "@sealedOwn", state.OwnChests, state.GivenWool, $"{state.GivenWool}", static from => $"{from:0}");
        // The cast cuts off decimals, and a share such as 0.3 is not exact in binary. Should the
        // product come out as 29.9999, the small addition still gives 30%.
        ShowRow(_rows[1], "@sealedAll", state.CommonChests, state.WoolShare, Percent(state.WoolShare), static from => $"{(int)(from * 100 + .001f)}%");
        // Row 0 means no chest was clicked yet. It falls to the hero's own chests, and chest 0 is
        // then the first one, the same that ShowRow marks.
        var chests = _shownChest.Row == 2 ? state.CommonChests : state.OwnChests;
        PrizeLines.Show(_inside, chests.All.ElementAtOrDefault(_shownChest.Chest).Items ?? []);
    }

    void ShowRow(Widget row, string title, SealedChests chests, float amount, string sum, Func<float, string> formatAmount)
    {
        row["title"].TextId = title;
        row["sum"].Text = sum;
        // With chests at 10, 30 and 60, an amount of 20 fills one whole step and half of the next:
        // 1.5 / 3 = 0.5.
        row.Get<ProgressBar>("bar").Fill = chests.GetBarFill(amount);
        int rowNumber = Array.IndexOf(_rows, row) + 1;
        row["chests"].Children.OfType<Button>().Fill(chests.All, (button, chest, i) =>
        {
            button.Skin = _shownChest == (rowNumber, i) || _shownChest.Row == 0 && (rowNumber, i) == (1, 0) ? "cardhot" : "card"; // until the player clicks a chest, the first one is marked
            (button["icon"].Icon, button["icon"].Grey) = ($"chest{i + 1}", chests.IsTaken(i));
            button["val"].Text = formatAmount(chest.From);
            (button["done"].Active, button["new"].Active) = (chests.IsTaken(i), chests.CanOpen(i, amount));
        });
    }

    void ShowFoe(SealedLandInfo state)
    {
        var foe = state.FoeAt(_selectTower);
        // Without monster data the name, picture and lines keep what they showed before; health,
        // tricks and button are still updated.
        if (Data.GetMonsterData(foe.Id) is { } monster)
            FoeLook.Show(monster, _view, ModelSize, _name, _lines, sharedHealth: true);
        (_barHp.Fill, _barHp.Text) = (foe.HealthShare, $"{GameApplication.GetWholeTxt(foe.Hp)} · {Percent(foe.HealthShare)}");
        uiLayerAddonDesc.ShowTricksOn(_btnAI, foe.Tricks);
        _txtChallenge.Text = Game.Texts.Format("8046", state.FightsLeft);
        // The foe's health is tested too, since Grandmother Weather can be beaten while the hero
        // has fights left.
        _challenge.Grey = state.FightsLeft < 1 || foe.Hp < 1;
    }

    void ShowTowerChest(SealedLandInfo state)
    {
        bool taken = state.TowerChests.IsTaken(_selectTower);
        _txtBeaten.TextId = GameApplication.AlreadyBeaten;
        (_imgChest.Icon, _imgChest.Grey) = ("chest6", taken);
        _openChest.Active = !taken;
        PrizeLines.Show(_inChest, state.TowerChests.All.ElementAtOrDefault(_selectTower).Items ?? []);
    }

    void ShowElementDamage(SealedLandInfo state)
    {
        // TwoStrongest needs at least two values, so an incomplete list marks nothing, and its
        // missing damages are shown as 0.
        int[] strongest = state.ElementDamage.Length < SealedLandInfo.ElementCount ? [] : SealedLandInfo.TwoStrongest(state.ElementDamage);
        foreach (var (i, element) in _elements.Index())
        {
            long damage = state.ElementDamage.ElementAtOrDefault(i);
            element.Skin = damage > 0 && strongest.Contains(i) ? "cardhot" : "card";
            element["val"].Text = GameApplication.GetKMBTxt(damage);
        }
    }

    /// <summary>
    /// Takes a share, not a percentage: 0.715 becomes 71.50 with the sign after it.
    /// </summary>
    static string Percent(float share) => $"{share * 100:F2}%";
}
