/*
 * Runs the testers' commands on a sample hero and compares what they change or answer. Most tests
 * call RunCMD directly, which returns an empty text for a plan that works and a usage line or
 * message for input it can't use; two go through the keyboard and the console window. The table of
 * commands is played from top to bottom on one hero, so its rows depend on their order. The last
 * test tries out a plan and then checks that the hero is as he was before.
 */
using Gloamhold.Desktop;

namespace Gloamhold.Tests;

/// <summary>The console for testers: each command, tried with a hero who has everything.</summary>
[Collection("game")]
public sealed class ConsoleTests : GameTests
{
    public ConsoleTests()
    {
        _game.BeginAtOnce();
        _game.SetServerTime((uint)new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds());
        SampleHero.Enter(_game);
    }

    /// <summary>
    /// Looked up at each use, so it follows the game when another hero takes the place of the
    /// current one.
    /// </summary>
    Player Hero => _game.GetPlayer()!;

    /// <summary>Each command, the value that it changes, and the result. A long is the difference from the old value, anything else the new value.</summary>
    static readonly (string Line, Func<Player, object> What, object Becomes)[] _commands =
    [
        ("ADDGEM 5", static hero => hero.GetGem(), +5L),
        ("addGem -3", static hero => hero.GetGem(), -3L),
        ("ADDREWARD 3 7", static hero => hero.GetPetFood(), +7L),
        ("ADDREWARD 3 7 9", static hero => hero.GetPetFood(), +0L),
        ("ADDSOUL 9", static hero => hero.GetSoul(), +9L),
        ("ADDARTIFACTGEM 4", static hero => hero.GetItemAmount(Resource.ArtifactGems), +4L),
        ("REMOVEARTIFACT", static hero => hero._dicArtifacts.Count, 0),
        ("ADDARTIFACT 1 3", static hero => (long)hero._dicArtifacts.Count, +1L),
        ("ADDMINEWAR 3", static hero => (long)hero._mineChallenge.data, +3L),
        ("ADDVIPPOINT 20", static hero => (long)hero._uVipPoint.data, +20L),
        ("UNLOCKALLMINE", static hero => (long)hero.GetMineFieldTotal(), +4L),
        ("RESETREFRESHTIMES", static hero => hero._uRefreshTimes[1], GameSwitch._uMaxRefreshTimes),
        ("ResetDeadReviveTimes", static hero => hero._nDeadReviveVideoNum.data, GameSwitch._nDeadVideoNum),
        ("SETMAXLEV 123", static hero => hero.GetMaxMapLev(), 123u),
        ("ADDMINEWAR -1000", static hero => hero._mineChallenge.data, 0),
        ("RESETHELP 64", static hero => hero._uLearnFlag, ulong.MaxValue),
        ("RESETHELP 0", static hero => hero._uLearnFlag, ulong.MaxValue - 1),
        ("UNLOCKWING 4", static hero => (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel), (4u, 1u, 0u)),
        ("DELRIDE", static hero => hero._dicRide.Count, 0),
        ("GETALLCARD", static hero => hero._ListMansterCardStatus.Count(static card => card._status == _eMonsterCardStatus.GET), DataManager.Instance()._ListMonsterCardData.Count),
        ("LOCKCARD", static hero => hero._ListMansterCardStatus.Count, 0),
        ("EXPLORE 28", static hero => hero.GetExploreTask().GetLeftTime() / Calendar.Day, 27u),
    ];

    /// <summary>
    /// Rows build on earlier ones: REMOVEARTIFACT empties the collection before ADDARTIFACT adds
    /// one, and RESETHELP 64 sets all flags before RESETHELP 0 clears the lowest, which leaves
    /// ulong.MaxValue - 1. ADDMINEWAR -1000 shows that the count stops at 0.
    /// </summary>
    [Fact]
    public void Each_command_does_what_it_says()
    {
        // The two ADDPETBALL commands below take 14 balls away, so the hero must own at least that
        // many.
        Hero.GetPurse(Resource.PetBalls)!.Add(20);
        foreach (var (line, what, becomes) in _commands)
        {
            object before = what(Hero);
            _game.Windows.RunCMD(line);
            // The boxed type chooses the meaning: +5L asks for the old value plus 5, while 123u is
            // the new value itself. The cast unboxes and accepts nothing but a long, which is why
            // the table converts its counts to long wherever it expects a difference.
            object expected = becomes is long more ? (long)before + more : becomes;
            // Equals on boxed numbers compares the type too, so an expected 0 doesn't match a
            // value of 0L.
            Assert.True(expected.Equals(what(Hero)), $"{line}: {what(Hero)} in place of {expected}");
        }
        long balls = Hero.GetItemAmount(Resource.PetBalls);
        _game.Windows.RunCMD("ADDPETBALL 7");
        _game.Windows.RunCMD("ADDPETBALL -7"); // this command takes the amount away, whatever its sign
        Assert.Equal(balls - 14, Hero.GetItemAmount(Resource.PetBalls));
        // A missing or unreadable number brings back the usage, and an unknown word comes back
        // with a question mark.
        Assert.Equal("ADDITEM item [count]", _game.Windows.RunCMD("ADDITEM"));
        Assert.Equal("ADDARTIFACTGEM count", _game.Windows.RunCMD("ADDARTIFACTGEM -x"));
        Assert.Equal("ADDGEMS?", _game.Windows.RunCMD("ADDGEMS 5"));
    }

