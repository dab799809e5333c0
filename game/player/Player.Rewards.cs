namespace Gloamhold;

// Gives rewards of all kinds: the id of a reward stands for a currency, an item, or something that happens at once.
public sealed partial class Player
{
    const uint ProductByIndex = 5, LayerEntry = 10, StatusReward = 11, GearReward = 13, SuitReward = 18, ProductById = 42;

    /// <summary>The reward id of points for the VIP level.</summary>
    public const uint VipPoints = 41;

    /// <summary>The reward id for the loot of a monster; the count is the monster's id.</summary>
    public const uint LootOf = 70;

    /// <summary>Reward ids whose count isn't an amount, but says which layer, status or product is meant.</summary>
    static readonly uint[] _rewardsWithIdAsCount = [ProductByIndex, LayerEntry, StatusReward, GearReward, SuitReward, ProductById, LootOf];

    /// <summary>Items that found no room anywhere: counts by item id. The hero gets them as soon as there is room.</summary>
    [Saved("owed")] readonly Dictionary<uint, uint> _owed = [];

    /// <summary>Gives the hero a reward, or takes it if the count is negative. What fits into neither the bag nor the overflow bag comes once there is room.</summary>
    /// <param name="source">The reason, for the log.</param>
    /// <param name="shows">True to show the gain and play its sound.</param>
    /// <returns>The item, if the reward is one; if it fills several stacks, the last of them.</returns>
    public Item? GetReward(uint idItem, long uItemCnt, string source, GainKind kind = GainKind.Ordinary, bool shows = true)
    {
        Log.Info($"{source}: {uItemCnt} of {idItem}");
        GameApplication.Instance.Network?.RequestResLog(idItem, uItemCnt, source);
        var thing = Give(idItem, uItemCnt, kind);
        DataManager.Instance().SaveUserData();
        if (shows)
            GameApplication.Instance.MoneySound.OnMoneyMoved(idItem);
        if (shows && uItemCnt > 0)
            GameApplication.Instance.Rewarded?.Invoke(idItem, IsCountAnId(idItem) ? 1 : uItemCnt);
        return thing;
    }

    public static bool IsCountAnId(uint idItem) => _rewardsWithIdAsCount.Contains(idItem);

    /// <summary>Returns the store product that a reward stands for; null if it is something else.</summary>
    public static GiftBoxData? ProductOf(CItemInfo reward) => reward._uItemID switch
    {
        ProductByIndex => DataManager.Instance()._arrGiftBoxData.ElementAtOrDefault(reward._nItemNum),
        ProductById => DataManager.Instance().GetGiftBox((uint)reward._nItemNum),
        _ => null,
    };

