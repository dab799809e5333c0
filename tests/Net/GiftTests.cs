/*
 * Checks that a gift from the server is neither lost nor doubled when the game closes before the
 * answer arrives. A table names each request with its time and its preparation, and one theory
 * runs them: it saves, loses the answer, then loads an older and a newer save, asks again twice
 * and compares the hero's belongings as text. FaultyServer lets the server act and only then drops
 * the answer. Server and game both follow the time that SetTime sets, so a preparation may move
 * both clocks on before the request.
 */
namespace Gloamhold.Tests;

/// <summary>Closes the game around every answer of the server that gives the hero something. Whichever save is loaded then, he gets it exactly once.</summary>
[Collection("game")]
public sealed class GiftTests : GameTests
{
    /// <summary>
    /// The report number is constant, so each repeat of a request in a test carries the same number
    /// as the first.
    /// </summary>
    const uint ReportNumber = 5, FirstCodeLetter = 1_000_000_000; // letters for redeemed codes have ids from a billion up
    const long Damage = 1_000_000;

    /// <summary>
    /// Fixed moments, so that no result depends on the day of the test run. The table goes at most
    /// two days past Sunday, which is Tuesday at 04:00 UTC.
    /// </summary>
    static readonly DateTimeOffset _thursday = new(2026, 10, 1, 4, 0, 0, TimeSpan.Zero), _sunday = _thursday.AddDays(3);

    /// <summary>The time of each request, what happens before it, and the request itself. After a lost answer, the game sends the same request again.</summary>
    static readonly Dictionary<string, (DateTimeOffset Now, Action<GiftTests> Before, Action<GiftTests> Ask)> _requests = new()
    {
        ["wool for an altar"] = (_sunday, static test => test.Hero.GetReward(Player.AltarWool, 200, "test"), GiveWool),
        ["a chest of the sealed land"] = (_sunday, GiveWool, static test => test.WaitForAnswer(heard => test.Network.RequestSealedLandChest(row: 1, chest: 1, heard, heard))),
        ["what was left there"] = (_sunday, LeavePrizeBehind, LookAtLand),
        ["a guard's chest"] = (_sunday.AddDays(1.9), LookAtLand, static test => test.WaitForAnswer(heard => test.Network.RequestSealedLandChest(row: 3, Array.FindIndex(test.Data._sealedLand!.Guards, static guard => guard.Hp == 0), heard, heard))),
        ["a fight against a guard"] = (_sunday.AddDays(1), LookAtLand, static test => test.WaitForAnswer(heard => test.Network.RequestSealedLandDamage(part: 2, foe: 3, ReportNumber, Damage, new(), _ => heard(), heard))),
        ["a fight against Grandmother Weather"] = (_sunday.AddDays(2), LookAtLand, static test => test.WaitForAnswer(heard => test.Network.RequestSealedLandDamage(part: 3, foe: 0, ReportNumber, Damage, new(), _ => heard(), heard))),
        ["a fight against the mountain"] = (_thursday, static _ => { }, static test => test.WaitForAnswer(heard => test.Network.RequestMonsterAttackBossDamage(ReportNumber, Damage, _ => heard(), heard))),
        ["a guard of the mountain"] = (_thursday, static _ => { }, static test => test.WaitForAnswer(heard => test.Network.RequestMonsterAttackKillNormal(index: 0, test.Data._arrWorldBoss[0]._guards[0].One, test._game.GetServerTime(), heard, heard))),
        ["a purchase on the summit"] = (_thursday, WinCoins, SpendCoins),
        ["the pay of a mine"] = (_thursday, HoldMine, LookAtMines),
        ["a word that brings a letter"] = (_thursday, static _ => { }, Redeem),
        ["what is in a letter"] = (_thursday, GetLetter, EmptyLetter),
    };

    readonly string _save;
    readonly FaultyServer _server;
    /// <summary>
    /// The server's clock reads this field at each call. Change it through SetTime, or the game's
    /// clock stays behind.
    /// </summary>
    DateTimeOffset _now;

