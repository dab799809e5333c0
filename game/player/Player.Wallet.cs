namespace Gloamhold;

// What he can pay with.
public sealed partial class Player
{
    /// <summary>The currencies, with the keys under which the save keeps what he has, has gained, bought and spent. Gold and metal lie in the mines.</summary>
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

    /// <summary>A currency with its sums; null if there is none of this id.</summary>
    public Purse? GetPurse(uint id) => _purses.GetValueOrDefault(id);

    /// <summary>How much he has of a currency or a thing.</summary>
    /// <param name="onlyOpen">Only what lies where he can use it now.</param>
    public long GetItemAmount(uint idItem, bool onlyOpen = false) =>
        GetPurse(idItem)?.Held ?? (idItem > CommonDefine._CalcuteMaxItemID ? _itemPackage.GetItemOverlayAmount(idItem, onlyOpen) : 0);

    /// <summary>Gives him so much of a currency, of experience or of a thing.</summary>
    /// <param name="bought">He has paid for it.</param>
    /// <returns>False if some of it found no room anywhere.</returns>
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
                // What is neither a purse nor a thing, such as a way into a layer, never lies in the bag.
                if (id <= CommonDefine._CalcuteMaxItemID || PutIn(id, (uint)Math.Min(count, uint.MaxValue), out uint placed, bought: bought) is null)
                    return false;
                count -= placed;
            }
        return true;
    }

    static IEnumerable<uint> Purses() => [.. _currencies.Select(static currency => currency.Id), .. Dusts(), .. StarGems()];

    static IEnumerable<uint> Dusts() => Enumerable.Range((int)Resource.FirstDust, (int)Resource.Dusts).Select(static id => (uint)id);

    static IEnumerable<uint> StarGems() => Enumerable.Range((int)Resource.FirstStarGem, (int)Resource.StarGems).Select(static id => (uint)id);
}
