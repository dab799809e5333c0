using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// What he does there, its story, and who else does it.
public sealed partial class uiSealedLand
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("altars", static () => Example(1, 0)),
        ("guards", static () => Example(2, 0)),
        ("chest", static () => Example(2, 0, tower: 1)),
        ("weather", static () => Example(3, 0)),
        ("prizes", static () => Example(2, Prizes)),
        ("ranks", static () => Example(2, Ranks)),
        ("story", static () => Example(1, 0, told: 0)),
        ("result", () =>
        {
            Example(3, 0);
            ShowResult(State!, 0, new(900_000, 0, 340_000, 1_200_000, 20_000));
            ShowPrize(State!, 48_200_000);
        }),
        ("result2", () =>
        {
            Example(2, 0);
            ShowResult(State!, 3, new(30_000, 0, 0, 0, 0));
            ShowPrize(State!, 30_000);
        }),
        ("away", static () =>
        {
            if (Data.GetCurEvent(eEventType.eEventSealedLand) is { } feast)
                Game.SetServerTime(feast._uEndTime + 1);
            Data._sealedLand = null;
            Windows.Show<uiSealedLand>();
        }),
    ];

    /// <summary>He is back from a fight, of which the world has been told.</summary>
    /// <param name="land">As it was when he set out; it may be sealed by now.</param>
    /// <param name="tower">Where he was, from 0.</param>
    public void ShowResultWnd(SealedLandInfo land, int tower, long damage, SideResult result)
    {
        _pages[0].On = true;
        if (result.Fled)
        {
            Windows.Show(this);
            return;
        }
        ShowResult(land, tower, result.Damage);
        _txtDamage.Text = Game.Texts.Format("40090098", GameApplication.GetKMBTxt(damage));
    }

    /// <summary>The world has said how much of his damage counts.</summary>
    public void ShowPrize(SealedLandInfo land, long damage)
    {
        _txtDamage.Text = Game.Texts.Format("40090098", GameApplication.GetKMBTxt(damage));
        int step = land.Prizes.For(damage);
        if (step < 0)
            return;
        _txtRewardLv.Text = Game.Texts.Format("40090091", step + 1);
        _won.Active = true;
        PrizeLines.Show(_slots, land.Prizes.Steps[step].Items);
        Game.Sound.Interface.Play("uigetreward");
    }

    static void Unheard()
    {
        Windows.ShowWaitingWnd(false);
        Windows.HintText("@sealedUnheard", bad: true);
    }

    void ShowResult(SealedLandInfo land, int tower, DamageTaken taken)
    {
        (_kinds.Active, _whom.Active) = (land.Part == 3, land.Part == 2);
        _whom.Icon = Data.GetMonsterData(land.FoeAt(tower).Id)?._icon;
        DamageLines.Show(_dealt, taken);
        int[] most = SealedLandInfo.Strongest(taken.Kinds);
        foreach (var (i, line) in _dealt.Index())
            line.Skin = most.Contains(i) && taken.Kinds[i] > 0 ? "cardhot" : "carddim";
        (_result.Active, _txtRewardLv.Text, _won.Active) = (true, "", false);
        Game.Sound.Interface.Play("towerwin");
        Windows.Show(this);
    }

    void ShowGifts()
    {
        if (_gifts.Count == 0)
            return;
        Windows.Of<uiGetTips>().ShowRewards(_gifts);
        _gifts.Clear();
        Windows.HintText("40090081");
    }

    /// <summary>Each part has a page, which he sees once.</summary>
    void TellStory(int part)
    {
        if (Data._showSealedLandStory.data < part && _pages[0].On && !_result.Active)
        {
            Data._showSealedLandStory.data = part;
            Data.SaveCacheData();
            _story.Active = true;
            _teller.Stand(_tellers[part - 1], Height);
            foreach (var (i, text) in new[] { _txtStoryTitle, _txtStory, _txtStoryOn }.Index())
            {
                text.Alpha = 0;
                text.FadeTo(1, Fade).Delay(i * Fade + .1f).Real();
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
        if (!_ranks.Active)
            return;
        int shown = Array.FindIndex(_rankOf, static tab => tab.On && tab.Active);
        if (shown < 0)
            shown = state.Part switch { 1 => 0, 2 => 1 + _selectTower, _ => SealedLandInfo.Rankings - 1 };
        _rankOf[shown].On = true;
        Game.Network?.RequestSealedLandRank(PartOf(shown));
        _ranking = Data._sealedLandRanks[shown];
        uint now = Game.GetServerTime();
        _nextRank.Remaining = _ranking?.Until > now ? _ranking.Until - now : 0;
        _fighters.Count = _ranking?.Players.Count ?? 0;
        _nobody.Active = _fighters.Count == 0;
        ShowFighter(_me, RankLines.Own(Hero), _ranking?.Place ?? 0, _ranking?.Players.FirstOrDefault(RankLines.IsHero)?._damage ?? 0);
    }

    void ShowFighter(Widget line, PlayerInfo player, uint place, long done)
    {
        int part = PartOf(Math.Max(0, Array.FindIndex(_rankOf, static tab => tab.On)));
        line["sign"].Icon = part == 1 ? "weatherwool" : "swords";
        RankLines.Show(line, player, place, part == 1 ? $"{done}" : GameApplication.GetKMBTxt(done));
        PrizeLines.Show(line["prizes"], place == 0 ? [] : _state!.RankPrizes[part - 1].FirstOrDefault(prize => place <= prize.Place).Items ?? []);
    }

    static int PartOf(int ranking) => ranking switch { 0 => 1, SealedLandInfo.Rankings - 1 => 3, _ => 2 };

    void OnClickAltar()
    {
        long wool = Hero.GetItemAmount(Player.AltarWool);
        if (wool == 0)
        {
            Windows.HintText("1161006", bad: true);
            return;
        }
        if (Game.Network is not { } network)
        {
            Unheard();
            return;
        }
        Windows.ShowWaitingWnd(true);
        network.RequestSealedLandAltar(_selectTower, wool, Game.GetServerTime(), () =>
        {
            Windows.ShowWaitingWnd(false);
            Windows.HintText("40000339");
        }, Unheard);
    }

    void OnClickChest(int row, int chest)
    {
        _looksInto = (row, chest);
        if (State is { } state && (row == 1 ? state.OwnChests.IsReady(chest, state.Given) : state.CommonChests.IsReady(chest, state.Share)))
            Open(row, chest);
    }

    void OnClickOpenPart2Chest() => Open(3, _selectTower);

    static void Open(int row, int chest)
    {
        if (Game.Network is not { } network)
        {
            Unheard();
            return;
        }
        Windows.ShowWaitingWnd(true);
        network.RequestSealedLandChest(row, chest, () =>
        {
            Windows.ShowWaitingWnd(false);
            if (State is { } state)
                Windows.Of<uiGetTips>().ShowRewards((row switch { 1 => state.OwnChests, 2 => state.CommonChests, _ => state.TowerChests }).All[chest].Items);
        }, Unheard);
    }

    void OnClickChallenge() => Game.ChallengeSealedLand(_selectTower);

    void OnClickHideResult() => _result.Active = false;

    void OnClickCloseStory() => _story.Active = false;

    void OnClickShowSystemExplain()
    {
        int part = State?.Part ?? 1;
        Windows.Of<uiExplanation>().ShowSystemExplain($"{40000327 + part * 2}", $"{40000328 + part * 2}");
    }

    static void Example(int part, int page, int tower = 0, int told = 3)
    {
        var row = Data._arrWorldBoss[5];
        uint now = Game.GetServerTime();
        string Chests(int which) => string.Join(';', Data._arrSealedChest.Where(chest => chest._row == which).Select(static chest => chest.Tell()));
        const string Places = "1_1_1_60_201035_2;2_3_1_40_201035_1;4_10_1_25;11_40_1_10";
        var data = new JsonObject { ["curpart"] = part, ["nextparttime"] = part < 3 ? now + 40_000 : 0, ["begintime"] = $"{part}{told}", ["endtime"] = DateTime.UnixEpoch.AddSeconds(now + 40_000).ToString("s"), ["part1level"] = 1, ["part2monsterlevel"] = 1, ["part3monsterlevel"] = 1, ["part3monsterhp"] = row._health / 3 };
        var rules = new JsonObject
        {
            ["part1levels"] = "1_2000",
            ["part1reward1"] = Chests(1),
            ["part1reward2"] = Chests(2),
            ["part2reward2"] = Chests(3),
            ["part2monsterlevels"] = $"1_{row._health / 3}",
            ["part3monsterlevels"] = $"1_{row._health}",
            ["part2reward1"] = row.TellPrizes(),
            ["part3reward"] = row.TellPrizes(),
            ["part3monster"] = row._weather,
            ["part3monsterai2"] = string.Join(';', row._answers),
            ["part1rankreward"] = Places,
            ["part2rankreward"] = Places,
            ["part3rankreward"] = Places,
        };
        for (int i = 1; i <= SealedLandInfo.Towers; i++)
        {
            (data[$"part1altar{i}"], data[$"part2monster{i}hp"]) = (640 - i * 110, i == 2 ? 0 : row._health / (3 + i));
            rules[$"part2monster{i}"] = string.Join('_', [row._towers[i - 1].Monster, .. row._towers[i - 1].Tricks]);
        }
        var user = new JsonObject { ["part1altar"] = 38, ["part1reward1"] = "1", ["part3damages"] = "5200000;0;48000000;910000;0", ["part2fightnum"] = 2, ["part3fightnum"] = 1 };
        Data._sealedLand = new(new() { ["data"] = data, ["cfg"] = rules, ["user"] = user, ["refreshInfoTime"] = 9999, ["part2fightnummax"] = 6, ["part3fightnummax"] = 4, ["part2battletime"] = 60, ["part3battletime"] = 60 }, now);
        Array.Fill(Data._sealedLandRanks, new(SamplePlayers.Fighters(row._health / 30), 4, now + 9999));
        Data._showSealedLandStory.data = told;
        var window = Windows.Of<uiSealedLand>();
        window._selectTower = tower;
        window._pages[page].On = true;
        Windows.Show(window);
    }
}
