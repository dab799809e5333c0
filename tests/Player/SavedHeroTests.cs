/*
 * Guards the format of saves: a hero must come through writing and reading unchanged, the keys
 * must stay as listed, and saves of older or other builds must still load. Most tests take the
 * JSON from PackToJsonData, alter it where an old or foreign form is wanted, load it with Read,
 * and compare single fields or the lines that Values makes of the whole save. FullHero supplies
 * the sample: it fills a hero, loads him once, then uses reflection to change the fields marked as
 * saved. A newly marked field is thus covered without further work if ChangeField knows its type.
 */
using System.Numerics;
using System.Reflection;
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class SavedHeroTests : IDisposable
{
    const uint Potion = 401001;

    /// <summary>The keys that a save can have for the hero's own data. Most are names of fields: whoever renames a field must keep its key.</summary>
    const string Keys = """
        RD accid _fAccountGameTimeToday _mineChallenge _mineChallengeBuyTimes _worldMineChallengeBuyTimes _worldMineChallengeExCount trainPveLv _bFollowSns
        _bHaveGetVoucher _bTowerVideo _uVoucher _uCostVoucher _soulBead _soulGem _soulBeadCost _soulGemCost _bInitCard _nGem _nEnergy _nCostEnergy _nObsidian
        _uUseObsidian _uTotalObsidian _nSoul _uExp _nHp _nMp _fDropRateAddon _FTRAP _uLeaveAttrPoints _uPackageCnt _uStoreCnt _uReturnCityStoneCoolTime
        _uEnterLevelTimes _uMaxMapLevel _uNewFlag _uLockDoorKey _uLastLoginTime _uReliveTimes _nPVPToken _uLastFlashPVPTargetListTime _uPVPRankMax _uPVPRank
        _uPVPGetRewardTime _uRewardADTimes _mapEquip _uShareTimes _nRideCoin _nRideCoinTotal _nRideCoinCost _nRideGem _nRideGemTotal _nRideGemCost _active _activeTotal
        _nDemonCost _nWingCost ArtifactGem ArtifactGemCost IAPArtifactGem ArtifactGemTotal ArtifactIns ArtifactStarGem ArtifactLvGem ArtifactLvGemCost
        ArtifactLvGemTotal artifactconsume ArtifactResetLv DayTimes WeekTimes MonthTimes _uTotalSoulBead _uTotalSoulGem _uTotalVoucher _uTotalGoldEye _uTotalArtisan
        _uTotalNoblegem _uTotalEmpiregem _uTotalRoyalgem1 _uTotalRoyalgem2 _uTotalRoyalgem3 _uTotalRoyalgem4 _uTotalEng _uTotalDiamond _uTotalPetFood _uTotalPetBall
        _uTotalGoldEquit _uTotalMoney _uTotalSlive _uTotalTong _uTotalIron _uTotalTooth _uTotalTears _uTotalScale _uCompoundNobleGem _uIAPTotalGoldEye _uIAPTotalArtisan
        _uIAPTotalNoblegem _uIAPTotalEmpiregem _uIAPTotalRoyalgem1 _uIAPTotalRoyalgem2 _uIAPTotalRoyalgem3 _uIAPTotalRoyalgem4 _uIAPTotalEng _uIAPTotalPetFood
        _uIAPTotalPetBall _uIAPTotalGoldEquit _uIAPTotalMoney _uIAPTotalSlive _uIAPTotalTong _uIAPTotalIron _uIAPTotalTooth _uIAPTotalTears _uIAPTotalScale
        _uExploreLevelRewardStep _uLastEngeryAddTime _uVIPExpiryDate _uSuperVIPDate _uSuperVIPLastReward _uVIPDayGem _uVIPFreeSlotTimes _uCoinWeeklyCard _uFreeSlotTimes
        _nFreeShopFreetime _uGemSlotTimes _uTowerPVELevMax _uTowerPVELev _uTowerPVEHP _uTowerPVEMP _uDoubleEXPTime _uRuleLeaveTimes _uNoticeVersion _uMaxFightValue
        NewYearLayer NewYearID AutoRecast CtrlType viprwlv vippoint cvippoint fvippoint worldMineWarLog lastShareTime callTimes callTimesLeft callBox artifactFree
        artifactHalf artifactTimes normalitems tempitems _uMineWorkTotal mines _currentGameResult pvprd archievement task exploretask gemshop moneyshop equipshop
        killMonster itemcool _uComGem _uExploreTimes _fGameTime _uContinuousLogin _uExploreMaxLev _uDeadReturnTimes _uCostGem _uStrengthenCnt _uDemonCnt _uEmbedCnt
        _uRecastCnt _uForgingCnt _uPVPCnt _uTowerCnt _uRuleCnt _uMineUpgradeCnt _uNoAchvGem _uAchvGem _uIAPGem _uSocialLoginReward _nPetFoods _nPetBall _uReviewerDays
        _uLoginDays _uLoginDaysRewardDays _uLoginDaysRewardLastGetTime _uContinueLoginDays _uContinueLoginDaysRewardStep _uIAPInMap _uLimitOffsaleFlag _vipSubscription
        _uCanGet12HourEnergy _uBuyGemEnergyTimes _uRewardFlag _uLastRecoveryDataTime _uLastLoginServerTime datainitver BuyRecord GetEventRewardRecord DropExchageRecord
        eventshoplist ListResendRecord freshman _uCost AannouceRecord maillist mails weekcard _fMultiEventTime _uNextGetMultiTime _uMultiEndTime _uLastResetPetTime
        _nPetChip _uRaidTickets _uCostRaidTickets _uGetRaidTickets _uGetVipGiftNum _nCostPetChip _nGetPetChip _listlayerevent _listheaderboard mcardlist strreturn
        demonreturn ADDAY ADEXP ADFOOD ADCOIN ROHD1 ROHD2 ROHD3 ROHD3_2 popular slotData slotTicket slotTicketGet slotTicketUse refreshTimes RAID adSlot adcallslot
        callst callshop skipad artifactst artifactIns artifactIDParam artifacts shopad sgitemad cardad deadad raidtimead slotref petchipad pvprefad lastSlotAd
        lastRefTime celebrateShop soulOfDust gblevelinfo dialyGiftBox oplog _nLogID _bHaveRealName _isHaveAdult snapshotItemID curSnapshot changeSnapshot
        copySnapshotTime snapshot dialytask _dialyActiveTime _oneKeySell _RaidOneKeySell shortcurbar RedPack pvpknown minewarknown
        _worldMineChallengeUsed prizead runlevel runexp rungained runrunes runkills runchests runfinds quarters demonunits owed servicelater setout
        served friends friendsfrom acceptinvite worldgifts showcases seenwnd _nCostPetFood _nCostPetBall limitboxinfo minewarlog worldminewarlogs runlog towerchests withered eventsteps recast cart cartfilled
        """;

    /// <summary>Keys that the game no longer writes, and why.</summary>
    static readonly (string Why, string Keys)[] _unsavedKeys =
    [
        ("today's purchases tell it", "dialyGiftBox"),
        ("quarters tells it", "_uLastLoginTime _uLoginDaysRewardLastGetTime _uContinueLoginDays _uContinueLoginDaysRewardStep _uNextGetMultiTime ArtifactResetLv ADDAY"),
        ("eventsteps tells it", "GetEventRewardRecord"),
        ("it is told with all else that he has from events, under DropExchageRecord", "eventshoplist"),
        ("what a run has brought is kept under runlevel to runchests", "_currentGameResult"),
        ("only a platform's own screens would use it", "_fAccountGameTimeToday _vipSubscription"),
        ("nobody reads it", """
            _fDropRateAddon ArtifactIns datainitver _bTowerVideo _bInitCard _uComGem _uSocialLoginReward _bFollowSns _bHaveGetVoucher _bHaveRealName _isHaveAdult
            _uLastLoginServerTime _uLastRecoveryDataTime _uRewardFlag _uReturnCityStoneCoolTime _uReviewerDays _uShareTimes lastShareTime pvprefad lastSlotAd _uNewFlag
            _uDeadReturnTimes _uIAPInMap _uEmbedCnt _uRecastCnt _uTowerCnt _uCompoundNobleGem _uLastResetPetTime _uAchvGem _uNoAchvGem
            ListResendRecord oplog _uRuleLeaveTimes _uRuleCnt _uForgingCnt
            """),
        ("a build can be put by at any time", "copySnapshotTime"),
        ("another key tells it: _uMaxMapLevel", "_uExploreMaxLev"),
        ("only heroes of older days have star signs", "RD"),
    ];

    /// <summary>Fields whose values must fit the rest of the hero, so that the test can't change them alone.</summary>
    static readonly string[] _dependentFields = ["_uPackageCnt", "_uStoreCnt", "_uLeaveAttrPoints", "_uMineWorkTotal"];

    readonly RealGame _game = new();

    public void Dispose() => _game.Dispose();

    static IEnumerable<FieldInfo> Saved => typeof(Player).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(static member => member.CustomAttributes.Any(IsSaved));

    /// <summary>
    /// The attribute is found by its name alone, so whoever renames it must change this text too.
    /// </summary>
    static bool IsSaved(CustomAttributeData mark) => mark.AttributeType.Name == "SavedAttribute";

    [Fact]
    public void A_hero_is_written_read_and_written_again_the_same()
    {
        // A new hero shows that zeros and empty lists survive. A field that is missing from the
        // save would go unnoticed in him, because reading leaves the same default, so the full
        // hero is needed as well.
        var fresh = new Player();
        fresh.Create(null);
        foreach (var hero in new[] { fresh, FullHero() })
            Assert.Equal(Values(hero), Values(Read(hero.PackToJsonData(bSynch: false))));
    }

    [Fact]
    public void Every_key_is_there()
    {
        var own = JsonNode.Parse(FullHero().PackToJsonData(bSynch: false))!["extdata"]!.AsObject().Select(static value => value.Key).ToArray();
        // A key that the game stops writing has to be entered in `_unsavedKeys` with its reason,
        // and a new key in `Keys`; otherwise one of the two differences below is not empty.
        string[] kept = [.. Split(Keys).Except(_unsavedKeys.SelectMany(static left => Split(left.Keys)))];
        Assert.Equal(("", ""), (string.Join(' ', kept.Except(own)), string.Join(' ', own.Except(kept)))); // keys that are missing, and keys that are not listed
        // The attribute's first argument is the key, and null means that the field's own name
        // serves. If a new field fails here, FullHero or ChangeField has to give it a value that
        // gets written.
        Assert.Empty(Saved.Select(static field => field.CustomAttributes.First(IsSaved).ConstructorArguments[0].Value ?? field.Name).Except(own)); // fields that are empty in the sample

        // A null separator splits at any white space, so the line breaks and the indentation in
        // the lists above do not matter.
        static string[] Split(string keys) => keys.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>Many programs keep only 53 bits of a number in JSON.</summary>
    [Fact]
    public void Numbers_of_64_bits_are_saved_as_text()
    {
        // The largest 64-bit number, 2^64 - 1, lies far beyond 2^53. The second key shows that
        // even a 0 is written in quotes, so the type decides and not the size of the value.
        var own = JsonNode.Parse(new Player { _uLearnFlag = ulong.MaxValue }.PackToJsonData(bSynch: false))!["extdata"]!;
        Assert.Equal("\"18446744073709551615\" \"0\"", $"{own["freshman"]!.ToJsonString()} {own["ROHD1"]!.ToJsonString()}");
    }

    /// <summary>A save with all old formats at once.</summary>
    [Fact]
    public void A_hero_saved_by_the_first_versions_is_read_whole()
    {
        // Numbers come with and without quotes, and mines, slots and mail states come both as
        // lists and as objects, so each reader has to accept both forms. The keys stand at the
        // top, without `basedata` and `extdata`.
        var hero = Read("""
            {"LEV":"3","STR":"5","INT":0,"AGI":0,"VIT":3,"SK":{"SKA":0},"NAME":"Old","_nHp":"9","_nMp":"3","_uNewFlag":1,"_uExp":"20","_uLeaveAttrPoints":0,"_uMaxMapLevel":7,"_uPackageCnt":20,"_uStoreCnt":20,
            "_nGem":"77","_uCostGem":3,"_arrMine0":["1","0","0","700"],"_arrMine1":["1","0","0","6"],"_arrMine2":["1","0","0","7"],"_arrMine3":{"_uLevel":3,"_uWokers":"4","_uProductValue":8,"_uMineFieldAmount":"1","_arrMineFieldLevel0":19},"_uExtMoney":"30",
            "itempackage":{"slot10":{"id":401001,"Cnt":3,"LK":1},"slot60":["x","401001","2","0","0"]},"tempitems":[["0",2,"401001","1","0","0"]],
            "_nObsidian":30,"_uObsidianTotal":5,"_uUseObsidian":8,"_nRideCoin":12,"_uTotalVoucher":"50","_uVoucher":20,
            "_ListMailStatus_C":"1","_ListMailStatus_v0":{"uMailID":12,"nType":"2","nHaveGet":1,"uGetTime":7},
            "moneyshop":{"_nextFlashTime":5,"_cnt":1,"id0":10101,"cnt0":"2","item0":{"id":401001,"Cnt":1}},
            "RKID0":9,"RKLT0":"1000","RKID1":0,"RKLT1":0,"RKID2":8,"RKLT2":5,"ITEMCOOL0":"0","ITEMCOOL1":"1.5","mcardlist":[["2051","3","1","0"],["2052","1","0","1"],["2053","0","0","0"]]}
            """);
        // The gems gained are the 77 he holds and the 3 he has spent. His money is 700 from the
        // first mine and 30 from `_uExtMoney`.
        Assert.Equal((3u, 77L, 80L, 730L, 8L), (hero.GetLevel(), hero.GetGem(), hero.GetPurse(Resource.Gems)!.Gained, hero.GetMoney(), hero.GetItemAmount(Resource.Silver)));
        // The fourth mine is the one in object form, and its `_arrMineFieldLevel0` makes level 19
        // known.
        Assert.Equal((3u, 4u, true), (hero.Mines[3].Level, hero.Mines[3].GetWorker(), hero.HasMineLevel(19)));
        // Slot 10 keeps its number and its lock, but slot 60 becomes place 80.
        Assert.Equal((3u, 1, 2u, 0u), (At(10)._uOverlayCnt, At(10)._nEquitLock, At(80)._uOverlayCnt, hero.GetTempPackage().Items[0]._uOverlayCnt));
        // The old counts of obsidian contradict each other: 5 in total, yet 30 held and 8 used.
        // What he holds wins, so 30 are gained and none spent. Ride coins have no total, so the 12
        // held count as gained, and of 50 vouchers 20 are left, so 30 are spent.
        Assert.Equal((0L, 30L, 12L, 30L), (hero.GetPurse(Resource.Obsidian)!.Spent, hero.GetPurse(Resource.Obsidian)!.Gained, hero.GetPurse(Resource.RideCoins)!.Gained, hero.GetPurse(Resource.Vouchers)!.Spent));
        Assert.Equal((1, 7u, ulong.MaxValue), (hero.GetMailStatus(12)!.nHaveGet, hero.GetMailStatus(12)!.uGetTime, hero._uLearnFlag));
        // `RKID1` is 0 and names no monster, so two entries remain of three.
        Assert.Equal((2, 1000u, 5u, 1.5f), (hero._killTimes.Count, hero._killTimes[9], hero._killTimes[8], hero.GetItemCoolTime(1)));
        // The third card has neither chips nor a status and is dropped.
        Assert.Equal([(3, _eMonsterCardStatus.UNLOCK), (1, _eMonsterCardStatus.GET)], hero._ListMansterCardStatus.Select(static card => (card._nChipNum, card._status)));
        Assert.Equal((401001u, 2u), (hero.GetMoneyShop().Wares[0].Item._idData, hero.GetMoneyShop().Wares[0].Left));
        // Once converted, the hero must be stable: writing him in today's format and reading that
        // must change nothing more.
        Assert.Equal(Values(hero), Values(Read(hero.PackToJsonData(bSynch: false))));

        Item At(int place) => hero.GetItemPackage().Items[place];
    }

    /// <summary>The hero was on a layer when the game was updated. A run has been saved in two formats, which must give the same result.</summary>
    [Theory]
    [InlineData(""" ["","30","1","50",[["2","0","0"],["0","1","0"],[],[],["0","0","4"]],[["0",2,"401001","3","0","0"]]] """)]
    [InlineData(""" {"_strDate":"","_nExp":"30","_nLevel":"1","_nGold":"50","MONSTER0":"2","CHEST1":"1","RUNE4":"4","_itemCnt":"1","_item0":{"id":401001,"Cnt":3}} """)]
    public void The_finds_of_a_run_that_an_older_build_has_saved_are_known(string run)
    {
        var save = JsonNode.Parse(FullHero().PackToJsonData(bSynch: false))!;
        var own = save["extdata"]!.AsObject();
        // Today's keys must go, or they would tell of the sample's own run instead of the old one.
        // The run is then parsed twice, for the current run and for the log, because a JSON node
        // can have one parent only.
        foreach (string key in new[] { "runlevel", "runexp", "rungained", "runkills", "runchests", "runrunes", "runfinds", "runlog" })
            own.Remove(key);
        (own["_currentGameResult"], own["gamelog"]) = (JsonNode.Parse(run), new JsonArray(JsonNode.Parse(run)));
        var hero = Read(save.ToJsonString());
        // In the list form each row stands for one type and holds its monsters, chests and runes,
        // so the 4 at the end of the fifth row is four runes of type 4. The object form says the
        // same with `RUNE4`.
        Assert.Equal((30L, 50L, 2u, 1u, 4u), (hero.RunExp, hero.RunGold, hero._arrMonsterTypeAmount[0], hero._arrChestTypeAmount[1], hero._arrRuneTypeAmount[4]));
        // The find is written back under today's key as an id and a count.
        Assert.Equal("""["401001","3"]""", JsonNode.Parse(hero.PackToJsonData(bSynch: false))!["extdata"]!["runfinds"]!.ToJsonString());
        var before = hero._arrGameResultLog.Single();
        Assert.Equal((30L, 1u, 50L, (Potion, 3u)), (before.Exp, before.Levels, before.Gold, before.Finds.Single()));
    }

    /// <summary>Another build, or one with other tables, has saved the hero. Data that this build doesn't know must stay in the save.</summary>
    [Fact]
    public void Data_of_another_build_stays_in_the_save()
    {
        (string Part, string Key, string Saved)[] unknown =
        [
            ("basedata", "SK", """["9999901"]"""), ("basedata", "pets", """["9990001","1"]"""), ("basedata", "dicRide", """["999","1","2","3","4","0"]"""),
            ("basedata", "skin", "\"999\""), ("basedata", "equipment", """["10",2,"111110","1","0"]"""), ("basedata", "artifactstar", "\"999\",2"),
            ("extdata", "normalitems", """["3",2,"999999","1","0","0"]"""), ("extdata", "normalitems", $"""["4",3,"{Potion}","1","0","0"]"""), ("extdata", "normalitems", $"""["9999",2,"{Potion}","1","0","0"]"""),
            ("extdata", "artifacts", """["99","999","1","0","0","0","0","0","0","0","0","1","2","3","4","5"]"""),
        ];
        // The three `normalitems` are strange in one respect each: an id of 999999, a second entry
        // of 3 where the others have 2, and a place of 9999.
        string save = FullHero().PackToJsonData(bSynch: false);
        // Each entry is put in front of its list as plain text: `"skin":[` becomes
        // `"skin":["999",`. The sample must therefore have something in each of these lists,
        // because a comma before a closing bracket is not valid JSON.
        foreach (var (_, key, saved) in unknown)
            save = save.Replace($"\"{key}\":[", $"\"{key}\":[{saved},");
        var read = JsonNode.Parse(Read(save).PackToJsonData(bSynch: false))!;
        // The entry must come back letter for letter, but may stand anywhere in its list.
        Assert.All(unknown, one => Assert.Contains(one.Saved, read[one.Part]![one.Key]!.ToJsonString()));
    }

    [Fact]
    public void An_empty_record_in_a_list_is_left_out()
    {
        var hero = FullHero();
        var save = JsonNode.Parse(hero.PackToJsonData(bSynch: false))!;
        // The pattern picks lists whose first element is itself a list, so lists of plain values
        // and empty lists are passed over. Adding to an inner list is allowed here, since the loop
        // runs over the outer object, which does not change.
        foreach (var (key, value) in save["extdata"]!.AsObject())
            if (value is JsonArray and [JsonArray, ..] list && key is not ("mines" or "snapshot")) // an empty mine would lack its store, and an empty build keeps the slot that was paid for
                list.Add(new JsonArray());
        // The loaded hero must equal the one without the empty records, so each of them has to
        // vanish and may not become a record of zeros.
        Assert.Equal(Values(hero), Values(Read(save.ToJsonString())));
    }

    [Fact]
    public void Days_in_a_row_go_on_in_a_new_build()
    {
        const uint Now = 1_782_700_000;
        _game.Game.SetServerTime(Now);
        var save = JsonNode.Parse(new Player().PackToJsonData(bSynch: false))!;
        (save["extdata"]!["_uLoginDaysRewardLastGetTime"], save["extdata"]!["_uContinueLoginDays"], save["extdata"]!["_uContinueLoginDaysRewardStep"]) = (Now + 8 * Calendar.Hour, 11, 1);
        var hero = Read(save.ToJsonString());
        // The old stamp lies eight hours ahead of `Now` and still counts as today's: the hero
        // cannot sign in again, but his 11 days and his one step are kept, and the next step is
        // open to him.
        Assert.Equal((false, 11u, 1u, true), (hero.CanSignIn, hero.SignedDaysInRow, hero.SignedSteps, hero.CanTakeSignInStep));
    }

    /// <summary>Old formats are converted when a save is loaded, because all other code only knows today's.</summary>
    [Theory]
    [InlineData("BuyRecord", """ "_ListBuyRecord_C":2,"_ListBuyRecord_v0":{"_Time":"9","_fAmount":4.99},"_ListBuyRecord_v1":["6","10","gems","0"] """, """[[4.99,"9",null,null],["6","10","gems","0"]]""")]
    [InlineData("eventsteps", """ "_ListGetEventRewardRecord_C":"4","_ListGetEventRewardRecord_v0":"1023+2","_ListGetEventRewardRecord_v1":"7+0","_ListGetEventRewardRecord_v2":"1023+0","_ListGetEventRewardRecord_v3":"summer" """, """["1023","5","7","1"]""")]
    [InlineData("DropExchageRecord", """ "DropExchageRecord":[["6","0","3","9"]],"_ListEventShopRecord_C":1,"_LESRecord_v0":{"_uEventID":7,"_nIndex":2,"_Time":100},"eventshoplist":[{"_uEventID":8,"_nIndex":0,"_Time":101}] """, """[["6","0","3","9"],[7,2,1,100],[8,0,1,101]]""")]
    [InlineData("_uCost", """ "_uCost":0,"BuyRecord":[["6","1","a","0"],["30","2","b","0"],["0.99","3","c","0"],["5","4","d","1"]] """, "36")]
    [InlineData("pvprd", """ "pvprd":[],"PVPRD":{"cnt":1,"RD0_idpalyer":5,"RD0_keyvalue":1,"RD0_combat":2,"RD0_name":"Bo","RD0_strPFKey":"k","RD0_win":1,"RD0_time":"noon"} """, """[[5,1,2,"Bo","k",1,"noon",null]]""")]
    [InlineData("gblevelinfo", """ "gblevelinfo":["71","2"] """, """[["71","2",0]]""")]
    public void An_old_list_reads_like_a_new_one(string key, string old, string now)
    {
        // The fragment becomes an object, and Convert changes that object in place. In the
        // `eventsteps` case "1023+2" and "1023+0" set bits 2 and 0, which gives 5, "7+0" gives 1,
        // and "summer" has no step and is left out. In the `_uCost` case 6 and 30 give 36: the
        // 0.99 adds nothing, and the last purchase, whose fourth entry is 1, is not counted.
        var own = JsonNode.Parse($"{{{old}}}")!.AsObject();
        OldHero.Convert(own, 1);
        Assert.Equal(now, own[key]!.ToJsonString());
    }

    /// <summary>
    /// The higher the build, the shorter the list, because a hero has already had the changes made
    /// up to his build. Today's build must change nothing.
    /// </summary>
    [Theory]
    [InlineData(0, "mail 15, mail 16, mail 2, recast, gear, power, energy, points")]
    [InlineData(82, "mail 16, mail 2, recast, gear, power, energy, points")]
    [InlineData(96, "mail 2, gear, power, energy, points")]
    [InlineData(112, "mail 2, power, energy, points")]
    [InlineData(119, "mail 2, energy, points")]
    [InlineData(120, "mail 2")]
    [InlineData(CommonDefine._buildversion, "")]
    public void A_hero_of_an_older_build_gets_what_has_changed_since(uint build, string changed)
    {
        var (config, hero) = (_game.Data.GetGameConfig(), new Player());
        hero.Create(null);
        // Both bag and storage get the same known prices, old and new, so that the refund for
        // extra places does not depend on the real tables. The 60 expected in the first letter
        // rests on these numbers and on the 10 and 5 places bought below.
        foreach (string[] prices in new[] { config._arrBackSlotExtendCost, config._arrStoreSlotExtendCost })
            Array.Fill(prices, "0_10");
        foreach (string[] prices in new[] { config._arrOldBackSlotExtendCost, config._arrOldStoreSlotExtendCost })
            Array.Fill(prices, "30");
        hero.ExtendItempackage(bItempackage: true, 10);
        hero.ExtendItempackage(bItempackage: false, 5);
        (hero._uMaxMapLevel.data, hero._uMaxFightValue.data, hero._uVipPoint.data, hero._uCostGetVipPoint.data) = (300, 1_000_000_000, 50, 20);
        hero._ListBuyRecord.AddRange([new() { _fAmount = 154 }, new() { _fAmount = 154 }]);
        (hero._uGetVipGiftNum.data, hero._lastBuildVersion) = (1, build);
        // The hero has gained 40 more energy than he holds, and the upgrade has to book that as
        // spent. In the same way 50 VIP points less the 20 that came from spending must leave 30
        // free ones.
        hero.GetPurse(Resource.Energy)!.Gained = hero.GetEnergy() + 40;
        _game.Data.Hero = hero;

        // StartPlaying works on the hero known to the data and runs the upgrade for him.
        _game.Game.StartPlaying();
        // Only changes that reach the save count, so the hero is written and read before he is
        // examined.
        hero = Read(hero.PackToJsonData(bSynch: false));
        // Each change leaves a trace that becomes one word, in the order that the cases above use.
        // The gear, for example, is known by `_mapEquip` taking over the 300 of the top layer, and
        // the power by the invented 1,000,000,000 giving way to a lower value.
        string[] found = [.. hero._ListMailData.Select(static mail => $"mail {mail._uID}"), .. hero._uAutoRecast.data == 1 ? ["recast"] : Array.Empty<string>(), .. hero._mapEquip.data == 300 ? ["gear"] : Array.Empty<string>(),
            .. hero._uMaxFightValue.data < 1_000_000_000 ? ["power"] : Array.Empty<string>(), .. hero.GetPurse(Resource.Energy)!.Spent == 40 ? ["energy"] : Array.Empty<string>(), .. hero._uFreeGetVipPoint.data == 30 ? ["points"] : Array.Empty<string>()];
        Assert.Equal((changed, CommonDefine._buildversion), (string.Join(", ", found), hero._lastBuildVersion));
        if (build == 0)
            Assert.Equal((60, 2u), (hero._ListMailData[0]._ListReward.Single()._nItemNum, hero._uGetVipGiftNum.data));
    }

    /// <summary>Two small purchases bring fewer points than a large one.</summary>
    [Fact]
    public void Purchases_from_before_there_were_VIP_points_bring_them_one_by_one()
    {
        var hero = new Player();
        hero._ListBuyRecord.AddRange([new() { _fAmount = 5 }, new() { _fAmount = 5 }]);
        // Each purchase of 5 brings 30 points, hence 60, while a sum of 10 converted at once would
        // bring more. The 0 shows that points from purchases are not booked as free ones.
        VersionUpgrade.OnVersionUpgrade(95, hero);
        Assert.Equal((60u, 0u), (hero._uVipPoint.data, hero._uFreeGetVipPoint.data));
    }

    /// <summary>Returns a hero with something of everything, and with another value than a new hero in each saved field.</summary>
    Player FullHero()
    {
        var sample = _game.CreateFullHero();
        SampleHero.FillBag(sample, _game.Data);
        sample.GetTempPackage().CreateNewItem(Potion, 1, out _);
        sample.AddMonsterChip(2051, 3);
        sample.Gain(Resource.FirstDust, 4);
        sample.AddMailList(new() { _uID = 3, _strTitle = "a;b;c;d", _ListReward = { new(Resource.Gems, 5) } });
        sample.KeepSnapshot(0);
        // A record of default values is enough to give a list an entry. An empty list would show
        // neither that its records are written nor that they are read.
        sample._ListBuyRecord.Add(new());
        sample._ListWeekCardTime.Add(new());
        sample._ListDropExchageRecord.Add(new());
        sample._arrPVPRecord.Add(new() { _name = "Bo", _time = "noon" });
        sample.AddAnnounceRecord(3, 4);
        sample.SetTowerPveLev(2);
        sample.WinTowerFloor(sample.Tower!, sample.GetTowerPveLev());
        _game.Game.SetServerTime(1_782_700_000);
        sample.RedrawWheel();
        // The shop's ware is copied from the temporary package, so the potion must have been put
        // there before.
        sample.CelebrateShop.UnpackFromJsonData(JsonNode.Parse($$"""{"refresh":{{uint.MaxValue}},"items":[{{sample.GetTempPackage().Items[0].PackJsonData(0).ToJsonString()}}],"countAdd":["3"],"count":["2"],"prices":["90"],"pricesType":["2"]}""")!);
        var hero = Read(sample.PackToJsonData(bSynch: false)); // some of the changes count only after loading
        // The numbers differ from field to field, so two fields that share a key or are read
        // crosswise give a visible difference. One billion and the few hundred after it still fit
        // into an int.
        uint next = 1_000_000_000;
        foreach (var field in Saved)
            if (!_dependentFields.Contains(field.Name))
                ChangeField(hero, field, ++next);
        // This comes after the loop, which has changed fields directly without telling the
        // achievements. Otherwise their counts would change on the next load, and a hero written
        // and read again would not be the same.
        foreach (var deed in new[] { Deed.ReachedPower, Deed.ReachedLayer, Deed.ReachedLevel })
            hero.Did(deed, next + 1); // achievements count these only after loading
        hero.ResetHp(12);
        return hero;
    }

    /// <summary>
    /// Chooses by the value that the field holds now and not by its declared type. A field of a
    /// type without a case keeps its value, so a new kind of saved field needs a case here.
    /// </summary>
    static void ChangeField(Player hero, FieldInfo field, uint number)
    {
        switch (field.GetValue(hero))
        {
            case RandomData._INT: field.SetValue(hero, new RandomData._INT { data = (int)number }); break;
            case RandomData._UINT: field.SetValue(hero, new RandomData._UINT { data = number }); break;
            case RandomData._INT64: field.SetValue(hero, new RandomData._INT64 { data = number }); break;
            case RandomData._FLOAT: field.SetValue(hero, new RandomData._FLOAT { data = number / 3f }); break;
            // Must stand before IConvertible, which bool implements too: converting any number but
            // 0 gives true, and that may be the value the field already has.
            case bool flag: field.SetValue(hero, !flag); break;
            // Serves plain numbers and text. A byte or a short would throw here, because one
            // billion does not fit into it.
            case IConvertible value: field.SetValue(hero, Convert.ChangeType(number, value.GetType())); break;
            // Changing the last element shows a row that is cut short in saving, which a change at
            // the front would not. The row must have at least one element.
            case ArrayTemplate_INT row: row[row.Length - 1] = (int)number; break;
            case ArrayTemplate_UINT row: row[row.Length - 1] = number; break;
            case ArrayTemplate_FLOAT row: row[row.Length - 1] = number / 3f; break;
            case bool[] flags: flags[^1] ^= true; break;
            case Sweep sweep: sweep.UnpackFromJsonData(new JsonArray(number, 3, 1, 0, 2)); break;
            // Collections are changed in place, so the field itself need not be set. The key is
            // new to the map, so an entry is added and none replaced.
            case List<uint> list: list.Add(number); break;
            case Dictionary<uint, uint> map: map[number] = 2; break;
            case Dictionary<uint, BigInteger> steps: steps[number] = 2; break;
            case Dictionary<uint, CGiftBoxGroupLevelInfo> sizes: sizes[number] = new() { _uID = number, _uLevel = 2, _uTime = 3, _uLimitLevLow = 4, _uType = 1 }; break;
            case List<CLimitTimeBoxInfo> boxes: boxes.Add(new() { _uID = number }); break;
            case List<GameResult> runs: runs.Add(new(number, 2, 3, 4, 5, [(Potion, 6)])); break;
            case List<MineWarLog> wars: wars.Add(new() { time = number, attacker_name = "Bo" }); break;
            case List<ExpiredItem> things: things.Add(new(Potion, 2, number)); break;
            // A null has no type of its own to match, so here the declared type of the field
            // decides.
            case null when field.FieldType == typeof(Recast): field.SetValue(hero, new Recast(number, 1, 2, 3, 0)); break;
        }
    }

    /// <summary>
    /// Makes a separate hero from the text, so the one who wrote the save stays as he was and can
    /// be compared.
    /// </summary>
    static Player Read(string save)
    {
        var hero = new Player();
        hero.Create(save);
        return hero;
    }

    /// <summary>
    /// Flattens the parts of a save into lines such as `_nGem: "77"`, so that a failed comparison
    /// names the key and both values. The order of the keys counts too, as the arrays are compared
    /// element by element.
    /// </summary>
    static string[] Values(Player hero)
    {
        var save = JsonNode.Parse(hero.PackToJsonData(bSynch: false))!.AsObject();
        save["basedata"]!.AsObject().Remove("right"); // advantages are not loaded, but granted again
        return [.. save.SelectMany(static part => part.Value!.AsObject()).Select(static value => $"{value.Key}: {value.Value?.ToJsonString()}")];
    }
}
