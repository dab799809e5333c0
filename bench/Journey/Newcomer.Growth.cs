namespace Gloamhold.Bench;

// How the simulated player makes the hero stronger at home without gold.
public sealed partial class Newcomer
{
    const int MaxTrainings = 60, MaxAutoTrainings = 5000; // per pet and visit to the town
    const uint AutoTrainingLayer = 50;
    const uint MinFreePlaces = 20, PlacesAtOnce = 5;
    const float GoodShare = .6f; // share of the highest value that a property can have

    void Grow()
    {
        MakeRoom();
        SetJewels();
        Recast();
        foreach (var pet in Hero._listPet)
            Train(new(Hero, pet));
        var wings = new WingGrowth(Hero);
        while (wings is { IsUnlocked: true, Next: { } next } && wings.Price <= Hero.GetItemAmount(next._idUpgradeStarItem))
            wings.Grow();
        CarryArtifact();
    }

    /// <summary>Buys storage places for gems when few are free.</summary>
    void MakeRoom()
    {
        while (Hero.GetItemPackage().GetEmptySlotAmount() < MinFreePlaces && Hero.GetNextSlots(bag: false) is var (_, price) && price <= Hero.GetGem() && Hero.Pay(price, nameof(MakeRoom)))
            Hero.ExtendItempackage(bItempackage: false, PlacesAtOnce);
    }

    /// <summary>Puts a jewel into every socket, then merges the remaining ones to better jewels.</summary>
    void SetJewels()
    {
        var data = DataManager.Instance();
        if (Hero.GetMaxMapLev() < data.GetGameConfig()._BlacksmithEmbedLimtLev)
            return;
        var jewels = data._arrItemData.Where(static thing => thing.isGem()).ToArray();
        foreach (var gear in Hero._equipPackage.Items.Where(static gear => !gear.IsEmpty))
        {
            while (Hero.OpenSocket(gear))
            {
            }
            for (int socket = 0; socket < gear._uGemSlotCnt; socket++)
                if (gear._arrGem[socket] == 0 && jewels.LastOrDefault(jewel => Hero.GetItemAmount(jewel._id) > 0) is { } jewel)
                    Hero.SetJewels(gear, [.. Enumerable.Range(0, Item.MaxSockets).Select(place => place == socket ? jewel._id : 0)]);
        }
        foreach (var jewel in jewels)
            Hero.MergeJewels(jewel, Hero.CountMerges(jewel));
        Hero.SetBetterJewels();
    }

    /// <summary>Draws new properties for the gear until they are good, and keeps those that give more power.</summary>
    void Recast()
    {
        if (Hero.GetMaxMapLev() < DataManager.Instance().GetGameConfig()._BlacksmithRecastLimitLev)
            return;
        foreach (var gear in Hero._equipPackage.Items.Where(static gear => !gear.IsEmpty))
            for (int property = 0; property < gear.GetItemColorLev(); property++)
                while (gear.GetRandomAttrCurPer((uint)property) < GoodShare && Hero.DrawRecast(gear, property, out _))
                {
                    var drawn = Hero.PendingRecast!.Value.Drawn;
                    Hero.DecideRecast(Pet.PowerOf(drawn.Kind, (uint)drawn.Value) > Pet.PowerOf(gear._arrRandomType[property], (uint)gear._arrRandomVal[property]));
                }
    }

    /// <summary>Trains a pet's weakest slot again and again, and raises the pet to the next grade as soon as possible.</summary>
    void Train(PetTraining training)
    {
        var pet = training.Pet;
        int maxTrainings = Hero.GetMaxMapLev() < AutoTrainingLayer ? MaxTrainings : MaxAutoTrainings;
        for (int meal = 0; meal < maxTrainings && Hero.GetItemAmount(Resource.PetFood) >= pet.GetTrainConsume(); meal++)
        {
            while (training.Unlock())
            {
            }
            int[] slots = [.. Enumerable.Range(0, PetData.TRAIN_MAX_SLOT).Where(pet.IsUnlocked)];
            if (slots.Length == 0)
                return; // the hero lacks the shards for the first slot
            int slot = slots.MinBy(slot => Power(pet.GetTrain(slot)));
            training.Feed(slot);
            if (training.PendingValue is { } drawn)
                training.Decide(Pet.PowerOf(drawn.Kind, drawn.Value) > Power(pet.GetTrain(slot)));
            if (pet.CanClimb && Hero.GetItemAmount(Resource.PetBalls) >= pet.GetUpgradeColorConsume())
                training.Climb();
        }

        static long Power((uint Kind, uint Value) train) => train.Value == 0 ? 0 : Pet.PowerOf(train.Kind, train.Value);
    }

    /// <summary>Draws artifacts as long as the hero can pay, lets him carry the best one, and improves that.</summary>
    void CarryArtifact()
    {
        var data = DataManager.Instance();
        if (Hero.GetMaxMapLev() < data.GetGameConfig()._UnLockArtifact.data)
            return;
        while (Hero.DrawArtifacts(times: 1, breaks: static _ => false) is not null)
        {
        }
        if (data._dicArtifactData.Values.SelectMany(Hero.GetArtifacts).MaxBy(static artifact => artifact.GetScore()) is not { _data: { } kind } best)
            return;
        if (best != Hero._Artifact)
            Hero.CarryArtifact(best); // calling this for the carried one would put it away
        while (Hero.RaiseArtifactStar(kind) || Hero.RaiseArtifactLevel(kind))
        {
        }
    }
}
