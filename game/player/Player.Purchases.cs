using System.Globalization;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What he can buy for gems wherever he is: energy, and more room for his things.
public sealed partial class Player
{
    const uint PlacesAtOnce = 5;
    const long NotForSale = 10_000_000;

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

    /// <summary>The gems for the next places in the bag or in the storage; null once it is as large as can be.</summary>
    public long? GetExtendPrice(bool bag)
    {
        var (size, first, most, prices) = PlacesOf(bag);
        if (size >= most)
            return null;
        string entry = prices[(int)Math.Min((size - (uint)first) / PlacesAtOnce, prices.Length - 1)];
        long price = entry.IndexOf('_') is >= 0 and var cut && long.TryParse(entry.AsSpan(cut + 1), CultureInfo.InvariantCulture, out long gems) ? gems : NotForSale;
        return Math.Max(0, (long)(price * (1 + _roleRight.GetAddVauleByType(eAETItemSlotUnlock))));
    }

    /// <summary>Asks for the gems, and makes the bag or the storage larger.</summary>
    public void AskToExtend(bool bag)
    {
        if (GetExtendPrice(bag) is { } price)
            uiManager.Instance.Of<uiTip>().Ask(new(bag ? "1191001" : "1191000", "@morePlaces", TipAnswer.Price), () => Extend(bag), price: price, source: nameof(AskToExtend));
    }

    (uint Size, int First, int Most, string[] Prices) PlacesOf(bool bag) => DataManager.Instance().GetGameConfig() is var config && bag
        ? (_uPackageCnt.data, config._packageStartSize, CommonDefine._packageSize, config._arrBackSlotExtendCost)
        : (_uStoreCnt.data, config._storeStartSize, CommonDefine._storeSize, config._arrStoreSlotExtendCost);

    void Extend(bool bag)
    {
        ExtendItempackage(bag, PlacesAtOnce);
        if (!bag)
            CleanupToStorepackage();
        DataManager.Instance().SaveUserData();
        uiManager.Instance.HintText(bag ? "8079" : "8078");
    }
}
