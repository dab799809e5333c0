namespace Gloamhold;

/// <summary>A pet at its food. Each training draws a value for one of its slots, and the player keeps that or what was there before.</summary>
public sealed class PetTraining(Player hero, Pet pet)
{
    public const string AllDone = "1501", SlotShut = "40090010", TooWeak = "@tooWeakToClimb"; // texts
    const string PearlsMissing = "1321001", FoodMissing = "1321002";

    /// <summary>The layer from which on he may let it train by itself.</summary>
    public const uint AloneFrom = 50;

    /// <summary>How far training by itself goes: until one good value is drawn, until all slots are good, or until they are at a higher grade.</summary>
    public enum Goals
    {
        One,
        All,
        Grade,
    }

    public Pet Pet => pet;

    public bool CanGoOnAlone => hero.GetMaxMapLev() >= AloneFrom;

    /// <summary>What was drawn last, and waits for a decision.</summary>
    public (int Slot, uint Kind, uint Value)? Drawn { get => pet.Drawn; private set => pet.Drawn = value; }

    public Goals Goal { get; set; }

    /// <summary>The <see cref="Pet.Grade"/> to be reached.</summary>
    public int GoalGrade { get; set; }

    static DataManager Data => DataManager.Instance();

    /// <summary>What stands in for missing food, in gems; 0 if he has enough.</summary>
    public long FoodInGems => hero.GetMissingInGems((Resource.PetFood, pet.GetTrainConsume()));

    /// <summary>The same for the pearls of its next grade.</summary>
    public long PearlsInGems => hero.GetMissingInGems((Resource.PetBalls, pet.GetUpgradeColorConsume()));

    /// <summary>Feeds a slot. False if that is shut, or he lacks food.</summary>
    /// <param name="gems">So many he has agreed to give for what he lacks.</param>
    public bool Feed(int slot, long gems = 0)
    {
        uint food = pet.GetTrainConsume();
        if (Drawn is not null || !pet.IsUnlocked(slot) || !hero.Pay([(Resource.PetFood, food)], nameof(PetTraining), gems))
            return false;
        pet._nCostPetFood.data += food;
        var (kind, value) = pet.Train(slot);
        Drawn = (slot, kind, value);
        if (pet.GetTrain(slot).Value == 0)
            Decide(keepsNew: true); // anything is better than nothing
        return true;
    }

    /// <summary>Decides what becomes of the value that was drawn.</summary>
    public void Decide(bool keepsNew)
    {
        if (Drawn is not { } drawn)
            return;
        if (keepsNew)
            pet.SetTrain(drawn.Slot, drawn.Kind, drawn.Value);
        Drawn = null;
        Settle();
    }

    /// <summary>Lets it climb to its next grade, for spirit pearls. False if it can't, or he lacks them.</summary>
    /// <inheritdoc cref="Feed"/>
    public bool Climb(long gems = 0)
    {
        uint pearls = pet.GetUpgradeColorConsume();
        if (!pet.CanClimb || Drawn is not null || !hero.Pay([(Resource.PetBalls, pearls)], nameof(Climb), gems))
            return false;
        pet._nCostPetBall.data += pearls;
        pet.DoUpgradeStar();
        Settle();
        return true;
    }

    /// <summary>Opens the next slot for shards. False if he has too few.</summary>
    public bool Unlock()
    {
        if (pet.GetUnlocked() < 0 || !hero.Pay(Resource.PetChips, pet.PriceOfSlot, nameof(Unlock)))
            return false;
        pet.OpenSlot();
        Settle();
        return true;
    }

    /// <summary>What comes back of all its food and pearls when it starts anew.</summary>
    public (long Food, long Pearls) Refund => (Part(pet._nCostPetFood.data), Part(pet._nCostPetBall.data));

    /// <summary>The gems for which it starts anew.</summary>
    public static long PriceOfReset => Data.GetGameConfig()._uPetResetGem.data;

    /// <summary>It starts anew. False if he lacks the gems.</summary>
    public bool Reset()
    {
        if (!hero.Pay(PriceOfReset, nameof(Reset)))
            return false;
        var (food, pearls) = Refund;
        pet.Reset();
        hero.GetReward(Resource.PetFood, food, nameof(Reset), GainKind.Promised);
        hero.GetReward(Resource.PetBalls, pearls, nameof(Reset), GainKind.Promised);
        Settle();
        return true;
    }

