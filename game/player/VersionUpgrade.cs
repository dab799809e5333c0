namespace Gloamhold;

/// <summary>Updates a hero who was saved by an older build, once, when he is loaded.</summary>
public static class VersionUpgrade
{
    const uint DollarsPerGift = 154, GiftsPerLevel = 3; // dollars spent for each gift, and gifts to choose from at each level
    const uint MapRight = 70058, MapRightLevel = 17; // the advantage that reveals dark layers, and the VIP level that gives it

    static readonly (uint Build, Action<Player> Step)[] _steps =
    [
        (82, OnUpdateTo82),
        (95, static hero => hero.ResetSkillAttrPoint(bUnactiveSkill: true)),
        (96, OnUpdateTo96),
        (97, OnUpdateTo97),
        (111, OnUpdateTo111),
        (113, static hero => hero._uMaxFightValue.data = 0),
        (116, OnUpdateTo116),
        (120, OnUpdateTo120),
        (125, static hero => hero.SendRefunds()),
    ];

    /// <summary>Runs the updates that are due if an older build saved the hero.</summary>
    public static void Update(Player player)
    {
        if (player._lastBuildVersion >= CommonDefine._buildversion)
            return;
        int mailsBefore = player.WaitingMails.Count();
        OnVersionUpgrade(player._lastBuildVersion, player);
        player._lastBuildVersion = CommonDefine._buildversion;
        if (player.WaitingMails.Count() > mailsBefore)
            uiManager.Instance.HintText("951013");
    }

    public static void OnVersionUpgrade(uint lastVersion, Player player)
    {
        foreach (var (build, step) in _steps)
            if (lastVersion < build)
                step(player);
    }

    /// <summary>Slots of the bag and the storage became cheaper or free: refunds what the hero has paid too much.</summary>
    static void OnUpdateTo82(Player player)
    {
        var config = DataManager.Instance().GetGameConfig();
        long refund = Overpaid(player.GetPackageSize(), config._packageStartSize, config._arrBackSlotExtendCost, config._arrOldBackSlotExtendCost)
            + Overpaid(player.GetStorePackageSize(), config._storeStartSize, config._arrStoreSlotExtendCost, config._arrOldStoreSlotExtendCost);
        if (refund > 0)
            player.SendMail(_eLocalMailID.SlotRefund, 1748, 1749, new CItemInfo(Resource.Gems, (int)Math.Min(int.MaxValue, refund)));
    }

    static long Overpaid(uint size, int first, string[] prices, string[] oldPrices)
    {
        long sum = 0;
        for (int i = 0; i < ((int)size - first) / (int)Player.SlotsPerStep; i++)
            if (prices[Math.Min(i, prices.Length - 1)].Split('_') is [var layer, var now] && int.TryParse(layer, out int free) && int.TryParse(now, out int price)
                && int.TryParse(oldPrices[Math.Min(i, oldPrices.Length - 1)], out int paid))
                sum += free < 1 ? paid - price : paid;
        return sum;
    }

    /// <summary>Purchases began to count for VIP levels and gifts: credits the hero with earlier ones.</summary>
    static void OnUpdateTo96(Player player)
    {
        var data = DataManager.Instance();
        if (player._uVipPoint.data == 0)
            player._uVipPoint.data = player._uCostGetVipPoint.data = player.GetVipPoint();
        long due = player.GetAllBuyAmout(uTime: 0, until: uint.MaxValue) / DollarsPerGift - (long)player._uGetVipGiftNum.data;
        long level = Math.Min(player._uGetVipGiftNum.data + 1, data._ListReChangeData.Count / GiftsPerLevel);
        if (due > 0 && data._ListReChangeData.FindAll(pack => pack._nLevel == level) is { Count: (int)GiftsPerLevel } packs)
        {
            player._uGetVipGiftNum.data += (uint)due;
            player.SendMail(_eLocalMailID.Gifts, 81031, 81032, packs[0]._ListItem
                .GroupBy(static gift => gift._uItemID, (id, gifts) => new CItemInfo(id, (int)(due * gifts.Sum(static gift => gift._nItemNum)))));
        }
        if (player.GetMaxMapLev() >= data.GetGameConfig()._autoRecastMapLayer.data)
            player._uAutoRecast.data = 1;
    }

    /// <summary>Gear and suits no longer give statuses: removes those that they gave.</summary>
    static void OnUpdateTo97(Player player)
    {
        var data = DataManager.Instance();
        var gone = Enumerable.Range(0, 18).SelectMany(static i => new[] { 60001u + (uint)i, 61001u + (uint)i }).Concat(data._arrSuit.Select(static suit => suit._idRight));
        foreach (uint id in gone)
            if (data.GetRightData(id) is { _type: eAddonEffectType.eAETAddStatus } right)
            {
                player.GetRoleRight().DelRight(id);
                player.GetRoleStatus().RemoveStatus((uint)right._value, count: -1);
            }
        player.CalaculatePlayerAttr();
    }

    /// <summary>Layers began to give gear: the hero gets none for those that he has already reached.</summary>
    static void OnUpdateTo111(Player player)
    {
        player._mapEquip.data = player.GetMaxMapLev();
        if (player._uVipLevel.data == MapRightLevel && !player.GetRoleRight()._arrRightList.Exists(static right => right._id == MapRight))
            player.GetRoleRight().AddRight(MapRight, _eRightEvent.Ever);
    }

    /// <summary>Corrects the total of spent energy, which was counted wrongly.</summary>
    static void OnUpdateTo116(Player player)
    {
        var energy = player.GetPurse(Resource.Energy)!;
        energy.Spent = energy.Gained - energy.Held;
    }

    static void OnUpdateTo120(Player player)
    {
        OnUpdateTo116(player);
        player._uFreeGetVipPoint.data = player._uVipPoint.data - Math.Min(player._uVipPoint.data, player._uCostGetVipPoint.data);
    }
}
