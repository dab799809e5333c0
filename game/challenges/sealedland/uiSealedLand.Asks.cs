/*
 * Shows what lies over the land itself: a fight's result, gifts, the story of a part and the
 * rankings, and passes clicks on to Game. A result comes in two steps: ShowResultWnd opens the
 * window without a prize, then ShowPrize puts the server's damage in place of the first number and
 * adds the prize. While the land is open, Refresh calls ShowRanking and ShowStory after it has set
 * _shownState, which ShowFighter and the story's guard pictures read.
 */
namespace Gloamhold;

// The story of the sealed land, the results of fights, the rankings, and what the buttons do.
public sealed partial class uiSealedLand
{
    /// <summary>Shows the result of a fight.</summary>
    /// <param name="land">The state when the fight began. The land may be shut by now.</param>
    /// <param name="tower">The tower of the fight, from 0.</param>
    public void ShowResultWnd(SealedLandInfo land, int tower, long damage, TownFightResult result)
    {
        // Refresh hides the result unless the first page is on, so the page is switched before
        // anything is shown.
        _pages[0].On = true;
        if (result.Fled)
        {
            Windows.Show(this);
            return;
        }
        ShowResult(land, tower, result.Damage);
        _txtDamage.Text = Game.Texts.Format("40090098", GameApplication.GetWholeTxt(damage));
    }

    /// <summary>Shows the damage that counts according to the server, and the prize for it.</summary>
    public void ShowPrize(SealedLandInfo land, long damage)
    {
        _txtDamage.Text = Game.Texts.Format("40090098", GameApplication.GetWholeTxt(damage));
        // Steps count from 0, so step 0 is shown as 1. A negative step means no prize, and the
        // prize line stays hidden as ShowResult left it.
        int step = land.Prizes.StepFor(damage);
        if (step < 0)
            return;
        _txtRewardLv.Text = Game.Texts.Format("40090091", step + 1);
        _won.Active = true;
        PrizeLines.Show(_slots, land.Prizes.Steps[step].Items);
    }

    void ShowResult(SealedLandInfo land, int tower, DamageTaken taken)
    {
        (_kinds.Active, _whom.Active) = (land.Part == 3, land.Part == 2);
        _whom.Icon = Data.GetMonsterData(land.FoeAt(tower).Id)?._icon;
        DamageLines.Show(_dealt, taken);
        // Two indexes come back even if only one kind did damage: 30000, 0, 0, 0, 0 gives 0 and 1.
        // The test for more than 0 below keeps index 1 dim.
        int[] most = SealedLandInfo.TwoStrongest(taken.Kinds);
        foreach (var (i, line) in _dealt.Index())
            line.Skin = most.Contains(i) && taken.Kinds[i] > 0 ? "cardhot" : "carddim";
        (_result.Active, _txtRewardLv.Text, _won.Active) = (true, "", false);
        Game.Sound.Interface.Play("towerwin");
        Windows.Show(this);
    }

    /// <summary>Shows the prizes that the server has given the hero, if there are any.</summary>
    public void ShowGifts()
    {
        if (_gifts.Count == 0)
            return;
        Windows.Of<uiGetTips>().ShowRewards(_gifts);
        _gifts.Clear();
        Windows.HintText("40090081");
    }

    /// <summary>Shows the story of a part, if the player has not seen it yet.</summary>
    void ShowStory(int part)
    {
        // While another page or a result is shown, the story is not marked as seen, so a later
        // Refresh can still start it.
        if (Data._showSealedLandStory.data < part && _pages[0].On && !_result.Active)
        {
            Data._showSealedLandStory.data = part;
            Data.SaveCacheData();
            (_land.Active, _story.Active) = (false, true);
            _stage.ShowModel(name: "", _storyModels[part - 1]);
            foreach (var (i, picture) in _around.Index())
                picture.Icon = part == 2 ? Data.GetMonsterData(_shownState!.Guards[i].Id)?._icon : _altarFaces[i];
            foreach (var (i, text) in new[] { _txtStoryTitle, _txtStory }.Index())
            {
                text.Alpha = 0;
                // The title starts to fade in after 0.1 seconds and the text after 0.9, when the
                // title is nearly done.
                text.FadeTo(1, FadeSeconds).Delay(i * FadeSeconds + .1f).Real();
            }
        }
        _txtStoryTitle.TextId = $"{40090092 + part}";
        _txtStory.TextId = $"@sealedStory{part}";
    }

