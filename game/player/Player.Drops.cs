using System.Globalization;
using System.Numerics;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Loot from monsters, chests and bags of gold.
public sealed partial class Player
{
    const uint FirstDropGroup = 1000, LastDropGroup = 9999; // ids of groups from which items are drawn
    const int ChanceScale = 10000;

    /// <summary>The latest finds, for display. Each beaten monster starts the list anew.</summary>
    public readonly List<Item> _dropItems = [];

    /// <summary>The world position of the latest find, from which its icon flies into the bag; null if there is none.</summary>
    public Vector3? FoundAt { get; set; }

    /// <summary>The server time at which each respawning monster was last beaten, by monster id.</summary>
    [Saved("killMonster")] public readonly Dictionary<uint, uint> _killTimes = [];

    /// <summary>True if a monster isn't there now: it respawns after a while, or appears only at certain hours.</summary>
    public bool IsAway(MonsterData foe)
    {
        uint now = GameApplication.Instance.GetServerTime(), today = Calendar.ToGameTime(now) % Calendar.Day;
        return foe._uSpawnLoopTime != 0 ? _killTimes.TryGetValue(foe._id, out uint beaten) && now - beaten < foe._uSpawnLoopTime
            : foe._uSpawnFixTimeEveryDayEnd != 0 && (today < foe._uSpawnFixTimeEveryDayBegin || today > foe._uSpawnFixTimeEveryDayEnd);
    }

    /// <summary>Rolls a drop table and gives the hero the result. What doesn't fit into the bag goes into the overflow bag.</summary>
    /// <param name="tableFrom">The source of the loot. Some advantages count only for "monster", "chest" or "moneybag".</param>
    /// <param name="uDisppearTime">The server time at which the found items expire; 0 for never.</param>
    /// <param name="promised">True if the player has seen the contents, so that a full mine store must not reduce them.</param>
    /// <returns>False if there was no room for all items.</returns>
    public bool OnDropTable(uint idDropTable, string tableFrom, uint uDisppearTime = 0, bool promised = false)
    {
        if (DataManager.Instance().GetDropTableData(idDropTable) is not { } table)
            return true;
        decimal gold = WithBonus(eRoleAttr.eRAExtMoney, Roll(table._moneyMin, table._moneyMax) * BonusFactor(tableFrom switch
        {
            "moneybag" => eAETMoneyBag,
            "monster" => eAETMonsterMoney,
            "chest" => eAETChestMoney,
            _ => eAETNone,
        }));
        if (IsBuyCoinWeeklyCard() && GameApplication.Instance.IsInGame)
            gold *= 1 + (decimal)DataManager.Instance().GetGameConfig()._coinWeeklyCard.data;
        GiveFind(Resource.Gold, RoundByChance(gold), promised: promised);
        GiveFind(Resource.PetFood, RoundByChance(Roll(table._uPetFoodsMin, table._uPetFoodsMax) * BonusFactor(eAETAddDropPetFoodPercent)));
        GiveFind(Resource.PetBalls, Roll(table._uPetBallsMin, table._uPetBallsMax));
        bool room = true;
        for (int i = 0; i < CommonDefine._dropTableMaxItem; i++)
            if (table._arrDropMixID[i] != 0 && table._arrDropConType[i] == 0 && GameApplication.Instance.GetRandom().Whole(0, ChanceScale) < table._arrDropConData[i])
                foreach (var (id, count) in Draw(table._arrDropMixID[i], (int)table._arrDropCnt[i]))
                    room &= GiveFind(id, count, uDisppearTime, promised);
        _itemPackage.Cleanup(bItempackage: true);
        return room;
    }

