/*
 * Runs a whole game against a GameServer in the same process and checks what player and hero
 * notice when answers are lost, late, garbled or unwelcome. FaultyServer sits between the two: a
 * test sets its AlterAnswer, or reads its RequestLog to see what was asked. Many tests first wait
 * for a recovery code, the sign that login and first upload are done. Frames bring game time in
 * the length a test chooses, while answers come in real time from other threads; RunUntil joins
 * the two. DataFolder and GameSwitch are static, so the constructor sets them anew for each test.
 */
using System.Linq.Expressions;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>The connection between the game and its server, and how the game goes on without one.</summary>
[Collection("game")]
public sealed class SessionTests : IDisposable
{
    const uint Day = 86400;
    const float ShortFrame = .01f; // seconds; after each such frame the server answers, so that the game never gives up

    static readonly Wire _wire = new(GameAssets.All);

    /// <summary>
    /// From the line to the contents: no answer at all, half an answer, bytes that are no message,
    /// a message whose fields have the wrong types, and a proper refusal.
    /// </summary>
    static readonly Dictionary<string, Func<Task<HttpResponseMessage>, Task<HttpResponseMessage>>> _serverFaults = new()
    {
        ["dead"] = static _ => throw new HttpRequestException("Nobody is there."),
        ["cut off"] = FaultyServer.CutOff,
        ["mumbling"] = static _ => FaultyServer.AnswerWith([.. Enumerable.Range(0, 999).Select(static i => (byte)(i * 7))]),
        ["raving"] = static _ => FaultyServer.AnswerWith(_wire.Pack(Json.ParseObject(
            """{"result":"playerinfo","servertime":[],"playerid":{},"data":[5,{"msg":"no"},{"msg":{"a":1}}],"msgpooltime":"-1","randomattr":"NaN;-5;1e99;x;;;","code":7,"switch_version":{},"upload_interval":"often","eventtable":[[],{}]}"""))),
        ["unwilling"] = static _ => FaultyServer.AnswerWith(_wire.Pack(new() { ["result"] = "fail" })),
    };

    readonly TempFolder _folder = new();
    readonly GameApplication _game;
    readonly FaultyServer _server;
    /// <summary>
    /// The lead lies between 28 hours, just before midnight UTC, and 52 hours, just after it. A
    /// test relies on it being more than a day, and another raises it, as the server's clock reads
    /// it at each call.
    /// </summary>
    TimeSpan _serverLead = DateTime.UtcNow.Date.AddDays(2).AddHours(4) - DateTime.UtcNow; // how far the server's clock is ahead of the local one: it says noon, so that no day begins during a test

    public SessionTests()
    {
        // Has to point to the test's own folder before the game is built, so that the game doesn't
        // meet the saves of another test.
        DataFolder.Path = _folder.Path;
        GameSwitch.Init(); // an earlier test may have changed the switches
        _game = new(GameAssets.All, new(_folder.File("preferences.json")));
        _game.Seed(1);
        _server = new(_wire, new(_wire) { Clock = () => DateTimeOffset.UtcNow + _serverLead });
        _game.Connect(_server);
    }

    public static TheoryData<string> ServerFaults => [.. _serverFaults.Keys];

    Player Hero => _game.GetPlayer()!;

    public void Dispose()
    {
        // The server's answers may have changed the static switches, which the next tests would
        // inherit.
        GameSwitch.Init();
        _game.Dispose();
        _server.Dispose();
        _folder.Dispose();
    }

    [Theory]
    [MemberData(nameof(ServerFaults))]
    public void The_game_plays_on_without_its_server_and_catches_up(string fault)
    {
        _server.AlterAnswer = _serverFaults[fault];
        _game.Begin();
        var hero = _game.BeginAtOnce();
        uint begin = _game.GetServerTime();
        RunUntil(() => _server.RequestLog.Count > 9);
        // The game has to count on by itself: at least 20 seconds, but no more than an hour, since
        // it can't know yet that the server's clock is over a day ahead.
        Assert.InRange(_game.GetServerTime() - begin, 20u, 3600u);
        Assert.Same(hero, Hero);
        Assert.Equal("", Network.RecoveryCode);

        _server.AlterAnswer = null;
        RunUntil(() => Network.RecoveryCode.Length > 0);
        // The server's lead of at least 28 hours now shows in the game's clock.
        Assert.True(Hero._idPlayer > 0 && _game.GetServerTime() > begin + Day - 60);
        // None of the odd rates that the raving server sends may be left.
        Assert.Equal([0, 60, 25, 10, 4, 1, 0], Enumerable.Range(0, 7).Select(i => _game.Data._arrRandomAttrRate[i]));
    }

