using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What he can buy for gems wherever he is: energy, more room for his things, and what he lacks of a price.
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

    /// <summary>What he lacks of a price, in gems; 0 if he lacks nothing.</summary>
    public long GetMissingInGems(params ReadOnlySpan<(uint Id, uint Count)> price)
    {
        var config = DataManager.Instance().GetGameConfig();
        long gems = 0;
        bool lacks = false;
        foreach (var (id, count) in price)
            if (count - GetItemAmount(id) is > 0 and var missing)
            {
                float rate = id switch
                {
                    Resource.Iron => config._fIronExchangeGem,
                    Resource.Copper => config._fTongExchangeGem,
                    Resource.Silver => config._fSilverExchangeGem,
                    Resource.PetFood => config._fPetFoodExchangeGem,
                    Resource.PetBalls => config._fPetBallExchangeGem,
                    _ => config._fCoinExchangeGem,
                };
                gems += (long)MathF.Ceiling(rate * missing);
                lacks = true;
            }
        return lacks ? Math.Max(1, gems) : 0;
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

    /// <summary>Asks for the gems, and makes the bag or the storage larger.</summary>
    public void AskToExtend(bool bag)
    {
        if (GetNextPlaces(bag) is not var (layer, price))
            return;
        var question = new TipLook(bag ? "1191001" : "1191000", layer > 0 ? "8075" : "@morePlaces", TipAnswer.Price);
        uiManager.Instance.Of<uiTip>().Ask(question, () => Extend(bag), price: price, source: nameof(AskToExtend), words: [layer, price]);
    }

    void Extend(bool bag)
    {
        ExtendItempackage(bag, PlacesAtOnce);
        if (!bag)
            CleanupToStorepackage();
        DataManager.Instance().SaveUserData();
        uiManager.Instance.HintText(bag ? "8079" : "8078");
    }
}
