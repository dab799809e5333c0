namespace Gloamhold;

public sealed partial class Player
{
    /// <summary>The currencies, with their keys in the save for the amounts held, gained, bought and spent. The mines save the gold and metal held.</summary>
    static readonly (uint Id, string? Held, string? Gained, string? Bought, string? Spent)[] _currencies =
    [
        (Resource.Gems, "_nGem", "_uTotalDiamond", "_uIAPGem", "_uCostGem"),
        (Resource.Gold, null, "_uTotalMoney", "_uIAPTotalMoney", null),
        (Resource.PetFood, "_nPetFoods", "_uTotalPetFood", "_uIAPTotalPetFood", "_nCostPetFood"),
        (Resource.PetBalls, "_nPetBall", "_uTotalPetBall", "_uIAPTotalPetBall", "_nCostPetBall"),
        (Resource.Iron, null, "_uTotalIron", "_uIAPTotalIron", null),
        (Resource.Copper, null, "_uTotalTong", "_uIAPTotalTong", null),
        (Resource.Silver, null, "_uTotalSlive", "_uIAPTotalSlive", null),
        (Resource.Souls, "_nSoul", null, null, null),
        (Resource.PetChips, "_nPetChip", "_nGetPetChip", null, "_nCostPetChip"),
        (Resource.RaidTickets, "_uRaidTickets", "_uGetRaidTickets", null, "_uCostRaidTickets"),
        (Resource.Energy, "_nEnergy", "_uTotalEng", "_uIAPTotalEng", "_nCostEnergy"),
        (Resource.Obsidian, "_nObsidian", "_uTotalObsidian", null, "_uUseObsidian"),
        (Resource.PvpTokens, "_nPVPToken", null, null, null),
        (Resource.SlotTickets, "slotTicket", "slotTicketGet", null, "slotTicketUse"),
        (Resource.SoulBeads, "_soulBead", "_uTotalSoulBead", null, "_soulBeadCost"),
        (Resource.SoulGems, "_soulGem", "_uTotalSoulGem", null, "_soulGemCost"),
        (Resource.Vouchers, "_uVoucher", "_uTotalVoucher", null, "_uCostVoucher"),
        (Resource.RideCoins, "_nRideCoin", "_nRideCoinTotal", null, "_nRideCoinCost"),
        (Resource.RideGems, "_nRideGem", "_nRideGemTotal", null, "_nRideGemCost"),
        (Resource.Activity, "_active", "_activeTotal", null, null),
        (Resource.ArtifactGems, "ArtifactGem", "ArtifactGemTotal", "IAPArtifactGem", "ArtifactGemCost"),
        (Resource.ArtifactLvGems, "ArtifactLvGem", "ArtifactLvGemTotal", null, "ArtifactLvGemCost"),
    ];

    readonly Dictionary<uint, Purse> _purses = Purses().ToDictionary(static id => id, static _ => new Purse());

    /// <summary>Returns the purse of a currency; null if the id is no currency.</summary>
    public Purse? GetPurse(uint id) => _purses.GetValueOrDefault(id);

    /// <summary>Returns how much the hero has of a currency or item.</summary>
    /// <param name="onlyOpen">True to count only items that he can use where he is.</param>
    public long GetItemAmount(uint idItem, bool onlyOpen = false) =>
        GetPurse(idItem)?.Held ?? (idItem > CommonDefine._CalcuteMaxItemID ? _itemPackage.GetItemOverlayAmount(idItem, onlyOpen) : 0);

    /// <summary>Gives the hero an amount of a currency, experience or an item.</summary>
    /// <returns>False if there was no room for all of it.</returns>
    public bool Gain(uint id, long count, bool bought = false)
    {
        if (id == Resource.Exp)
            AddExp(count);
        else if (id == Resource.Energy)
            AddEnergy(count, bought);
        else if (GetPurse(id) is { } purse)
            purse.Add(count, bought);
        else
            while (count > 0)
            {
                // An id that is neither a purse nor an item, such as a way into a layer, can't lie in the bag.
                if (id <= CommonDefine._CalcuteMaxItemID || AddItem(id, (uint)Math.Min(count, uint.MaxValue), out uint placed, bought: bought) is null)
                    return false;
                count -= placed;
            }
        return true;
    }

    static IEnumerable<uint> Purses() => [.. _currencies.Select(static currency => currency.Id), .. Dusts(), .. StarGems()];

    static IEnumerable<uint> Dusts() => Enumerable.Range((int)Resource.FirstDust, (int)Resource.DustKinds).Select(static id => (uint)id);

    static IEnumerable<uint> StarGems() => Enumerable.Range((int)Resource.FirstStarGem, (int)Resource.StarGemKinds).Select(static id => (uint)id);
}