    /// <summary>Whether a value is one that the player asked for when training goes by itself, or a finer one. Of a young pet that can't learn as much, its best will do.</summary>
    public bool IsWanted(uint kind, uint value)
    {
        if (value == 0 || Array.IndexOf(Pet.Trained, (eRoleAttr)kind) is var which && (which < 0 || !Data._oneKeyPetAttr[which]))
            return false;
        int least = Array.IndexOf(Data._oneKeyAttrVaule, true);
        return least >= 0 && pet.GetTrainSlotColor(kind, value) >= least
            || value > pet.GetMaxVaule(kind) || pet.IsMaxVaule(kind, value) && (least >= 0 || Data._oneKeyMaxAttr);
    }

    /// <summary>One step of training by itself.</summary>
    /// <param name="slot">The slot that is fed now; it changes when another one needs it more.</param>
    /// <returns>The text that says why it is over; null if it goes on.</returns>
    public string? Step(ref int slot)
    {
        if (Drawn is { } drawn)
        {
            bool better = IsGain(drawn.Slot, drawn.Kind, drawn.Value);
            if (better && Goal == Goals.One)
                return AllDone;
            Decide(better);
        }
        if (Goal != Goals.One && Next() is var next)
        {
            if (next < 0)
                return pet.GetUnlocked() >= 0 ? SlotShut : Goal == Goals.Grade && !IsGrown ? TooWeak : AllDone;
            if (next == PetData.TRAIN_MAX_SLOT)
            {
                if (PearlsInGems > 0)
                    return PearlsMissing;
                Climb();
                if (IsGrown && !pet.IsUnlocked(0))
                    return AllDone;
                next = 0;
            }
            slot = next;
        }
        if (!pet.IsUnlocked(slot))
            return SlotShut;
        if (Goal == Goals.One && !CanGain(slot))
            return AllDone;
        if (FoodInGems > 0)
            return FoodMissing;
        Feed(slot);
        var (kind, value) = pet.GetTrain(slot);
        return Goal == Goals.One && Drawn is null && IsWanted(kind, value) ? AllDone : null; // an empty slot has kept what came
    }

    /// <summary>He asked for such a value, and it is better than what the slot holds.</summary>
    bool IsGain(int slot, uint kind, uint value) => IsWanted(kind, value) && pet.GetTrain(slot) is var held
        && (!IsWanted(held.Kind, held.Value) || Pet.PowerOf(kind, value) > Pet.PowerOf(held.Kind, held.Value));

    /// <summary>There is such a value of some kind and quality.</summary>
    bool CanGain(int slot) => Pet.Trained.Any(kind => pet.ValuesOf((uint)kind).Any(value => IsGain(slot, (uint)kind, value)));

    bool IsGrown => pet.Grade >= GoalGrade;

    /// <summary>The slot to be fed next: -1 if all is done, one more than there are if it can climb.</summary>
    int Next()
    {
        var slots = Enumerable.Range(0, PetData.TRAIN_MAX_SLOT).Where(pet.IsUnlocked).ToArray();
        int poor = Array.Find([.. slots, -1], slot => slot < 0 || pet.GetTrain(slot) is var held && !IsWanted(held.Kind, held.Value));
        if (poor >= 0 || Goal == Goals.All || IsGrown || !pet.HaveNextLevel())
            return poor;
        if (pet.GetUnlocked() >= 0)
            return -1; // better values alone don't let it climb
        if (pet.CanClimb)
            return PetData.TRAIN_MAX_SLOT;
        int weakest = slots.Length == 0 ? -1 : slots.MinBy(slot => Pet.PowerOf(pet.GetTrain(slot).Kind, pet.GetTrain(slot).Value));
        return weakest >= 0 && CanGain(weakest) ? weakest : -1;
    }

    void Settle()
    {
        hero.CalaculatePlayerAttr();
        Data.SaveUserData();
    }

    static long Part(long spent) => spent * Data.GetGameConfig()._nRetunPetFoodPercent / 100;
}