    public GiftTests()
    {
        // This has to be the name under which the game writes its save: Save reads the file, and
        // LoadAndAskAgain overwrites it.
        _save = _folder.File("torvane_gh_local.data");
        var wire = new Wire(_game.Assets);
        _server = new(wire, new(wire, _folder.File("world.db")) { Clock = () => _now });
        _game.BeginAtOnce();
        SampleHero.Enter(_game)._lastGift = 50; // the number of the last gift, from a server whose data was lost
        _game.Scene.Root["hero's time"].Destroy(); // stops the mines, which would change the hero's gold
        _game.Connect(_server);
    }

    /// <summary>
    /// The theory gets just the names and looks up the delegates itself, so that each case has a
    /// readable name.
    /// </summary>
    public static TheoryData<string> Requests => [.. _requests.Keys];

    Player Hero => _game.GetPlayer()!;

    DataManager Data => _game.Data;

    Network Network => _game.Network!;

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }

    [Theory]
    [MemberData(nameof(Requests))]
    public void The_hero_gets_each_gift_of_the_server_exactly_once(string request)
    {
        var (now, before, ask) = _requests[request];
        SetTime(now);
        before(this);
        // What the server sends after a login must be in the older save and in the first list of
        // belongings, or it would count as the gift.
        LogIn();
        byte[] older = Save();
        string had = Belongings();

        // FaultyServer calls this after the server has handled the request, so the gift is given
        // there, but the game hears only of a failure.
        _server.AlterAnswer = static _ => throw new HttpRequestException("The game is gone.");
        ask(this);
        _server.AlterAnswer = null;
        string has = LoadAndAskAgain(older);
        // Without this, the equalities below would also hold if the hero got nothing at all.
        Assert.NotEqual(had, has);
        byte[] newer = Save();
        Assert.Equal(has, LoadAndAskAgain(older)); // the answer had come, but was not saved
        Assert.Equal(has, LoadAndAskAgain(newer));

        string LoadAndAskAgain(byte[] save)
        {
            File.WriteAllBytes(_save, save);
            Data.LoadUserData();
            // The same dice after each load, so that chance can't make the belongings differ.
            _game.Seed(1);
            LogIn();
            ask(this);
            ask(this); // a second, impatient click
            return Belongings();
        }
    }

    [Fact]
    public void A_request_whose_answer_was_lost_is_sent_again()
    {
        SetTime(_sunday);
        Hero.GetReward(Player.AltarWool, 200, "test");
        LogIn();
        LoseFirstAnswer("sealedland");
        WaitForAnswer(heard => Network.RequestSealedLandAltar(altar: 0, wool: 20, ReportNumber, heard, static () => Assert.Fail("It was never told again.")));
        Assert.Equal(2, CountRequests("sealedland"));

        LoseFirstAnswer("speciallevel save");
        var race = Data._dicSpecialLevelData.Values.First();
        Network.SaveRaceRecord(race, race._uTartget[^1]);
        PlayUntil(() => Hero.GetSpecialRecordInfo(race._id)!._rank != 0); // the hero is in the ranking

        // FaultyServer logs a request before it alters the answer. So the count is 1 when the
        // first answer is lost, and 2 for its repeat, which gets through.
        void LoseFirstAnswer(string what) => _server.AlterAnswer = answer => CountRequests(what) == 1 ? throw new HttpRequestException("A bird has eaten it.") : answer;

        int CountRequests(string what) => _server.RequestLog.Count(heard => heard.Contains(what, StringComparison.Ordinal));
    }

    static void LeavePrizeBehind(GiftTests test)
    {
        GiveWool(test);
        test.SetTime(_sunday.AddDays(1));
    }

    static void WinCoins(GiftTests test)
    {
        for (int duel = 0; duel < 2; duel++)
            test.WaitForAnswer(heard => test.Network.RequestTopBattleFight(gems: 0, (foe, _) => test.Network.RequestTopBattleResult(foe, won: true, (_, _) => heard()), heard));
    }

    static void SpendCoins(GiftTests test)
    {
        // A successful purchase puts another league in place, so the old one is kept for
        // comparison. A price of 21 to 40 takes at most 40 coins once, but at least 42 twice.
        var (league, refused) = (test.Data._topBattle, false);
        test.Network.RequestTopBattleBuy(test.Data._arrTopBattleShopData.Find(static ware => ware._price.data is > 20 and <= 40)!, count: 1, () => refused = true); // the hero can pay exactly one
        test.PlayUntil(() => refused || test.Data._topBattle != league);
    }

    static void HoldMine(GiftTests test)
    {
        var war = test.Hero._mineWar;
        test.WaitForAnswer(heard => test.Network.RequestMineWarFightResult(war, new(war.Rules.ReservedMine, MineWar._MineType.Small, Holder: null, Since: 0, Kind: 0, Output: 0), ReportNumber, won: true, heard, heard, heard));
        test.SetTime(_thursday.AddHours(9));
    }

    static void LookAtMines(GiftTests test)
    {
        var (mines, refused) = (test.Hero._mineWar.Mines, false);
        test.Network.RequestMineWar(test.Hero._mineWar, () => refused = true);
        test.PlayUntil(() => refused || test.Hero._mineWar.Mines != mines);
    }

    static void GetLetter(GiftTests test)
    {
        Redeem(test);
        test.PlayUntil(() => test.Hero.WaitingMails.Any(static mail => mail._uID > FirstCodeLetter));
    }

    static void EmptyLetter(GiftTests test)
    {
        var letter = test.Hero._ListMailData.MaxBy(static mail => mail._uID)!;
        test.Hero.TakeMails([letter]);
        // The letter is read once the answer has come. If answers are being dropped it stays
        // unread, and the log has to show that the server was asked.
        test.PlayUntil(() => !test.Hero.IsUnread(letter) || test._server.AlterAnswer is not null && test.HasAnswered("getmailreward"));
    }

    /// <summary>
    /// The same callback serves success and failure, so the wait ends even if the answer is lost.
    /// </summary>
    static void LookAtLand(GiftTests test) => test.WaitForAnswer(heard => test.Network.RequestSealedLandInfo(heard, heard));

    static void GiveWool(GiftTests test) => test.WaitForAnswer(heard => test.Network.RequestSealedLandAltar(altar: 0, wool: 20, ReportNumber, heard, heard));

    static void Redeem(GiftTests test)
    {
        test.Network.RequestRedemption(test.Data._arrLetter.Find(static letter => letter._code.Length > 0)!._code);
        test.PlayUntil(() => test.HasAnswered("redemption"));
    }

    /// <summary>Logs in, and waits until the game has all that the server sends after that.</summary>
    void LogIn()
    {
        // An entry from an earlier login would end the wait at once. The log is cleared again
        // below, so that what a test looks for can't stem from the login.
        _server.RequestLog.Clear();
        Network.RequestWorldLogin();
        PlayUntil(() => HasAnswered("/getworldserverdata.php")); // the last request after a login
        _server.RequestLog.Clear();
    }

    bool HasAnswered(string what) => _server.RequestLog.Any(heard => heard.Contains(what, StringComparison.Ordinal));

    void WaitForAnswer(Action<Action> ask)
    {
        bool heard = false;
        ask(() => heard = true);
        PlayUntil(() => heard);
    }

    void SetTime(DateTimeOffset now)
    {
        _now = now;
        _game.SetServerTime((uint)now.ToUnixTimeSeconds());
    }

    byte[] Save()
    {
        _game.Data.SaveUserData();
        _game.Data.Write(atOnce: true);
        return File.ReadAllBytes(_save);
    }

    /// <summary>Returns all that the hero can get from the server, with the ids of his unread letters.</summary>
    string Belongings()
    {
        // Rewards from the mines reach the hero only when they are collected, so this comes before
        // the counting.
        while (Hero._mineWar.FirstUntoldEntry is { } news)
            Hero._mineWar.CollectReward(news);
        // Energy is left out, because it grows with the clock and not only by gifts.
        var purses = Enumerable.Range(1, CommonDefine._CalcuteMaxItemID).Select(static id => (uint)id).Where(static id => id != Resource.Energy).Select(id => (id, Hero.GetItemAmount(id)));
        // Adds up the stacks of both packages, so that it doesn't matter how things are spread:
        // stacks of 3 and 4 with one id give a single entry of 7.
        var things = Hero.GetItemPackage().Items.Concat(Hero.GetTempPackage().Items).Where(static item => !item.IsEmpty).GroupBy(static item => item._idData).Select(static same => (same.Key, same.Sum(static item => item._uOverlayCnt)));
        return string.Join(' ', [.. purses.Where(static purse => purse.Item2 > 0), .. things.OrderBy(static thing => thing.Key), .. Hero.WaitingMails.Select(static mail => mail._uID).Where(static id => id > 100).Order()]);
    }
}
