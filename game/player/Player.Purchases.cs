using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What he can buy for gems wherever he is: energy, and more room for his things.
public sealed partial class Player
{
    public const uint PlacesAtOnce = 5;
    const uint NotForSale = 10_000_000;

    /// <summary>How often he has bought energy today.</summary>
    [Saved] public RandomData._UINT _uBuyGemEnergyTimes;

    /// <summary>How much energy the next purchase of the day brings, and what it costs.</summary>
    public (int Energy, int Gems) NextEnergy => DataManager.Instance().GetGameConfig() is var config
        ? (config.GetFillEnergyAmount((int)_uBuyGemEnergyTimes.data), config.GetFillEnergyCostGem((int)_uBuyGemEnergyTimes.data))
        : default;

    /// <summary>Buys it, unless it would be more than he can hold.</summary>
    public bool BuyEnergy()
    {
        var (energy, gems) = NextEnergy;
        if (!CanAddEnergy(energy) || !Pay(gems, nameof(BuyEnergy)))
            return false;
        _uBuyGemEnergyTimes.data++;
        GetReward(Resource.Energy, energy, nameof(BuyEnergy));
        return true;
    }

    /// <summary>The next places in the bag or in the storage: the layer from which they open by themselves, 0 for none, and the gems for which they open at once. Null once there are no more.</summary>
    public (uint Layer, long Gems)? GetNextPlaces(bool bag)
    {
        var config = DataManager.Instance().GetGameConfig();
        var (size, first, most, prices) = bag
            ? (_uPackageCnt.data, config._packageStartSize, CommonDefine._packageSize, config._arrBackSlotExtendCost)
            : (_uStoreCnt.data, config._storeStartSize, CommonDefine._storeSize, config._arrStoreSlotExtendCost);
        if (size >= most)
            return null;
        long step = Math.Max(0, (long)size - first) / PlacesAtOnce;
        string[] entry = prices[Math.Min(step, prices.Length - 1)].Split('_');
        uint price = entry.Length > 1 && uint.TryParse(entry[1], CultureInfo.InvariantCulture, out uint gems) ? gems : NotForSale;
        bool opens = entry.Length > 1 && step < prices.Length; // the last price holds for all that follow, its layer doesn't
        return (opens && uint.TryParse(entry[0], CultureInfo.InvariantCulture, out uint layer) ? layer : 0, DataManager.Instance().PriceFor(price, eAETItemSlotUnlock));
    }

    /// <summary>His bag, or his storage, grows by itself where its next places are due to whoever gets so deep. One step at a time; false if none is due.</summary>
    public bool GrowPlaces(bool bag)
    {
        if (GetNextPlaces(bag) is not { Layer: > 0 } next || GetMaxMapLev() < next.Layer)
            return false;
        ExtendItempackage(bag, PlacesAtOnce);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>Opens the next places for gems. False if there are none, or he lacks the gems.</summary>
    public bool BuyPlaces(bool bag)
    {
        if (GetNextPlaces(bag) is not var (_, price) || !Pay(price, nameof(BuyPlaces)))
            return false;
        ExtendItempackage(bag, PlacesAtOnce);
        if (!bag)
            CleanupToStorepackage();
        DataManager.Instance().SaveUserData();
        return true;
    }
}
