using System.Globalization;
using System.Numerics;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What monsters, chests and bags of gold leave him.
public sealed partial class Player
{
    const uint FirstGroup = 1000, LastGroup = 9999; // drops by these ids are drawn from a group
    const int AllChances = 10000;

    /// <summary>What he found last, for those who show it. Each beaten monster begins anew.</summary>
    public readonly List<Item> _dropItems = [];

    /// <summary>Where on the layer he has just found something, for those who show it.</summary>
    public Vector3? FoundAt { get; set; }

    /// <summary>The monsters that come back after a while, and when he beat each of them last.</summary>
    [Saved("killMonster")] public readonly Dictionary<uint, uint> _killTimes = [];

    /// <summary>Some monsters come back only a while after he beat them, and others keep hours.</summary>
    public bool IsAway(MonsterData foe)
    {
        uint now = GameApplication.Instance.GetServerTime(), today = Calendar.OwnTime(now) % Calendar.Day;
        return foe._uSpawnLoopTime != 0 ? _killTimes.TryGetValue(foe._id, out uint beaten) && now - beaten < foe._uSpawnLoopTime
            : foe._uSpawnFixTimeEveryDayEnd != 0 && (today < foe._uSpawnFixTimeEveryDayBegin || today > foe._uSpawnFixTimeEveryDayEnd);
    }

    /// <summary>Rolls a drop table and gives him what comes up. What doesn't fit into the bag goes into the one for that.</summary>
    /// <param name="tableFrom">Some advantages only count for "monster", "chest" or "moneybag".</param>
    /// <param name="uDisppearTime">When the things that he finds perish; 0 for never.</param>
    /// <param name="promised">He has seen what is in it, so a full store takes nothing away.</param>
    /// <returns>False if something found no room at all.</returns>
    public bool OnDropTable(uint idDropTable, string tableFrom, uint uDisppearTime = 0, bool promised = false)
    {
        if (DataManager.Instance().GetDropTableData(idDropTable) is not { } table)
            return true;
        decimal gold = Raised(eRoleAttr.eRAExtMoney, Roll(table._moneyMin, table._moneyMax) * Factor(tableFrom switch
        {
            "moneybag" => eAETMoneyBag,
            "monster" => eAETMonsterMoney,
            "chest" => eAETChestMoney,
            _ => eAETNone,
        }));
        if (IsBuyCoinWeeklyCard() && GameApplication.Instance.IsInGame)
            gold *= 1 + (decimal)DataManager.Instance().GetGameConfig()._coinWeeklyCard.data;
        Find(Resource.Gold, Whole(gold), promised: promised);
        Find(Resource.PetFood, Whole(Roll(table._uPetFoodsMin, table._uPetFoodsMax) * Factor(eAETAddDropPetFoodPercent)));
        Find(Resource.PetBalls, Roll(table._uPetBallsMin, table._uPetBallsMax));
        bool room = true;
        for (int i = 0; i < CommonDefine._dropTableMaxItem; i++)
            if (table._arrDropMixID[i] != 0 && table._arrDropConType[i] == 0 && GameApplication.Instance.GetRandom().Whole(0, AllChances) < table._arrDropConData[i])
                foreach (var (id, count) in Draw(table._arrDropMixID[i], (int)table._arrDropCnt[i]))
                    room &= Find(id, count, uDisppearTime, promised);
        _itemPackage.Cleanup(true);
        return room;
    }

    /// <summary>Gives him something, tells him, and puts it on the list. False if there was no room for some of it.</summary>
    internal bool Find(uint id, long count, uint perishes = 0, bool promised = false)
    {
        count = promised ? count : Keep(id, count);
        if (id == 0 || count <= 0)
            return true;
        if (id <= CommonDefine._CalcuteMaxItemID)
        {
            AddDropItem(id, count);
            return Gain(id, count);
        }
        long left = count;
        while (left > 0 && PutIn(id, (uint)left, out uint placed, perishes) is { } item)
        {
            left -= placed;
            if (!item._itemData!.isEquipment())
                continue;
            var found = item.Clone(this);
            AddDropItem(found);
            if (SellsFinds && item._itemData._idSuit == 0 && _oneKeyRaidAutoSell.ElementAtOrDefault((int)item.GetItemColorLev()))
            {
                Sell(_itemPackage.PlaceOf(item));
                continue;
            }
            if (!SellsFinds)
                GameApplication.Instance.GearFound?.Invoke(found);
            if (found.GetItemColorLev() == Item.Properties)
                Boast("bossequip", ("what", id), ("colorlev", found.GetItemColorLev()));
        }
        if (GameApplication.Instance.Run is not null && left < count)
            _runFinds[id] = (uint)Math.Min(uint.MaxValue, _runFinds.GetValueOrDefault(id) + count - left);
        if (left < count && DataManager.Instance().GetItemData(id)?.isEquipment() == false)
            AddDropItem(id, count - left);
        if (left == 0)
            return true;
        if (perishes == 0 && DataManager.Instance().GetItemData(id) is not null)
            Owe(id, left); // it waits until he has made room
        uiManager.Instance.HintText("1216", bad: true);
        return false;
    }

    void TakeLoot(MonsterData monster)
    {
        _dropItems.Clear();
        uint exp = (uint)GameApplication.Instance.GetRandom().Whole((int)monster._uKillExpMin, (int)monster._uKillExpMax);
        if (GameApplication.Instance.Mode is not (FightMode.Ladder or FightMode.Other)) // these pay by their own rules
            DropLoot(monster);
        DropWool(monster);
        AddExp(Whole(Raised(eRoleAttr.eRAExtExp, exp)));
    }

    /// <summary>What is over is the chance of one more: a tenth more of a few counts too.</summary>
    static long Whole(decimal amount)
    {
        amount = Math.Min(amount, long.MaxValue);
        return (long)amount + (amount % 1 is > 0 and var part && (decimal)GameApplication.Instance.Chance.Between(0, 1) < part ? 1 : 0);
    }

    decimal Factor(eAddonEffectType advantage) => (decimal)_roleRight.Effect(1f, advantage);

    /// <summary>What his gear and talents make of a find.</summary>
    decimal Raised(eRoleAttr by, decimal found) => found == 0 ? 0 : ((decimal)_roleAttr._arrAttrVal[(int)by] + found) * (1 + (decimal)_roleAttr._arrAttrPercent[(int)by]);

    void AddDropItem(uint id, long count)
    {
        uint more = (uint)Math.Min(count, uint.MaxValue);
        if (id <= CommonDefine._CalcuteMaxItemID && _dropItems.Find(known => known._idData == id) is { } known)
        {
            known._uOverlayCnt = (uint)Math.Min(uint.MaxValue, (ulong)known._uOverlayCnt + more);
            Tell(known, more);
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
        Tell(clone, clone._uOverlayCnt);
    }

    void Tell(Item found, uint count)
    {
        if (found._itemData is not { } data)
            return;
        string more = count > 1 ? string.Create(CultureInfo.InvariantCulture, $" +{count}") : "";
        Tell($"<icon={data._icon}> {Item.GetItemColorTxt(data.getName(), found.GetItemColorLev())}{more}", "num");
    }

    static uint Roll(RandomData._UINT least, RandomData._UINT most) => (uint)GameApplication.Instance.GetRandom().Whole((int)least.data, (int)most.data);

    /// <summary>What comes up: so many of a thing, or so many draws from a group. The same things come together.</summary>
    static IEnumerable<(uint Id, int Count)> Draw(uint id, int count)
    {
        if (id is < FirstGroup or > LastGroup)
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
