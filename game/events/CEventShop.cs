namespace Gloamhold;

/// <summary>An item on the market of an event. Its price goes up and down.</summary>
public sealed class CEventShop
{
    public CItemInfo _ItemInfo = new();

    /// <summary>The usual price, and the current one as a percentage of that.</summary>
    public RandomData._INT _uPrice, _nCurPricePer = 100.Guarded();

    /// <summary>An <see cref="eCostCurrency"/>.</summary>
    public RandomData._UINT _ePriceType;

    /// <summary>True if the price fell the last time.</summary>
    public bool _bDown;

    /// <summary>The current price. Its id is 0 for an unknown currency: the item can't be bought then.</summary>
    public CItemInfo Price => new(Currency, (int)Math.Min(int.MaxValue, (long)_uPrice * _nCurPricePer / 100));

    uint Currency => (eCostCurrency)_ePriceType.data switch { eCostCurrency.eCCMoney => Resource.Gold, eCostCurrency.eCCDomaind => Resource.Gems, _ => 0 };
}
