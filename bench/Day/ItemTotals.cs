using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Amounts of currencies and items, in groups by their use.</summary>
sealed class ItemTotals
{
    /// <summary>The groups, each with the ids that count together.</summary>
    public static readonly (string Name, uint[] Ids)[] Groups =
    [
        ("gold", [Resource.Gold]),
        ("gems", [Resource.Gems]),
        ("energy", [Resource.Energy]),
        ("pet food", [Resource.PetFood]),
        ("metal", [Resource.Iron, Resource.Copper, Resource.Silver]),
        ("potions", [401001, 401002, 401003, 401011, 401012, 401013]),
        ("eyes", [201034]), // for recasting gear
        ("stones", [201035]), // for opening sockets
        ("charms", [201069, 201070, 201071]),
    ];

    readonly Dictionary<uint, double> _counts = [];

    /// <summary>The worth of all that the merchant sells for gems, at his prices. Energy is left out, because it only lets the player go on.</summary>
    public double InGems => Groups.Where(static group => group.Name != "energy").SelectMany(static group => group.Ids).Sum(id => _counts.GetValueOrDefault(id) * PriceOf(id));

    public double this[uint[] ids] => ids.Sum(id => _counts.GetValueOrDefault(id));

    public ItemTotals Add(uint id, double count)
    {
        _counts[id] = _counts.GetValueOrDefault(id) + count;
        return this;
    }

    public ItemTotals Add(IEnumerable<CItemInfo> things, double times = 1)
    {
        foreach (var thing in things)
            Add(thing._uItemID, thing._nItemNum * times);
        return this;
    }

    public ItemTotals Add(ItemTotals other, double times = 1)
    {
        foreach (var (id, count) in other._counts)
            Add(id, count * times);
        return this;
    }

    /// <summary>The names and counts of all that belongs to no group.</summary>
    public string OtherItems => string.Join(", ", _counts.Where(static thing => thing.Key != 0 && thing.Value > .05 && !Array.Exists(Groups, group => group.Ids.Contains(thing.Key)))
        .Select(static thing => string.Create(CultureInfo.InvariantCulture, $"{DataManager.Instance().GetItemData(thing.Key)?.getName()} {thing.Value:0.#}")));

    static double PriceOf(uint id) => id == Resource.Gems ? 1 : DataManager.Instance()._arrShopData.Find(ware => ware.idItem.data == id && ware.priceType == Resource.Gems)?.price.data ?? 0;
}
