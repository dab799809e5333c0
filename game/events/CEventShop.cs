namespace Gloamhold;

/// <summary>Something that an event sells. Its price goes up and down: all bounds and steps are percent of it.</summary>
public sealed class CEventShop
{
    public CItemInfo _ItemInfo = new();
    public RandomData._INT _uPrice, _nDownPer, _nUpPer, _nChangeDownPer, _nChangeUpPer, _nCurPricePer = 1.Guarded();
    public RandomData._UINT _ePriceType;

    /// <summary>The seconds between two changes, and when the next one comes.</summary>
    public RandomData._UINT _uRandTime, _uNextFreshTime;

    /// <summary>It went down the last time.</summary>
    public bool _bDown;
}