    /// <summary>Gives the hero something, shows it and adds it to <see cref="_dropItems"/>. Returns false if there was no room for all of it.</summary>
    internal bool GiveFind(uint id, long count, uint expiryTime = 0, bool promised = false)
    {
        count = promised ? count : FitIntoStore(id, count);
        if (id == 0 || count <= 0)
            return true;
        if (id <= CommonDefine._CalcuteMaxItemID)
        {
            AddDropItem(id, count);
            return Gain(id, count);
        }
        long left = count;
        while (left > 0 && AddItem(id, (uint)left, out uint placed, expiryTime) is { } item)
        {
            left -= placed;
            if (!item._itemData!.isEquipment())
                continue;
            var found = item.Clone(this);
            AddDropItem(found);
            if (SellsFoundGear && item._itemData._idSuit == 0 && _oneKeyRaidAutoSell.ElementAtOrDefault((int)item.GetItemColorLev()))
            {
                Sell(_itemPackage.SlotOf(item));
                continue;
            }
            if (!SellsFoundGear)
                GameApplication.Instance.GearFound?.Invoke(found);
            if (found.GetItemColorLev() == Item.MaxProperties)
                AnnounceFeat("bossequip", ("what", id), ("colorlev", found.GetItemColorLev()));
        }
        if (GameApplication.Instance.Run is not null && left < count)
            _runFinds[id] = (uint)Math.Min(uint.MaxValue, _runFinds.GetValueOrDefault(id) + count - left);
        if (left < count && DataManager.Instance().GetItemData(id)?.isEquipment() == false)
            AddDropItem(id, count - left);
        if (left == 0)
            return true;
        if (expiryTime == 0 && DataManager.Instance().GetItemData(id) is not null)
            KeepForLater(id, left); // the hero gets it once there is room
        uiManager.Instance.HintText("1216", bad: true);
        return false;
    }

    void TakeLoot(MonsterData monster)
    {
        _dropItems.Clear();
        uint exp = (uint)GameApplication.Instance.GetRandom().Whole((int)monster._uKillExpMin, (int)monster._uKillExpMax);
        if (GameApplication.Instance.Mode is not (FightMode.Ladder or FightMode.Other)) // these modes have rewards of their own
            DropLoot(monster);
        DropWool(monster);
        AddExp(RoundByChance(WithBonus(eRoleAttr.eRAExtExp, exp)));
    }

    /// <summary>Rounds up or down at random, by the fraction. So a bonus of a tenth counts for small amounts too.</summary>
    static long RoundByChance(decimal amount)
    {
        amount = Math.Min(amount, long.MaxValue);
        return (long)amount + (amount % 1 is > 0 and var part && (decimal)GameApplication.Instance.Chance.Between(0, 1) < part ? 1 : 0);
    }

    decimal BonusFactor(eAddonEffectType advantage) => (decimal)_roleRight.Effect(1f, advantage);

    /// <summary>Returns an amount with the bonus from the hero's gear and talents.</summary>
    decimal WithBonus(eRoleAttr bonus, decimal found) => found == 0 ? 0 : ((decimal)_roleAttr._arrAttrVal[(int)bonus] + found) * (1 + (decimal)_roleAttr._arrAttrPercent[(int)bonus]);

    void AddDropItem(uint id, long count)
    {
        uint more = (uint)Math.Min(count, uint.MaxValue);
        if (id <= CommonDefine._CalcuteMaxItemID && _dropItems.Find(known => known._idData == id) is { } known)
        {
            known._uOverlayCnt = (uint)Math.Min(uint.MaxValue, (ulong)known._uOverlayCnt + more);
            ShowFind(known, more);
            return;
        }
        var item = new Item();
        item.Create(id, this);
        item._uOverlayCnt = more;
        AddDropItem(item);
    }

    void AddDropItem(Item clone)
    {
        _dropItems.Add(clone);
        ShowFind(clone, clone._uOverlayCnt);
    }

    void ShowFind(Item found, uint count)
    {
        if (found._itemData is not { } data)
            return;
        string more = count > 1 ? string.Create(CultureInfo.InvariantCulture, $" +{count}") : "";
        ShowFloatingText($"<icon={data._icon}> {Item.GetItemColorTxt(data.getName(), found.GetItemColorLev())}{more}", "num");
    }

    static uint Roll(RandomData._UINT least, RandomData._UINT most) => (uint)GameApplication.Instance.GetRandom().Whole((int)least.data, (int)most.data);

    /// <summary>Returns an item with its count, or draws that many items from a group. Equal items are joined.</summary>
    static IEnumerable<(uint Id, int Count)> Draw(uint id, int count)
    {
        if (id is < FirstDropGroup or > LastDropGroup)
            return [(id, count)];
        if (DataManager.Instance().GetDropTableGroupData(id) is not { } group)
        {
            Log.Warn($"Not DropTableGroupData {id}");
            return [];
        }
        uint[] pool = [.. group._arrItemID.Where(static id => id != 0)];
        uint[] drawn = [.. Enumerable.Range(0, pool.Length > 0 ? count : 0).Select(_ => pool[GameApplication.Instance.GetRandom().Whole(0, pool.Length)])];
        return drawn.CountBy(static id => id).OrderBy(static thing => thing.Key).Select(static thing => (thing.Key, thing.Value));
    }
}
