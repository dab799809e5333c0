/*
 * Plays duels of the arena and the summit against a server that takes its time from _now. The
 * constructor starts the game, sets both clocks and enters a sample hero. Tests then send
 * requests, let the game run with PlayUntil or AwaitAnswers, and compare the hero, the duel
 * records and State with what the server should have counted. Where answers must be late, lost or
 * broken, a test connects a FaultyServer and sets its AlterAnswer. WinFight wins a running duel by
 * force, while ReportWonDuel only tells the server of a victory.
 */
using System.Text;

namespace Gloamhold.Tests;

/// <summary>The arena and the summit, with the game's own server.</summary>
[Collection("game")]
public class ArenaTests : WorldTests
{
    /// <summary>
    /// Remains the hero of the constructor even after the game has changed to another one, so a
    /// test can compare the two.
    /// </summary>
    readonly Player _hero;

    public ArenaTests() : base(new(2026, 12, 23, 12, 0, 0, TimeSpan.Zero)) // a Wednesday
    {
        _game.BeginAtOnce();
        SetTime((uint)_now.ToUnixTimeSeconds());
        _hero = SampleHero.Enter(_game);
        _hero.UpdateTimeEvent(); // so that no new day begins during a test
    }

    [Fact]
    public void A_won_duel_costs_a_ticket_and_brings_the_place_of_the_rival()
    {
        var arena = _game.Windows.Show<uiArena>();
        PlayUntil(() => _game.Data._arrCurrentPvpTargetList.Count > 0);
        var foe = _game.Data._arrCurrentPvpTargetList[0];
        (long tickets, uint place) = (_hero.GetPVPToken(), _hero.GetPVPRank());
        Assert.True(_game.Challenge(foe));
        Assert.False(_game.Challenge(foe) || _game.Windows.IsOpen<uiArena>());
        WinFight();
        PlayUntil(() => _hero.GetPVPRank() == foe._keyvalue);
        // The winner takes over the rival's place, and the record keeps how many places that
        // gained: from 500 to 480 it would be 20.
        Assert.Equal((tickets - 1, PVPRecord.AttackWon, place - foe._keyvalue), (_hero.GetPVPToken(), _hero._arrPVPRecord[0]._result, _hero._arrPVPRecord[0]._keyvalue));
        Assert.True(arena.Root["content"].Active && _game.Windows.IsOpen<uiArena>() && TellsOfDuel());
        arena.Close();
        _game.Windows.Show(arena);
        Assert.False(TellsOfDuel());

        _hero.AddPVPToken(-_hero.GetPVPToken());
        Assert.False(_game.Challenge(_game.Data._arrCurrentPvpTargetList[^1]));
        Assert.Null(_game.Fight);

        bool TellsOfDuel() => arena.Root.VisibleParts().Any(static line => line.TextId == "@victory");
    }

    [Fact]
    public void A_duel_is_won_with_the_last_blow_and_not_only_when_the_rival_lies_on_the_ground()
    {
        _game.Network!.RequestPVPList(bAuto: true);
        AwaitAnswers();
        Assert.True(_game.Challenge(_game.Data.ArenaRivals[0]));
        var duel = _game.GetGamePvp().Duel!;
        PlayUntil(() => duel.StartDelay <= 0);
        // Takes all of the rival's health. The record must then exist while the same duel is still
        // the running fight, so the result doesn't wait for the fight to close.
        while (duel.Foe.GetHp() > 0)
        {
            duel.Foe.AddHp(-duel.Foe.GetHp());
            Wait();
        }
        Assert.Equal(PVPRecord.AttackWon, Assert.Single(_hero._arrPVPRecord)._result);
        Assert.Same(duel, _game.Fight);
    }

