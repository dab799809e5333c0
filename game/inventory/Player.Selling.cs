using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

public sealed partial class Player
{
    const int ColoursSoldTogether = CommonDefine._OneKeySellMaxColorLevel; // colour levels; gold gear is never sold by its colour

    /// <summary>The colours of gear that are sold together: by the player, and during a sweep.</summary>
    [Saved] public readonly bool[] _oneKeySell = new bool[CommonDefine._OneKeySellMaxColorLevel];
    [Saved("_RaidOneKeySell")] public readonly bool[] _oneKeyRaidAutoSell = new bool[CommonDefine._OneKeySellMaxColorLevel];

    /// <summary>Returns what a stack brings if it is sold alone: the currency, and the least and greatest amount. All are 0 if it can't be sold.</summary>
    public (uint Id, long Least, long Most) GetSellPrice(Item item) => GetBasePrice(item) is var (id, least, most) ? AddSaleBonus(id, least, most, alone: true) : default;

    /// <summary>Returns what several items bring if they are sold together, for each currency. Locked items don't count.</summary>
    public IEnumerable<(uint Id, long Least, long Most)> GetSellPrices(IEnumerable<Item> things) =>
        things.Where(static item => item._nEquitLock == 0).Select(GetBasePrice).OfType<(uint Id, long Least, long Most)>()
        .GroupBy(static worth => worth.Id).Select(same => AddSaleBonus(same.Key, same.Sum(static worth => worth.Least), same.Sum(static worth => worth.Most), alone: false));

    /// <summary>Sells the item in a slot of the package. Returns false if it is locked or worth nothing.</summary>
    public bool Sell(int slot) => _itemPackage.GetItemByIdx(slot) is { } item && Sell([item], alone: true);

    /// <summary>Sells several items; the hero keeps their jewels. Returns false if some were locked or worth nothing, and therefore stay.</summary>
    /// <param name="alone">True if the player sells a single item himself. Only then an advantage brings more soul dust.</param>
    public bool Sell(IReadOnlyCollection<Item> things, bool alone = false)
    {
        var (sums, jewels, all) = (new Dictionary<uint, long>(), new List<uint>(), true);
        foreach (var item in things)
        {
            if (item._nEquitLock != 0 || GetBasePrice(item) is not { Most: > 0 } worth)
            {
                all = false;
                continue;
            }
            jewels.AddRange(item._arrGem.Where(static jewel => jewel != 0));
            if (item._itemData!.isEquipment())
                Did(Deed.SoldGear);
            item.Clear();
            long brings = worth.Least == worth.Most ? worth.Most : GameApplication.Instance.GetRandom().Whole((int)worth.Least, (int)worth.Most + 1);
            sums[worth.Id] = sums.GetValueOrDefault(worth.Id) + brings;
        }
        foreach (var (jewel, count) in jewels.CountBy(static jewel => jewel)) // after all sales, because the jewels could join a stack that is still to be sold
            GetReward(jewel, count, nameof(Sell));
        foreach (var (id, sum) in sums)
            GetReward(id, RoundByChance(sum * GetSaleBonus(id, alone)), nameof(Sell), GainKind.Promised, shows: !SellsFoundGear);
        return all;
    }

    /// <summary>Returns the gear within reach that has one of the colours and may be sold together.</summary>
    /// <param name="keepsSome">True if some gear is never sold this way: it is locked, belongs to a suit, or a build needs it.</param>
    public Item[] GearByColour(bool[] colours, out bool keepsSome)
    {
        keepsSome = ReachableItems.Any(item => item._itemData!.isEquipment() && IsNeverSoldByColour(item));
        return [.. ReachableItems.Where(item => item._itemData!.isEquipment() && !IsNeverSoldByColour(item) && item.GetItemColorLev() < ColoursSoldTogether && colours[item.GetItemColorLev()])];
    }

    bool IsNeverSoldByColour(Item gear) => gear._nEquitLock != 0 || gear._itemData!._idSuit != 0 || GetNeededBy(gear) is not null;

    /// <summary>Returns what a stack is worth without advantages. Gear of high grades brings soul dust instead of gold.</summary>
    static (uint Id, long Least, long Most)? GetBasePrice(Item item)
    {
        if (item._itemData is not { } data)
            return null;
        if (GameSwitch._bSwitchSoulOfDustGet && data.getSoulOfDustID() is not 0 and var dust && RecordCells.PairOr0(data._sellSoulOfDust) is (var least, > 0 and var most))
            return (dust, least, Math.Max(least, most - 1));
        long all = (long)data.Price.Amount * item.GetOverlayCnt();
        return (data.Price.Id, all, all);
    }

    (uint Id, long Least, long Most) AddSaleBonus(uint id, long least, long most, bool alone) =>
        (id, (long)(least * GetSaleBonus(id, alone)), (long)decimal.Ceiling(most * GetSaleBonus(id, alone)));

    /// <summary>Returns the factor by which the hero's advantages raise a price.</summary>
    decimal GetSaleBonus(uint id, bool alone) => id == Resource.Obsidian ? BonusFactor(eAETSellObsidian) : alone && Resource.IsDust(id) ? BonusFactor(eAETAddAlchemy) : 1;
}
