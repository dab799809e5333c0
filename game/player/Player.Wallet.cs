namespace Gloamhold;

// What he can pay with.
public sealed partial class Player
{
    /// <summary>The currencies, with the keys under which the save keeps what he has, has gained and has spent. Gold and metal lie in the mines.</summary>
    static readonly (uint Id, string? Held, string? Gained, string? Spent)[] _currencies =
    [
        (Resource.Gems, "_nGem", "_uTotalDiamond", "_uCostGem"),
        (Resource.Gold, null, "_uTotalMoney", null),
        (Resource.PetFood, "_nPetFoods", "_uTotalPetFood", "_nCostPetFood"),
        (Resource.PetBalls, "_nPetBall", "_uTotalPetBall", "_nCostPetBall"),
        (Resource.Iron, null, "_uTotalIron", null),
        (Resource.Copper, null, "_uTotalTong", null),
        (Resource.Silver, null, "_uTotalSlive", null),
        (Resource.Souls, "_nSoul", null, null),
        (Resource.PetChips, "_nPetChip", "_nGetPetChip", "_nCostPetChip"),
        (Resource.RaidTickets, "_uRaidTickets", "_uGetRaidTickets", "_uCostRaidTickets"),
        (Resource.Energy, "_nEnergy", "_uTotalEng", "_nCostEnergy"),
        (Resource.Obsidian, "_nObsidian", "_uTotalObsidian", "_uUseObsidian"),
        (Resource.PvpTokens, "_nPVPToken", null, null),
        (Resource.SlotTickets, "slotTicket", "slotTicketGet", "slotTicketUse"),
        (Resource.SoulBeads, "_soulBead", "_uTotalSoulBead", "_soulBeadCost"),
        (Resource.SoulGems, "_soulGem", "_uTotalSoulGem", "_soulGemCost"),
        (Resource.Vouchers, "_uVoucher", "_uTotalVoucher", "_uCostVoucher"),
        (Resource.RideCoins, "_nRideCoin", "_nRideCoinTotal", "_nRideCoinCost"),
        (Resource.RideGems, "_nRideGem", "_nRideGemTotal", "_nRideGemCost"),
        (Resource.Activity, "_active", "_activeTotal", null),
        (Resource.ArtifactGems, "ArtifactGem", "ArtifactGemTotal", "ArtifactGemCost"),
        (Resource.ArtifactLvGems, "ArtifactLvGem", "ArtifactLvGemTotal", "ArtifactLvGemCost"),
    ];

    const uint DustBefore = 12; // from a grade to the id of its dust

    /// <summary>The highest level of service whose rewards he has taken.</summary>
    public RandomData._UINT _uVipRewardLv;

    readonly Dictionary<uint, Purse> _purses = Purses().ToDictionary(static id => id, static _ => new Purse());

    /// <summary>A currency with its sums; null if there is none of this id.</summary>
    public Purse? GetPurse(uint id) => _purses.GetValueOrDefault(id);

    /// <summary>How much he has of a currency or a thing.</summary>
    /// <param name="onlyOpen">Only what lies where he can use it now.</param>
    public long GetItemAmount(uint idItem, bool onlyOpen = false) =>
        GetPurse(idItem)?.Held ?? (idItem > CommonDefine._CalcuteMaxItemID ? _itemPackage.GetItemOverlayAmount(idItem, onlyOpen) : 0);

    public long GetGem() => _purses[Resource.Gems].Held;

    public void AddGem(long gem) => _purses[Resource.Gems].Add(gem);

    public long GetMoney() => _purses[Resource.Gold].Held;

    public void AddMoney(long money) => _purses[Resource.Gold].Add(money);

    public long GetIron() => _purses[Resource.Iron].Held;

    public void AddIron(long iron) => _purses[Resource.Iron].Add(iron);

    public long GetTong() => _purses[Resource.Copper].Held;

    public void AddTong(long tong) => _purses[Resource.Copper].Add(tong);

    public long GetSilver() => _purses[Resource.Silver].Held;

    public void AddSilver(long silver) => _purses[Resource.Silver].Add(silver);

    public long GetPetFood() => _purses[Resource.PetFood].Held;

    public void AddPetFood(long val) => _purses[Resource.PetFood].Add(val);

    public long GetPetBall() => _purses[Resource.PetBalls].Held;

    public void AddPetBall(long val) => _purses[Resource.PetBalls].Add(val);

    public long GetPetChip() => _purses[Resource.PetChips].Held;

    public void AddPetChip(long val) => _purses[Resource.PetChips].Add(val);

    public long GetObsidian() => _purses[Resource.Obsidian].Held;

    public void AddObsidian(long val) => _purses[Resource.Obsidian].Add(val);

    public long GetSoul() => _purses[Resource.Souls].Held;

    public void AddSoul(long val) => _purses[Resource.Souls].Add(val);

    /// <param name="order">The grade of the gear that leaves this kind of dust.</param>
    public void AddSoulOfDust(uint order, long val) => GetPurse(order + DustBefore)?.Add(val);

    /// <summary>Gives him so much of a currency, of experience or of a thing.</summary>
    /// <param name="bought">He has paid for it.</param>
    /// <returns>False if some of it found no room anywhere.</returns>
    public bool Gain(uint id, long count, bool bought = false)
    {
        if (id == Resource.Exp)
            AddExp(count);
        else if (id == Resource.Energy)
            AddEnergy(count);
        else if (GetPurse(id) is { } purse)
            purse.Add(count);
        else
            while (count > 0)
            {
                if (PutIn(id, (uint)Math.Min(count, uint.MaxValue), out uint placed, bought: bought) is null)
                    return false;
                count -= placed;
            }
        return true;
    }

    /// <summary>He has paid for better service, for a time or for ever. Nobody knows that before the server has told the time.</summary>
    public bool IsVIP()
    {
        uint now = GameApplication.Instance.GetServerTime();
        return now != 0 && (_uVIPExpiryDate.data >= now || _roleRight.GetAddVauleByType(eAddonEffectType.eAETVIPForever) > 0);
    }

    /// <summary>Gives him what all levels of service bring whose rewards he has taken.</summary>
    void AddVipLevelRight()
    {
        var data = DataManager.Instance();
        for (uint level = 1; level <= Math.Min(_uVipRewardLv.data, data.GetVipMaxLevel()); level++)
            foreach (var (right, _) in data.GetVipLevelData(level)?._ListRight ?? [])
                _roleRight.AddRight(right, _eRightEvent.Ever);
    }

    static IEnumerable<uint> Purses() =>
        [.. _currencies.Select(static currency => currency.Id), .. Dusts(), .. StarGems()];

    static IEnumerable<uint> Dusts() => Enumerable.Range((int)Resource.FirstDust, (int)Resource.Dusts).Select(static id => (uint)id);

    static IEnumerable<uint> StarGems() => Enumerable.Range((int)Resource.FirstStarGem, (int)Resource.StarGems).Select(static id => (uint)id);
}
