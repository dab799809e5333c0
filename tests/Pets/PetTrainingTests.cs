/*
 * Trains a pet on the real game's data and checks costs, waiting values, grades, locked slots and
 * automatic training. The constructor gives the hero a pet and plenty of food and balls, and binds
 * _training to both. Feed draws a value for a slot; for a filled slot it waits in PendingValue
 * until Decide takes or drops it. Step does one move of automatic training and returns null as
 * long as it can go on, or else the text that tells why it ended. Reload sends a player through
 * his saved form to show what outlasts a restart.
 */
namespace Gloamhold.Tests;

/// <summary>
/// xUnit doesn't run the classes of one collection at the same time.
/// </summary>
[Collection("game")]
public sealed class PetTrainingTests : IDisposable
{
    /// <summary>
    /// The id of the pet's first grade; the id rises by 1 with a grade, so Toastfox + 1 is the
    /// next.
    /// </summary>
    const uint Toastfox = 1_000_000;

    readonly RealGame _real = new();
    readonly Player _hero = new();
    readonly Pet _pet;
    readonly PetTraining _training;

    public PetTrainingTests()
    {
        _real.Data.Hero = _hero;
        _hero.Create(null);
        _hero.OnGetPet(Toastfox);
        _pet = _hero._listPet[0];
        _training = new(_hero, _pet);
        // Enough for the long runs, so that a lack of food doesn't end them.
        _hero.GetReward(Resource.PetFood, 1_000_000, "test");
        _hero.GetReward(Resource.PetBalls, 10_000, "test");
    }

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Food_brings_a_value_and_the_player_keeps_the_better_one()
    {
        long food = _hero.GetItemAmount(Resource.PetFood);
        _training.Feed(0);
        Assert.Null(_training.PendingValue); // an empty slot takes any value
        var first = _pet.GetTrain(0);
        Assert.True(first.Value > 0);
        _training.Feed(0);
        var drawn = _training.PendingValue!.Value;
        _training.Feed(1); // has no effect until the player has decided
        Assert.Equal((first, 0u), (_pet.GetTrain(0), _pet.GetTrain(1).Value));
        _training.Decide(keepsNew: true);
        Assert.Equal((drawn.Kind, drawn.Value), _pet.GetTrain(0));
        // Two feedings are paid for; the one that had no effect cost nothing.
        Assert.Equal(food - 2 * _pet.GetTrainConsume(), _hero.GetItemAmount(Resource.PetFood));
        Assert.Equal(2 * _pet.GetTrainConsume(), _pet._nCostPetFood.data);
    }

    [Fact]
    public void Food_that_was_bought_for_gems_is_refunded_too()
    {
        // A negative reward takes all the food away, so the whole meal must be bought.
        _hero.GetReward(Resource.PetFood, -_hero.GetItemAmount(Resource.PetFood), "test");
        _hero.GetReward(Resource.Gems, 1000, "test");
        Assert.True(_training.Feed(0, _training.MissingFoodInGems));
        Assert.Equal(_pet.GetTrainConsume(), _pet._nCostPetFood.data);
    }

    [Fact]
    public void A_pet_raises_the_heros_attributes_only_while_it_follows_him()
    {
        foreach (var kind in _real.Data._arrPetData.Where(static kind => kind._uStarLev == 0))
            _hero.OnGetPet(kind._id);
        foreach (var pet in _hero._listPet)
        {
            _hero.SetCompanion(pet);
            float[] beside = Attributes();
            pet.OnFollow(false);
            Assert.True(beside.Zip(Attributes()).Any(static pair => pair.First > pair.Second), pet._data!._strPrefab);
            pet.OnFollow(true);
            Assert.Equal(beside, Attributes());
        }

        float[] Attributes()
        {
            // Works the attributes out anew, since the pet has just come or gone.
            _hero.CalaculatePlayerAttr();
            return [.. Enumerable.Range(0, (int)eRoleAttr.eRAMax).Select(kind => _hero._roleAttr.GetVal((eRoleAttr)kind))];
        }
    }

    [Fact]
    public void A_pet_that_is_on_offer_comes_once_for_its_shards()
    {
        var kind = _real.Data._arrPetData.First(static kind => kind is { _uStarLev: 0, _uChipNum: > 0 });
        _real.Game.SetServerTime(1000);
        // One shard short of two pets: at a price of 10 these are 19 shards, which buy one pet and
        // leave 9.
        _hero.AddPetChip(2 * kind._uChipNum - 1);
        Assert.False(_hero.GetPetByChip(kind));
        // The offer runs from 900 to 2000 and so covers the server time of 1000; before it, having
        // enough shards didn't help.
        _real.Data._ListPetRechangeList.Add(new(1, 900, 2000, [kind._id]));
        Assert.True(_hero.CanAffordPet && _hero.GetPetByChip(kind));
        Assert.False(_hero.CanAffordPet || _hero.GetPetByChip(kind));
        Assert.Equal((kind._uChipNum - 1L, true), (_hero.GetPetChip(), _hero.HasPetType(kind._id)));
    }

