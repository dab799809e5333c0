using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What the hero can buy for gems anywhere: energy, and slots for items.
public sealed partial class Player
{
    public const uint SlotsPerStep = 5;
    const uint UnaffordablePrice = 10_000_000;

    /// <summary>How often the hero has bought energy today.</summary>
    [Saved] public RandomData._UINT _uBuyGemEnergyTimes;

    /// <summary>The energy that the next purchase of the day brings, and its price in gems.</summary>
    public (int Energy, int Gems) NextEnergy => DataManager.Instance().GetGameConfig() is var config
        ? (config.GetFillEnergyAmount((int)_uBuyGemEnergyTimes.data), config.GetFillEnergyCostGem((int)_uBuyGemEnergyTimes.data))
        : default;

    /// <summary>Buys energy for gems. Returns false if it would exceed the hero's maximum or he can't pay.</summary>
    public bool BuyEnergy()
    {
        var (energy, gems) = NextEnergy;
        if (!CanAddEnergy(energy) || !Pay(gems, nameof(BuyEnergy)))
            return false;
        _uBuyGemEnergyTimes.data++;
        GetReward(Resource.Energy, energy, nameof(BuyEnergy));
        return true;
    }

    /// <summary>Returns the layer that opens the next slots of the bag or storage for free (0 for none), and their price in gems. Null if there are no more.</summary>
    public (uint Layer, long Gems)? GetNextSlots(bool bag)
    {
        var config = DataManager.Instance().GetGameConfig();
        var (size, first, most, prices) = bag
            ? (_uPackageCnt.data, config._packageStartSize, CommonDefine._packageSize, config._arrBackSlotExtendCost)
            : (_uStoreCnt.data, config._storeStartSize, CommonDefine._storeSize, config._arrStoreSlotExtendCost);
        if (size >= most)
            return null;
        long step = Math.Max(0, (long)size - first) / SlotsPerStep;
        string[] entry = prices[Math.Min(step, prices.Length - 1)].Split('_');
        uint price = entry.Length > 1 && uint.TryParse(entry[1], CultureInfo.InvariantCulture, out uint gems) ? gems : UnaffordablePrice;
        bool opens = entry.Length > 1 && step < prices.Length; // slots beyond the table have its last price, but no layer opens them
        return (opens && uint.TryParse(entry[0], CultureInfo.InvariantCulture, out uint layer) ? layer : 0, DataManager.Instance().PriceFor(price, eAETItemSlotUnlock));
    }

    /// <summary>Opens the next slots of the bag or storage if the hero has reached the layer for them. Returns false if he hasn't.</summary>
    public bool OpenReachedSlots(bool bag)
    {
        if (GetNextSlots(bag) is not { Layer: > 0 } next || GetMaxMapLev() < next.Layer)
            return false;
        ExtendItempackage(bag, SlotsPerStep);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Buys the next slots of the bag or storage for gems. Returns false if there are none or the hero can't pay.</summary>
    public bool BuyPlaces(bool bag)
    {
        if (GetNextSlots(bag) is not var (_, price) || !Pay(price, nameof(BuyPlaces)))
            return false;
        ExtendItempackage(bag, SlotsPerStep);
        if (!bag)
            CleanupToStorepackage();
        DataManager.Instance().SaveUserData();
        return true;
    }
}
