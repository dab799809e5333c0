namespace Gloamhold;

/// <summary>Trains a pet with food. Each time, a new value is drawn for a slot, and the player keeps that or the old one.</summary>
public sealed class PetTraining(Player hero, Pet pet)
{
    public const string DoneText = "1501", SlotLockedText = "40090010", TooWeakText = "@tooWeakToClimb";
    const string PearlsMissingText = "1321001", FoodMissingText = "1321002";

    public const uint AutoTrainingLayer = 50;

    /// <summary>When automatic training stops.</summary>
    public enum AutoGoal
    {
        One, // after one good value
        All, // when all unlocked slots have good values
        Grade, // when all unlocked slots have good values at the chosen grade
    }

    public Pet Pet => pet;

    public bool CanAutoTrain => hero.GetMaxMapLev() >= AutoTrainingLayer;

    /// <inheritdoc cref="Pet.PendingValue"/>
    public (int Slot, uint Kind, uint Value)? PendingValue { get => pet.PendingValue; private set => pet.PendingValue = value; }

    public AutoGoal Goal { get; set; }

    /// <summary>The <see cref="Pet.Grade"/> that automatic training has to reach.</summary>
    public int GoalGrade { get; set; }

    static DataManager Data => DataManager.Instance();

    /// <summary>The gems that can replace missing food for one training; 0 if none is missing.</summary>
    public long MissingFoodInGems => hero.GetMissingInGems((Resource.PetFood, pet.GetTrainConsume()));

    /// <summary>The gems that can replace missing pearls for the next grade; 0 if none are missing.</summary>
    public long MissingPearlsInGems => hero.GetMissingInGems((Resource.PetBalls, pet.GetUpgradeColorConsume()));

    /// <summary>Trains a slot once. Returns false if it is locked, a value waits for a decision, or the hero can't pay.</summary>
    /// <param name="gems">The gems that the player has agreed to pay for what is missing.</param>
    public bool Feed(int slot, long gems = 0)
    {
        uint food = pet.GetTrainConsume();
        if (PendingValue is not null || !pet.IsUnlocked(slot) || !hero.Pay([(Resource.PetFood, food)], nameof(PetTraining), gems))
            return false;
        pet._nCostPetFood.data += food;
        var (kind, value) = pet.Train(slot);
        PendingValue = (slot, kind, value);
        if (pet.GetTrain(slot).Value == 0)
            Decide(keepsNew: true); // an empty slot takes any value
        return true;
    }

    /// <summary>Puts the drawn value into its slot, or drops it.</summary>
    public void Decide(bool keepsNew)
    {
        if (PendingValue is not { } drawn)
            return;
        if (keepsNew)
            pet.SetTrain(drawn.Slot, drawn.Kind, drawn.Value);
        PendingValue = null;
        UpdateAndSave();
    }

    /// <summary>Raises the pet to its next grade for spirit pearls. Returns false if it isn't ready or the hero can't pay.</summary>
    /// <inheritdoc cref="Feed"/>
    public bool Climb(long gems = 0)
    {
        uint pearls = pet.GetUpgradeColorConsume();
        if (!pet.CanClimb || PendingValue is not null || !hero.Pay([(Resource.PetBalls, pearls)], nameof(Climb), gems))
            return false;
        pet._nCostPetBall.data += pearls;
        pet.DoUpgradeStar();
        UpdateAndSave();
        return true;
    }

    /// <summary>Unlocks the next training slot for shards. Returns false if all are unlocked or the hero can't pay.</summary>
    public bool Unlock()
    {
        if (pet.GetUnlocked() < 0 || !hero.Pay(Resource.PetChips, pet.NextSlotPrice, nameof(Unlock)))
            return false;
        pet.OpenSlot();
        UpdateAndSave();
        return true;
    }

    /// <summary>The food and pearls that the hero gets back when the pet is reset.</summary>
    public (long Food, long Pearls) Refund => (RefundOf(pet._nCostPetFood.data), RefundOf(pet._nCostPetBall.data));

    public static long PriceOfReset => Data.GetGameConfig()._uPetResetGem.data;

    /// <summary>Resets the pet and refunds food and pearls. Returns false if the hero lacks the gems.</summary>
    public bool Reset()
    {
        if (!hero.Pay(PriceOfReset, nameof(Reset)))
            return false;
        var (food, pearls) = Refund;
        pet.Reset();
        hero.GetReward(Resource.PetFood, food, nameof(Reset), GainKind.Promised);
        hero.GetReward(Resource.PetBalls, pearls, nameof(Reset), GainKind.Promised);
        UpdateAndSave();
        return true;
    }

