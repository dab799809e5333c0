namespace Gloamhold.Bench;

// When the simulated player goes home, and what he does there.
public sealed partial class Newcomer
{
    const int WishesPerVisit = 10; // the hero goes home when he could pay for his cheapest wish this many times
    const int MaxMovedMiners = 5;
    const long GemReserve = 2000;
    const float TapSeconds = .5f;
    const double Evening = 120, Day = 24 * 60; // minutes after the player got up

    static readonly uint[] _gearSlots = [.. Enumerable.Range(0, (int)UIEquipmentType.eEquipMax).Select(static slot => (uint)slot)];

    bool _lacksMetal; // the hero has too little metal for the smith
    double _morning;

    bool IsTired => Now - _morning > Evening;

    /// <summary>Goes to the next layer. The hero visits his home before if the day is over, if he has few potions, or if he can pay for several wishes.</summary>
    void GoDown()
    {
        Wait(PortalSeconds);
        if (IsTired || CarriedPotions < _statistics.Potions || Wishes().Order().FirstOrDefault() is { Do: not null } wish && wish.Price * WishesPerVisit <= Hero.GetMoney())
            GoHome(fallen: false, below: 1);
        else
        {
            WaitForEnergy();
            _game.EnterNextLevel();
        }
        DismissDialogs();
    }

    /// <summary>Goes home, does all that can be done there, and returns to the same layer or to one below it.</summary>
    void GoHome(bool fallen, uint below = 0)
    {
        _statistics.Homes++;
        uint layer = _game.Run!.Map.Layer + below;
        DismissDialogs(); // a fallen hero is asked how to go on, and closing that question takes him home
        if (_game.Run is not null)
            _game.LeaveGame(fallen);
        Wait(WindowSeconds * 2);
        if (IsTired && below > 0)
            Sleep();
        RecordGold("chest", () => Hero.TakeLayerChest());
        RecordGold("town", Collect);
        Shop();
        Spend();
        Grow();
        _lacksMetal = _gearSlots.Any(slot => CanStrengthen(slot) && !HasMetal(slot));
        MoveMiners();
        WaitForEnergy();
        Hero.CleanupToStorepackage();
        _game.EnterGame(layer);
        DismissDialogs();
        _explorer.ForgetPlaces();
    }

    /// <summary>Waits until the next morning. The night doesn't count for the layer or the level.</summary>
    void Sleep()
    {
        double night = _morning + Day - Now;
        Wait((float)(night * 60));
        (_morning, _levelStart) = (Now, _levelStart + night);
    }

    /// <summary>Collects all rewards in the town: letters, the day's gift, notices, achievements, the day's chests, and the gifts of the hero's first week.</summary>
    void Collect()
    {
        Do(Hero.UpdateTimeEvent);
        Do(() => Hero.TakeMails([.. Hero._ListMailData]));
        Do(() => Hero.TakeSignInGift());
        Do(() => Hero.TakeSignInStep());
        if (DataManager.Instance().GetCurEvent(eEventType.eEventMulti) is { } soup)
            Do(() => Hero.FetchBonus(soup));
        while (Hero.TakeNotice().Count > 0)
            Wait(TapSeconds);
        foreach (var kind in Archievement.Enabled)
            while (Hero.GetArchievement().OnFinishArchievement(kind))
                Wait(TapSeconds);
        var tasks = Hero.GetDialyTask();
        foreach (var task in tasks.Tasks.Where(task => tasks.FinishTask(task.id)))
            Wait(TapSeconds);
        for (int chest = 0; chest < DailyChestData.Chests; chest++)
            if (tasks.OpenChest(chest))
                Wait(TapSeconds);
        for (int day = 0; day <= Hero.RoadDay; day++)
            for (int reward = 0; reward < CNewPlayerData1.GetData(day)!.Rewards.Length; reward++)
                if (Hero.TakeRoadReward(day, reward))
                    Wait(TapSeconds);

        void Do(Action tap)
        {
            tap();
            Wait(TapSeconds);
        }
    }

    /// <summary>Sells the gear that the hero doesn't wear, buys potions, and spends spare gems on what improves gear.</summary>
    void Shop()
    {
        Sell((uint)Hero.GetItemPackage().Items.Count);
        Hero.CheckShopReflash();
        foreach (var ware in Hero.GetMoneyShop().Wares.Where(static ware => _potions.Contains(ware.Item._idData)).ToArray())
            while (_potions.Sum(id => Hero.GetItemPackage().GetItemOverlayAmount(id, onlyOpen: false)) < WantedPotions && Hero.GetMoney() >= Hero.GetPrice(ware) && Hero.Buy(ware))
            {
            }
        foreach (var ware in Hero.GetGemShop().Wares.Where(static ware => _gearImprovers.Contains(ware.Item._idData) || ware.Item._itemData?.isGem() == true).ToArray())
            while (Hero.GetGem() - Hero.GetPrice(ware) >= GemReserve && Hero.Buy(ware))
            {
            }
        Wait(WindowSeconds * 2);
    }

