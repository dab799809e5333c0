/*
 * Checks that a hero's stores of money, gems and items stop at their limits, and that his energy
 * grows back with the server clock. The first test books amounts and reads the purses without any
 * step of time. The second moves the clock through PassTime, which also runs a step of the hero so
 * that he can settle the time gone by. xUnit builds the class anew for each test, so each has its
 * own game.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class WalletTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_purse_never_falls_below_zero_and_never_overflows()
    {
        var hero = new Player();
        hero.AddGem(30);
        // There are 30 gems to spend, so the purse books 30 as spent, not 50.
        hero.AddGem(-50);
        var gems = hero.GetPurse(Resource.Gems)!;
        Assert.Equal((0L, 30L, 30L), (hero.GetGem(), gems.Gained, gems.Spent));
        hero.AddMoney(long.MaxValue);
        hero.AddMoney(5);
        Assert.Equal(long.MaxValue, hero.GetMoney());
        // long.MinValue has no positive counterpart, so simply negating it to get a price would
        // overflow.
        hero.AddMoney(long.MinValue);
        Assert.Equal((0L, 5L), (hero.GetMoney(), hero.GetItemAmount(Resource.PvpTokens)));

        hero.AddSoulOfDust(13, 40);
        hero.AddSoulOfDust(5, 40); // gear of so low a grade leaves no dust, nor anything else
        Assert.Equal(0, hero.GetObsidian());
        hero.Gain(55, 3);
        hero.Gain(Resource.Iron, 20, bought: true);
        hero.AddIron(5);
        Assert.Equal((25L, 20L), (hero.GetPurse(Resource.Iron)!.Gained, hero.GetPurse(Resource.Iron)!.Bought));
        Assert.Equal((40L, 3L, 0L, 0L), (hero.GetItemAmount(25), hero.GetItemAmount(55), hero.GetItemAmount(42), hero.GetItemAmount(101))); // the dust, a star gem, and two ids without a purse
    }

    [Fact]
    public void The_heros_energy_comes_back_with_time_up_to_his_limit()
    {
        var hero = new Player();
        int most = hero.GetEnergyMax(), each = _game.Data.GetGameConfig()._uPerEnergyTime.data;
        hero.AddEnergy(most);
        hero.UpdateFix(.02f);
        Assert.Equal(0u, hero._uLastEngeryAddTime.data);
        _game.Game.SetServerTime(1_000_000);
        hero.AddEnergy(-5);
        Assert.Equal(each, hero.GetNextEnergyTime());

        PassTime(3 * each + 100);
        Assert.Equal((most - 2, each - 100), (hero.GetEnergy(), hero.GetNextEnergyTime()));
        // When the clock is turned back no energy is gained or lost, and the wait starts over in
        // full.
        PassTime(-10 * each);
        Assert.Equal((most - 2, each), (hero.GetEnergy(), hero.GetNextEnergyTime()));
        PassTime(100 * each);
        Assert.Equal((most, 0u), (hero.GetEnergy(), hero._uLastEngeryAddTime.data));

        hero._uVIPExpiryDate.data = _game.Game.GetServerTime() + 10; // until then the hero can hold more energy
        PassTime(5);
        // The higher limit has lapsed by now, so the loss of 2 below starts a fresh wait from the
        // usual limit.
        PassTime(10 * each);
        hero.AddEnergy(-2);
        PassTime(5);
        Assert.Equal((most - 2, each - 5), (hero.GetEnergy(), hero.GetNextEnergyTime()));

        void PassTime(int seconds)
        {
            _game.Game.SetServerTime((uint)(_game.Game.GetServerTime() + seconds));
            hero.UpdateFix(.02f);
        }
    }
}
