/*
 * Checks the balance of the game's data tables rather than the outcome of a player's action. The
 * tests read their rows through the shared DataManager instance and compare neighbouring rows, or
 * hold single rows against fixed limits. The upgrade test gathers its shortfalls first, so one
 * failure lists them all.
 */
using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>The gains from upgrades in the game's own tables.</summary>
[Collection("game")]
public sealed class GrowthTests : IDisposable
{
    readonly ProvingGround _ground = new();

    static DataManager Data => DataManager.Instance();

    public void Dispose() => _ground.Dispose();

    [Fact]
    public void Every_upgrade_brings_a_noticeable_gain()
    {
        // Wing rows are added up here, since each holds one step's power while the other tables
        // already hold totals. The rows must be walked once and in order.
        double sum = 0;
        (string Name, double[] Totals)[] upgrades =
        [
            .. Data._arrStrengthenData.GroupBy(static row => row._idGroup).Select(static slot => ($"strengthening {slot.Key}", slot.Select(static row => (double)row._fBaseAttrVal0.data).ToArray())),
            .. Data._arrDemonData.GroupBy(static row => row._idGroup).Select(static slot => ($"enchanting {slot.Key}", slot.Select(static row => (double)row._AttrAddon1.data).ToArray())),
            ("the weakest slot", [.. Data._arrStrengthenAddonData.Select(static row => (double)Power(row.attr))]),
            ("wings", [.. Data._arrWingData.Select(wing => sum += Power(wing._attr))]),
        ];
        var poor = new List<string>();
        foreach (var (name, totals) in upgrades)
        {
            double best = 0;
            for (int i = 1; i < totals.Length; i++)
            {
                double gain = totals[i] - totals[i - 1];
                // Totals of 10, 20 and 24 give gains of 10 and 4, and 4 is reported for being
                // under half of 10. The first gain meets a best of 0, so only a loss fails there.
                if (gain < best * .5)
                    poor.Add($"{name}: step {i} gives {gain:0.#}, one before it {best:0.#}");
                best = Math.Max(best, gain);
            }
        }
        Assert.True(poor.Count == 0, string.Join('\n', poor));
    }

    /// <summary>Six fair values of all four kinds are enough for the next star. The first training never gives a gold value, the last one can from the fourth colour on.</summary>
    [Fact]
    public void Every_pet_can_reach_its_last_star()
    {
        const int Gold = 7, Grown = 3 * Pet.StarsPerTier;
        const double FairShare = .8; // of the best value
        foreach (var pet in Data._arrPetData)
        {
            double point = pet._uTrainBaseAtk.data * 10 + pet._uTrainBaseDef.data * 5 + pet._uTrainBaseHP.data + pet._uTrainBaseMP.data;
            int best = MaxValue(pet, PetData.TRAIN_MAX - 1);
            // With 40 points and a best value of 7, the full yield is 40 / 4 * 6 * 7 = 420, so the
            // need may be at most 336.
            Assert.True(pet._uStarLevUpgradeNeedPower <= point / 4 * 6 * best * FairShare, $"{pet.getName()}, grade {pet._uStarLev}: {pet._uStarLevUpgradeNeedPower} of {point / 4 * 6 * best}");
            Assert.Equal(pet._uStarLevUpgradeNeedPower == 0, Data.GetPetData(pet._id + 1) is null);
            Assert.Equal((true, pet._uStarLev >= Grown), (MaxValue(pet, 0) < Gold, best == Gold));
        }

        // The sum is cut to a whole number before 1 comes off: 5 + 3 gives 7, just gold.
        static int MaxValue(PetData pet, int training) => (int)(pet._arrTrainBaseMul[training] + pet._arrTrainRndMul[training]) - 1;
    }

    [Fact]
    public void Alchemy_takes_ordinary_gear_of_each_of_its_grades()
    {
        const uint Red = 5;
        foreach (var bowl in Data._arrRebuildData)
            Assert.All(bowl._arrEquipments, id => Assert.True(Data.GetItemData(id)!._uRandomAttrCntMax >= Red, $"{id} is never red"));
    }

    static uint Power(RoleAttr attr) => IPlayer.CalaculateFightValue(attr, bEquipment: true);
}