    /// <summary>Gives the hero all of these rewards, however full the bag is.</summary>
    void TakePrizes(IEnumerable<CItemInfo> prizes, string source)
    {
        foreach (var prize in prizes)
            GetReward(prize._uItemID, prize._nItemNum, source, GainKind.Promised, shows: false);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Gives the hero all of these rewards. Pets, rides, skins and frames are his at once, without an item in the bag.</summary>
    void TakeGifts(IEnumerable<CItemInfo> gifts, string source, GainKind kind = GainKind.Promised)
    {
        foreach (var gift in gifts)
            TakeGift(gift, source, kind);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Gives the hero one reward. A pet, ride, skin or frame is his at once, without an item in the bag.</summary>
    void TakeGift(CItemInfo gift, string source, GainKind kind = GainKind.Promised)
    {
        if (DataManager.Instance().GetItemData(gift._uItemID) is { IsOwnedOnce: true } thing)
            for (int i = 0; i < gift._nItemNum; i++)
                ItemPackage.Use(thing, this);
        else
            GetReward(gift._uItemID, gift._nItemNum, source, kind, shows: false);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Gives the hero a substitute for a pet, ride, skin or frame that he already has. Returns false if there is none.</summary>
    public bool ExchangeTwin(ItemData twin)
    {
        if (twin._exchangeID == 0)
            return false;
        GetReward(twin._exchangeID, twin._exchangeCount.data, nameof(ExchangeTwin), GainKind.Promised, shows: false);
        GameApplication.Instance.Exchanged?.Invoke(twin._id, twin._exchangeID, twin._exchangeCount.data);
        return true;
    }

    /// <summary>Returns how much more of a reward the hero can hold. Items have no limit.</summary>
    public long GetRewardRoom(uint idItem) => idItem switch
    {
        Resource.Energy => GetEnergyMax() - GetEnergy(),
        Resource.Exp => long.MaxValue,
        _ when MineOf(idItem) is { } mine => mine.StoreRoom,
        _ => GetPurse(idItem) is { } purse ? long.MaxValue - purse.Held : long.MaxValue,
    };

    Item? Give(uint id, long count, GainKind kind)
    {
        switch (id)
        {
            case ProductByIndex or ProductById when ProductOf(new(id, (int)count)) is { } box:
                TakePresent(box);
                return null;
            case LayerEntry:
                GameApplication.Instance.GoTo((uint)count);
                return null;
            case StatusReward:
                _roleStatus.AddStatus((uint)count, durationOverride: 0, unsaved: true, skillOwner: null);
                return null;
            case GearReward:
                return GiveItems((uint)count, 1, kind);
            case SuitReward:
                Item? last = null;
                foreach (uint piece in DataManager.Instance().GetSuits((uint)count))
                    last = GiveItems(piece, 1, kind);
                return last;
            case LootOf:
                TakeLootOf((uint)count);
                return null;
            case VipPoints:
                AddVipPoint((uint)Math.Max(0, count));
                return null;
        }
        if (DataManager.Instance().IsMonsterChip(id))
            DataManager.Instance().AddMonsterChip(id, (int)count);
        else if (id <= CommonDefine._CalcuteMaxItemID)
            Gain(id, kind == GainKind.Ordinary && count > 0 ? Math.Min(count, Math.Max(0, GetRewardRoom(id))) : count, kind == GainKind.Bought);
        else if (count > 0)
            return GiveItems(id, count, kind);
        else if (count < 0 && !_itemPackage.DelItem(id, (int)-count))
            _equipPackage.DelItem(id, 1);
        return null;
    }

    /// <summary>Gives the hero items. Random boxes are opened and frames unlocked at once.</summary>
    Item? GiveItems(uint id, long count, GainKind kind)
    {
        switch (DataManager.Instance().GetItemData(id))
        {
            case null:
                Log.Error($"物品ID{id}数据为空");
                return null;
            case { _type: eItemType.eItemTypeRandomItem } box:
                return Unwrap(box, count);
            case { _type: eItemType.eItemTypeHeaderFrame } frame:
                if (!AddHeaderFrame(frame._effectData0))
                    ExchangeTwin(frame);
                return null;
        }
        Item? last = null;
        while (count > 0 && AddItem(id, (uint)Math.Min(count, uint.MaxValue), out uint placed, bought: kind == GainKind.Bought) is { } item)
        {
            last = item;
            count -= placed;
        }
        if (count > 0)
            KeepForLater(id, count);
        return last;
    }

    void KeepForLater(uint id, long count) => _owed[id] = (uint)Math.Min(uint.MaxValue, _owed.GetValueOrDefault(id) + count);

    /// <summary>Gives the hero the items that waited for room, as far as there is some.</summary>
    void GiveKeptItems()
    {
        if (!_itemPackage.HasRoomForAny(_owed) && !_tempPackage.HasRoomForAny(_owed))
            return; // a quick check, because this runs in every step
        uiManager.Instance.Changed(); // no click has caused a refresh, but the bag may be on the screen
        foreach (var (id, count) in _owed.ToArray())
        {
            _owed.Remove(id);
            GiveItems(id, count, GainKind.Promised); // what still has no room is kept again
        }
    }

    /// <summary>Opens random boxes at once, and shows the player what was in them. Returns the last item.</summary>
    Item? Unwrap(ItemData box, long count)
    {
        var things = new List<Item>();
        for (; count > 0 && Draw(box) is not 0 and var drawn; count--)
        {
            bool isOwnedOnce = DataManager.Instance().IsReplaceItem(drawn);
            if (isOwnedOnce)
                TakeGift(new(drawn, 1), nameof(Unwrap));
            things.Add(isOwnedOnce ? Item.CreatePreview(drawn, 1) : TakePrize(drawn, 1, nameof(Unwrap)));
        }
        GameApplication.Instance.Unwrapped?.Invoke(things);
        return things.LastOrDefault();
    }

    /// <summary>Draws an item from a random box, which lists item ids with their weights. Returns 0 if the list is empty.</summary>
    static uint Draw(ItemData box) => WeightedChoice.Draw([.. box._effectData?.Chunk(2).Where(static pair => pair.Length == 2) ?? []], static pair => (int)pair[1])?[0] ?? 0;
}
