namespace Gloamhold.Bench;

// What he does at home, and when he goes there.
public sealed partial class Newcomer
{
    const int WorthAWay = 10; // so many wishes he wants to pay for before he goes home for them
    const int MenAtOnce = 5;
    const long Savings = 2000; // gems that he keeps for bad days
    const float Tap = .5f; // seconds from one to the next
    const double Evening = 120, Day = 24 * 60; // minutes after he got up

    static readonly uint[] _places = [.. Enumerable.Range(0, (int)UIEquipmentType.eEquipMax).Select(static slot => (uint)slot)];

    bool _wantsMetal; // the smith has none of his left
    double _gotUp;

    /// <summary>He has played enough for today.</summary>
    bool IsTired => Now - _gotUp > Evening;

    /// <summary>On to the next layer; past his home if he has the gold for it, or too few potions for another layer like this one.</summary>
    void GoDown()
    {
        Wait(Portal);
        if (IsTired || Flasks < _story.Potions || Wishes().Order().FirstOrDefault() is { Do: not null } wish && wish.Price * WorthAWay <= Hero.GetMoney())
            GoHome(fallen: false, below: 1);
        else
        {
            WaitForEnergy();
            _game.EnterNextLevel();
        }
        Dismiss();
    }

    /// <summary>Home, where he buys what he needs, and back to the layer that he came from, or below it.</summary>
    void GoHome(bool fallen, uint below = 0)
    {
        _story.Homes++;
        uint layer = _game.Run!.Map.Layer + below;
        Dismiss(); // whoever fell on his way was asked, and has gone home by that
        if (_game.Run is not null)
            _game.LeaveGame(fallen);
        Wait(Window * 2);
        if (IsTired && below > 0)
            Sleep();
        Gain("chest", () => Hero.TakeLayerChest());
        Gain("town", Collect);
        Shop();
        Spend();
        Grow();
        _wantsMetal = _places.Any(slot => Grows(slot) && !HasMetal(slot));
        MoveMiners();
        WaitForEnergy();
        Hero.CleanupToStorepackage();
        _game.EnterGame(layer);
        Dismiss();
        _explorer.Forget();
    }

    /// <summary>He goes on tomorrow. The night counts for no layer and no level.</summary>
    void Sleep()
    {
        double night = _gotUp + Day - Now;
        Wait((float)(night * 60));
        (_gotUp, _rose) = (Now, _rose + night);
    }

    /// <summary>All that waits for him in the town: letters, the day's gift, notices, achievements, the day's chests and the road of his first week.</summary>
    void Collect()
    {
        Do(Hero.UpdateTimeEvent);
        Do(() => Hero.TakeMails([.. Hero._ListMailData]));
        Do(() => Hero.TakeSignInGift());
        Do(() => Hero.TakeSignInStep());
        if (DataManager.Instance().GetCurEvent(eEventType.eEventMulti) is { } soup)
            Do(() => Hero.FetchBonus(soup));
        while (Hero.TakeNotice().Count > 0)
            Wait(Tap);
        foreach (var kind in Archievement.Enabled)
            while (Hero.GetArchievement().OnFinishArchievement(kind))
                Wait(Tap);
        var tasks = Hero.GetDialyTask();
        foreach (var task in tasks.Tasks.Where(task => tasks.FinishTask(task.id)))
            Wait(Tap);
        for (int chest = 0; chest < DailyChestData.Chests; chest++)
            if (tasks.OpenChest(chest))
                Wait(Tap);
        for (int day = 0; day <= Hero.RoadDay; day++)
            for (int reward = 0; reward < CNewPlayerData1.GetData(day)!.Rewards.Length; reward++)
                if (Hero.TakeRoadReward(day, reward))
                    Wait(Tap);

        void Do(Action tap)
        {
            tap();
            Wait(Tap);
        }
    }

    /// <summary>He sells what he doesn't wear, and buys potions. Gems that he can spare go into what betters his gear.</summary>
    void Shop()
    {
        Sell((uint)Hero.GetItemPackage().Items.Count);
        Hero.CheckShopReflash();
        foreach (var ware in Hero.GetMoneyShop().Wares.Where(static ware => _potions.Contains(ware.Item._idData)).ToArray())
            while (_potions.Sum(id => Hero.GetItemPackage().GetItemOverlayAmount(id, false)) < WantedFlasks && Hero.GetMoney() >= Hero.GetPrice(ware) && Hero.Buy(ware))
            {
            }
        foreach (var ware in Hero.GetGemShop().Wares.Where(static ware => _betters.Contains(ware.Item._idData) || ware.Item._itemData?.isGem() == true).ToArray())
            while (Hero.GetGem() - Hero.GetPrice(ware) >= Savings && Hero.Buy(ware))
            {
            }
        Wait(Window * 2);
    }

