namespace Gloamhold;

/// <summary>Something that an event sells. Its price goes up and down: all bounds and steps are percent of it.</summary>
public sealed class CEventShop
{
    public CItemInfo _ItemInfo = new();
    public RandomData._INT _uPrice, _nDownPer, _nUpPer, _nChangeDownPer, _nChangeUpPer, _nCurPricePer = 100.Guarded();
    public RandomData._UINT _ePriceType;

    /// <summary>The seconds between two changes, and when the next one comes.</summary>
    public RandomData._UINT _uRandTime, _uNextFreshTime;

    /// <summary>It went down the last time.</summary>
    public bool _bDown;

    /// <summary>What it costs now. What is sold for neither gems nor gold can't be had.</summary>
    public CItemInfo Price => new(_ePriceType.data switch { 1 => Resource.Gold, 2 => Resource.Gems, _ => 0 }, (int)Math.Min(int.MaxValue, (long)_uPrice * _nCurPricePer / 100));
}