    /// <summary>True if automatic training keeps a value: the player has selected its attribute, and its quality is high enough or the best for this grade.</summary>
    public bool IsWanted(uint kind, uint value)
    {
        if (value == 0 || Array.IndexOf(Pet.TrainableAttributes, (eRoleAttr)kind) is var attributeIndex && (attributeIndex < 0 || !Data._oneKeyPetAttr[attributeIndex]))
            return false;
        int leastQuality = Array.IndexOf(Data._oneKeyAttrVaule, true);
        return leastQuality >= 0 && pet.GetTrainSlotColor(kind, value) >= leastQuality
            || value > pet.GetMaxVaule(kind) || pet.IsMaxVaule(kind, value) && (leastQuality >= 0 || Data._oneKeyMaxAttr);
    }

    /// <summary>Does one step of automatic training.</summary>
    /// <param name="slot">The slot to train. It changes when another slot needs training more.</param>
    /// <returns>The text that says why training has stopped; null if it goes on.</returns>
    public string? Step(ref int slot)
    {
        if (PendingValue is { } drawn)
        {
            bool better = IsImprovement(drawn.Slot, drawn.Kind, drawn.Value);
            if (better && Goal == AutoGoal.One)
                return DoneText;
            Decide(better);
        }
        if (Goal != AutoGoal.One && ChooseSlot() is var next)
        {
            if (next < 0)
                return pet.GetUnlocked() >= 0 ? SlotLockedText : Goal == AutoGoal.Grade && !HasGoalGrade ? TooWeakText : DoneText;
            if (next == PetData.TRAIN_MAX_SLOT)
            {
                if (MissingPearlsInGems > 0)
                    return PearlsMissingText;
                Climb();
                if (HasGoalGrade && !pet.IsUnlocked(0))
                    return DoneText;
                next = 0;
            }
            slot = next;
        }
        if (!pet.IsUnlocked(slot))
            return SlotLockedText;
        if (Goal == AutoGoal.One && !CanImprove(slot))
            return DoneText;
        if (MissingFoodInGems > 0)
            return FoodMissingText;
        Feed(slot);
        var (kind, value) = pet.GetTrain(slot);
        return Goal == AutoGoal.One && PendingValue is null && IsWanted(kind, value) ? DoneText : null; // an empty slot has taken the value already
    }

    /// <summary>True if the player wants a value and it is better than the one in the slot.</summary>
    bool IsImprovement(int slot, uint kind, uint value) => IsWanted(kind, value) && pet.GetTrain(slot) is var held
        && (!IsWanted(held.Kind, held.Value) || Pet.PowerOf(kind, value) > Pet.PowerOf(held.Kind, held.Value));

    bool CanImprove(int slot) => Pet.TrainableAttributes.Any(kind => pet.TrainableValues((uint)kind).Any(value => IsImprovement(slot, (uint)kind, value)));

    bool HasGoalGrade => pet.Grade >= GoalGrade;

    /// <summary>Returns the slot to train next; -1 for none, <see cref="PetData.TRAIN_MAX_SLOT"/> if the pet can rise to its next grade.</summary>
    int ChooseSlot()
    {
        var slots = Enumerable.Range(0, PetData.TRAIN_MAX_SLOT).Where(pet.IsUnlocked).ToArray();
        int slotToImprove = Array.Find([.. slots, -1], slot => slot < 0 || pet.GetTrain(slot) is var held && !IsWanted(held.Kind, held.Value));
        if (slotToImprove >= 0 || Goal == AutoGoal.All || HasGoalGrade || !pet.HaveNextLevel())
            return slotToImprove;
        if (pet.GetUnlocked() >= 0)
            return -1; // the next grade needs all slots unlocked, not only better values
        if (pet.CanClimb)
            return PetData.TRAIN_MAX_SLOT;
        int weakest = slots.Length == 0 ? -1 : slots.MinBy(slot => Pet.PowerOf(pet.GetTrain(slot).Kind, pet.GetTrain(slot).Value));
        return weakest >= 0 && CanImprove(weakest) ? weakest : -1;
    }

    void UpdateAndSave()
    {
        hero.CalaculatePlayerAttr();
        Data.SaveUserData();
    }

    static long RefundOf(long spent) => spent * Data.GetGameConfig()._nRetunPetFoodPercent / 100;
}