    /// <summary>Buys what makes him stronger, the cheapest first, until the gold doesn't reach for the next.</summary>
    void Spend()
    {
        while (Wishes().Order().FirstOrDefault() is { Do: not null } wish)
        {
            if (wish.Price > Hero.GetMoney())
            {
                _story.Longing++;
                return;
            }
            long gold = Hero.GetMoney();
            wish.Do();
            if (Hero.GetMoney() == gold)
                return; // his bag is full
            _story.Spent[wish.For] = _story.Spent.GetValueOrDefault(wish.For) + gold - Hero.GetMoney();
            Wait(1);
        }
    }

    /// <summary>All that he could have for nothing but gold.</summary>
    IEnumerable<Wish> Wishes()
    {
        var config = DataManager.Instance().GetGameConfig();
        if (Hero.GetMaxMapLev() < config._BlacksmithStrengthLimitLev)
            yield break;
        bool enchants = Hero.GetMaxMapLev() >= config._BlacksmithDemonLimtLev;
        foreach (uint slot in _places)
        {
            if (Grows(slot) && HasMetal(slot))
                yield return new("smith", Hero.GetStrengthenPrice(slot)[^1].Count, () => Hero.Strengthen(slot));
            if (enchants && !Hero.HasEnchantPath(slot))
                Hero.ChooseEnchantPath(slot, slot % 2);
            if (enchants && Hero.HasEnchantPath(slot) && Hero.HasCharms(slot) && Hero.GetNextEnchantment(slot) is not null)
                yield return new("charms", Hero.GetEnchantment(slot)!._ConsumeCoin, () => Hero.Enchant(slot));
        }
        foreach (var ware in Hero.GetMoneyShop().Wares.Concat(Hero.GetEquipShop().Wares).Where(ware => ware is { Count: > 0, Row.priceType: Resource.Gold } && ware.Item._itemData is { } data && data.isEquipment() && IsBetter(ware.Item, (int)data._subType)).ToArray())
            yield return new("gear", Hero.GetPrice(ware), () => Wear(ware));
        if (Hero.GetEmpolyWorkerTotal() < Hero.GetMinePlaces() && Hero.GetWorkerPrice() is > 0 and var wage)
            yield return new("miners", wage, Hire);
        foreach (var mine in Hero.Mines.Where(static mine => mine.GetWorker() > 0 && mine.GetUpgradeNeedCoin() > 0))
            yield return new("mines", mine.GetUpgradeNeedCoin(), () => mine.DoUpgrade(false));
    }

    /// <summary>What he wears there can hold another step.</summary>
    bool Grows(uint slot) => Hero.GetEquipmentStrengthen(slot) < Hero.GetStrengthenLimit(slot) && Hero.GetStrengthenPrice(slot).Length > 0;

    bool HasMetal(uint slot) => Array.TrueForAll(Hero.GetStrengthenPrice(slot)[..^1], metal => Hero.GetItemAmount(metal.Id) >= metal.Count);

    void Wear(ShopWare ware)
    {
        Hero.Buy(ware);
        Dress();
    }

    /// <summary>The new man digs what the smith wants and what there is least of.</summary>
    void Hire()
    {
        Hero.BuyMineWorker(false);
        uint[] wanted = [.. _places.Where(Grows).SelectMany(slot => Hero.GetStrengthenPrice(slot)[..^1]).Select(static metal => metal.Id)];
        _ = Hero.Mines.OrderBy(mine => !wanted.Contains(mine.Metal)).ThenBy(mine => Hero.GetItemAmount(mine.Metal)).Any(mine => Hero.AssignMineWorker((uint)mine.Type));
    }

    /// <summary>Some who dig what he has most of go where the metal comes from that the smith lacks.</summary>
    void MoveMiners()
    {
        if (!_wantsMetal)
            return;
        var mines = Hero.Mines.OrderBy(mine => Hero.GetItemAmount(mine.Metal)).ToArray();
        for (int man = 0; man < MenAtOnce && mines[0].HasPlace && Array.FindLast(mines, static mine => mine.GetWorker() > 0) is { } rich && rich != mines[0]; man++)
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