    [Fact]
    public void A_server_failure_before_the_heros_arrival_is_still_reported()
    {
        _server.AlterAnswer = _serverFaults["dead"];
        _game.Begin();
        // The failures pile up before there is a hero, and the message must still come once he is
        // there.
        RunUntil(() => _server.RequestLog.Count > GameSwitch.FAILTIMES);
        _game.BeginAtOnce();
        RunUntil(() => _game.Windows.Of<uiNotify>().Root.VisibleParts().Any(line => line.Text == _game.Texts["@worldIsSilent"]));
    }

    [Fact]
    public void The_game_goes_on_while_an_answer_is_late()
    {
        // Holds back each answer until SetResult. The requests are logged all the same, since
        // FaultyServer does that first.
        var late = new TaskCompletionSource();
        _server.AlterAnswer = async answer =>
        {
            await late.Task;
            return await answer;
        };
        _game.Begin();
        // One point below the maximum, so that its return within the 900 seconds below shows that
        // the game's clock runs.
        _game.BeginAtOnce().AddEnergy(-1);
        for (int second = 0; second < 900; second++)
            _game.Frame(1);
        RunUntil(() => _server.RequestLog.Count > 1);
        Assert.Equal((Hero.GetEnergyMax(), 2), (Hero.GetEnergy(), _server.RequestLog.Count)); // energy grows by the local clock, and no request is repeated while it waits
        late.SetResult();
        RunUntil(() => Network.RecoveryCode.Length > 0);
    }

    [Fact]
    public void Answers_that_come_too_late_have_no_effect()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        Hero.SetName("Ada");
        Hero.GetReward(Resource.Gems, 1000, "test");
        long gems = Hero.GetGem();
        var late = new TaskCompletionSource();
        _server.AlterAnswer = async answer =>
        {
            await late.Task;
            return await answer;
        };
        // The player has given up waiting by the time this answer comes, so the wheel must not
        // begin.
        new Permission().Ask("wheel", static () => Assert.Fail("It has begun."));
        RunUntil(() => !_game.Windows.IsWaiting);
        var field = _game.Windows.Show<uiRename>().Root.AllParts().OfType<TextField>().Single();
        field.Text = "Alba";
        field.Finished!("");
        RunUntil(() => Hero.GetName() == "Alba");
        uiPlayerView.Open(new() { _idPlayer = 1_000_001 });
        _game.Windows.Show<uiRename>();

