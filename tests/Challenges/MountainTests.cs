/*
 * Plays the event of the mountain from its first day until it is gone: fights, guards, the
 * celebration with its shop, and the prize by mail. SetTime moves the test's clock and the game's
 * clock together, and RequestState then fetches the event as it stands at that time, so a test
 * that needs the new state calls them in this order. What the server told last lies in
 * _game.Data._monsterAttack, which the tests read through State. ReportDamage and TakePostcard
 * play on until their answers have come. Two tests connect a FaultyServer to see what happens
 * without useful answers.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public class MountainTests : WorldTests
{
    /// <summary>
    /// The tests choose a phase by adding days to this start: 1 is the second day, 2 the last day
    /// of the guards, 3.5 the celebration, and 5 the time after the event.
    /// </summary>
    static readonly DateTimeOffset _thursday = new(2026, 10, 1, 4, 0, 0, TimeSpan.Zero);

    readonly Player _hero;

    public MountainTests() : base(_thursday)
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        // Done once the hero has entered, so both clocks begin the test at the same moment.
        SetTime(_thursday);
    }

    /// <summary>
    /// Read anew at each use, so it shows the latest answer. It is null before the first
    /// RequestState and after the event, so use it only in between.
    /// </summary>
    MonsterAttackInfo State => _game.Data._monsterAttack!;

    /// <summary>The whole event: a fight against the mountain, a guard, the damage by rivals, the celebration, and the prize by mail.</summary>
    [Fact]
    public void The_visit_of_the_mountain_is_played_from_its_first_day_to_its_prize()
    {
        RequestState();
        // The mountain has already lost health although the hero has done nothing, because rivals
        // fight it too.
        Assert.True(State is { FightsLeft: 3, Damage: 0, Rank: 0, CurBossHp: > 0 } && State.HealthShare is > .3f and < 1, $"{State.HealthShare}");
        long gold = _hero.GetMoney(), before = State.CurBossHp;
        // Kept to check that the fight leaves no status behind on the hero.
        int statuses = _hero.GetRoleStatus().GetStatusAmount();

        _game.ChallengeMountain();
        PlayUntil(() => _game.GetGamePvp().Duel is not null);
        var mountain = _game.GetGamePvp().GetPVPTarget()!;
        // The opponent must start with the health that is left in the event, not with full health.
        Assert.Equal((State.MaxHp, State.CurBossHp), (mountain.GetMaxHp(), mountain.GetHp()));
        PlayUntil(() => _game.GetGamePvp().Duel is null);
        // The damage and the gold don't have to be there when the duel ends, so the test plays on
        // until both have come.
        PlayUntil(() => State.Damage > 0 && _hero.GetMoney() > gold);
        Assert.True(State is { FightsLeft: 2, Rank: > 0, Damage: > 0 } && State.CurBossHp == before - State.Damage, $"{State.FightsLeft} {State.Rank} {State.Damage} {before} {State.CurBossHp}");
        Assert.Equal(statuses, _hero.GetRoleStatus().GetStatusAmount());

        Assert.True(State.IsGuardReady(0, _game.GetServerTime()));
        uint guard = State.GuardOf(0, _hero.GetMaxMapLev(), _game.GetServerTime());
        _game.Seed(2); // the guard must not depend on chance
        _game.ChallengeGuard(0);
        Assert.Equal(_game.Data.GetMonsterData(guard)!.getName(), _game.GetGamePvp().GetPVPTarget()!.GetName());
        PlayUntil(() => !State.IsGuardReady(0, _game.GetServerTime()) && _hero._dropItems.Count > 0);
        Assert.NotNull(_game.GetGamePvp().Duel); // the guard is still falling, because the player may close the game then
        PlayUntil(() => _game.GetGamePvp().Duel is null);
        Assert.Contains(_game.Windows.Of<uiMonsterAttack>().Root.VisibleParts(), static part => part is Slot);

        // The hero doesn't fight between this and the next state, so the loss of health overnight
        // is the work of rivals. The new day also brings back three fights and the guard.
        before = State.CurBossHp;
        SetTime(_thursday.AddDays(1));
        RequestState();
        Assert.True(State.CurBossHp < before && State.FightsLeft == 3 && State.IsGuardReady(0, _game.GetServerTime()));

        SetTime(_thursday.AddDays(3.5)); // Sunday
        RequestState();
        Assert.True(State.IsCelebrated(_game.GetServerTime()) && State.CurBossHp == 0 && !State.IsGuardReady(0, _game.GetServerTime()));
        CheckShop();
        _game.Network!.RequestMsgList();
        PlayUntil(() => _hero.WaitingMails.Any(static mail => mail._uTitleID == 292000021)); // the mail with the prize

        SetTime(_thursday.AddDays(5));
        Assert.False(_hero.CheckCelebration()); // the shop closes in time, even without news from the server
        // After the end the server must send no event at all, so State is null from here on.
        RequestState(gone: true);
    }

    /// <summary>The shop has six wares with a limited stock, and new ones at each noon and midnight.</summary>
    void CheckShop()
    {
        _hero.CheckCelebration();
        var shop = _hero.CelebrateShop;
        Assert.Equal(6, shop.Wares.Count);
        // Enough gems for the whole stock of the first ware, which is bought up below.
        _hero.AddGem(10_000);
        var ware = shop.Wares[0];
        long had = _hero.GetItemAmount(ware.Item._idData), gems = _hero.GetGem();
        _game.Windows.Of<uiTip>().AskToBuy(new(ware.Item._idData, 1), Resource.Gems, 100, static () => true); // so many gems that other shops would ask before the next purchase
        _game.Windows.Show<uiCelebrateShop>();
        Wait();
        _game.Windows.Of<uiCelebrateShop>().Root.Buttons().First(static button => button.Name == "buy").Click(); // this shop doesn't ask before a purchase
        _game.Windows.Of<uiCelebrateShop>().Close();
        // One click is one purchase: it brings ItemsPerPurchase items and takes the price once.
        Assert.Equal((had + ware.ItemsPerPurchase, gems - ware.Price), (_hero.GetItemAmount(ware.Item._idData), _hero.GetGem()));
        // The assertion also guards the loop: a refused purchase would leave Left as it is, and
        // the loop would never end.
        while (ware.Left > 0)
            Assert.True(_hero.Buy(ware));
        Assert.False(_hero.Buy(ware));

        uint next = shop._uCelebrateShopRefresh;
        // In game time, both midnight and noon leave no remainder when divided by half a day.
        Assert.Equal(0u, Calendar.ToGameTime(next) % (Calendar.Day / 2));
        // Tests the limit exactly: one second earlier the old wares remain, and at the second
        // itself they are replaced. The objects are compared, because new stock may contain the
        // same item again.
        _game.SetServerTime(next - 1);
        _hero.CheckCelebration();
        Assert.Same(ware, shop.Wares[0]);
        _game.SetServerTime(next);
        _hero.CheckCelebration();
        Assert.NotSame(ware, shop.Wares[0]);
        _game.Windows.Show<uiNotify>();
        Assert.False(_hero.Buy(ware)); // new wares came while the shop was open
        Wait();
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), static line => line.Text == "Too late. The shelf has new goods now.");
        // Only the game's clock was moved to the change of wares, so it is set back to the test's
        // clock for the steps that follow.
        SetTime(_now);
    }

    /// <summary>A repeated report counts once, a refused one pays nothing, and one from before midnight doesn't use up a fight of the new day.</summary>
    [Fact]
    public void A_fight_counts_once()
    {
        RequestState();
        uint noon = _game.GetServerTime();
        // Five reports of four fights, since noon comes twice. The repeated one is also answered
        // with 1000 but not added, which gives 4 * 1000 = 4000. Yesterday's fight uses up none of
        // today's three, and the other three fights leave 0.
        foreach (uint begun in (uint[])[noon - Calendar.Day, noon, noon, noon + 1, noon + 2])
            Assert.Equal(1000, ReportDamage(begun));
        Assert.Equal((4000, 0), (State.Damage, State.FightsLeft));
        // A fourth fight of today is refused, and ReportDamage turns the refusal into 0.
        Assert.Equal(0, ReportDamage(noon + 3));
        Assert.Equal(-1, State.Prizes.StepFor(0));
    }

    [Theory, InlineData(1, true), InlineData(2, false)]
    public void A_guard_is_back_tomorrow_unless_the_mountain_leaves_tonight(int days, bool back)
    {
        SetTime(_thursday.AddDays(days));
        RequestState();
        // Marks the guard as beaten just now without a fight. After one day the window must
        // promise his return, and after two it must not, because the mountain is gone the next
        // morning.
        State.GuardsBeatenAt[0] = _game.GetServerTime();
        Assert.Equal(back, _game.Windows.Show<uiMonsterAttack>().Root.VisibleParts().Any(static line => line.Text == "Back tomorrow"));
    }

    [Fact]
    public void A_guard_can_be_challenged_again_if_the_server_never_hears_of_its_defeat()
    {
        // This server takes its time from the test's clock, so its day agrees with the game's.
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets)) { Clock = () => _now });
        _game.Connect(server);
        RequestState();
        _game.ChallengeGuard(0);
        // Set only after the state has arrived and the duel has begun. From here on the answers
        // are empty, so the defeat is never confirmed.
        server.AlterAnswer = static _ => FaultyServer.AnswerWith([]);
        // With one point of health left, the next hit ends the fight.
        _game.GetGamePvp().GetPVPTarget()!.ResetHp(1);
        // The game first takes the guard for beaten on its own, and must give him back when no
        // confirmation comes.
        PlayUntil(() => !State.IsGuardReady(0, _game.GetServerTime()));
        PlayUntil(() => State.IsGuardReady(0, _game.GetServerTime()));
    }

    [Theory, InlineData(typeof(uiMonsterAttack), 0), InlineData(typeof(uiCelebrateShop), 3.5), InlineData(typeof(uiSealedLand), 3.5)]
    public void The_windows_of_events_say_that_the_server_does_not_answer(Type window, double days)
    {
        using var server = new FaultyServer(new(_game.Assets), new(new(_game.Assets))) { AlterAnswer = static _ => FaultyServer.AnswerWith([]) };
        _game.Connect(server);
        // The day picks a time at which the window has an event to show. The known states are
        // cleared next, so the window depends on an answer from the server.
        SetTime(_thursday.AddDays(days));
        (_game.Data._monsterAttack, _game.Data._sealedLand) = (null, null);
        _game.Windows.Show(window);
        PlayUntil(() => _game.Windows.Dialog!.Root.VisibleParts().Any(line => line.Text == _game.Texts["@noAnswer"]));
    }

    /// <summary>Damage after the clock is right again still counts, and no prize is paid twice.</summary>
    [Fact]
    public void A_clock_that_was_ahead_costs_the_hero_no_prize()
    {
        RequestState();
        ReportDamage(1);
        SetTime(_thursday.AddDays(3.5));
        RequestState();
        // The clock is ahead here, so the hero takes a prize for his place with only 1000 damage,
        // while the visit isn't really over.
        long early = TakePostcard();
        uint today = Calendar.DayOf(_game.GetServerTime());
        // The search starts a week ahead, so it can't find the present visit. The damage of 0 then
        // shows that another visit is counted apart from this one.
        SetTime(_thursday.AddDays(Enumerable.Range(7, 60).First(days => _game.Data.GetCalendarEvent(eEventType.eEventWorldBoss, today + (uint)days) is not null)));
        RequestState();
        Assert.Equal(0, State.Damage);
        // Back in the first visit, its mountain must still live and the 1000 damage must still be
        // known.
        SetTime(_thursday.AddDays(1));
        RequestState();
        Assert.True(State is { CurBossHp: > 0, Damage: 1000 });
        // The number of the fight differs from the first report, or it would count as a
        // repetition. Damage as high as the full health lifts the hero to first place.
        ReportDamage(2, State.MaxHp);
        SetTime(_thursday.AddDays(3.5));
        long late = TakePostcard();
        var best = _game.Data._arrLetter.Single(static letter => letter is { _place: 1, _event: eEventType.eEventWorldBoss });
        // The second mail may bring only what the better place adds. If the first paid 50 gems and
        // first place is worth 200, it must bring 150.
        Assert.True(early > 0 && early + late == best._gifts.Single(static gift => gift._uItemID == Resource.Gems)._nItemNum, $"{early} {late}");
    }

    /// <summary>Takes the prize mail of the event, and returns the gems that it brings.</summary>
    long TakePostcard()
    {
        _game.Network!.RequestMsgList();
        CMailData? postcard = null;
        PlayUntil(() => (postcard = _hero.WaitingMails.FirstOrDefault(static mail => mail._uTitleID == 292000021)) is not null);
        // Read just before the mail is taken, so the difference contains only the gems of the
        // mail. They are counted once the mail is no longer unread.
        long gems = _hero.GetGem();
        _hero.TakeMails([postcard!]);
        PlayUntil(() => !_hero.IsUnread(postcard!));
        return _hero.GetGem() - gems;
    }

    /// <summary>
    /// Returns the damage that the server acknowledges, or 0 if it refuses. The start of a fight
    /// identifies it, so a second call with the same start is a repetition.
    /// </summary>
    long ReportDamage(uint begun, long damage = 1000)
    {
        // Null means that no answer has come yet, which must stay distinct from the 0 of a
        // refusal.
        long? told = null;
        _game.Network!.RequestMonsterAttackBossDamage(begun, damage, counted => told = counted, () => told = 0);
        PlayUntil(() => told is not null);
        return told!.Value;
    }

    /// <summary>
    /// Moves both clocks. Moving only one would let the game and the test disagree about the day.
    /// </summary>
    void SetTime(DateTimeOffset now)
    {
        _now = now;
        _game.SetServerTime((uint)now.ToUnixTimeSeconds());
    }

    /// <summary>
    /// Waits for the answer and checks that the event is there, or gone if the caller expects that.
    /// Without this check a missing event would show up only later, as a null State.
    /// </summary>
    void RequestState(bool gone = false)
    {
        _game.Network!.RequestMonsterAttackInfo();
        AwaitAnswers();
        Assert.Equal(gone, _game.Data._monsterAttack is null);
    }
}