    void ShowRanking(SealedLandInfo state)
    {
        foreach (var (i, tab) in _rankOf.Index())
        {
            tab.Active = PartOf(i) <= state.Part;
            tab["icon"].Icon = PartOf(i) switch { 1 => "weatherwool", 2 => Data.GetMonsterData(state.Guards[i - 1].Id)?._icon, _ => Data.GetMonsterData(state.Weather.Id)?._icon };
        }
        // The server is asked only while the ranking page is shown, not at every redraw of the
        // land.
        if (!_ranks.Active)
            return;
        int shown = Array.FindIndex(_rankOf, static tab => tab.On && tab.Active);
        // Without a chosen tab that is visible, the part decides: in part 2 tower 3 gives ranking
        // 4, and part 3 gives ranking 5.
        if (shown < 0)
            shown = state.Part switch { 1 => 0, 2 => 1 + _selectTower, _ => SealedLandInfo.RankingCount - 1 };
        _rankOf[shown].On = true;
        Game.Network?.RequestSealedLandRank(PartOf(shown));
        _ranking = Data._sealedLandRanks[shown];
        uint now = Game.GetServerTime();
        _nextRank.Remaining = _ranking?.Until > now ? _ranking.Until - now : 0;
        _fighters.Count = _ranking?.Players.Count ?? 0;
        _nobody.Active = _fighters.Count == 0;
        ShowFighter(_me, RankLines.MakeHeroEntry(Hero), _ranking?.Place ?? 0, _ranking?.Players.FirstOrDefault(RankLines.IsHero)?._damage ?? 0);
    }

    void ShowFighter(Widget line, PlayerInfo player, uint place, long amount)
    {
        int part = PartOf(Math.Max(0, Array.FindIndex(_rankOf, static tab => tab.On)));
        line["sign"].Icon = part == 1 ? "weatherwool" : "swords";
        RankLines.Show(line, player, place, part == 1 ? $"{amount}" : GameApplication.GetKMBTxt(amount));
        // The first prize whose last place is not above the hero's wins, so the list must run from
        // the best place down. With last places 1, 3, 10 and 40, place 5 gets the prize for 10 and
        // place 41 gets nothing. Place 0 is caught first, as it would otherwise match the best
        // prize.
        PrizeLines.Show(line["prizes"], place == 0 ? [] : _shownState!.RankPrizes[part - 1].FirstOrDefault(prize => place <= prize.Place).Items ?? []);
    }

    /// <summary>
    /// Ranking 0 is for wool, 1 to 4 are for the guards, and 5 is for Grandmother Weather.
    /// </summary>
    static int PartOf(int ranking) => ranking switch { 0 => 1, SealedLandInfo.RankingCount - 1 => 3, _ => 2 };

    void OnClickAltar() => Game.GiveWool(_selectTower);

    void OnClickChest(int row, int chest)
    {
        // Kept even if the chest can't be opened, because ShowAltar lists the contents of the
        // clicked chest.
        _shownChest = (row, chest);
        if (State is { } state && state.ChestsOf(row).CanOpen(chest, row == 1 ? state.GivenWool : state.WoolShare))
            Game.OpenSealedChest(row, chest);
    }

    void OnClickOpenPart2Chest() => Game.OpenSealedChest(3, _selectTower);

    void OnClickChallenge() => Game.ChallengeSealedLand(_selectTower);

    void OnClickHideResult() => _result.Active = false;

    void OnClickCloseStory() => _story.Active = false;

    void OnClickShowSystemExplain()
    {
        int part = State?.Part ?? 1;
        Windows.Of<uiExplanation>().ShowSystemExplain($"{40000327 + part * 2}", $"{40000328 + part * 2}");
    }
}
