namespace Gloamhold;

/// <summary>Something that an event sells. Its price goes up and down.</summary>
public sealed class CEventShop
{
    public CItemInfo _ItemInfo = new();

    /// <summary>Its usual price, and how many percent of that are asked now.</summary>
    public RandomData._INT _uPrice, _nCurPricePer = 100.Guarded();

    /// <summary>An <see cref="eCostCurrency"/>.</summary>
    public RandomData._UINT _ePriceType;

    /// <summary>It went down the last time.</summary>
    public bool _bDown;

    /// <summary>What it costs now. What is sold for neither gems nor gold can't be had.</summary>
    public CItemInfo Price => new(Currency, (int)Math.Min(int.MaxValue, (long)_uPrice * _nCurPricePer / 100));

    uint Currency => (eCostCurrency)_ePriceType.data switch { eCostCurrency.eCCMoney => Resource.Gold, eCostCurrency.eCCDomaind => Resource.Gems, _ => 0 };
}
