/*
 * Plays the whole game against a real server object in a temporary folder and checks that no hero
 * is lost when files vanish, break or are locked. The constructor starts the game with Ada; tests
 * add Bo, close the game, harm the folder, start again and compare names and gems with those noted
 * in _gems. Requests to the server are answered in later frames, so AwaitAnswer and Until keep
 * playing frames until something happens. Files are changed mostly between CloseGame and
 * StartGame, as the running game and server write to them too.
 */
using System.Collections.Concurrent;
using Gloamhold.Server;
using Microsoft.Data.Sqlite;

namespace Gloamhold.Tests;

/// <summary>Two heroes share a machine, and some of the game's files are lost, damaged or locked.</summary>
[Collection("game")]
public sealed class LostHeroTests : IDisposable
{
    const string SaveName = "torvane_gh_local.data", DatabaseName = "world.db", PreferencesName = "preferences.json";

    /// <summary>
    /// What happens to the folder while the game is closed. The keys are the test cases and the
    /// names shown for them; the action gets the folder's path.
    /// </summary>
    static readonly Dictionary<string, Action<string>> _mishaps = new()
    {
        ["nothing"] = static _ => { },
        ["the world is lost"] = static folder => DeleteFiles(folder, DatabaseName),
        ["the world is damaged"] = static folder => Array.ForEach(Directory.GetFiles(folder, DatabaseName + "*"), DamageFile),
        ["the preferences are lost"] = static folder => DeleteFiles(folder, PreferencesName),
        ["only the save and the heroes are left"] = static folder =>
        {
            DeleteFiles(folder, DatabaseName);
            DeleteFiles(folder, PreferencesName);
        },
        ["the save is lost"] = static folder => DeleteFiles(folder, SaveName),
        ["the waiting heroes are lost"] = static folder => Directory.Delete(Path.Combine(folder, "heroes"), recursive: true),
        ["the waiting heroes are damaged"] = static folder => Array.ForEach(Directory.GetFiles(Path.Combine(folder, "heroes")), DamageFile),
    };

    readonly TempFolder _folder = new();
    /// <summary>
    /// The gems each named hero must still have, by name. NameHero fills it.
    /// </summary>
    readonly Dictionary<string, long> _gems = [];
    GameApplication _game = null!;
    GameServer _server = null!;
    /// <summary>
    /// Added to the server's clock whenever the server asks for the time, so a change takes effect
    /// while it runs.
    /// </summary>
    TimeSpan _clockOffset;

    public LostHeroTests()
    {
        // The data folder must be set before the game opens, or it would look for its files
        // elsewhere.
        DataFolder.Path = _folder.Path;
        StartGame();
        NameHero("Ada", 77);
    }

    public static TheoryData<string> Mishaps => [.. _mishaps.Keys];

    /// <summary>
    /// Asked anew at each use, because a restored hero is another object than the one before.
    /// </summary>
    Player Hero => _game.GetPlayer()!;

