namespace Gloamhold.Bench;

/// <summary>Computes what a typical hero gets on an average day beside exploring layers, if the player uses every offer.</summary>
sealed class DailyIncome(ProvingGround ground, int layer, double layersADay)
{
    const int Week = 7, Year = 365, DrawSamples = 100;
    const int Meals = 4; // two by letter and two on the notice board, at noon and in the evening
    const int SummitCoins = 70; // a day's coins for five duels, three of them won
    const int PlainMonsters = 25, StrongMonsters = 5; // on a layer

    static readonly uint NewYear = (uint)(new DateTime(2027, 1, 1) - DateTime.UnixEpoch).TotalDays;

    static DataManager Data => DataManager.Instance();

    /// <summary>The days that the hero has needed to reach this layer.</summary>
    double DaysPlayed => Math.Max(1, layer / layersADay);

    static GameConfig Config => Data.GetGameConfig();

    public IEnumerable<(string Name, ItemTotals Gains)> GetGifts()
    {
        yield return ("roll call", RollCall());
        yield return ("store", Store(out double points));
        yield return ("for regulars", VipPointGifts(points));
        yield return ("VIP levels", VipLevels(points));
        yield return ("once, in all", OneTimePacks());
        if (DaysPlayed <= Player.RoadDays)
            yield return ("hero's road", HeroRoad());
        yield return ("funds", Funds());
        yield return ("letters", Letters());
        yield return ("films, meals", new ItemTotals().Add(Resource.Energy, Config._uADEgrgynRewardPerDayMax * Config._uVideoADRewardEnergy.data + Meals * Config._u12HoursEnergyReward.data));
        if (layer >= Config._UnLockCall.data)
            yield return ("wheel, summon", Draws());
        yield return ("feasts", Feasts());
        yield return ("packets, races", PacketsAndRace());
    }

    public IEnumerable<(string Name, ItemTotals Gains)> GetEarnings()
    {
        var hero = TypicalHero.Create(layer);
        yield return ("day's tasks", new ItemTotals().Add(Enumerable.Range(0, DailyChestData.Chests).SelectMany(chest => Data._arrDailyChestData.Where(row => row._chest == chest && row._layer <= layer).MaxBy(static row => row._layer)!._prizes)));
        if (layer >= Config._exploreStartLayer)
            yield return ("pass", Pass());
        if (hero.IsArenaOpen)
            yield return ("arena", new ItemTotals().Add(Data.GetPvpRewardDataByRank(GetArenaPlace())!.Prizes));
        if (layer >= Config._uPVETowerOpenLevel.data)
            yield return ("tower", Tower());
        if (layer >= Config._uPVETrainOpenLevel.data)
            yield return ("ladder", Ladder());
        if (layer >= Config._topbattle.data)
            yield return ("summit: eyes", Summit(thing: 201034));
        if (layer >= Config._unlockLayerOfMineWar.data)
            yield return ("mine war", MineWars(MineWarRules.Town));
        if (layer >= Config._unlockLayerOfWorldMineWar.data)
            yield return ("all towns' war", MineWars(MineWarRules.World));
        yield return ("races, once", Races());
        yield return ("mines", Mines(hero));
    }

    /// <summary>Returns what the smith charges in a day if all gear is strengthened as fast as the hero goes down.</summary>
    public ItemTotals GetSmithCosts()
    {
        const int LayersAStep = 6;
        var all = new ItemTotals();
        for (uint slot = 0; slot < (uint)UIEquipmentType.eEquipMax; slot++)
            if (Data.GetStrengthenData(slot, (uint)(layer / LayersAStep)) is { } step)
                all.Add(Resource.Gold, step._ConsumeMoney.data).Add(Resource.Iron, step._ConsumeIronAmount.data).Add(Resource.Copper, step._ConsumeCopperAmount.data).Add(Resource.Silver, step._ConsumeSilverAmount.data);
        return new ItemTotals().Add(all, layersADay / LayersAStep);
    }

