/*
 * Reads and changes the hero's balances by passing each call to one entry of _purses, chosen by a
 * Resource constant. Reading returns the purse's Held, and gains go through its Add, so no balance
 * is kept here. Some currencies have just a reader or just an adder.
 */
namespace Gloamhold;

// Shortcuts to single currencies.
public sealed partial class Player
{
    public long GetGem() => _purses[Resource.Gems].Held;

    /// <summary>
    /// The amount goes to Add unchecked and without a GainKind, which GetReward does take.
    /// </summary>
    public void AddGem(long gem) => _purses[Resource.Gems].Add(gem);

    public long GetMoney() => _purses[Resource.Gold].Held;

    public void AddMoney(long money) => _purses[Resource.Gold].Add(money);

    public void AddIron(long iron) => _purses[Resource.Iron].Add(iron);

    public void AddTong(long tong) => _purses[Resource.Copper].Add(tong);

    public long GetPetFood() => _purses[Resource.PetFood].Held;

    public long GetPetChip() => _purses[Resource.PetChips].Held;

    public void AddPetChip(long val) => _purses[Resource.PetChips].Add(val);

    public long GetObsidian() => _purses[Resource.Obsidian].Held;

    public long GetSoul() => _purses[Resource.Souls].Held;

    public void AddSoul(long val) => _purses[Resource.Souls].Add(val);

    public long GetPVPToken() => _purses[Resource.PvpTokens].Held;

    public void AddPVPToken(long val) => _purses[Resource.PvpTokens].Add(val);

    public long GetSlotTicket() => _purses[Resource.SlotTickets].Held;

    /// <param name="order">The grade of the gear that leaves this dust. Low grades leave none.</param>
    public void AddSoulOfDust(uint order, long val)
    {
        // The var pattern matches whatever DustOf returns and merely names it; IsDust makes the
        // decision. A grade without dust therefore leaves the purses untouched, and the caller
        // isn't told.
        if (Resource.DustOf(order) is var dust && Resource.IsDust(dust))
            _purses[dust].Add(val);
    }

    public long GetSoulBead() => _purses[Resource.SoulBeads].Held;

    public long GetSoulGem() => _purses[Resource.SoulGems].Held;

    public long GetActive() => _purses[Resource.Activity].Held;

    public void AddActive(long val) => _purses[Resource.Activity].Add(val);
}
