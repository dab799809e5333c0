/*
 * Plays the event of the sealed land from its first part to the prizes after its end, in the world
 * that WorldTests sets up. SetDay moves the world's clock and the game's clock together and then
 * requests the state of the event, which State reads from the game's data. AwaitAnswer turns a
 * request with two callbacks into a bool by playing on until one of them is called. Fight builds
 * on State and plays a duel until its result has been counted. State can't be used while the land
 * is closed, because the data then holds null.
 */
using System.Reflection;

namespace Gloamhold.Tests;

[Collection("game")]
public class SealedLandTests : WorldTests
{
    const uint GateBoss = 1050;

    /// <summary>
    /// Days count from noon, so midnight falls at .5, and day 1.49 is about a quarter of an hour
    /// before it. The land is open on days 0 to 2, closed on days 3 and 6, and open again from day
    /// 7 until midnight at 9.5.
    /// </summary>
    static readonly DateTimeOffset _sunday = new(2026, 10, 4, 4, 0, 0, TimeSpan.Zero); // noon in the game's time zone

    readonly Player _hero;

    public SealedLandTests() : base(_sunday)
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        SetDay(0);
    }

    /// <summary>
    /// Read it anew after each request, since an answer can put another object in its place.
    /// </summary>
    SealedLandInfo State => _game.Data._sealedLand!;

    [Fact]
    public void The_three_days_of_the_sealed_land_are_played_to_their_end()
    {
        Assert.True(State is { Part: 1, GivenWool: 0 } && State.WoolShare is > .2f and < .8f, $"{State.Part} {State.WoolShare}");
        _game.Data._sealedLand = null; // as if the game had been closed on a layer
        _game.EnterGame(12);
        // The test sends no request here: the game has to ask for the event by itself while the
        // hero is on a layer.
        PlayUntil(() => _game.Data._sealedLand is not null);
        long had = _hero.GetItemAmount(Player.AltarWool);
        // One kill in each of the two modes must bring two wool together.
        foreach (var mode in (FightMode[])[FightMode.Ladder, FightMode.Dungeon])
        {
            _game.Mode = mode;
            _hero.OnKillTarget(new Monster(_game.Data.GetMonsterData(GateBoss)!));
        }
        Assert.Equal(had + 2, _hero.GetItemAmount(Player.AltarWool));
        _game.LeaveGame(bDead: false);
        foreach (uint number in (uint[])[5, 5]) // a repeated request counts once
            AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 2, wool: 20, number, done, failed));
        // Both requests carry the number 5, so the sum is 20 and not 40.
        Assert.Equal(20, State.GivenWool);
        // With 20 wool the hero may open chest 1 but not chest 2, and the server must refuse chest
        // 2 below.
        Assert.True(State.OwnChests.CanOpen(1, State.GivenWool) && !State.OwnChests.CanOpen(2, State.GivenWool));
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandChest(row: 1, chest: 1, done, failed));
        Assert.True(State.OwnChests.IsTaken(1));
        Assert.False(AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandChest(row: 1, chest: 2, done, failed)));

        long gems = _hero.GetGem();
        SetDay(1);
        Assert.True(State is { Part: 2, FightsLeft: 6 } && State.GetExtraDrop() is null && State.OwnChests.IsTaken(1));
        Assert.True(_hero.GetGem() >= gems + 10); // the gems from chests that were left closed
        gems = _hero.GetGem();
        // Neither asking for the same day again nor a late click on chest 0, which has been paid
        // by now, may give gems a second time.
        SetDay(1);
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandChest(row: 1, chest: 0, done, failed)); // as if the window still showed the chest closed
        Assert.Equal(gems, _hero.GetGem());
        // At this hour some guards still stand and others are beaten. The test needs one of each,
        // because the chest in row 3 with a guard's index opens only once that guard has no health
        // left.
        int tower = Array.FindIndex(State.Guards, static guard => guard.Hp > 0);
        long hp = State.Guards[tower].Hp;
        Fight(tower);
        Assert.True(State.FightsLeft == 5 && State.Guards[tower].Hp < hp);
        int beaten = Array.FindIndex(State.Guards, static guard => guard.Hp == 0);
        Assert.True(AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandChest(row: 3, beaten, done, failed)));
        Assert.False(AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandChest(row: 3, tower, done, failed)));
        _game.Network!.RequestSealedLandRank(2);
        // The ranking of guard n lies at index n + 1. The wait ends when it has arrived with a
        // place for the hero and with him among its players.
        PlayUntil(() => _game.Data._sealedLandRanks[1 + tower] is { Place: > 0 } rank && rank.Players.Any(player => player._idPlayer == _hero._idPlayer));

        SetDay(2);
        Assert.True(State is { Part: 3, FightsLeft: 4, NextPartTime: 0 } && State.Weather.Tricks.Length == 1); // the trick that Grandmother Weather always has
        Fight(0);
        Assert.True(State.FightsLeft == 3 && State.ElementDamage.Sum() > 0 && State.Weather.Tricks.Length > 1);

        SetDay(3, open: false);
        _game.Network.RequestMsgList();
        PlayUntil(() => _hero.WaitingMails.Count(static mail => mail._uTitleID == 292000031) == 3); // for the wool, a guard, and Grandmother Weather
    }

    /// <summary>A fight may end after the event, and chests that were left closed are paid later.</summary>
    [Fact]
    public void The_hero_loses_nothing_that_he_has_earned_when_the_land_is_sealed()
    {
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 0, wool: 20, number: 5, done, failed));
        long gems = _hero.GetGem();
        // The first answer after the end pays for the chests left closed, and the second must add
        // nothing.
        SetDay(3, open: false);
        Assert.True(_hero.GetGem() >= gems + 10);
        gems = _hero.GetGem();
        SetDay(3, open: false);
        Assert.Equal(gems, _hero.GetGem());

        // Twenty seconds before midnight the land is still open, so the challenge is accepted. The
        // clock then jumps past the end during the duel, and the gold must come although the land
        // is closed by the time the result is in.
        _now = _sunday.AddDays(9.5).AddSeconds(-20);
        _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
        Assert.True(AwaitAnswer((ready, failed) => _game.Network!.RequestSealedLandInfo(ready, failed)));
        long gold = _hero.GetMoney();
        _game.ChallengeSealedLand(0);
        PlayUntil(() => _game.GetGamePvp().Duel is not null);
        SetDay(9.501, open: false); // a minute after midnight
        PlayUntil(() => _hero.GetMoney() > gold);
        Assert.Null(_game.Data._sealedLand);
    }

    [Fact]
    public void A_hero_gets_his_chests_even_if_the_land_was_sealed_while_another_played()
    {
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 0, wool: 20, number: 5, done, failed));
        var (player, first) = (UserData.GetUUID(), new Player());
        // A copy made from the packed data stands for the first hero when the game switches back
        // to him.
        first.Create(_hero.PackToJsonData(bSynch: false));
        var newcomer = new Player();
        newcomer.Create(null);
        Assert.True(_game.SwitchHero(new() { Hero = newcomer }, "another"));
        _game.CheckSealedLandInfo();
        AwaitAnswers();
        Assert.Null(_game.Data._sealedLand); // the new hero isn't deep enough for the event
        // The land closes while the newcomer plays. His request must not use up the prizes of the
        // first hero, who gets them after the switch back.
        SetDay(3, open: false);
        Assert.True(_game.SwitchHero(new() { Hero = first }, player));
        long gems = first.GetGem();
        _game.CheckSealedLandInfo();
        PlayUntil(() => first.GetGem() >= gems + 10);
    }

    /// <summary>The prizes of a land that was sealed meanwhile can come while the hero fights on a layer.</summary>
    [Fact]
    public void Late_prizes_are_shown_only_at_home()
    {
        _game.Scene.Root.Add(new Herald());
        _hero.SetName("Ada");
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 0, wool: 20, number: 5, done, failed));
        _game.EnterGame(12);
        SetDay(3, open: false);
        // Four seconds give the window time to open wrongly; the prizes must wait until the hero
        // has left the layer.
        Wait(4);
        Assert.False(_game.Windows.IsOpen<uiGetTips>());
        _game.LeaveGame(bDead: false);
        PlayUntil(_game.Windows.IsOpen<uiGetTips>);
    }

    /// <summary>Monsters drop wool from the first minute on, so a hero who isn't in the town must hear of the event too.</summary>
    [Fact]
    public void The_game_hears_of_a_new_event_after_midnight()
    {
        PlayUntil(() => _hero._accountID.data != 0); // until the login is done
        SetDay(6, open: false);
        Begin(7);
        PlayUntil(() => _game.Data._sealedLand is not null);
        Begin(9);
        PlayUntil(() => _game.Data._monsterAttack is null);
        Begin(10);
        PlayUntil(() => _game.Data._monsterAttack is not null);

        // Unlike SetDay this sends no request, so the changes awaited above show that the game
        // asks by itself.
        void Begin(int day)
        {
            AwaitAnswers(); // a late answer would set the clock back
            _now = _sunday.AddDays(day);
            _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
        }
    }

    [Fact]
    public void No_fight_is_announced_when_all_guards_are_beaten()
    {
        SetDay(1);
        Assert.True(State.HasFight);
        // The hero hasn't fought, yet the guards that stood at noon are beaten now. Six fights
        // left are therefore not enough for HasFight, which also needs a guard to fight.
        SetDay(1.49); // shortly before midnight
        Assert.Equal((6, false), (State.FightsLeft, State.HasFight));
    }

    [Fact]
    public void The_finds_of_one_hero_are_not_shown_to_another()
    {
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 0, wool: 20, number: 5, done, failed));
        // The prizes paid here haven't been shown when the hero changes. If they were kept, the
        // window would show them to the second hero.
        SetDay(1);
        Assert.True(_game.SwitchHero(new() { Hero = SampleHero.Make(_game.Data) }, "another"));
        SetDay(1);
        _game.Windows.Show<uiSealedLand>();
        Assert.False(_game.Windows.IsOpen<uiGetTips>());
    }

    [Fact]
    public void The_result_of_a_fight_is_reported_even_if_its_window_fails()
    {
        SetDay(1);
        var faults = new List<Exception>();
        _game.Scene.Failed += (fault, _) => faults.Add(fault);
        // Without this private field the window throws during the fight. It is found by its name
        // as text, so renaming it breaks the test and not the build.
        typeof(uiSealedLand).GetField("_dealt", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(_game.Windows.Of<uiSealedLand>(), null);
        Fight(Array.FindIndex(State.Guards, static guard => guard.Hp > 0));
        // Fight has returned, so the result was counted in spite of the one fault.
        Assert.Single(faults);
    }

    [Fact]
    public void Wool_given_after_the_clock_was_ahead_counts_for_the_prize()
    {
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 0, wool: 1, number: 5, done, failed));
        SetDay(3, open: false);
        // Day 7 belongs to the next event, which starts with no wool. Back in the first event the
        // 1 wool must still be there.
        SetDay(7);
        Assert.Equal(0, State.GivenWool);
        SetDay(.1);
        Assert.Equal(1, State.GivenWool);
        // The new number marks this as another gift; with 5 again it would count as a repetition.
        AwaitAnswer((done, failed) => _game.Network!.RequestSealedLandAltar(altar: 0, wool: 2000, number: 6, done, failed));
        long gems = _hero.GetGem();
        SetDay(1);
        Assert.True(_hero.GetGem() > gems); // from the chests that the 2000 wool has opened
        _game.Network!.RequestMsgList();
        PlayUntil(() => _hero.WaitingMails.Count(static mail => mail._uTitleID == 292000031) == 2);
    }

    /// <summary>
    /// The result holds indexes, the greatest damage first, and the lower index wins a tie: 5, 9,
    /// 9, 1, 0 gives 1 and 2.
    /// </summary>
    [Theory]
    [InlineData(new long[] { 5, 9, 9, 1, 0 }, 1, 2)]
    [InlineData(new long[] { 0, 7, 0, 0, 0 }, 1, 0)]
    [InlineData(new long[] { 3, 3, 3, 3, 3 }, 0, 1)]
    public void Grandmother_Weather_remembers_the_two_elements_that_hurt_most(long[] damages, int first, int second) =>
        Assert.Equal([first, second], SealedLandInfo.TwoStrongest(damages));

    [Fact]
    public void A_row_of_chests_fills_from_one_to_the_next()
    {
        var chests = new SealedChests("10_1_5;30_1_5;60_1_5;100_1_5;150_1_5", "1001"); // each opens at an amount of wool and holds 5 gems; the hero has taken the first and the fourth
        // 45 wool lies halfway between the second chest at 30 and the third at 60, and the bar
        // stands at .5, not at the .3 that 45 of 150 would give. Wool beyond the last chest leaves
        // it at 1.
        Assert.Equal([0, .5f, 1], new[] { 0f, 45, 400 }.Select(chests.GetBarFill));
        // The text "1001" has no sign for the fifth chest, which then counts as not taken.
        Assert.Equal([true, false, false, true, false], Enumerable.Range(0, 5).Select(chests.IsTaken));
    }

    void Fight(int tower)
    {
        _game.ChallengeSealedLand(tower);
        PlayUntil(() => _game.GetGamePvp().Duel is not null);
        var foe = _game.GetGamePvp().GetPVPTarget()!;
        // The foe must enter with the health that the event has stored, so damage from earlier
        // fights carries over.
        Assert.Equal((State.FoeAt(tower).MaxHp, State.FoeAt(tower).Hp), (foe.GetMaxHp(), foe.GetHp()));
        // This keeps the old object. The wait can end only when an answer has put a new state with
        // fewer fights in its place.
        var before = State;
        PlayUntil(() => _game.GetGamePvp().Duel is null && State.FightsLeft < before.FightsLeft);
    }

    bool AwaitAnswer(Action<Action, Action> ask)
    {
        bool? heard = null;
        ask(() => heard = true, () => heard = false);
        PlayUntil(() => heard is not null);
        return heard!.Value;
    }

    /// <summary>
    /// The request succeeds while the land is open and fails while it is closed, so the parameter
    /// open is also what the test expects of the server.
    /// </summary>
    void SetDay(double day, bool open = true)
    {
        _now = _sunday.AddDays(day);
        _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
        Assert.Equal(open, AwaitAnswer((ready, failed) => _game.Network!.RequestSealedLandInfo(ready, failed)));
    }
}