    ItemTotals RollCall()
    {
        int tier = Config._arrContinueLevelStep[2] <= layer ? 2 : Config._arrContinueLevelStep[1] <= layer ? 1 : 0;
        var board = new ItemTotals();
        for (int day = 0; day < CommonDefine._nLoginDayRewardMaxDay; day++)
            board.Add(Config._arrLoginRewardMixID[tier, day], Config._arrLoginRewardMixCnt[tier, day]);
        for (int step = 0; step < CommonDefine._nContinueLoginDayRewardMaxStep; step++)
            board.Add(Config._arrContinueLoginRewardMixID[tier, step], Config._arrContinueLoginRewardMixCnt[tier, step]);
        return new ItemTotals().Add(board, 1.0 / CommonDefine._nLoginDayRewardMaxDay);
    }

    /// <summary>The packs of the store that can be bought again after some days.</summary>
    /// <param name="points">The VIP points that the packs bring.</param>
    ItemTotals Store(out double points)
    {
        var all = new ItemTotals();
        points = 0;
        foreach (var box in Data._arrGiftBoxData.Where(box => box._uResetDay > 0 && box._uLimitLevLow <= layer && layer <= box._uLimitLevHigh))
        {
            double times = (double)box._uLimitBuyTimes / box._uResetDay;
            var gifts = box._uVIPDays == 0 ? box.ContentItems : box.DailyGifts((int)box._uVIPDays.data);
            all.Add(gifts.Concat(box._listCustomGift.Select(static group => group._listCustom[0])), times).Add(Resource.Gems, (box._uGiftBoxGem + box._uVIPGEM) * times);
            points += Player.GetPoints(box) * times;
        }
        return all;
    }

    /// <summary>The gifts for VIP points, at the level that the hero has reached. The player chooses one of three, so each counts a third.</summary>
    ItemTotals VipPointGifts(double points)
    {
        double gifts = points / new Player().GetVipGiftProgress().Of;
        int level = Math.Clamp((int)(DaysPlayed * gifts), 1, Data._ListReChangeData.Max(static pack => pack._nLevel));
        return new ItemTotals().Add(Data._ListReChangeData.Where(pack => pack._nLevel == level).SelectMany(static pack => pack._ListItem), gifts / 3);
    }

    /// <summary>The rewards of the VIP levels that the hero's points bring.</summary>
    ItemTotals VipLevels(double points)
    {
        uint level = Math.Min(Data.GetVipLevel((uint)(points * DaysPlayed)) + 1, (uint)Data._dicVipLevelData.Count);
        double needed = Data.GetVipLevelData(level)!._uNeedPoint.data - (level == 1 ? 0 : Data.GetVipLevelData(level - 1)!._uNeedPoint.data);
        return new ItemTotals().Add(Data.GetVipLevelData(level)!._ListReward, points / needed);
    }

    /// <summary>The packs of the store that can be bought only once, spread over the days that the hero has played, but at least over a week.</summary>
    ItemTotals OneTimePacks()
    {
        var all = new ItemTotals();
        foreach (var box in Data._arrGiftBoxData.Where(box => box is { _uResetDay: 0, _uLimitBuyTimes: > 0 } && box._uLimitLevLow <= layer))
            all.Add(box.ContentItems).Add(Resource.Gems, box._uGiftBoxGem + box._uVIPGEM + box._firstGem);
        return new ItemTotals().Add(all, 1 / Math.Max(Week, DaysPlayed));
    }

    /// <summary>A day's average of all rewards in a new hero's first days: for playing, for reached targets, and for taking a pack from the store.</summary>
    static ItemTotals HeroRoad() => new ItemTotals().Add(Enumerable.Range(0, Player.RoadDays).SelectMany(static day => CNewPlayerData1.GetData(day)!.Rewards.SelectMany(static reward => reward._items).Concat(CNewPlayerData3.GetData(day)!._items)), 1.0 / Player.RoadDays);

