namespace Gloamhold;

// The one way by which he is given anything: a reward's id names a currency, a thing, or something that happens at once.
public sealed partial class Player
{
    const uint Product = 5, WayDown = 10, SomeStatus = 11, OneGear = 13, WholeSuit = 18, GiftBox = 42;

    /// <summary>They raise his VIP level.</summary>
    public const uint VipPoints = 41;

    /// <summary>The loot of a monster; the count says of which.</summary>
    public const uint LootOf = 70;

    /// <summary>There is one of each of these: the count says which.</summary>
    static readonly uint[] _named = [Product, WayDown, SomeStatus, OneGear, WholeSuit, GiftBox, LootOf];

    /// <summary>What found no room anywhere, and how many of it. He gets it as soon as there is some.</summary>
    [Saved("owed")] readonly Dictionary<uint, uint> _owed = [];

    /// <summary>Gives him something, or takes it if the count is below 0. What finds no room in the bag goes into the one for that, and what finds none there either waits until there is.</summary>
    /// <param name="source">Who gives it, for the log.</param>
    /// <param name="shows">He sees and hears it come.</param>
    /// <returns>The thing, if it is one; of a stack that had to be divided the last part.</returns>
    public Item? GetReward(uint idItem, long uItemCnt, string source, GainKind kind = GainKind.Ordinary, bool shows = true)
    {
        Log.Info($"{source}: {uItemCnt} of {idItem}");
        GameApplication.Instance.Network?.RequestResLog(idItem, uItemCnt, source);
        var thing = Give(idItem, uItemCnt, kind);
        DataManager.Instance().SaveUserData();
        if (shows)
            GameApplication.Instance.MoneySound.Tell(idItem);
        if (shows && uItemCnt > 0)
            GameApplication.Instance.Rewarded?.Invoke(idItem, IsNamed(idItem) ? 1 : uItemCnt);
        return thing;
    }

    /// <summary>The count of such a reward says which one it is, not how many there are.</summary>
    public static bool IsNamed(uint idItem) => _named.Contains(idItem);

    /// <summary>The product of the stores for which a reward stands; null if it is something else.</summary>
    public static GiftBoxData? ProductOf(CItemInfo reward) => reward._uItemID switch
    {
        Product => DataManager.Instance()._arrGiftBoxData.ElementAtOrDefault(reward._nItemNum),
        GiftBox => DataManager.Instance().GetGiftBox((uint)reward._nItemNum),
        _ => null,
    };

    /// <summary>He gets all of these, whatever his bag holds.</summary>
    void TakePrizes(IEnumerable<CItemInfo> prizes, string source)
    {
        foreach (var prize in prizes)
            GetReward(prize._uItemID, prize._nItemNum, source, GainKind.Promised, shows: false);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>He gets all of these, and pets and the like join him at once.</summary>
    void TakeGifts(IEnumerable<CItemInfo> gifts, string source, GainKind kind = GainKind.Promised)
    {
        foreach (var gift in gifts)
            TakeGift(gift, source, kind);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>The same for one of them.</summary>
    void TakeGift(CItemInfo gift, string source, GainKind kind = GainKind.Promised)
    {
        if (DataManager.Instance().GetItemData(gift._uItemID) is { Joins: true } thing)
            for (int i = 0; i < gift._nItemNum; i++)
                ItemPackage.Use(thing, this);
        else
            GetReward(gift._uItemID, gift._nItemNum, source, kind, shows: false);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Gives him something of use for a pet, ride, skin or frame that he has already. False if nothing is given for it.</summary>
    public bool ExchangeTwin(ItemData twin)
    {
        if (twin._exchangeID == 0)
            return false;
        GetReward(twin._exchangeID, twin._exchangeCount.data, nameof(ExchangeTwin), GainKind.Promised, shows: false);
        GameApplication.Instance.Exchanged?.Invoke(twin._id, twin._exchangeID, twin._exchangeCount.data);
        return true;
    }

    /// <summary>How much more of a reward he can hold. Things always find a place.</summary>
    public long GetRewardRoom(uint idItem) => idItem switch
    {
        Resource.Energy => GetEnergyMax() - GetEnergy(),
        Resource.Exp => long.MaxValue,
        _ when MineOf(idItem) is { } mine => mine.Room,
        _ => GetPurse(idItem) is { } purse ? long.MaxValue - purse.Held : long.MaxValue,
    };

    Item? Give(uint id, long count, GainKind kind)
    {
        switch (id)
        {
            case Product or GiftBox when ProductOf(new(id, (int)count)) is { } box:
                TakePresent(box);
                return null;
            case WayDown:
                GameApplication.Instance.GoTo((uint)count);
                return null;
            case SomeStatus:
                _roleStatus.AddStatus((uint)count, 0, true, null);
                return null;
            case OneGear:
                return Place((uint)count, 1, kind);
            case WholeSuit:
                Item? last = null;
                foreach (uint piece in DataManager.Instance().GetSuits((uint)count))
                    last = Place(piece, 1, kind);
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
            return Place(id, count, kind);
        else if (count < 0 && !_itemPackage.DelItem(id, (int)-count))
            _equipPackage.DelItem(id, 1);
        return null;
    }

    /// <summary>Finds a place for so many of a thing.</summary>
    Item? Place(uint id, long count, GainKind kind)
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
        while (count > 0 && PutIn(id, (uint)Math.Min(count, uint.MaxValue), out uint placed, bought: kind == GainKind.Bought) is { } item)
        {
            last = item;
            count -= placed;
        }
        if (count > 0)
            Owe(id, count);
        return last;
    }

    /// <summary>Keeps for him what finds no room now.</summary>
    void Owe(uint id, long count) => _owed[id] = (uint)Math.Min(uint.MaxValue, _owed.GetValueOrDefault(id) + count);

    /// <summary>Hands over what had to wait, as soon as there is room for it.</summary>
    void TakeOwed()
    {
        if (!_itemPackage.HasRoomForAny(_owed) && !_tempPackage.HasRoomForAny(_owed))
            return; // asked in every step, however much waits
        foreach (var (id, count) in _owed.ToArray())
        {
            _owed.Remove(id);
            Place(id, count, GainKind.Promised); // what still finds none goes on waiting
        }
    }

    /// <summary>Opens surprises as soon as they are his: each turns out to be one of the things that may be in it, and he sees which.</summary>
    Item? Unwrap(ItemData box, long count)
    {
        var things = new List<Item>();
        for (; count > 0 && Draw(box) is not 0 and var drawn; count--)
        {
            bool joins = DataManager.Instance().IsReplaceItem(drawn);
            if (joins)
                TakeGift(new(drawn, 1), nameof(Unwrap));
            things.Add(joins ? Item.Of(drawn, 1) : TakePrize(drawn, 1, nameof(Unwrap)));
        }
        GameApplication.Instance.Unwrapped?.Invoke(things);
        return things.LastOrDefault();
    }

    /// <summary>What comes out of a surprise: its pairs are a thing and how often it comes up.</summary>
    static uint Draw(ItemData box) => Lot.Draw([.. box._effectData?.Chunk(2).Where(static pair => pair.Length == 2) ?? []], static pair => (int)pair[1])?[0] ?? 0;
}