        int heard = _server.RequestLog.Count;
        _server.AlterAnswer = null;
        late.SetResult();
        // Two newer requests show that the game has gone on past the late answers.
        RunUntil(() => _server.RequestLog.Count > heard + 1, .5f);
        // The rename took effect without its answer, and the late one must not charge 100 gems
        // again, close the window opened since or bring up the other player's page.
        Assert.Equal(("Alba", gems - 100, true, false), (Hero.GetName(), Hero.GetGem(), _game.Windows.IsOpen<uiRename>(), _game.Windows.IsOpen<uiPlayerView>()));
    }

    [Fact]
    public void A_player_waits_longer_while_the_server_answers_earlier_requests()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        TaskCompletionSource first = new(), second = new();
        _server.AlterAnswer = async answer =>
        {
            var held = await answer;
            // Only the answer about the wheel waits for second; the others wait for first. Reading
            // the content buffers it, so the game can still read it afterwards.
            await (_wire.Unpack(await held.Content.ReadAsByteArrayAsync())["type"].Text() == "wheel" ? second : first).Task;
            return held;
        };
        bool answered = false, begun = false;
        _game.Network!.RequestSealedLandInfo(Hear, Hear);
        new Permission().Ask("wheel", () => begun = true);
        _game.Frame(4);
        first.SetResult();
        RunUntil(() => answered, frame: 0);
        _game.Frame(4);
        // Eight seconds have passed since the question, but an answer came after four, which shows
        // that the server is at work. Frames of length 0 add nothing to this time.
        Assert.True(_game.Windows.IsWaiting);
        second.SetResult();
        RunUntil(() => begun, frame: 0);

        void Hear() => answered = true;
    }

    [Fact]
    public void What_an_answer_changes_shows_in_all_open_windows()
    {
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        for (int quiet = 0; quiet < 60; quiet++)
            _game.Frame(.01f);
        Hero.SetName("Ada");
        Hero.GetReward(Resource.Gems, 1000, "test");
        var page = _game.Windows.Show<uiPlayerInfo>();
        var field = _game.Windows.Show<uiRename>().Root.AllParts().OfType<TextField>().Single();
        field.Text = "Alba";
        field.Finished!("");
        RunUntil(() => Hero.GetName() == "Alba", .001f);
        // No frame runs between the change of the name and this check, so the page has to be
        // redrawn together with it.
        Assert.Contains(page.Root.VisibleParts(), static line => line.Text == "Alba");
    }

    [Fact]
    public void A_message_says_why_no_new_hero_can_be_created_without_the_server()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        _server.AlterAnswer = _serverFaults["dead"];
        // Null until the caller is told, so that a refusal can be told from silence.
        bool? come = null;
        _game.Network!.ReplaceWithNewHero(town: 1, told => come = told);
        RunUntil(() => come is not null, .1f);
        Assert.Equal((false, true), (come, _game.Windows.Of<uiNotify>().Root.VisibleParts().Any(line => line.Text == _game.Texts["@noAnswer"])));
    }

    [Fact]
    public void The_player_waits_only_some_seconds_while_the_servers_database_is_locked()
    {
        string file = _folder.File("world.db");
        // The server of the constructor was given no file; this one has one, so that a second
        // connection can lock it.
        using var server = new GameServer(_wire, file);
        _game.Connect(server);
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        // The lock lasts as long as this function, so the request inside can't be carried out, and
        // the waiting window has to close nevertheless.
        using (var backup = new Database(file))
            backup.RunInTransaction(() =>
            {
                _game.Windows.ShowWaitingWnd(true);
                _game.Network!.RequestRedemption("turnip");
                RunUntil(() => !_game.Windows.IsWaiting);
                return true;
            });
        // The same code must still work after the attempt that met the lock.
        _game.Network!.RequestRedemption("turnip");
        RunUntil(() => Hero.Mailbox.Any(static mail => mail.IsFromServer), ShortFrame);

        _game.Data._arrLetter.Clear(); // as if a new build no longer had the letter
        Hero.TakeMails(Hero.Mailbox);
        RunUntil(() => !Hero.HasNeverGetItemMail(), ShortFrame);
    }

    [Fact]
    public void Each_request_goes_over_the_wire_and_is_answered()
    {
        // Gives the paylog request below something to report.
        _game.Data.AddBuyLog("asked");
        _game.Begin();
        _game.BeginAtOnce().GetReward(Resource.Gems, 5, "test");
        string[] expected =
        [
            "/getconfig.php success", "/login.php success", "/game.php login playerinfo", "/game.php msg list success", "/game.php uploaddata success", "/game.php paylog success",
            "/game.php functionswitch success", "/game.php monstercardswitch success", "/geteventdata.php success", "/getpetrechagelist.php success",
            "/getworldserverdata.php getservername success", "/serverlog.php serverlog reslog success",
        ];
        // The order is free; each line only has to turn up.
        RunUntil(() => expected.All(_server.RequestLog.Contains));
        RunUntil(() => _game.Data._dicPayStep.Count == 0);
        _game.Texts.Language = Language.Russian; // the town was named in English before
        Assert.Equal(("1", "Сумеречье", 3), (GameSwitch._strSwitchVersion, _game.Data.GetTownName(2),
            _game.Data._arrPetData.Count(pet => pet._uChipNum > 0 && _game.Data.CanbeRechangePet(pet._id))));
        Assert.All(_game.Data._arrPetData.Where(static pet => pet is { _uStarLev: 0, _uChipNum: > 0 }), pet => Assert.NotNull(_game.Data.GetRechange(pet._id))); // each of these pets is on offer in some week

        int asked = _server.RequestLog.Count;
        RunUntil(() => _server.RequestLog.Count > asked + 3);
        Assert.All(_server.RequestLog.Skip(asked), static what => Assert.Contains("msg list", what)); // unchanged data is not requested again

        // The first entry is no event and must not spoil the second, whose numbers come partly as
        // text.
        _server.AlterAnswer = static _ => FaultyServer.AnswerWith(_wire.Pack(Json.ParseObject(
            """{"result":"success","eventdata_version":"2","version":"2","eventtable":[5,{"_uID":7,"_eEventType":"8","_uEndLevel":600,"_uEndTime":4000000000,"strSeverID":"2;1"}]}""")));
        RunUntil(() => _game.Data.GetCurEvent(eEventType.eEventAllDayMulti)?._uID == 7);
        Assert.Contains(_game.Data._ListEventData, static data => data.IsFromCalendar); // the game keeps its own events
    }

    /// <summary>An answer without the hero's rank is invalid. The opponents are still due, and the arena requests them until they come.</summary>
    [Fact]
    public void Opponents_who_never_came_are_still_due()
    {
        _game.Begin();
        _game.BeginAtOnce();
        _server.AlterAnswer = static _ => FaultyServer.AnswerWith(_wire.Pack(Json.ParseObject("""{"result":"success","data":[{"playerid":"5"}]}""")));
        bool failed = false;
        _game.Network!.RequestPVPList(bAuto: true, () => failed = true);
        RunUntil(() => failed);
        Assert.Equal((0u, 0), (Hero._uLastFlashPVPTargetListTime.data, _game.Data._arrCurrentPvpTargetList.Count));
        _game.Windows.Show<uiArena>();
        // The request above counts too, so this waits until the arena has asked more than once.
        RunUntil(() => CountRequests("pvp list") > 2);
        _server.AlterAnswer = null;
        RunUntil(() => _game.Data._arrCurrentPvpTargetList.Count > 0);
    }

    [Fact]
    public void An_answer_meant_for_one_hero_does_not_change_the_next()
    {
        _game.Begin();
        _game.BeginAtOnce();
        bool failed = false;
        _game.Network!.RequestRankListInfo(eC2SRankType.eC2SRTPlayerPower, failed: () => failed = true);
        // The new hero enters before any frame could deliver the answer, which therefore finds
        // another hero than the one who asked.
        SampleHero.Enter(_game)._uPowerRank.data = 7;
        RunUntil(() => failed);
        Assert.Equal(7u, Hero._uPowerRank.data);
    }

    /// <summary>Sends all requests of the game, and replaces some values in the real answers.</summary>
    [Fact]
    public void No_garbled_answer_causes_an_error()
    {
        var stumbled = new List<string>();
        // Faults in the scene are reported by this event, so they are collected here and checked
        // at the end.
        _game.Scene.Failed += (fault, _) => stumbled.Add(fault.ToString());
        _game.Begin();
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
        RunUntil(() => Network.RecoveryCode.Length > 0);
        var dice = new Random(1);
        _server.AlterAnswer = async answer =>
        {
            var real = await answer;
            if (!real.IsSuccessStatusCode)
                return real;
            var body = _wire.Unpack(await real.Content.ReadAsByteArrayAsync());
            // Answers can be changed on several threads at once, and Random isn't made for that.
            lock (dice)
                Garble(body, dice);
            return await FaultyServer.AnswerWith(_wire.Pack(body));
        };
        // Reflection finds the requests by their names, so a new one is tested without being
        // listed here. Its parameter types must be known to Example.
        var questions = typeof(Network).GetMethods().Where(static method => method.DeclaringType == typeof(Network) && Regex.IsMatch(method.Name, "^(Request|Save|Report|Check)")).ToArray();
        Type[] windows = [typeof(uiRank), typeof(uiRideRank), typeof(uiRaceRank), typeof(uiMail)];
        for (int round = 0; round < 12; round++)
        {
            int heard = _server.RequestLog.Count;
            _game.Windows.Show(windows[round % windows.Length]);
            foreach (var question in questions)
                question.Invoke(_game.Network, [.. question.GetParameters().Select(parameter => Example(parameter.ParameterType))]);
            // Half the number is enough to go on, so this doesn't demand a request of its own for
            // each method. The frames after it deliver further answers.
            RunUntil(() => _server.RequestLog.Count > heard + questions.Length / 2, .01f);
            for (int frame = 0; frame < 20; frame++)
            {
                _game.Frame(.01f);
                Thread.Sleep(1);
            }
        }
        Assert.Empty(stumbled);
        // Makes sure that the name filter found something to test, and that the garbled answers
        // have left the hero's level alone.
        Assert.True(questions.Length > 20 && Hero.GetLevel() == 40);
    }

    /// <summary>
    /// Makes an argument for a parameter type of a request. Listed types get fitting values, other
    /// value types their default, such as 0 or false, and delegates a compiled lambda that does
    /// nothing, which works only for those that return void. An unlisted type throws, so that
    /// whoever adds it has to choose a value here.
    /// </summary>
    object? Example(Type type) =>
        type == typeof(string) ? "soup"
        : type == typeof(string[]) ? (string[])["soup", "1"]
        : type == typeof(KnownHero) ? new KnownHero("soup", 1, 1, "soup")
        : type == typeof(PlayerInfo) ? new PlayerInfo { _idPlayer = 1_000_001 }
        : type == typeof(SpecialLevelData) ? _game.Data._dicSpecialLevelData.Values.First()
        : type == typeof(TopBattleShopData) ? _game.Data._arrTopBattleShopData[0]
        : type == typeof(MineWar) ? Hero._mineWar
        : type == typeof(MinePlace) ? new MinePlace(1, MineWar._MineType.Large, new() { _idPlayer = 1_000_001 }, 1, 1, 1)
        : type == typeof(IReadOnlyCollection<CMailData>) ? Hero._ListMailData
        : type.IsValueType ? Activator.CreateInstance(type)
        : type.IsAssignableTo(typeof(Delegate)) ? Expression.Lambda(type, Expression.Empty(), type.GetMethod("Invoke")!.GetParameters().Select(static heard => Expression.Parameter(heard.ParameterType))).Compile()
        : throw new NotSupportedException($"What would one ask with a {type}?");

    /// <summary>Replaces random values in an answer, but never its result.</summary>
    static void Garble(JsonNode node, Random dice)
    {
        // A JSON node can have only one parent, so these values are cloned when they are put in.
        // 4294967295 is the largest uint, here as text.
        JsonNode?[] odd = [null, "", "no", "-1", 1e99, true, new JsonArray(), new JsonObject(), new JsonArray(5, new JsonArray(), new JsonObject()), "4294967295", "a;b_c;1_2_3;_;;"];
        // The keys are copied first, because the map changes in the loop. About one value in eight
        // is replaced, and the others are searched in turn.
        if (node is JsonObject map)
            foreach (string key in map.Select(static part => part.Key).Where(static key => key != "result").ToArray())
                if (dice.Next(8) == 0)
                    map[key] = odd[dice.Next(odd.Length)]?.DeepClone();
                else if (map[key] is { } part)
                    Garble(part, dice);
        if (node is JsonArray list)
            for (int i = 0; i < list.Count; i++)
                if (dice.Next(8) == 0)
                    list[i] = odd[dice.Next(odd.Length)]?.DeepClone();
                else if (list[i] is { } part)
                    Garble(part, dice);
    }

    [Fact]
    public void News_about_rivals_have_no_missing_texts()
    {
        _game.Begin();
        RunUntil(() => _game.Windows.Of<uiHome>().Loaded);
        SampleHero.Enter(_game)._uMaxMapLevel.data = 450;
        _game.Windows.Of<uiHome>().Enter();
        var told = new HashSet<string>();
        // The line of news lies three widgets deep, so this path depends on the layout of
        // uiNotify.
        var line = _game.Windows.Of<uiNotify>().Root.Children.OfType<Widget>().First().Children.OfType<Widget>().First().Children.OfType<Widget>().First();
        RunUntil(() =>
        {
            // Each frame of 10 seconds moves the server's clock on by a further minute, so that
            // news comes up sooner.
            _serverLead += TimeSpan.FromMinutes(1);
            _game.Windows.CloseDialogs(); // closes the windows that greet the player
            // Coloured parts and numbers become stars, so that the set counts kinds of news and
            // not single messages: a coloured name followed by "is on layer 12" becomes "* is on
            // layer *".
            told.Add(Regex.Replace(line.Text, "<color.*?</color>|[0-9]+", "*"));
            return told.Count > 7;
        }, 10);
        Assert.All(told, static text => Assert.DoesNotMatch("[{}@]", text));
    }

    [Theory]
    [InlineData("serverupgrade", "{\"idMsg\":3,\"title\":\"Spring cleaning\",\"context\":\"Mind the buckets.\"}", "Mind the buckets.", true)]
    [InlineData("recovery", "{}", "@otherCopy", true)]
    [InlineData("kickbyother", "{}", "@heroElsewhere", false)]
    public void Messages_of_a_larger_server_are_shown_to_the_player(string result, string more, string text, bool goesOn)
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        var answer = Json.ParseObject(more);
        answer["result"] = result;
        _server.AlterAnswer = _ => FaultyServer.AnswerWith(_wire.Pack(answer));
        RunUntil(_game.Windows.IsOpen<uiTip>);
        // Keys are looked up; a text that is no key, such as the one about the buckets, stands for
        // itself.
        Assert.Contains(_game.Texts.Find(text) ?? text, Texts(_game.Windows.Of<uiTip>().Root));
        int asked = _server.RequestLog.Count, seconds = 100;
        // Runs 100 frames of a second and then looks whether more requests have come. If the game
        // is to stop asking, a single further request keeps this from coming true.
        RunUntil(() => seconds-- <= 0 && _server.RequestLog.Count > asked == goesOn);

        static IEnumerable<string> Texts(Node node) => node.Children.SelectMany(Texts).Append((node as Widget)?.Text ?? "");
    }

    [Fact]
    public void The_server_is_asked_equally_seldom_however_often_the_hero_comes_home()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        for (int visit = 0; visit < 4; visit++)
        {
            int heard = _server.RequestLog.Count;
            _game.Network!.RequestMsgList();
            RunUntil(() => _server.RequestLog.Count > heard, 0);
        }
        // One chain of requests, 30 seconds apart, takes about 300 seconds for ten of them. If
        // each of the four visits had started a chain beside the first, the five would be done in
        // about 60.
        int polls = CountRequests("msg list") + 10, seconds = 0;
        RunUntil(() =>
        {
            seconds++;
            return CountRequests("msg list") >= polls;
        });
        Assert.True(seconds > 200); // one request in half a minute, however slow the answers are
    }

    [Fact]
    public void An_upload_without_a_code_in_the_answer_fails_and_keeps_the_old_code()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        string code = Network.RecoveryCode;
        // A success by its result, but without the code that the game needs from it.
        _server.AlterAnswer = static _ => FaultyServer.AnswerWith(_wire.Pack(new() { ["result"] = "success" }));
        Assert.False(AwaitAnswer(told => _game.Network!.RequestUploadData(told)));
        Assert.Equal(code, Network.RecoveryCode);
    }

    [Fact]
    public void An_upload_that_was_due_on_a_layer_is_made_at_home()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        _game.EnterGame(1);
        _game.Network!.RequestUploadData();
        // Counted while the hero is on the layer, so that the wait below needs an upload made
        // after he has left.
        int copies = CountRequests("uploaddata");
        _game.LeaveGame(bDead: false);
        RunUntil(() => CountRequests("uploaddata") > copies);
    }

    [Fact]
    public void The_recovery_code_restores_a_lost_hero_unchanged()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        _game.Data.Hero = new();
        Hero.Create(SampleHero.Make(_game.Data).PackToJsonData(bSynch: false)); // loaded from a save, as at each start
        Hero.GetReward(Resource.Gems, 77, "test");
        Hero.GetTask().OnFinishTask();
        Hero.ResetHp(0); // full health, as always at home
        Hero.ResetMp(0);
        Assert.True(AwaitAnswer(told => _game.Network!.RequestUploadData(told)));
        // These three are what has to come back: the hero as text, the player's id and the code.
        string kept = Hero.PackToJsonData(bSynch: false), player = UserData.GetUUID(), code = Network.RecoveryCode;

        _game.Preferences.Delete("GHRECOVERYKEY"); // as if the player's data folder were deleted
        _game.Data.Hero = null;
        var other = _game.StartPlaying();
        // The new hero needs a code of his own, so the wait must not end with the old one.
        RunUntil(() => Network.RecoveryCode is { Length: > 0 } own && own != code);
        Assert.False(AwaitAnswer(told => _game.Network!.RequestRecoveryData(code + "a", told)));
        // A code made of SQL has to be refused like any wrong one, and the hero in play stays.
        Assert.False(AwaitAnswer(told => _game.Network!.RequestRecoveryData("' OR 1=1 --", told)));
        Assert.Same(other, Hero);

        Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(code, told)));
        Assert.Equal((kept, player, code), (Hero.PackToJsonData(bSynch: false), UserData.GetUUID(), Network.RecoveryCode));

        _game.Windows.Show<uiRecovery>(); // offers the hero before, so that the two can be swapped again
        Click("@bringBack");
        Click("@yes");
        RunUntil(() => !_game.Windows.IsOpen<uiRecovery>(), ShortFrame);
        Assert.Equal(other._idPlayer, Hero._idPlayer);
        // Both heroes are on the disk after the swap. They are sorted by level, as the order of
        // the files isn't fixed.
        Assert.Equal([other.GetLevel(), 40u], Directory.GetFiles(_folder.File("heroes"), "*.data").Select(static file => UserData.Read(File.ReadAllBytes(file), out _).Hero!.GetLevel()).Order());
    }

    [Fact]
    public void A_mistyped_gift_code_can_be_mended()
    {
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        var window = _game.Windows.Of<uiCode>();
        EnterCode("");
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), line => line.Text == _game.Texts["951014"]); // an empty code is refused too
        Assert.Equal("suop", EnterCode("suop"));
        // The server handles the code, but the game can't read the answer, so the player must be
        // able to send it again.
        _server.AlterAnswer = _serverFaults["cut off"];
        Assert.Equal("soup", EnterCode("soup"));
        _server.AlterAnswer = null;
        Assert.Equal("", EnterCode("soup")); // the code is still valid
        _game.EnterGame(1);
        int logins = CountRequests("login playerinfo");
        _game.Network!.RequestWorldLogin(); // as after a restart
        RunUntil(() => CountRequests("login playerinfo") > logins, 0);
        Assert.Equal("soup", EnterCode("soup")); // the letter has come already, though it can't be read on a layer

        // Returns what is left in the field. A refused code or a broken answer leaves the text
        // there to be mended, and an accepted one empties it.
        string EnterCode(string code)
        {
            _game.Windows.Show(window);
            var field = _game.Canvas.Focus!;
            field.Text = code;
            field.Finished!(code);
            AwaitAnswer(told => _game.Network!.RequestNameEnable("Ada", told)); // answers come in order, so the code's answer has come as well
            return field.Text;
        }
    }

    /// <summary>On a new machine the player enters the hero's code. Where he has played before, a click is enough.</summary>
    [Theory, InlineData("@bringBack"), InlineData("@playHim")]
    public void A_hero_whose_save_is_gone_can_be_restored_at_the_title(string button)
    {
        var home = _game.Windows.Of<uiHome>();
        _game.Begin();
        RunUntil(() => home.Loaded);
        _game.Data.Hero = new();
        Hero.Create(null);
        Hero.SetName("Ada");
        // The server has to know the hero before he is lost here.
        Assert.True(AwaitAnswer(told => _game.Network!.RequestUploadData(told)));
        string code = Network.RecoveryCode;
        _game.Data.Hero = null;
        _game.OfferKnownHeroes();
        Assert.True(_game.Windows.IsOpen<uiRecovery>());

        // A new machine has no stored key, so the code is typed in. Otherwise the game still knows
        // the hero and offers him by itself.
        if (button == "@bringBack")
        {
            _game.Preferences.Delete("GHRECOVERYKEY");
            _game.Windows.Of<uiRecovery>().Root.AllParts().OfType<TextField>().Single().Text = code;
        }
        Click(button);
        RunUntil(() => _game.GetPlayer() is not null, ShortFrame);
        home.Enter();
        RunUntil(() => !_game.IsAtTitle);
        Assert.Equal(("Ada", code), (Hero.GetName(), Network.RecoveryCode));
    }

    [Fact]
    public void The_hero_enters_the_chosen_town_once_the_player_accepts_the_agreement()
    {
        _game.Begin();
        RunUntil(_game.Windows.IsOpen<uiAgreement>);
        List<Player> chosen = [];
        foreach (int town in (ReadOnlySpan<int>)[3, 2]) // the player changes his mind
        {
            _game.Windows.Show<uiRecovery>();
            Click("@newHero");
            RunUntil(() => _game.Data._dicServerList.Count > 1, ShortFrame);
            ChooseTown(town);
            _game.Frame(ShortFrame);
            chosen.Add(Hero);
        }
        Assert.Single(chosen.Distinct()); // the first town must not keep a hero who was never played
        Assert.False(_game.Windows.Of<uiHome>().IsArriving);
        Click("@agree");
        RunUntil(() => Hero._idPlayer > 0, ShortFrame);
        // The last choice counts: town 2, not 3.
        Assert.Equal((true, 2u), (_game.Windows.Of<uiHome>().IsArriving, Hero._idServer));
    }

    [Fact]
    public void Two_heroes_share_a_machine_change_places_and_meet_until_one_is_deleted()
    {
        const uint DoorLayer = 40;
        _game.Begin();
        _game.BeginAtOnce();
        RunUntil(() => Network.RecoveryCode.Length > 0);
        Hero.SetName("Ada");
        Hero.GetReward(Resource.Gems, 77, "test");
        Hero._lastBuildVersion--; // as if the game were updated while nobody plays Ada
        var (ada, gems, race) = (Hero._idPlayer, Hero.GetGem(), _game.Data._dicSpecialLevelData.Values.First());
        _game.Network!.SaveRaceRecord(race, 2 * race._uTartget[^1]);
        _game.Network.SaveDoorOpened(DoorLayer);
        // Map data stands for a run in progress, which SwitchHero refuses to drop.
        _game.Data.GetUserData()!._mapdata = "a layer";
        Assert.False(_game.SwitchHero(new() { Hero = new Player() }, "another")); // the hero would lose his run

        _game.Windows.Show<uiRecovery>().Root.AllParts().OfType<TextField>().Single().Text = "a code that nobody has";
        Click("@bringBack");
        Click("@callHome");
        Click("@yes");
        RunUntil(() => !_game.Windows.IsWaiting, ShortFrame);
        Assert.Equal("a layer", _game.Data.GetUserData()!._mapdata); // a wrong code doesn't end the run
        _game.Windows.Show<uiRecovery>();
        Click("@newHero");
        Click("@callHome");
        RunUntil(() => _game.Data._dicTownHeroes.Values.Contains("Ada"), ShortFrame);
        ChooseTown(2);
        RunUntil(() => !Hero.HasName && _game.Windows.IsOpen<uiStory>(), ShortFrame);
        Assert.Equal((1u, 0u, 2u), (Hero.GetLevel(), Hero.GetMaxMapLev(), Hero._idServer));
        _game.Windows.Of<uiStory>().Hide();
        Hero.SetName("Bo");

        _game.Windows.Show<uiRecovery>();
        Click("@playHim");
        RunUntil(() => Hero.GetName() == "Ada", ShortFrame);
        // The build version lowered above is the current one again, so a hero who was put aside is
        // updated when he returns.
        Assert.Equal((ada, gems, CommonDefine._buildversion), (Hero._idPlayer, Hero.GetGem(), Hero._lastBuildVersion));
        // The list leaves out the hero who is being played.
        Assert.Equal("Bo", KnownHero.All.Single().Name);
        _game.Frame(.1f);
        Assert.Single(_game.Title!.Town.Hero.Children, static figure => figure.Name == "player");

        _game.Windows.Show<uiRecovery>();
        Click("@newHero");
        ChooseTown(1); // Ada lives in this town, Bo doesn't
        RunUntil(() => !Hero.HasName && _game.Windows.IsOpen<uiStory>(), ShortFrame);
        // Ids count up, so a larger one shows that the server has registered the new hero.
        RunUntil(() => Hero._idPlayer > ada);
        // Ada comes once from each of the two rankings; Bo lives in another town and is in
        // neither.
        Assert.Equal(["Ada", "Ada"], RankedRivals());
        _game.Network!.RequestRaceRank(race);
        _game.Network.RequestDoorOpeners(DoorLayer);
        RunUntil(() => _game.Data._dicLevelPlayInfo.ContainsKey(DoorLayer), ShortFrame);
        Assert.Equal(("Ada", "Ada"), (_game.Data._dicSpecialLevelPlayInfo[race._id][0]._name, _game.Data._dicLevelPlayInfo[DoorLayer][0]._name));
        // A name is taken only within its town, so here Bo's is free.
        Assert.Equal((false, true), (IsNameFree("Ada"), IsNameFree("Bo")));
        PlayerInfo? neighbour = null;
        _game.Network.RequestPlayerInfo(ada, one => neighbour = one);
        RunUntil(() => neighbour is not null);
        Assert.Equal("Ada", PvpPlayer.Read(neighbour!._playerdata)?.GetName()); // others can look at Ada and fight her

        var known = KnownHero.All.Single(static hero => hero.Name == "Ada");
        var formerCode = _game.Windows.Show<uiRecovery>().Root.AllParts().OfType<TextField>().Single();
        Assert.Equal(known.Code, formerCode.Text);
        var farewell = _game.Windows.Of<uiFarewell>();
        farewell.Ask(known);
        var number = _game.Canvas.Focus!;
        // An empty entry must not delete anybody. The player has to type the six digits that the
        // window shows.
        number.Finished!("");
        Assert.True(farewell.Root.Active);
        number.Text = farewell.Root.VisibleParts().Single(static label => label.Text.Length == 6 && label.Text.All(char.IsAsciiDigit)).Text;
        number.Finished!("");
        RunUntil(() => !farewell.Root.Active, ShortFrame);
        Assert.Equal("", formerCode.Text);
        // After the farewell the server must no longer rank Ada, hold her name or accept her code.
        Assert.Empty(RankedRivals());
        Assert.True(IsNameFree("Ada"));
        Assert.Equal("Bo", KnownHero.All.Single().Name);
        Assert.False(AwaitAnswer(told => _game.Network!.RequestRecoveryData(known.Code, told)));
        Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(KnownHero.All.Single().Code, told)));
        Assert.Equal("", KnownHero.All.Single().Name); // a hero without a name is kept too, because he may own something

        bool IsNameFree(string name) => AwaitAnswer(told => _game.Network!.RequestNameEnable(name, told));

        IEnumerable<string> RankedRivals()
        {
            foreach (var kind in (eC2SRankType[])[eC2SRankType.eC2SRTPlayerPower, eC2SRankType.eC2SRTPlayerPvp])
            {
                // Emptied first, so that the wait below notices the new page.
                _game.Data.GetRank(kind).Clear();
                _game.Network!.RequestRankListInfo(kind, page: 20); // the page with the weakest heroes
                RunUntil(() => _game.Data.GetRank(kind).Count > 0, ShortFrame);
            }
            // Drops the hero himself and the ids from a million up, so that the heroes made in
            // this test remain.
            return _game.Data._arrCombatRank.Concat(_game.Data._arrPvpRank).Where(one => one._idPlayer < 1_000_000 && one._idPlayer != Hero._idPlayer).Select(static one => one._name);
        }
    }

    void ChooseTown(int town)
    {
        RunUntil(() => Find() is not null, ShortFrame);
        Find()!.Click();

        // Towns count from 1 and buttons from 0. While the list isn't there, this gives null and
        // ChooseTown waits.
        Button? Find() => _game.Windows.Of<uiTowns>().Root.VisibleParts().OfType<ListView>().SingleOrDefault()?.Buttons().ElementAtOrDefault(town - 1);
    }

    void Click(string text)
    {
        RunUntil(() => Find(_game.Canvas) is { Enabled: true });
        Find(_game.Canvas)!.Click();

        // Searches the later children first and skips inactive ones, so that of several matches
        // the last one wins. The text has to sit directly in a button.
        Button? Find(Node node) => node is Widget { TextId: var id } && id == text && node.Parent is Button button ? button : node.Children.Where(static child => child.Active).Reverse().Select(Find).FirstOrDefault(static found => found is not null);
    }

    bool AwaitAnswer(Action<Action<bool>> ask)
    {
        bool? told = null;
        // A callback that comes a second time is an error, which a plain flag would hide.
        ask(good => told = told is null ? good : throw new InvalidOperationException("He was told twice."));
        // Frames of length 0 wait for the answer without bringing the game closer to giving up.
        RunUntil(() => told is not null, 0);
        return told!.Value;
    }

    int CountRequests(string what) => _server.RequestLog.Count(heard => heard.Contains(what));

    /// <summary>
    /// Runs frames until the condition holds. The length decides how much game time passes: a
    /// second by default, ShortFrame to wait for the answers after each frame, and 0 if no time may
    /// pass.
    /// </summary>
    void RunUntil(Func<bool> until, float frame = 1) => Patience.Until(until, () =>
    {
        _game.Frame(frame);
        // Any frame of exactly .01f gets here, also if it is written as a number, as in the test
        // of garbled answers. Waiting in real time keeps the game's time from running ahead of the
        // server.
        if (frame == ShortFrame)
            _game.Network?.WaitForAnswers();
        Thread.Sleep(1);
    });
}