    [Fact]
    public void A_drawn_value_waits_for_a_decision_and_a_pet_rises_only_with_four_kinds_of_values()
    {
        // Fills all slots with one kind, so the next value has to wait and the pet lacks the four
        // kinds.
        for (int slot = 0; slot < PetData.TRAIN_MAX_SLOT; slot++)
            _pet.SetTrain(slot, (uint)eRoleAttr.eRAHpVal, 1_000_000);
        _training.Feed(0);
        var again = new PetTraining(_hero, _pet); // as if the player had looked at another pet
        Assert.NotNull(again.PendingValue);
        // Neither a new PetTraining nor a restart may lose the drawn value, which was paid for.
        Assert.Equal(again.PendingValue, Reload(_hero)._listPet[0].PendingValue);
        // Must do nothing: a value is waiting and the slots hold one kind.
        again.Climb();
        Assert.Equal(Toastfox, _pet._idPetData);
        again.Decide(keepsNew: false);
        for (int slot = 0; slot < Pet.TrainableAttributes.Length; slot++)
            _pet.SetTrain(slot, (uint)Pet.TrainableAttributes[slot], 1_000_000);
        // The higher grade must add no rights beside those of the lower.
        int rights = _hero.GetRoleRight()._arrRightList.Count;
        var had = _pet.GetRoleAttr(JustCurrentStar: false);
        again.Climb();
        Assert.Equal(Toastfox + 1, _pet._idPetData);
        Assert.Equal(rights, _hero.GetRoleRight()._arrRightList.Count);
        Assert.All(Pet.TrainableAttributes, kind => Assert.True(_pet.GetRoleAttr(JustCurrentStar: false).GetVal(kind) >= had.GetVal(kind), $"{kind}"));
    }

    /// <summary>The tables may allow values above the best quality.</summary>
    [Fact]
    public void The_best_value_of_a_pet_outlasts_a_restart()
    {
        const uint Health = (uint)eRoleAttr.eRAHpVal;
        // Lifts the greatest value above the best quality; a load that cut it back would fail the
        // test.
        _pet._data!._arrTrainBaseMul[PetData.TRAIN_MAX - 1] = PetData.QualityCount + 2;
        _pet.SetTrain(0, Health, _pet.GetMaxVaule(Health));
        Assert.Equal(_pet.GetTrain(0), Reload(_hero)._listPet[0].GetTrain(0));
    }

    /// <summary>From the fifth colour on, each grade locks all six slots. The shards of one day must unlock them.</summary>
    [Fact]
    public void The_slots_of_a_grown_pet_can_be_unlocked_for_a_few_shards()
    {
        const uint StartGrade = 28; // the slots of the four grades before it were never unlocked
        const int ShardsADay = 15;
        _pet.Initialize(Toastfox + StartGrade);
        (_training.Goal, _training.GoalGrade) = (PetTraining.AutoGoal.Grade, (int)StartGrade + 1);
        int slot = 0;
        // Without shards the training halts at the lock and Unlock fails.
        Assert.Equal((PetTraining.SlotLockedText, false), (_training.Step(ref slot), _training.Unlock()));
        _hero.AddPetChip(ShardsADay);
        // GetUnlocked, despite its name, gives a slot that is still locked, and a negative number
        // when there is none.
        while (_pet.GetUnlocked() >= 0)
            Assert.True(_training.Unlock());
        Assert.True(_hero.GetPetChip() < ShardsADay);
        Assert.False(_training.Unlock());
        Assert.Null(_training.Step(ref slot));
        // The next grade locks the slots again, beginning with slot 0.
        _pet.DoUpgradeStar();
        Assert.Equal(0, _pet.GetUnlocked());
    }

    /// <summary>The pet gets no food while its next grade needs shards, and a value above the wanted quality counts too.</summary>
    [Fact]
    public void Automatic_training_stops_at_a_locked_slot_when_the_open_ones_are_good()
    {
        const uint Health = (uint)eRoleAttr.eRAHpVal, StartGrade = 24;
        const int WantedQuality = 3;
        Array.Fill(_real.Data._oneKeyPetAttr, true);
        // Index 3 is the one wanted quality; better ones aren't ticked, yet the better value set
        // in slot 0 must count.
        _real.Data._oneKeyAttrVaule[WantedQuality] = true;
        _pet.Initialize(Toastfox + StartGrade);
        _hero.AddPetChip(5);
        // The five shards open slot 0, and the others stay locked.
        Assert.True(_training.Unlock());
        _pet.SetTrain(0, Health, _pet.TrainableValues(Health).First(value => _pet.GetTrainSlotColor(Health, value) > WantedQuality));
        (_training.Goal, _training.GoalGrade) = (PetTraining.AutoGoal.Grade, (int)StartGrade + 1);
        int slot = 0;
        long food = _hero.GetItemAmount(Resource.PetFood);
        // The tuple is built from left to right, so the food is read after the step.
        Assert.Equal((PetTraining.SlotLockedText, food), (_training.Step(ref slot), _hero.GetItemAmount(Resource.PetFood)));
    }