    /// <summary>What the funds pay for the layers that the hero passes in a day.</summary>
    ItemTotals Funds()
    {
        var all = new ItemTotals();
        foreach (var kind in (ReadOnlySpan<eEventType>)[eEventType.eEventNewPlayer, eEventType.eEventLifeLong])
        {
            var steps = Data.GetCurEvent(kind)!._ListEventReward;
            int next = steps.FindIndex(step => step.fAmout.data > layer);
            if (next >= 0)
                all.Add(steps[next]._ListItemInfo, layersADay / (steps[next].fAmout.data - (next == 0 ? 0 : steps[next - 1].fAmout.data)));
        }
        return all;
    }

    static ItemTotals Letters()
    {
        var weekly = Data._arrLetter.FindAll(static letter => letter.IsWeekly);
        return new ItemTotals().Add(weekly.SelectMany(static letter => letter._gifts), 1.0 / Week / weekly.Count);
    }

    static ItemTotals Pass()
    {
        var all = new ItemTotals();
        foreach (var (id, count) in Data._exploreLevel.SelectMany(static level => new[] { level._prize, level._morePrize })) // the second row of prizes is free too
            all.Add(id, count);
        return new ItemTotals().Add(all, 1.0 / Week);
    }

    /// <summary>The hero's place in the arena on his first visit.</summary>
    uint GetArenaPlace()
    {
        using var server = DuelTrial.CreateServer(ground.Game);
        return DuelTrial.EnterArena(ground, server, layer).GetPVPRank();
    }

    /// <summary>The free chest of each floor, on average.</summary>
    ItemTotals Tower()
    {
        var all = new ItemTotals();
        for (uint floor = 1; floor <= TowerPveData.TOWERPVE_MAX; floor++)
            for (int dice = 0; dice < DrawSamples; dice++)
                all.Add([new TowerChests(Data.GetTowerPveData((uint)layer)!, floor).Open(chest: 0, dice)]);
        return new ItemTotals().Add(all, 1.0 / DrawSamples);
    }

    /// <summary>The prizes of the rungs that the hero can climb in a day: an average of ten rungs around his depth.</summary>
    ItemTotals Ladder()
    {
        const int Rungs = 10, LayersARung = 6;
        return new ItemTotals().Add(Data._dicTrainData.Values.Where(rung => Math.Abs((int)rung.id * 2 - layer / LayersARung * 2 - 1) < Rungs).SelectMany(static rung => rung._reward), layersADay / LayersARung / Rungs);
    }

    /// <summary>The wheel turns and summons for films, and the free draw of an artifact. Each prize counts as much as its chance.</summary>
    ItemTotals Draws()
    {
        var wheel = SlotData.ForLayer((uint)layer)!;
        var all = new ItemTotals();
        for (int place = 0; place < SlotRewardData.SLOTITEM_MAX; place++)
            foreach (var (id, count) in wheel._prizes[place])
                all.Add(id, count * GameSwitch._adSlotTimes * (double)wheel._rates[place] / wheel._rates.Sum(static rate => rate) / wheel._prizes[place].Length);
        foreach (var row in Data._arrCallData)
            all.Add(row._itemID, row._count.data * GameSwitch._nCallSlotVideoTime * (double)row._right.data / Data._arrCallData.Sum(static other => other._right.data));
        foreach (var row in Data._arrArtifactSlotData.Where(row => row._itemID != 0 && layer >= Config._UnLockArtifact.data))
            all.Add(row._itemID, row._count * (double)row._right / Data._arrArtifactSlotData.Sum(static other => other._right));
        return all;
    }

    /// <summary>The items that the summit's coins of a day buy, if the hero spends them on one kind only.</summary>
    static ItemTotals Summit(uint thing) => DataManager.Instance()._arrTopBattleShopData.Find(ware => ware._itemID == thing) is { } ware ? new ItemTotals().Add(thing, (double)SummitCoins / ware._price.data * ware._count.data) : new();

