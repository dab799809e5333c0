using static Gloamhold.eCommonTipType;

namespace Gloamhold;

/// <summary>A pet at its food. Each training draws a value for one of its slots, and the player keeps that or what was there before.</summary>
public sealed class PetTraining(Player hero, Pet pet)
{
    public const uint AllDone = 1501, SlotShut = 40090010; // texts
    const uint PearlsMissing = 1321001, FoodMissing = 1321002;

    /// <summary>How far training by itself goes: until one good value is drawn, until all slots are good, or until a grade is reached.</summary>
    public enum Goals
    {
        One,
        All,
        Grade,
    }

    public Pet Pet => pet;

    /// <summary>What was drawn last, and waits for a decision.</summary>
    public (int Slot, uint Kind, uint Value)? Drawn { get => pet.Drawn; private set => pet.Drawn = value; }

    public Goals Goal { get; set; }

    /// <summary>The <see cref="Pet.Grade"/> to be reached.</summary>
    public int GoalGrade { get; set; }

    static DataManager Data => DataManager.Instance();

    static uiTip Tips => uiManager.Instance.Of<uiTip>();

    /// <summary>What stands in for missing food, in gems; 0 if he has enough.</summary>
    public long FoodInGems => hero.GetMissingInGems((Resource.PetFood, pet.GetTrainConsume()));

    /// <summary>The same for the pearls of its next grade.</summary>
    public long PearlsInGems => hero.GetMissingInGems((Resource.PetBalls, pet.GetUpgradeColorConsume()));

    /// <summary>Feeds a slot. What is missing is paid in gems, if the player wants that.</summary>
    public void Feed(int slot)
    {
        if (Drawn is not null || !pet.IsUnlocked(slot))
            return;
        if (FoodInGems is not (> 0 and var gems))
        {
            Draw(slot);
            return;
        }
        Tips.ShowCommonTips(eCommonTipsOnekeyPetTrain, () => Draw(slot), price: gems);
        if (hero.GetPackWith(static thing => thing == Resource.PetFood) is { } pack)
            Tips.OfferPack(pack);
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

    /// <summary>Lets it climb to its next grade, for spirit pearls or what they cost in gems.</summary>
    public void Climb(Action climbed)
    {
        if (!pet.CanClimb || Drawn is not null)
            return;
        if (PearlsInGems is > 0 and var gems)
            Tips.ShowCommonTips(eCommonTipsOnekeyPetUpgradeStar, Go, price: gems);
        else
            Go();

        void Go()
        {
            Climb();
            climbed();
        }
    }

    /// <summary>Opens the next slot for shards. False if he has too few.</summary>
    public bool Unlock()
    {
        uint price = pet.PriceOfSlot;
        if (pet.GetUnlocked() < 0 || hero.GetItemAmount(Resource.PetChips) < price)
            return false;
        hero.GetReward(Resource.PetChips, -price, nameof(Unlock));
        pet._nUnlock.data++;
        Settle();
        return true;
    }

    /// <summary>What comes back of all its food and pearls when it starts anew.</summary>
    public (long Food, long Pearls) Refund => (Part(pet._nCostPetFood.data), Part(pet._nCostPetBall.data));

    /// <summary>It starts anew, for gems that were paid already.</summary>
    public void Reset()
    {
        var (food, pearls) = Refund;
        pet.Reset();
        hero.GetReward(Resource.PetFood, food, nameof(Reset), GainKind.Promised);
        hero.GetReward(Resource.PetBalls, pearls, nameof(Reset), GainKind.Promised);
        Settle();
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
    /// <returns>The text that says why it is over; 0 if it goes on.</returns>
    public uint Step(ref int slot)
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
                return pet.GetUnlocked() < 0 ? AllDone : SlotShut;
            if (next == PetData.TRAIN_MAX_SLOT)
            {
                if (hero.GetItemAmount(Resource.PetBalls) < pet.GetUpgradeColorConsume())
                    return PearlsMissing;
                Climb();
                if (IsGrown)
                    return AllDone;
                next = 0;
            }
            slot = next;
        }
        if (!pet.IsUnlocked(slot))
            return SlotShut;
        if (Goal == Goals.One && !CanGain(slot))
            return AllDone;
        if (hero.GetItemAmount(Resource.PetFood) < pet.GetTrainConsume())
            return FoodMissing;
        Draw(slot);
        return 0;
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

    void Draw(int slot)
    {
        long price = Math.Min(pet.GetTrainConsume(), hero.GetItemAmount(Resource.PetFood));
        pet._nCostPetFood.data += price;
        hero.GetReward(Resource.PetFood, -price, nameof(PetTraining));
        var (kind, value) = pet.Train(slot);
        Drawn = (slot, kind, value);
        if (pet.GetTrain(slot).Value == 0)
            Decide(keepsNew: true); // anything is better than nothing
    }

    void Climb()
    {
        long price = Math.Min(pet.GetUpgradeColorConsume(), hero.GetItemAmount(Resource.PetBalls));
        pet._nCostPetBall.data += price;
        hero.GetReward(Resource.PetBalls, -price, nameof(Climb));
        pet.DoUpgradeStar();
        Settle();
    }

    void Settle()
    {
        hero.CalaculatePlayerAttr();
        Data.SaveUserData();
    }

    static long Part(long spent) => spent * Data.GetGameConfig()._nRetunPetFoodPercent / 100;
}