    public void Dispose()
    {
        CloseGame();
        _folder.Dispose();
    }

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void Both_heroes_of_a_machine_come_back_complete_after_a_mishap(string mishap)
    {
        // Ada leaves her place to a new hero, who becomes Bo. From here on one of them plays and
        // the other waits.
        Assert.True(AwaitAnswer(told => _game.Network!.ReplaceWithNewHero(town: 1, told)));
        NameHero("Bo", 5);
        CloseGame();
        _mishaps[mishap](_folder.Path);
        StartGame();
        // Bo played last, so with his save intact the first round already has to fetch Ada. The
        // third round shows that a hero can be fetched again after having been put aside once
        // more.
        foreach (string name in new[] { "Ada", "Bo", "Ada" })
        {
            // Without a save there may be no hero or an unnamed one, and then the wanted hero is
            // fetched by code. The upper case shows that the case of a typed code doesn't matter.
            if (_game.GetPlayer() is not { } hero || hero.GetName() != name)
                Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(KnownHero.All.First(one => one.Name == name).Code.ToUpperInvariant(), told)));
            Assert.Equal((name, _gems[name]), (Hero.GetName(), Hero.GetGem()));
            // The server gets the current hero and the disk is written before the next round swaps
            // him out.
            Assert.True(AwaitAnswer(told => _game.Network!.RequestUploadData(told)));
            _game.Data.Write(atOnce: true);
            Assert.Equal(name == "Ada" ? "Bo" : "Ada", KnownHero.All.Single(one => _gems.ContainsKey(one.Name)).Name); // listed only once, even if a new server has given the hero another code
        }
    }

    /// <summary>The server saves no layers, but its copy of a hero may be from a time when he had one to return to.</summary>
    [Fact]
    public void A_hero_restored_from_the_server_comes_home_without_the_runes_of_his_layer()
    {
        _game.EnterGame(1);
        Hero.GetRoleStatus().AddStatus(MapLevelConfig.FirstRune, durationOverride: 0, unsaved: false, skillOwner: null);
        CloseGame();
        StartGame();
        // The hero was on a layer when the game closed, so this upload is a copy that still
        // carries the rune.
        Assert.True(AwaitAnswer(told => _game.Network!.RequestUploadData(told)));
        CloseGame();
        // With the save and the waiting heroes gone, the server's copy is the one left to restore
        // from.
        DeleteFiles(_folder.Path, SaveName);
        Directory.Delete(_folder.File("heroes"), recursive: true);
        StartGame();
        Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(KnownHero.All.First(static one => one.Name == "Ada").Code, told)));
        Assert.Equal((false, false), (_game.IsHeroAway, Hero.GetRoleStatus().HasStatus(MapLevelConfig.FirstRune)));
    }

    [Fact]
    public void The_code_of_the_current_hero_restores_no_older_copy_of_him()
    {
        // The upload makes sure that the server has a copy it could send back.
        Assert.True(AwaitAnswer(told => _game.Network!.RequestUploadData(told)));
        var ada = Hero;
        Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(Network.RecoveryCode, told)));
        // The same object must still be playing: a copy with equal values would fail here. The
        // request itself is answered with success.
        Assert.Same(ada, Hero);
    }

    /// <summary>Reads the saves before each step of each write, as the next start would find them after a kill.</summary>
    [Fact]
    public void A_kill_while_two_heroes_change_places_costs_neither_of_them()
    {
        Assert.True(AwaitAnswer(told => _game.Network!.ReplaceWithNewHero(town: 1, told)));
        NameHero("Bo", 5);
        _game.Data.Write(atOnce: true);
        // A concurrent queue, because the hook runs on whichever thread writes.
        var moments = new ConcurrentQueue<Dictionary<string, byte[]>>();
        using (new WriteHook(_folder, _ => moments.Enqueue(ReadSaves())))
            Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(KnownHero.All.First(static one => one.Name == "Ada").Code, told)));
        // The lower limit matters: if the hook never ran, the loop below would check nothing and
        // the test would pass.
        Assert.InRange(moments.Count, 20, 200);
        foreach (var moment in moments)
        {
            using var folder = new TempFolder();
            // Must exist before the files are written, since WriteAllBytes creates no folders, and
            // the search below would throw without it.
            Directory.CreateDirectory(folder.File("heroes"));
            foreach (var (name, data) in moment)
                File.WriteAllBytes(folder.File(name), data);
            // Backups are copied too but not listed as saves of their own; SafeFile is given the
            // main names, as at a real start.
            string[] saves = [folder.File(SaveName), .. Directory.GetFiles(folder.File("heroes"), "*.data")];
            var found = saves.Select(static save => new SafeFile(save).Read(static file => UserData.Read(file, out _))?.Hero).OfType<Player>().Select(static hero => (hero.GetName(), hero.GetGem()));
            // During the swap a hero may stand both in the save and among the waiting ones, so
            // duplicates are dropped. What remains must be both heroes with all their gems.
            Assert.Equal(_gems.Select(static hero => (hero.Key, hero.Value)).Order(), found.Distinct().Order());
        }
    }

    /// <summary>Another program has locked the server's database, or the database can't be opened at all.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_server_that_cannot_save_creates_and_deletes_no_hero_and_a_message_says_so(bool isLocked)
    {
        string world = _folder.File(DatabaseName), aside = _folder.File("aside");
        // The server creates its database in its own time, and the test needs the file in order to
        // lock or move it.
        Until(() => File.Exists(world));
        CloseGame();
        SqliteConnection? other = null;
        if (isLocked)
        {
            // Without pooling, Dispose really closes the connection and thereby releases the lock.
            // A pooled one would stay open and keep it.
            other = new(new SqliteConnectionStringBuilder { DataSource = world, Pooling = false }.ToString());
            other.Open();
            using var hold = new SqliteCommand("PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE", other);
            hold.ExecuteNonQuery();
        }
        else
        {
            // A folder with the name of the database can't be opened as one. The real file waits
            // aside and is moved back later.
            File.Move(world, aside);
            Directory.CreateDirectory(world);
        }
        StartGame();
        Assert.False(AwaitAnswer(told => _game.Network!.ReplaceWithNewHero(town: 1, told)));
        Assert.False(AwaitAnswer(told => _game.Network!.RequestRoleDelete(new("100002@bo", Level: 1, Layer: 1, "Bo"), told)));
        Assert.Equal("Ada", Hero.GetName());
        Until(_game.Windows.IsOpen<uiTip>);

        if (isLocked)
            other!.Dispose();
        else
        {
            Directory.Delete(world);
            File.Move(aside, world);
        }
        // Takes the server a minute ahead, so that the test needn't wait in real time for it to
        // try its database again.
        _clockOffset = TimeSpan.FromMinutes(1);
        Until(() => !_game.Windows.IsOpen<uiTip>()); // the game closes the question when the server can write again
        // The request refused above succeeds now, without a restart of the game.
        Assert.True(AwaitAnswer(told => _game.Network!.ReplaceWithNewHero(town: 1, told)));
    }

    [Fact]
    public void The_game_saves_again_if_another_program_holds_the_save_when_the_player_leaves()
    {
        int refusals = 3;
        // This gem comes after NameHero noted the total, hence the + 1 below.
        Hero.GetReward(Resource.Gems, 1, "test");
        using (new WriteHook(_folder, Refuse))
            _game.Save();
        Assert.Equal((true, 0, _gems["Ada"] + 1), (_game.IsSaved, refusals, UserData.Read(File.ReadAllBytes(_folder.File(SaveName))).Hero!.GetGem()));

        void Refuse(string file)
        {
            // The first check stops the count at 0. From 3, three attempts are refused and leave
            // 2, 1 and 0; the fourth passes and the count stays 0, as the test expects. Names with
            // an ending such as .new or .back don't match.
            if (file.EndsWith(SaveName) && refusals > 0 && refusals-- > 0)
                throw new IOException("Somebody reads it.");
        }
    }

    [Fact]
    public void No_other_hero_takes_over_while_the_save_fails_and_the_player_reads_why()
    {
        Assert.True(AwaitAnswer(told => _game.Network!.ReplaceWithNewHero(town: 1, told)));
        NameHero("Bo", 5);
        string ada = KnownHero.All.Single(static one => one.Name == "Ada").Code;
        using (new WriteHook(_folder, Refuse))
            foreach (var ask in (Action<Action<bool>>[])[told => _game.Network!.RequestRecoveryData(ada, told), told => _game.Network!.ReplaceWithNewHero(town: 1, told)])
            {
                // Replaces the message on the screen, so that the path found below comes from this
                // request and not from the one before.
                _game.Windows.HintText("@hero");
                Assert.False(AwaitAnswer(ask));
                Until(() => _game.Windows.Notify!.Root.VisibleParts().Any(line => line.Text.Contains(_folder.Path)));
            }
        Assert.Equal(("Bo", _gems["Bo"]), (Hero.GetName(), Hero.GetGem()));

        static void Refuse(string file)
        {
            if (file.EndsWith(SaveName))
                throw new IOException("The disk is full.");
        }
    }

    /// <summary>The save may be locked for good. It must not be overwritten, and the player can go on with another hero of this machine.</summary>
    [Fact]
    public void The_player_is_asked_about_a_save_that_stays_locked()
    {
        _game.EnterGame(1);
        CloseGame();
        using var hold = File.Open(_folder.File(SaveName), FileMode.Open, FileAccess.Read, FileShare.None);
        // Otherwise the game could read the backup and would have nothing to ask.
        File.Delete(_folder.File(SaveName + ".back"));
        // Not StartGame, because the test has to watch the game wait for the file.
        OpenGame();
        var tip = _game.Windows.Of<uiTip>();
        // The scene's clock advances by a second with each frame, so the 25 seconds below pass
        // quickly.
        double since = _game.Scene.Clock.RealNow;
        Until(() => _game.Windows.IsOpen<uiTip>());
        Assert.True(_game.Scene.Clock.RealNow - since >= 25); // not earlier, even if another thread takes long to check the assets
        Assert.Contains(_folder.File(SaveName), string.Concat(tip.Root.VisibleParts().Select(static line => line.Text)));
        Assert.DoesNotContain(_game.Windows.Of<uiHome>().Root.VisibleParts(), static line => line.TextId == "@heldSave"); // the game no longer waits for the file
        tip.Root.Buttons().First(static button => button.VisibleParts().Any(static label => label.TextId == "@goOn")).Click();
        Assert.True(_game.Windows.IsOpen<uiRecovery>());
        Assert.True(AwaitAnswer(told => _game.Network!.RequestRecoveryData(KnownHero.All.Single().Code, told)));
        Assert.Equal(("Ada", _gems["Ada"], true), (Hero.GetName(), Hero.GetGem(), _game.ResumeGame())); // the hero is back on his layer
        Assert.Single(Directory.GetFiles(_folder.Path, SaveName + ".damaged-*"));
    }

    /// <summary>Returns the saves as they are at one moment. If another thread writes one meanwhile, all are read again.</summary>
    Dictionary<string, byte[]> ReadSaves()
    {
        // The files form one moment if the list of names and write times is the same before and
        // after reading. Otherwise, or if a file disappears in between, the next round starts
        // over.
        while (true)
            try
            {
                var before = ListSaves();
                var saves = before.ToDictionary(static file => file.Name, file => File.ReadAllBytes(_folder.File(file.Name)));
                if (before.SequenceEqual(ListSaves()))
                    return saves;
            }
            catch (FileNotFoundException)
            {
                // another thread has renamed it
            }
    }

    /// <summary>
    /// Sorted, because Directory.GetFiles promises no order and the caller compares two lists item
    /// by item. The names are relative to the folder, such as those under heroes, so that they can
    /// be written into another one.
    /// </summary>
    List<(string Name, DateTime Written)> ListSaves() =>
    [
        .. from file in Directory.GetFiles(_folder.Path, SaveName + "*").Concat(Directory.GetFiles(_folder.File("heroes")))
           where !file.EndsWith(".new") // such a file may be half written
           orderby file
           select (Path.GetRelativePath(_folder.Path, file), File.GetLastWriteTimeUtc(file)),
    ];

    /// <summary>
    /// The star also catches companions of the file, such as the .back of a save.
    /// </summary>
    static void DeleteFiles(string folder, string name) => Array.ForEach(Directory.GetFiles(folder, name + "*"), File.Delete);

    /// <summary>
    /// Keeps the first half and fills the rest with zeros, so the beginning still looks right. An
    /// odd length shrinks by one: 7 bytes become 3 + 3.
    /// </summary>
    static void DamageFile(string file)
    {
        byte[] data = File.ReadAllBytes(file);
        File.WriteAllBytes(file, [.. data[..(data.Length / 2)], .. new byte[data.Length / 2]]);
    }

    void NameHero(string name, int gems)
    {
        Hero.SetName(name);
        Hero.GetReward(Resource.Gems, gems, "test");
        // Noted after the reward and read from the hero, so gems he already had are counted too.
        _gems[name] = Hero.GetGem();
    }

    void StartGame()
    {
        OpenGame();
        _game.BeginAtOnce();
    }

    /// <summary>
    /// Opens game and server on the files that are in the folder now. The server is connected
    /// before Begin, and the fixed seed makes the game's random choices repeatable.
    /// </summary>
    void OpenGame()
    {
        _game = new(GameAssets.All, new(_folder.File(PreferencesName)));
        _game.Seed(1);
        _game.Connect(_server = new(new(GameAssets.All), _folder.File(DatabaseName)) { Clock = () => DateTimeOffset.UtcNow + _clockOffset });
        _game.Begin();
    }

    void CloseGame()
    {
        // Saves while the server is still there, then closes both, so that a test can change their
        // files.
        _game.Save();
        _server.Dispose();
        _game.Dispose();
    }

    bool AwaitAnswer(Action<Action<bool>> ask)
    {
        // Null means that no answer has come yet, which keeps a refusal (false) apart from
        // silence.
        bool? told = null;
        ask(good => told = good);
        Until(() => told is not null);
        return told!.Value;
    }

    /// <summary>Plays until a condition is true. Each frame counts as a second, but the server needs real time for its answers.</summary>
    void Until(Func<bool> condition) => Patience.Until(condition, () =>
    {
        _game.Frame(1);
        Thread.Sleep(1);
    });
}
