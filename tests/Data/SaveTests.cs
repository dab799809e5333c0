/*
 * Checks that the save and the cache survive restarts, damage, locked files and a change of hero.
 * SaveUserData and SaveCacheData just mark data as changed; a following frame or the closing of
 * the game writes it, which is why so many steps end with Frame(0). Restart closes the game, runs
 * the given action on the files and opens a new game, so tests reach the files at a time when
 * nobody writes them. The cache is back right after a restart, while the hero has to be loaded
 * with Load.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class SaveTests : IDisposable
{
    const string HeroName = "Ada 小", SaveName = "torvane_gh_local.data", CacheName = "torvane_gh_cache.data";

    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_hero_comes_back_even_if_the_preferences_are_lost()
    {
        var save = _game.Load().GetUserData()!;
        _game.Data.SaveUserData();
        _game.Frame(0);
        Assert.False(File.Exists(_game.File(SaveName))); // without a hero there is nothing to save

        (save.Hero, save._mapdata) = (new() { _sName = HeroName }, """{"layer":7}""");
        _game.Data.SaveUserData();
        _game.Data._oneKeyMaxAttr = true;
        _game.Data.SaveCacheData();
        _game.Restart(() => Array.ForEach(Directory.GetFiles(DataFolder.Path, "preferences.json*"), File.Delete)); // closing the game writes the save and the cache, which were only marked as changed
        Assert.True(_game.Data._oneKeyMaxAttr);

        var again = _game.Load().GetUserData()!;
        Assert.Equal((HeroName, """{"layer":7}"""), (again.Hero!._sName, again._mapdata));
        // Null shows that the save was read as it is and nothing had to be put aside.
        Assert.Null(_game.Data.UnreadableSave);
        Assert.DoesNotContain("Ada ", File.ReadAllText(_game.File(SaveName))); // with its space, because random bytes could contain a shorter text
    }

    [Fact]
    public void A_new_hero_is_saved_at_once_and_then_every_minute()
    {
        _game.Load();
        var hero = _game.Game.StartPlaying();
        _game.Frame(0);
        long gold = hero.GetMoney();
        hero.AddMoney(5); // without a request to save
        Assert.Equal(gold, Saved());
        // 620 frames of .1 seconds are 62 seconds, just over the minute after which the game saves
        // by itself.
        for (int frame = 0; frame < 620; frame++)
            _game.Frame(.1f);
        Assert.Equal(gold + 5, Saved());

        // Reads the file and not the running game, whose hero has the new gold at once.
        long Saved() => UserData.Read(File.ReadAllBytes(_game.File(SaveName))).Hero!.GetMoney();
    }

    [Fact]
    public void An_unreadable_save_is_reported_at_each_start_until_a_new_hero_plays()
    {
        SaveHero();
        // The last 32 bytes are the checksum, so 40 zeros spoil it and the 8 bytes before it.
        byte[] whole = File.ReadAllBytes(_game.File(SaveName)), damaged = [.. whole[..^40], .. new byte[40]];
        _game.Restart(() => File.WriteAllBytes(_game.File(SaveName), damaged));
        Assert.Equal(HeroName, _game.Load().Hero!._sName); // from the backup
        // Now the backup is damaged as well and can't stand in for the save.
        _game.Restart(() =>
        {
            File.WriteAllBytes(_game.File(SaveName), damaged);
            File.WriteAllBytes(_game.File(SaveName + ".back"), damaged);
        });
        // The second round shows that quitting without a hero neither replaces the bad save nor
        // silences the report.
        for (int start = 0; start < 2; start++)
        {
            Assert.Null(_game.Load().GetUserData()!.Hero);
            Assert.Equal(damaged, File.ReadAllBytes(_game.Data.UnreadableSave!));
            _game.Restart(); // the player has quit instead of going on
        }
        _game.Load().GetUserData()!.Hero = new();
        _game.Data.SaveUserData();
        _game.Frame(0);
        // The new hero's save must not have touched what was put aside.
        Assert.All(Directory.GetFiles(_game.File("."), "*.damaged*"), file => Assert.Equal(damaged, File.ReadAllBytes(file)));
    }

    [Fact]
    public void A_damaged_layer_costs_no_hero()
    {
        SaveHero();
        // The entry is changed through Entries, which writes a file that can be read again, so the
        // bad layer is the one thing wrong with it.
        var save = Entries.Read(File.ReadAllBytes(_game.File(SaveName)));
        save.Set("_mapdata", "?");
        // Without this the game could take the undamaged backup, and the test would prove nothing.
        File.Delete(_game.File(SaveName + ".back"));
        _game.Restart(() => File.WriteAllBytes(_game.File(SaveName), save.Write()));
        Assert.Equal((HeroName, true), (_game.Load().Hero?._sName, _game.Game.IsHeroAway)); // the layer isn't forgotten, so that the player is told of its loss
    }

    [Fact]
    public void No_flipped_bit_loads_as_another_hero()
    {
        SaveHero();
        byte[] whole = File.ReadAllBytes(_game.File(SaveName));
        // The player's id is static. A read that fails halfway must not leave another one behind.
        string player = UserData.GetUUID();
        // A fixed seed flips the same 200 bits in each run, so a failure can be repeated.
        var chance = new Random(3);
        for (int flip = 0; flip < 200; flip++)
        {
            byte[] damaged = [.. whole];
            damaged[chance.Next(whole.Length)] ^= (byte)(1 << chance.Next(8));
            Assert.ThrowsAny<Exception>(() => UserData.Read(damaged));
            Assert.Equal(player, UserData.GetUUID());
        }
        Assert.NotNull(UserData.Read(whole[..^32]).Hero); // older saves have no checksum
    }

    [Fact]
    public void What_the_disk_refused_is_written_a_little_later()
    {
        string inTheWay = _game.File(CacheName + ".new");
        // A folder with the name of the temporary file makes the write fail.
        Directory.CreateDirectory(inTheWay);
        _game.Data.AddBuyLog("paid");
        _game.Frame(0);
        _game.Frame(0);
        Assert.Single(_game.Errors, error => error.Contains(CacheName)); // the game doesn't try again in each frame
        Directory.Delete(inTheWay);
        // One second after the failure is too early for another attempt; six seconds in all are
        // enough.
        _game.Frame(1);
        Assert.False(File.Exists(_game.File(CacheName)));
        _game.Frame(5);
        _game.Frame(0);
        Assert.True(File.Exists(_game.File(CacheName)));
    }

    [Fact]
    public void A_cache_that_was_locked_at_the_start_is_saved_again_afterwards()
    {
        _game.Data.AddBuyLog("asked");
        FileStream? hold = null;
        // The file is held while the new game opens, so that game can't read its cache and starts
        // with an empty one.
        _game.Restart(() => hold = File.Open(_game.File(CacheName), FileMode.Open, FileAccess.Read, FileShare.None));
        hold!.Dispose();
        _game.Data.AddBuyLog("paid");
        _game.Restart();
        // What the locked file held is gone, but the new entry is saved: a failed read at the
        // start must not stop the game from writing its cache later.
        Assert.Equal(["paid"], _game.Data._dicPayStep);
    }

    [Fact]
    public void The_player_is_warned_once_each_time_the_game_cannot_save_for_a_while()
    {
        string inTheWay = _game.File(SaveName + ".new");
        _game.Load();
        _game.Game.StartPlaying();
        // The second round shows that a successful save makes the game ready to warn again.
        for (int times = 0; times < 2; times++)
        {
            int told = 0;
            Directory.CreateDirectory(inTheWay);
            for (int second = 0; second < 20; second++)
            {
                _game.Data.SaveUserData();
                _game.Frame(1);
                if (!_game.Game.Windows.IsOpen<uiTip>())
                    continue;
                Assert.True(told > 0 || second > 3); // a short failure isn't reported
                told++;
                // Closed at once, so that a second warning in the same round would open again and
                // be counted.
                _game.Game.Windows.Of<uiTip>().Close();
            }
            Assert.Equal(1, told);
            Directory.Delete(inTheWay);
            // Time enough for the next attempt, which succeeds now that the folder is gone.
            _game.Frame(6);
            _game.Frame(0);
        }
    }

    [Fact]
    public void Another_player_finds_nothing_of_the_old_one()
    {
        SaveHero();
        _game.Data._arrPvpRank.Add(new());
        _game.Data._oneKeyMaxAttr = true; // a setting of the player, which stays for the next hero
        // Changes hero and player id together. Lists that belong to the old player, such as the
        // ranking, are emptied.
        _game.Data.ReplaceUserData(new() { Hero = new() { _sName = "Bo" } }, Guid.NewGuid().ToString("n"));
        Assert.Empty(_game.Data._arrPvpRank);
        _game.Restart();
        Assert.True(_game.Data._oneKeyMaxAttr);
        Assert.Equal("Bo", _game.Load().Hero!._sName);
        Assert.Equal(HeroName, KnownHero.All.Single().Name); // the old hero can come back
    }

    [Fact]
    public void A_new_hero_after_a_lost_save_finds_nothing_of_the_old_one()
    {
        SaveHero();
        _game.Data._arrPvpRank.Add(new());
        _game.Data.SaveCacheData();
        // The star takes the backup too. The cache has another name and stays, with the old hero's
        // ranking in it.
        _game.Restart(() => Array.ForEach(Directory.GetFiles(DataFolder.Path, SaveName + "*"), File.Delete));
        Assert.Null(_game.Load().Hero);
        // It is the creation of a hero that clears the ranking, as no save was there to show a
        // change of player.
        _game.Game.CreateHero();
        Assert.Empty(_game.Data._arrPvpRank);
    }

    [Fact]
    public void The_cache_brings_back_all_that_it_took()
    {
        var data = _game.Data;
        data._patchName = "patch7";
        data._oneKeyMaxAttr = data._oneKeyPetAttr[2] = data._useRaidTicket = data._bAutoRecast = true;
        data._arrCombatRank.Add(new() { _idPlayer = 1, _uFace = 2, _keyvalue = 3, _level = 4, _name = "大", _playerdata = "{}", _strPFKey = "k", _combat = 5, _lastUpdateTime = 6 });
        // An entry with nothing but an id checks that fields never set survive as well.
        data._arrCombatRank.Add(new() { _idPlayer = 7 });
        data._arrCurrentPvpTargetList.Add(new() { _idPlayer = 8, _name = "Bo", _level = 9 });
        data._dicRideRank[7] = [new() { _idPlayer = 1, _name = "Cy", _keyvalue = 99 }];
        (data._lastRequestRideRankTime[7], data._lastRequestRideRankTime[9]) = (1000, 4000000000);
        data._arrAutoRecastSettings = [3, 5];
        data._sealedLandBeginTime = "2031-05-01";
        data.AddBuyLog("asked");
        data.AddBuyLog("paid");
        data._dicLogData[12] = new(12, 7, 900, 5, -3, "Shop.OnBuy");
        // Comparing the packed text before and after covers what the cache contains without naming
        // each field again.
        string kept = data.PackJsonData();

        _game.Restart();
        Assert.Equal(kept, _game.Data.PackJsonData());
        // 4000000000 is more than an int can hold, so a time read as int would fail here.
        Assert.Equal((2, "大", 4000000000u), (_game.Data._arrCombatRank.Count, _game.Data._arrCombatRank[0]._name, _game.Data._lastRequestRideRankTime[9]));

        // Without its id the first entry is skipped and the second, 7, is still read. A missing
        // count is worse: the length of the list is unknown, and the whole cache is refused.
        _game.Data.UnpackFromJsonData(kept.Replace("\"CMR_ID0\"", "\"other\"")); // a gap in a list
        Assert.Equal(7u, Assert.Single(_game.Data._arrCombatRank)._idPlayer);
        Assert.Throws<InvalidDataException>(() => _game.Data.UnpackFromJsonData(kept.Replace("\"PVPR_CNT\"", "\"other\"")));
    }

    /// <summary>Older versions saved mails in the cache, in another format. A mail without a status is unread.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Mails_in_the_format_of_the_first_versions_are_read(bool hasStatus)
    {
        var hero = _game.Load().Hero = new() { _sName = HeroName };
        if (hasStatus)
            hero.AddMailStatus(new() { uMailID = 12 });
        // Mail 13 was deleted by the hero, so it must not come back although the cache still lists
        // it.
        hero.AddMailStatus(new() { uMailID = 13, nHaveGet = CMailStatus.Deleted });
        _game.Data.SaveUserData();
        _game.Frame(0);
        // Numbers may be in quotes, a gift may be an array or an object, and entries may come in
        // any order. The list of gifts claims 3 but has no v1, and the two others are still read.
        _game.Data.UnpackFromJsonData("""
            {"CMR_CNT":0,"MLR_CNT":0,"PVPR_CNT":0,"_ListMailData_C":"2","_ListMailData_v1":{"_uID":13},
            "_ListMailData_v0":{"_uID":12,"_nType":"1","_uTitleID":5,"_strTitle":"","_uPutTime":70,"_uGetTime":0,"_nHaveGet":0,"_ListReward_C":3,"_ListReward_v0":["1","50"],"_ListReward_v2":{"_uItemID":2,"_nItemNum":"300"}}}
            """);
        // The save has to be loaded after the cache, since this is when the old mails reach the
        // hero. Loading also makes a new hero object, so the variable is set again.
        _game.Data.LoadUserData();
        hero = _game.Data.Hero!;
        var mail = Assert.Single(hero.WaitingMails);
        Assert.Equal((12u, 5u, 70u, 1, 1), (mail._uID, mail._uTitleID, mail._uPutTime.data, mail._nCanDel, hero._ListMailData.Count));
        Assert.Equal([(1u, 50), (2u, 300)], mail._ListReward.Select(static gift => (gift._uItemID, gift._nItemNum)));
    }

    void SaveHero()
    {
        _game.Load().Hero = new() { _sName = HeroName };
        _game.Data.SaveUserData();
        _game.Frame(0);
    }
}