    [Fact]
    public void A_beaten_rival_is_not_offered_again_while_the_server_is_slow()
    {
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets)) { Clock = () => _now });
        _game.Connect(server);
        _game.Network!.RequestPVPList(bAuto: true);
        AwaitAnswers();
        Assert.Equal(5, _game.Data.ArenaRivals.Count);
        Assert.True(_game.Challenge(_game.Data.ArenaRivals[0]));
        // Answers wait for this gate, so the test decides when the server is heard again. Until
        // SetResult is called, nothing here may wait for an answer, which is why WinFight gets
        // hearsServer: false.
        var gate = new TaskCompletionSource();
        server.AlterAnswer = async answer =>
        {
            await gate.Task;
            return await answer;
        };
        WinFight(hearsServer: false);
        Assert.True(_game.Windows.IsOpen<uiArena>());
        // The old rivals are gone as soon as the duel is over, in memory and in the saved data.
        // New ones come only with the server's answer.
        Assert.Empty(_game.Data.ArenaRivals);
        _game.Data.Write(atOnce: true);
        Assert.Empty(DataManager.Restore()._arrCurrentPvpTargetList); // if the game ended now, the next start would request others
        gate.SetResult();
        AwaitAnswers();
        Assert.Equal(5, _game.Data.ArenaRivals.Count);
    }

    /// <summary>
    /// The first case puts a weak hero somewhere from place 100 to 999, the second a very strong
    /// one in first place, where nobody stands above him to be offered.
    /// </summary>
    [Theory]
    [InlineData(50, 100, 999)]
    [InlineData(100_000, 1, 1)]
    public void A_player_who_asks_for_other_opponents_gets_others_even_in_first_place(uint strength, uint best, uint last)
    {
        _hero._uStrVal.data = strength;
        _hero.CalaculatePlayerAttr();
        _game.Network!.RequestPVPList(bAuto: true);
        PlayUntil(() => _game.Data._arrCurrentPvpTargetList.Count > 0);
        Assert.InRange(_hero.GetPVPRank(), best, last);
        uint[] before = [.. _game.Data._arrCurrentPvpTargetList.Select(static foe => foe._idPlayer)];
        // The list is emptied so that a filled one shows the arrival of the new answer. At most 2
        // of its 5 rivals may be among those shown before.
        _game.Data._arrCurrentPvpTargetList.Clear();
        _game.Network.RequestPVPList(bAuto: false);
        PlayUntil(() => _game.Data._arrCurrentPvpTargetList.Count > 0);
        Assert.Equal(5, _game.Data._arrCurrentPvpTargetList.Count);
        Assert.InRange(_game.Data._arrCurrentPvpTargetList.Count(foe => before.Contains(foe._idPlayer)), 0, 2);
    }

    [Fact]
    public void A_player_who_paid_for_other_opponents_and_got_none_asks_again_for_free()
    {
        var arena = _game.Windows.Show<uiArena>();
        PlayUntil(() => _hero._uLastFlashPVPTargetListTime.data != 0);
        _hero._uLastFlashPVPTargetListTime.data = 0; // as after a failed request
        long gems = _hero.GetGem();
        // With the time at 0, the refresh button asks without payment: the request sets the time
        // again, the gems stay the same and no question opens.
        arena.Root.Buttons().Single(static button => button.AllParts().Any(static part => (part as Widget)?.Icon == "refresh")).Click();
        PlayUntil(() => _hero._uLastFlashPVPTargetListTime.data != 0);
        Assert.Equal((gems, false), (_hero.GetGem(), _game.Windows.IsOpen<uiTip>()));
    }

    [Fact]
    public void A_duel_of_which_the_server_never_hears_costs_nothing()
    {
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets)) { Clock = () => _now });
        _game.Connect(server);
        _game.Windows.Show<uiNotify>();
        _game.Network!.RequestPVPList(bAuto: true);
        LookAtSummit();
        // Uses up the free duels first, so that the next one costs gems and a missing refund would
        // show in the comparison. The values to compare are therefore noted only afterwards.
        while (State!.Price == 0)
            ReportWonDuel();
        var before = (_hero.GetPVPToken(), _hero.GetGem(), _hero._arrPVPRecord.Count);
        Assert.True(_game.Challenge(_game.Data._arrCurrentPvpTargetList[0]));
        Finish("@mountainUnheard");
        _game.ChallengeForSummit(static () => Assert.Fail("Nobody came"));
        PlayUntil(() => _game.Fight is not null);
        Finish("@summitUnheard");
        Assert.Equal(before, (_hero.GetPVPToken(), _hero.GetGem(), _hero._arrPVPRecord.Count));

        void Finish(string told)
        {
            // Answers are emptied before the fight is won, since the victory is what gets
            // reported. Once the notice has appeared, answers pass again, so that the next duel
            // can begin.
            server.AlterAnswer = static _ => FaultyServer.AnswerWith([]);
            WinFight();
            PlayUntil(() => _game.Windows.Of<uiNotify>().Root.VisibleParts().Any(line => line.Text == _game.Texts[told]));
            server.AlterAnswer = null;
        }
    }

    [Fact]
    public void The_ticket_of_an_unreported_duel_is_refunded_before_the_player_changes_heroes()
    {
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets)) { Clock = () => _now });
        _game.Connect(server);
        _game.Network!.RequestPVPList(bAuto: true);
        PlayUntil(() => _game.Data._arrCurrentPvpTargetList.Count > 0);
        long tickets = _hero.GetPVPToken();
        Assert.True(_game.Challenge(_game.Data._arrCurrentPvpTargetList[0]));
        int lost = 0;
        // Spoils one answer for each new "pvp win2" in the log: at the first, 1 > 0 gives an
        // answer of 1 byte, and at the second, 2 > 1 gives one of 2 bytes. The 2 expected below
        // shows that the report was sent twice before the change of heroes was done.
        server.AlterAnswer = answer => server.RequestLog.Count(static heard => heard.Contains("pvp win2")) > lost ? FaultyServer.AnswerWith(new byte[++lost]) : answer;
        WinFight();
        Change(told => _game.Network.ReplaceWithNewHero(town: 1, told));
        Assert.Equal((2, false), (lost, _game.GetPlayer() == _hero));
        // The former hero comes back from the server with as many tickets as before the challenge,
        // so the refund must have been stored there before he was left.
        Change(told => _game.Network.RequestRecoveryData(Network.FormerCode, told));
        Assert.Equal((_hero._idPlayer, tickets), (_game.GetPlayer()!._idPlayer, _game.GetPlayer()!.GetPVPToken()));

        void Change(Action<Action<bool>> change)
        {
            bool? changed = null;
            change(good => changed = good);
            PlayUntil(() => changed is not null);
            Assert.True(changed);
        }
    }

    [Fact]
    public void The_heros_place_in_the_arena_pays_once_a_day()
    {
        _hero.SetPVPRank(3);
        var prizes = _game.Data.GetPvpRewardDataByRank(3)!.Prizes;
        long gems = _hero.GetGem();
        Assert.True(_hero.TakeArenaReward());
        Assert.Equal(gems + prizes[^1]._nItemNum, _hero.GetGem());
        Assert.False(_hero.TakeArenaReward());
        // A day later the reward is there again, once UpdateTimeEvent has noticed the new day.
        _game.SetServerTime(_game.GetServerTime() + Calendar.Day);
        _hero.UpdateTimeEvent();
        Assert.True(_hero.HasArenaReward);
    }

    [Fact]
    public void The_summit_counts_duels_sells_for_its_coins_and_begins_anew_on_Monday()
    {
        _game.Windows.Show<uiTopBattle>();
        PlayUntil(() => State is not null);
        Assert.Equal((50, 1, 0, 5, 0), (State!.Players.Count, State.Level, State.DuelsToday, State.FreeDuels, State.Coins));
        Assert.True(State.Players.DistinctBy(static one => one._serverid).Count() > 2);
        var ware = _game.Data._arrTopBattleShopData.Find(static ware => ware._price == 35)!;
        long before = _hero.GetItemAmount(ware._itemID), gems = _hero.GetGem();
        // A won duel brings 20 points and 20 coins. Five duels are free and the sixth costs the
        // first price of the config, so six duels leave 120 coins.
        for (int duel = 1; duel <= 6; duel++)
        {
            int price = duel <= State.FreeDuels ? 0 : _game.Data.GetGameConfig()._topbattleJew[0];
            Assert.Equal(price, State.Price);
            _game.ChallengeForSummit(static () => Assert.Fail("Nobody came"));
            PlayUntil(() => _game.Fight is not null);
            WinFight();
            PlayUntil(() => State.Points == 20 * duel && State.DuelsToday == duel);
            gems -= price;
        }
        Assert.Equal((gems, 120), (_hero.GetGem(), State.Coins));
        // Two at 35 cost 70 of the 120 coins and leave 50, too few for another two.
        _game.Network!.RequestTopBattleBuy(ware, count: 2, static () => Assert.Fail("Not sold"));
        PlayUntil(() => _hero.GetItemAmount(ware._itemID) > before);
        Assert.Equal((before + 2 * ware._count, 50), (_hero.GetItemAmount(ware._itemID), State.Coins));
        bool refused = false;
        _game.Network.RequestTopBattleBuy(ware, count: 2, () => refused = true); // the server counts the coins itself
        PlayUntil(() => refused);
        // This ware has a limit of 1 and no named price, so its price is the 0 that Row puts into
        // other cells. A lack of coins therefore can't be what stops the second purchase. It sells
        // gems, so a growing number of gems shows a sale.
        var rare = new TopBattleShopData(new(new("@topbattleshop", Encoding.UTF8.GetBytes(TableRows.Row("topbattleshop", ("id", "99"), ("item", $"{Resource.Gems}"), ("count", "1"), ("limit", "1"))), decode: false), 0));
        _game.Data._arrTopBattleShopData.Add(rare);
        for (int times = 1; times <= 2; times++)
        {
            (gems, refused) = (_hero.GetGem(), false);
            _game.Network.RequestTopBattleBuy(rare, count: 1, () => refused = true);
            PlayUntil(() => refused || _hero.GetGem() > gems);
            Assert.Equal(times > 1, refused);
        }
        _game.Network.RequestTopBattleLog();
        PlayUntil(() => _game.Data._topBattleLog is not null);
        Assert.Equal(6, _game.Data._topBattleLog!.Count);

        uint place = State.Rank;
        // Moves the server's clock to the start of the next week. Points and duels begin at 0
        // there, but the 50 coins stay.
        _now = DateTimeOffset.FromUnixTimeSeconds(Calendar.StartOfWeek(Calendar.WeekOf((uint)_now.ToUnixTimeSeconds()) + 1));
        LookAtSummit();
        Assert.Equal((0L, 0, 50), (State.Points, State.DuelsToday, State.Coins));
        Assert.True(State.EndTime > _now.ToUnixTimeSeconds() && place > 0);
    }

    [Fact]
    public void The_summit_sells_no_second_one_of_what_a_hero_can_have_only_once()
    {
        LookAtSummit();
        var wares = _game.Data._arrTopBattleShopData.FindAll(static ware => DataManager.Instance().IsReplaceItem(ware._itemID)); // a ride and a frame
        Assert.Equal([1, 1], wares.Select(State!.MaxPurchaseOf));
        foreach (var ware in wares)
            _hero.GetItemPackage().CreateNewItem(ware._itemID, 1, out _);
        Assert.Equal([0, 0], wares.Select(State.MaxPurchaseOf));
    }

    [Fact]
    public void An_impatient_player_buys_only_one_however_slow_the_server_is()
    {
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets)) { Clock = () => _now });
        _game.Connect(server);
        // Five duels bring 100 coins. The button chosen below costs at most half of them, so a
        // lack of coins can't be what stops a second purchase.
        for (int duels = 0; duels < 5; duels++)
            ReportWonDuel();
        var summit = _game.Windows.Show<uiTopBattle>();
        summit.Root.AllParts().OfType<Tab>().ElementAt(2).Click();
        AwaitAnswers();
        Wait(1);
        var buy = summit.Root.VisibleParts().OfType<Button>().First(button => button.Enabled && button.Name == "buy" && int.Parse(button["price/txt"].Text) <= State!.Coins / 2);
        (int coins, int price) = (State!.Coins, int.Parse(buy["price/txt"].Text));
        var gate = new TaskCompletionSource();
        server.AlterAnswer = async answer =>
        {
            await gate.Task;
            return await answer;
        };
        // Taps three times, .6 s apart, while the gate holds back the answer. Once it opens, the
        // coins must have fallen by one price only, and the game must have stopped waiting.
        for (int clicks = 0; clicks < 3; clicks++)
        {
            Tap(buy);
            Wait(.6f);
        }
        gate.SetResult();
        AwaitAnswers();
        Assert.Equal((coins - price, false), (State!.Coins, _game.Windows.IsWaiting));
    }

    [Fact]
    public void A_purchase_at_the_summit_whose_answer_is_lost_still_counts_as_sold()
    {
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets)) { Clock = () => _now });
        _game.Connect(server);
        // Two duels bring 40 coins, enough for one ware at 35 with 5 left over.
        ReportWonDuel();
        ReportWonDuel();
        var ware = _game.Data._arrTopBattleShopData.Find(static ware => ware._price == 35)!;
        long before = _hero.GetItemAmount(ware._itemID);
        List<(uint, long)> sold = [];
        _game.Rewarded += (thing, count) => sold.Add((thing, count));
        bool couldBuyAgain = true;
        // Empties the answer to the purchase, then puts another handler in its own place. That one
        // notes at the next request whether the player could already buy again, passes the answer
        // on and removes itself.
        server.AlterAnswer = _ =>
        {
            server.AlterAnswer = answer =>
            {
                (couldBuyAgain, server.AlterAnswer) = (!_game.Windows.IsWaiting, null);
                return answer;
            };
            return FaultyServer.AnswerWith([]);
        };
        _game.BuyAtSummit(ware, count: 1, static () => Assert.Fail("Sold, but the player would buy it again"));
        PlayUntil(() => sold.Count > 0);
        Assert.False(couldBuyAgain); // before the game knows whether it was sold
        Assert.Equal([(ware._itemID, (long)ware._count)], sold);
        Assert.Equal((before + ware._count, 5), (_hero.GetItemAmount(ware._itemID), State!.Coins));
        bool refused = false;
        server.AlterAnswer = static _ => FaultyServer.AnswerWith([]);
        // The game now believes in 100 coins while the server counted 5, and each answer arrives
        // empty. The purchase must end as refused, and nothing may be added to sold.
        _game.Data._topBattle = State with { Coins = 100 };
        _game.BuyAtSummit(ware, count: 1, () => refused = true);
        PlayUntil(() => refused);
        Assert.Single(sold);
    }

    /// <summary>The window reopens on its last page and loads that again. After the end of a week it opens the first page, which shows the result.</summary>
    [Fact]
    public void The_summit_opens_on_its_last_page_but_shows_the_result_of_a_week_first()
    {
        ReportWonDuel();
        var summit = _game.Windows.Show<uiTopBattle>();
        AwaitAnswers();
        summit.Root.AllParts().OfType<Tab>().ElementAt(1).Click();
        PlayUntil(() => _game.Data._topBattleLog is { Count: 1 });
        summit.Close();
        _game.Windows.Show(summit);
        AwaitAnswers();
        PlayUntil(() => _game.Data._topBattleLog is { Count: 1 });
        // Stops one second before the week ends and loads the summit once more, so that the end
        // falls into a time when its window is closed.
        SetTime(Calendar.StartOfWeek(Calendar.WeekOf((uint)_now.ToUnixTimeSeconds()) + 1) - 1);
        LookAtSummit();
        summit.Close();
        SetTime((uint)_now.ToUnixTimeSeconds() + 1);
        Wait(4);
        AwaitAnswers();
        _game.Data._topBattle = null; // as if the player had gone home and come back
        _game.Windows.Show(summit);
        AwaitAnswers();
        Wait();
        Assert.True(TellsOfWeek(summit));
    }

    /// <summary>At the end of a week the game asks the server twice. Both answers can arrive before the player opens the window.</summary>
    [Fact]
    public void The_result_of_the_summits_week_is_shown_even_after_two_answers_of_the_server()
    {
        LookAtSummit();
        _now += TimeSpan.FromDays(7);
        LookAtSummit();
        // This second answer of the new week must not erase the result that the first one brought.
        LookAtSummit();
        Assert.True(TellsOfWeek(_game.Windows.Show<uiTopBattle>()));
    }

    [Fact]
    public void A_wrong_clock_ends_no_week_of_the_summit()
    {
        ReportWonDuel();
        var (today, week) = (_now, (State!.EndTime, State.Level, State.DuelsToday, State.Points));
        // The steps add up to 40, 47, 0, -500 and 0 days from today. On both returns to today the
        // week must look untouched; on the three other days a duel is won. With the one before the
        // loop that makes 4 duels, or 80 coins, since coins are kept across weeks.
        foreach (int days in (int[])[40, 7, -47, -500, 500])
        {
            _now += TimeSpan.FromDays(days);
            LookAtSummit();
            if (_now == today)
                Assert.Equal(week, (State.EndTime, State.Level, State.DuelsToday, State.Points));
            else
                ReportWonDuel();
        }
        Assert.Equal(80, State.Coins);
        _game.Network!.RequestTopBattleLog();
        PlayUntil(() => _game.Data._topBattleLog is not null);
        Assert.All(_game.Data._topBattleLog!, duel => Assert.True(duel.Time <= _now.ToUnixTimeSeconds())); // none of the days to come
    }

    [Fact]
    public void A_clock_that_was_behind_costs_no_level_of_the_summit()
    {
        // Wins 25 duels from Wednesday to Sunday, five a day, for 500 points. The last step lands
        // on Monday, in a new week, where the level is 2. Then the clock goes back 52 weeks and
        // forward again, and the level must hold.
        for (int duels = 1; duels <= 25; duels++)
        {
            ReportWonDuel();
            _now += TimeSpan.FromDays(duels % 5 == 0 ? 1 : 0); // five duels a day are free
        }
        foreach (int weeks in (int[])[0, -52, 52])
        {
            _now += TimeSpan.FromDays(7 * weeks);
            LookAtSummit();
            Assert.Equal(2, State!.Level);
        }
    }

    [Fact]
    public void Rivals_challenge_the_hero_once_a_day_even_if_the_clock_is_set_back()
    {
        _game.Network!.RequestPVPList(bAuto: true);
        LookAtSummit();
        // Goes to tomorrow, back to today and to tomorrow again. Tomorrow is reached twice, but
        // its challenges may come only once.
        foreach (int days in (int[])[1, -1, 1])
        {
            _now += TimeSpan.FromDays(days);
            LookAtSummit();
            _game.Network.RequestPVPLog();
            _game.Network.RequestTopBattleLog();
            AwaitAnswers();
        }
        Assert.Equal((1, 2), (_hero._arrPVPRecord.Count, _game.Data._topBattleLog!.Count));
    }

    [Fact]
    public void A_duel_counts_even_if_only_its_end_is_reported()
    {
        ReportWonDuel();
        Assert.Equal((1, 20L), (State!.DuelsToday, State.Points));
    }

    /// <summary>
    /// Reads the game data at each use, so it shows the newest answer of the server. It is null
    /// until the first one has arrived.
    /// </summary>
    TopBattleState? State => _game.Data._topBattle;

    static bool TellsOfWeek(uiTopBattle summit) => summit.Root.VisibleParts().Any(static line => line.TextId is "@summitUp" or "@summitStay" or "@summitDown");

    /// <summary>Reports a won duel to the server, but not its beginning.</summary>
    void ReportWonDuel()
    {
        // Becomes true only after two answers: the first sends the same report again, and the
        // second ends the wait.
        bool told = false;
        _game.Network!.RequestTopBattleFight(gems: 0, (foe, _) => Tell(foe, () => Tell(foe, () => told = true)), static () => Assert.Fail("Nobody came")); // a repeated report counts once
        PlayUntil(() => told);

        void Tell(PlayerInfo foe, Action then) => _game.Network.RequestTopBattleResult(foe, won: true, (_, _) => then());
    }

    /// <summary>
    /// Sets both clocks: _now, which the server reads, and the game's own idea of the server's
    /// time. Tests that move only _now let the two differ.
    /// </summary>
    void SetTime(uint seconds)
    {
        _now = DateTimeOffset.FromUnixTimeSeconds(seconds);
        _game.SetServerTime(seconds);
    }

    void LookAtSummit()
    {
        _game.Network!.RequestTopBattle(static () => { });
        AwaitAnswers();
    }

    /// <summary>
    /// Runs frames until the game lets go of the duel. Once the countdown is over, the rival loses
    /// all his health, and again in any later frame in which he has some. Waiting for answers after
    /// each frame lets the report of the result finish; pass false when a test holds the answers
    /// back.
    /// </summary>
    void WinFight(bool hearsServer = true)
    {
        while (_game.GetGamePvp().Duel is { } duel)
        {
            if (duel.StartDelay <= 0 && duel.Foe.GetHp() > 0)
                duel.Foe.AddHp(-duel.Foe.GetHp());
            _game.Frame(Frame);
            if (hearsServer)
                _game.Network?.WaitForAnswers();
        }
    }
}