    /// <summary>All values are wanted here, but none may be replaced by a worse one.</summary>
    [Fact]
    public void Automatic_training_never_gives_up_a_better_value()
    {
        Array.Fill(_real.Data._oneKeyPetAttr, true);
        Array.Fill(_real.Data._oneKeyAttrVaule, true);
        (_training.Goal, _training.GoalGrade) = (PetTraining.AutoGoal.Grade, 1);
        int slot = 0;
        long power = 0;
        // Ends when the pet rises or when training gives up; the last assertion tells the two
        // apart.
        while (_training.Step(ref slot) is null && _pet._idPetData == Toastfox)
        {
            // A replaced value may keep the power or raise it, never lower it.
            Assert.True(_pet.GetCurrentStarPower() >= power);
            power = _pet.GetCurrentStarPower();
        }
        Assert.Equal(Toastfox + 1, _pet._idPetData);
    }

    [Fact]
    public void Automatic_training_ends_once_an_empty_slot_has_a_wanted_value()
    {
        Array.Fill(_real.Data._oneKeyPetAttr, true);
        Array.Fill(_real.Data._oneKeyAttrVaule, true);
        int slot = 0;
        // Step may change slot, and the value is read after it, in the slot that it then names.
        Assert.Equal((PetTraining.DoneText, true), (_training.Step(ref slot), _pet.GetTrain(slot).Value > 0));
    }

    /// <summary>Mana alone never makes the pet strong enough for its next grade. A young pet can't learn gold values, so its best value counts in their place.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(PetData.QualityCount - 1, 2)]
    public void Automatic_training_takes_no_food_when_the_slots_have_the_best_wanted_values(int quality, int points)
    {
        const uint Mana = (uint)eRoleAttr.eRAMpVal;
        _real.Data._oneKeyPetAttr[Array.IndexOf(Pet.TrainableAttributes, eRoleAttr.eRAMpVal)] = _real.Data._oneKeyAttrVaule[quality] = true;
        // With points at 2, ElementAt(1) puts the second of the trainable mana values into each
        // slot.
        for (int slot = 0; slot < PetData.TRAIN_MAX_SLOT; slot++)
            _pet.SetTrain(slot, Mana, _pet.TrainableValues(Mana).ElementAt(points - 1));
        long food = _hero.GetItemAmount(Resource.PetFood);
        foreach (var goal in Enum.GetValues<PetTraining.AutoGoal>())
        {
            (_training.Goal, _training.GoalGrade) = (goal, 1);
            int slot = 0;
            // Good values finish the other goals, but a grade also needs strength, so that goal
            // ends with TooWeakText.
            Assert.Equal((goal == PetTraining.AutoGoal.Grade ? PetTraining.TooWeakText : PetTraining.DoneText, food), (_training.Step(ref slot), _hero.GetItemAmount(Resource.PetFood)));
        }
    }

    [Fact]
    public void Automatic_training_reaches_the_wanted_grade_and_can_be_reset()
    {
        Array.Fill(_real.Data._oneKeyPetAttr, true);
        // Wants the qualities 3 to 6: start 3, count 4.
        Array.Fill(_real.Data._oneKeyAttrVaule, true, 3, 4);
        (_training.Goal, _training.GoalGrade) = (PetTraining.AutoGoal.Grade, 7);
        float health = _pet.GetRoleAttr(JustCurrentStar: false).GetVal(eRoleAttr.eRAHpVal);
        int slot = 0, steps = 0;
        // The limit turns training that never ends into a failed test.
        while (_training.Step(ref slot) is null)
            Assert.True(++steps < 5000);
        // Six grades make a colour: 7 = 6 + 1, so colour level 1 and star 1.
        Assert.Equal((1, 1), (_pet.GetColorLev(), _pet.GetStar()));
        Assert.All(Enumerable.Range(0, PetData.TRAIN_MAX_SLOT).Select(_pet.GetTrain), held => Assert.True(_training.IsWanted(held.Kind, held.Value)));
        Assert.True(_pet.GetRoleAttr(JustCurrentStar: false).GetVal(eRoleAttr.eRAHpVal) > health);
        Assert.Equal(_pet._data!._idSkill, _hero.GetPlayerSkill().GetCurrentPetSkill(_pet._data._idSkill)?._data._id);

        Assert.Equal(_pet.PackJsonData().ToJsonString(), Reload(_hero)._listPet[0].PackJsonData().ToJsonString());

        // Read first, because Reset pays it out and the gain is compared with it.
        var (food, pearls) = _training.Refund;
        long before = _hero.GetItemAmount(Resource.PetFood);
        _training.Reset();
        Assert.Equal((Toastfox, before + food, true), (_pet._idPetData, _hero.GetItemAmount(Resource.PetFood), pearls > 0));
    }

    static Player Reload(Player hero)
    {
        var again = new Player();
        again.Create(hero.PackToJsonData(bSynch: false));
        return again;
    }
}