    /// <summary>The metal from holding a medium mine as long as possible, and from plundering one large and three medium mines that have worked for four hours.</summary>
    ItemTotals MineWars(MineWarRules war)
    {
        const int HeldMinutes = (int)MineWarRules.MaxOccupyTime / 60, RobbedMinutes = 4 * 60;
        var area = Data._arrMineWar.Last(row => row._layer <= layer);
        var (large, medium) = (area._sizes[war.FirstYieldIndex + 1], area._sizes[war.FirstYieldIndex + 2]);
        return new ItemTotals().Add(MineWar.MetalOf(large.Kind), large.Output * RobbedMinutes * MineWarRules.PlunderRate)
            .Add(MineWar.MetalOf(medium.Kind), medium.Output * (HeldMinutes + 3 * RobbedMinutes * MineWarRules.PlunderRate));
    }

    /// <summary>The prizes for all stars of a race, spread over the layers until the next race.</summary>
    ItemTotals Races()
    {
        var races = Data._dicSpecialLevelData.Values.OrderBy(static race => race._uUnlockLevel).ToArray();
        int at = Array.FindLastIndex(races, race => race._uUnlockLevel <= layer);
        return at < 0 ? new() : new ItemTotals().Add(races[at]._dicItemInfo.SelectMany(static star => star), layersADay / ((at + 1 < races.Length ? races[at + 1]._uUnlockLevel : 600) - races[at]._uUnlockLevel)); // 600 is the last layer
    }

    /// <summary>What the hero gets on feast days if he exchanges his finds for some of everything but the main prize. A day's average over the year.</summary>
    ItemTotals Feasts()
    {
        var calendar = new List<CalendarRow>();
        CalendarRow.Load(calendar);
        CEventData[] feasts = [.. Enumerable.Range(0, Year).Select(day => calendar.Select(row => row.EventOn(NewYear + (uint)day)).FirstOrDefault(static data => data?._ListDropEventReward.Count > 0)).OfType<CEventData>()];
        var feast = feasts[0];
        double found = layersADay * (PlainMonsters * feast._DropItemInfo._uNormalDropRate.data + StrongMonsters * feast._DropItemInfo._uElitDropRate.data) / 10000;
        var offers = feast._ListDropEventReward.Skip(1).ToArray();
        var all = new ItemTotals();
        foreach (var offer in offers)
            all.Add(offer._ListItemInfo, offer._nExChangeNum.data * found / offers.Sum(static other => other._nExChangeNum.data * other._RequireItemInfo._nItemNum));
        return new ItemTotals().Add(all, (double)feasts.Length / Year);
    }

    /// <summary>All red packets of a week, and the prize for the last place in its race to the deepest layer. A day's average.</summary>
    static ItemTotals PacketsAndRace()
    {
        var all = new ItemTotals();
        var packets = Enumerable.Range(0, Week).Select(static day => Data.GetCalendarEvent(eEventType.eEventRedPack, NewYear + Week + (uint)day)).First(static data => data is not null)!._redPackData!;
        for (int dice = 0; dice < DrawSamples; dice++)
            all.Add([packets._Layers[0].Draw()!], (double)RedPacks.Count * packets._Clocks.Count / DrawSamples);
        return new ItemTotals().Add(all.Add(Data._arrLetter.FindAll(static letter => letter._event == eEventType.eEventDiscovery).MaxBy(static letter => letter._place)!._gifts), 1.0 / Week);
    }

    ItemTotals Mines(Player hero)
    {
        const int Hours = 24;
        TypicalHero.GiveMines(hero, layer, ground.Model);
        var all = new ItemTotals();
        foreach (var mine in hero.Mines)
            all.Add(mine.Metal, Math.Min(mine.GetHourly() * Hours, mine.GetStoreValueMax()));
        return all;
    }
}