    /// <summary>Tries all commands one after the other, with numbers that may mean nothing.</summary>
    [Fact]
    public void No_command_harms_the_game()
    {
        var faults = new List<string>();
        _game.Scene.Failed += (error, _) => faults.Add(error.ToString());
        // The last round uses 4000000000, which fits a uint but not an int, whose limit is
        // 2147483647.
        foreach (string numbers in (string[])["", " 1 2", " 4000000000 1"])
            foreach (var command in Commands.All)
            {
                _game.Windows.RunCMD($"{command.Word}{(command.Word == "ARTIFACT" ? " 99" : numbers)}"); // ARTIFACT would draw billions of times
                // Lets the scene run on, so that a fault which comes a little later is still
                // reported with the command that caused it.
                Wait(.1f);
                Assert.True(faults.Count == 0, $"{command.Word}{numbers}: {faults.FirstOrDefault()}");
            }
        // Case doesn't matter when a command is typed, so two words that differ only in case would
        // compete for the same input.
        Assert.Equal(Commands.All.Length, Commands.All.DistinctBy(static command => command.Word, StringComparer.OrdinalIgnoreCase).Count());
    }

    [Fact]
    public void The_consoles_key_is_a_letter_while_the_player_types_a_name()
    {
        // Without this call the key would do nothing at all, and the first check would prove
        // nothing.
        _game.AddConsole();
        _game.Windows.Show<uiRename>();
        Press(Key.Console);
        Assert.False(_game.Windows.IsOpen<uiConsole>());
        _game.Windows.Of<uiRename>().Close();
        Wait(0);
        Press(Key.Console);
        Assert.True(_game.Windows.IsOpen<uiConsole>());
    }

    [Fact]
    public void Tab_completes_a_command()
    {
        Press(Key.Console);
        Assert.False(_game.Windows.IsOpen<uiConsole>()); // the game was started without the console
        _game.AddConsole();
        Press(Key.Console);
        Type("addg");
        // Tab has to leave the line ready for an argument, since the 12 typed next must become the
        // number of gems.
        Press(Key.Tab);
        Type("12");
        long gems = Hero.GetGem();
        Press(Key.Enter);
        // Up brings back the last line and Enter runs it again, so the hero gets 12 gems twice, 24
        // in all.
        Press(Key.Up);
        Press(Key.Enter);
        Assert.Equal(gems + 24, Hero.GetGem());
        Press(Key.Back);
        Assert.False(_game.Windows.IsOpen<uiConsole>());

        // The wait after each text lets the game take in the letters before the next key is
        // pressed.
        void Type(string letters)
        {
            _game.Input.Typed = letters;
            Wait(0);
        }
    }

    [Fact]
    public void Commands_lead_to_a_layer_and_to_a_page_of_its_plans()
    {
        _game.Windows.RunCMD("GOTOLEV 90");
        _game.Windows.RunCMD("GOTOSCENE 130 17");
        var seen = _game.GetGameMap()!;
        Assert.Equal((130u, 17), (seen.Layer, seen.Page));
        // Loads the same page separately from the book, so the map is checked cell by cell against
        // its source.
        var plan = LayerPlan.Load(seen.Config.Book, 17)!;
        Assert.All(seen.Blocks, block => Assert.Equal(plan[block.X, block.Y], block.Cell));
    }

    /// <summary>Trying a plan shows all its blocks without monsters, and the hero keeps nothing of what he finds there.</summary>
    [Fact]
    public void A_tester_walks_over_a_plan_and_the_hero_keeps_nothing_of_it()
    {
        _game.ReadPlan = FloorPlanConverter.Convert;
        // The name of the folder matters: the map takes its biome, "kitchens", from it.
        string drawn = _folder.File("kitchens/try.txt");
        Directory.CreateDirectory(Path.GetDirectoryName(drawn)!);
        File.WriteAllText(drawn, "A try.\n\n#####\n#<.##\n##.C#\n##>##\n#####");
        Assert.Equal("", _game.Windows.RunCMD($"PLAN {drawn}"));
        Assert.Equal(("kitchens", 4), (_game.GetGameMap()!.Config.Biome, _game.GetGameMap()!.Blocks.Count(static block => block.IsOpen)));
        // Here a # parts < from >, and the command must answer with a message that begins with the
        // path of the file.
        File.WriteAllText(drawn, "A try.\n\n#####\n#<#>#\n#####");
        Assert.StartsWith(drawn, _game.Windows.RunCMD($"PLAN {drawn}"));

        long gold = Hero.GetMoney();
        string name = Hero.GetName();
        _game.Windows.RunCMD("PLAN 703");
        var map = _game.GetGameMap()!;
        Assert.Equal("tickworks", map.Config.Biome);
        Assert.DoesNotContain(map.Blocks, static block => block.IsGuarded);
        Assert.True(map.IsWayOpen);
        // ToArray fixes the list before the hero enters the first block, so blocks that change on
        // the way can't disturb the loop.
        foreach (var purse in map.Blocks.Where(static block => block.Kind is eBlockFuncType.eBFTypeMoneyBag or eBlockFuncType.eBFTypeChest).ToArray())
            map.OnEnter(Hero, purse, bRealEnter: true);
        Assert.True(Hero.GetMoney() > gold);
        // Saves while the richer hero is on the plan. Neither this nor leaving through the port
        // may carry the gold over, so name and gold must match the values taken before.
        _game.Data.SaveUserData();
        Wait();

        var way = map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeTransformPort);
        map.OnEnter(Hero, way, bRealEnter: true);
        PlayUntil(() => _game.Run is null);
        Assert.Equal((name, gold), (Hero.GetName(), Hero.GetMoney()));
        Assert.Equal("There is no such plan.", _game.Windows.RunCMD("PLAN 799"));
    }
}