    /// <summary>Buys what makes the hero stronger, the cheapest first, until he lacks the gold for the next one.</summary>
    void Spend()
    {
        while (Wishes().Order().FirstOrDefault() is { Do: not null } wish)
        {
            if (wish.Price > Hero.GetMoney())
            {
                _statistics.Longing++;
                return;
            }
            long gold = Hero.GetMoney();
            wish.Do();
            if (Hero.GetMoney() == gold)
                return; // the bag is full
            _statistics.Spent[wish.For] = _statistics.Spent.GetValueOrDefault(wish.For) + gold - Hero.GetMoney();
            Wait(1);
        }
    }

    /// <summary>Returns all that the hero can buy or improve for nothing but gold.</summary>
    IEnumerable<Wish> Wishes()
    {
        var config = DataManager.Instance().GetGameConfig();
        if (Hero.GetMaxMapLev() < config._BlacksmithStrengthLimitLev)
            yield break;
        bool enchants = Hero.GetMaxMapLev() >= config._BlacksmithDemonLimtLev;
        foreach (uint slot in _gearSlots)
        {
            if (CanStrengthen(slot) && HasMetal(slot))
                yield return new("smith", Hero.GetStrengthenPrice(slot)[^1].Count, () => Hero.Strengthen(slot));
            if (enchants && !Hero.HasEnchantPath(slot))
                Hero.ChooseEnchantPath(slot, slot % 2);
            if (enchants && Hero.HasEnchantPath(slot) && Hero.HasEnchantMaterial(slot) && Hero.GetNextEnchantment(slot) is not null)
                yield return new("charms", Hero.GetEnchantment(slot)!._ConsumeCoin, () => Hero.Enchant(slot));
        }
        foreach (var ware in Hero.GetMoneyShop().Wares.Concat(Hero.GetEquipShop().Wares).Where(ware => ware is { Count: > 0, Row.priceType: Resource.Gold } && ware.Item._itemData is { } data && data.isEquipment() && IsBetter(ware.Item, (int)data._subType)).ToArray())
            yield return new("gear", Hero.GetPrice(ware), () => BuyAndWear(ware));
        if (Hero.GetEmpolyWorkerTotal() < Hero.GetMinePlaces() && Hero.GetWorkerPrice() is > 0 and var wage)
            yield return new("miners", wage, Hire);
        foreach (var mine in Hero.Mines.Where(static mine => mine.GetWorker() > 0 && mine.GetUpgradeNeedCoin() > 0))
            yield return new("mines", mine.GetUpgradeNeedCoin(), () => mine.DoUpgrade(bOnekey: false));
    }

    bool CanStrengthen(uint slot) => Hero.GetEquipmentStrengthen(slot) < Hero.GetStrengthenLimit(slot) && Hero.GetStrengthenPrice(slot).Length > 0;

    bool HasMetal(uint slot) => Array.TrueForAll(Hero.GetStrengthenPrice(slot)[..^1], metal => Hero.GetItemAmount(metal.Id) >= metal.Count); // the last part of the price is gold

    void BuyAndWear(ShopWare ware)
    {
        Hero.Buy(ware);
        Dress();
    }

    /// <summary>Hires a miner for the metal that the smith needs, or else for the one of which the hero has least.</summary>
    void Hire()
    {
        Hero.BuyMineWorker(bOnekey: false);
        uint[] wanted = [.. _gearSlots.Where(CanStrengthen).SelectMany(slot => Hero.GetStrengthenPrice(slot)[..^1]).Select(static metal => metal.Id)];
        _ = Hero.Mines.OrderBy(mine => !wanted.Contains(mine.Metal)).ThenBy(mine => Hero.GetItemAmount(mine.Metal)).Any(mine => Hero.AssignMineWorker((uint)mine.Type));
    }

    /// <summary>If the smith lacks metal, moves some miners from the metal that the hero has most of to the one that he has least of.</summary>
    void MoveMiners()
    {
        if (!_lacksMetal)
            return;
        var mines = Hero.Mines.OrderBy(mine => Hero.GetItemAmount(mine.Metal)).ToArray();
        for (int man = 0; man < MaxMovedMiners && mines[0].HasRoomForMiner && Array.FindLast(mines, static mine => mine.GetWorker() > 0) is { } rich && rich != mines[0]; man++)
        {
            Hero.UnassignMineWoker((uint)rich.Type);
            Hero.AssignMineWorker((uint)mines[0].Type);
        }
    }

    readonly record struct Wish(string For, long Price, Action? Do) : IComparable<Wish>
    {
        public int CompareTo(Wish other) => Price.CompareTo(other.Price);
    }
}
