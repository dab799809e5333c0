namespace Gloamhold;

/// <summary>The discounts for a new hero on one of his first seven days.</summary>
public sealed class CNewPlayerData2(CsvRow row)
{
    const int OfferCount = 5, PartCount = 5;

    public readonly uint _idTitle = row.Uint(1);
    /// <summary>
    /// Columns 2 to 6 hold an offer each. A cell with fewer than five numbers is dropped, so a
    /// position in this list need not match its column.
    /// </summary>
    public readonly List<Product> _items =
        [.. Enumerable.Range(2, OfferCount).Select(column => row.Uints(column)).Where(parts => parts.Length >= PartCount).Select(parts => new Product(parts))];

    /// <summary>
    /// The map counts days from 1, so day 0 reads key 1; null if there is no such row.
    /// </summary>
    public static CNewPlayerData2? GetData(int day) => DataManager.Instance()._roadOffers.GetValueOrDefault((uint)day + 1);

    public static bool Load(Dictionary<uint, CNewPlayerData2> map) => Records.Load("@newplayer2", map, row => new(row));

    public sealed class Product(uint[] parts)
    {
        public readonly uint _itemID = parts[0];
        public readonly RandomData._INT _count = ((int)parts[1]).Guarded();
        public readonly eCostCurrency _priceType = (eCostCurrency)parts[2];
        public readonly uint _orgPrice = parts[3];
        public readonly RandomData._UINT _curPrice = parts[4].Guarded();

        /// <summary>The id of the currency; 0 if it is unknown.</summary>
        public uint Currency => _priceType switch
        {
            eCostCurrency.eCCMoney => Resource.Gold,
            eCostCurrency.eCCDomaind => Resource.Gems,
            eCostCurrency.eCCObsidian => Resource.Obsidian,
            _ => 0,
        };
    }
}
