namespace Gloamhold;

// Each currency by its name, for those who know which one they want.
public sealed partial class Player
{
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

    public void AddRaidTicket(long val) => _purses[Resource.RaidTickets].Add(val);

    public long GetObsidian() => _purses[Resource.Obsidian].Held;

    public void AddObsidian(long val) => _purses[Resource.Obsidian].Add(val);

    public long GetSoul() => _purses[Resource.Souls].Held;

    public void AddSoul(long val) => _purses[Resource.Souls].Add(val);

    public long GetPVPToken() => _purses[Resource.PvpTokens].Held;

    public void AddPVPToken(long val) => _purses[Resource.PvpTokens].Add(val);

    public long GetSlotTicket() => _purses[Resource.SlotTickets].Held;

    public void AddSlotTicket(long val) => _purses[Resource.SlotTickets].Add(val);

    /// <param name="order">The grade of the gear that leaves this kind of dust. Lower grades leave none.</param>
    public void AddSoulOfDust(uint order, long val)
    {
        if (Resource.DustOf(order) is var dust && Resource.IsDust(dust))
            _purses[dust].Add(val);
    }

    public long GetSoulBead() => _purses[Resource.SoulBeads].Held;

    public void AddSoulBead(long val) => _purses[Resource.SoulBeads].Add(val);

    public long GetSoulGem() => _purses[Resource.SoulGems].Held;

    public void AddSoulGem(long val) => _purses[Resource.SoulGems].Add(val);

    public long GetVoucher() => _purses[Resource.Vouchers].Held;

    public void AddVoucher(long val) => _purses[Resource.Vouchers].Add(val);

    /// <summary>The server keeps count of these.</summary>
    public void SetVoucher(long val) => _purses[Resource.Vouchers].Held = val;

    public long GetRideCoin() => _purses[Resource.RideCoins].Held;

    public void AddRideCoin(long val) => _purses[Resource.RideCoins].Add(val);

    public long GetRideGem() => _purses[Resource.RideGems].Held;

    public void AddRideGem(long val) => _purses[Resource.RideGems].Add(val);

    public long GetActive() => _purses[Resource.Activity].Held;

    public void AddActive(long val) => _purses[Resource.Activity].Add(val);

    public void AddArtifictGem(long val) => _purses[Resource.ArtifactGems].Add(val);

    public void AddArtifictLvGem(long val) => _purses[Resource.ArtifactLvGems].Add(val);

    public long GetArtifictStarGem(uint idItem) => Resource.IsStarGem(idItem) ? _purses[idItem].Held : 0;

    public void AddArtifictStarGem(uint idItem, long val)
    {
        if (Resource.IsStarGem(idItem))
            _purses[idItem].Add(val);
    }
}
