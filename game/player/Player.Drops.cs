using System.Globalization;
using Gloamhold.Engine;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What monsters, chests and bags of gold leave him.
public sealed partial class Player
{
    const uint FirstGroup = 1000, LastGroup = 9999; // drops by these ids are drawn from a group
    const int AllChances = 10000;

    /// <summary>What he found last, for those who show it. Each beaten monster begins anew.</summary>
    public readonly List<CItemInfo> _dropItems = [];

    /// <summary>The monsters that come back after a while, and when he beat each of them last.</summary>
    public readonly Dictionary<uint, uint> _killTimes = [];

    /// <summary>Rolls a drop table and gives him what comes up. What doesn't fit into the bag goes into the one for that.</summary>
    /// <param name="tableFrom">Some advantages only count for "monster", "chest" or "moneybag".</param>
    /// <param name="uDisppearTime">When the things that he finds perish; 0 for never.</param>
    /// <returns>False if something found no room at all.</returns>
    public bool OnDropTable(uint idDropTable, string tableFrom, uint uDisppearTime = 0)
    {
        if (DataManager.Instance().GetDropTableData(idDropTable) is not { } table)
            return true;
        uint gold = _roleRight.Effect(Roll(table._moneyMin, table._moneyMax), tableFrom switch
        {
            "moneybag" => eAETMoneyBag,
            "monster" => eAETMonsterMoney,
            "chest" => eAETChestMoney,
            _ => eAETNone,
        });
        var found = new List<CItemInfo>();
        bool room = Find(Resource.Gold, gold == 0 ? 0 : (long)_roleAttr.GetValExt((uint)eRoleAttr.eRAExtMoney, gold), found)
            & Find(Resource.PetFood, _roleRight.Effect(Roll(table._uPetFoodsMin, table._uPetFoodsMax), eAETAddDropPetFoodPercent), found)
            & Find(Resource.PetBalls, Roll(table._uPetBallsMin, table._uPetBallsMax), found);
        for (int i = 0; i < CommonDefine._dropTableMaxItem; i++)
            if (table._arrDropMixID[i] != 0 && table._arrDropConType[i] == 0 && GameApplication.Instance.GetRandom().Whole(0, AllChances) < table._arrDropConData[i])
                for (uint count = table._arrDropCnt[i]; count > 0; count--)
                    room &= Find(table._arrDropMixID[i] is >= FirstGroup and <= LastGroup and var group ? Draw(group) : table._arrDropMixID[i], 1, found, uDisppearTime);
        _itemPackage.Cleanup(true);
        Show(found);
        return room;
    }

    void TakeLoot(MonsterData monster)
    {
        _dropItems.Clear();
        if (monster._uSpawnLoopTime != 0)
            _killTimes[monster._id] = GameApplication.Instance.GetServerTime();
        uint exp = (uint)GameApplication.Instance.GetRandom().Whole((int)monster._uKillExpMin, (int)monster._uKillExpMax);
        if (GameApplication.Instance.Mode is not (FightMode.Ladder or FightMode.Other)) // these pay by their own rules
        {
            OnDropTable(monster._idDropTable, "monster");
            OnDropMonsterChip(monster);
        }
        AddExp(exp == 0 ? 0 : (long)_roleAttr.GetValExt((uint)eRoleAttr.eRAExtExp, exp));
    }

    /// <summary>Gives him what he found, and puts it on the list. False if there is no room for it.</summary>
    bool Find(uint id, long amount, List<CItemInfo> found, uint perishes = 0)
    {
        if (id == 0 || amount == 0)
            return true;
        if (GetPurse(id) is { } purse)
            purse.Add(amount);
        else if (PutIn(id, (uint)amount, out _, perishes) is not { } item)
        {
            Log.Warn($"There is no room for the thing {id}.");
            return false;
        }
        else if (item._itemData!.isEquipment())
            item.GenerateRandomAttr(Item.Properties, this);
        if (found.Find(known => known._uItemID == id) is not { } line)
            found.Add(line = new(id));
        line._nItemNum = (int)Math.Min(int.MaxValue, line._nItemNum + amount);
        return true;
    }

    /// <summary>Lets him see what he found.</summary>
    void Show(List<CItemInfo> found)
    {
        _dropItems.AddRange(found);
        foreach (var item in found)
            if (DataManager.Instance().GetItemData(item._uItemID) is { } data)
                Tell(string.Create(CultureInfo.InvariantCulture, $"<icon={data._icon}> {data.getName()} +{item._nItemNum}"), "num");
    }

    static uint Roll(RandomData._UINT least, RandomData._UINT most) => (uint)GameApplication.Instance.GetRandom().Whole((int)least.data, (int)most.data);

    static uint Draw(uint idGroup)
    {
        if (DataManager.Instance().GetDropTableGroupData(idGroup) is not { } group)
        {
            Log.Warn($"Not DropTableGroupData {idGroup}");
            return 0;
        }
        var pool = Enumerable.Range(0, group._arrItemID.Length).Select(i => group._arrItemID[i]).Where(static id => id != 0).ToArray();
        return pool.Length > 0 ? pool[GameApplication.Instance.GetRandom().Whole(0, pool.Length)] : 0;
    }
}
