namespace Gloamhold.Bench;

// What makes him stronger at home and costs no gold.
public sealed partial class Newcomer
{
    const int Trainings = 60, ManyTrainings = 5000; // so often he has patience for it in one visit, by hand and by itself
    const uint TrainsByItself = 50;
    const uint Spare = 20, PlacesAtOnce = 5;
    const float Good = .6f; // of the best that a property can be

    void Grow()
    {
        MakeRoom();
        SetJewels();
        Recast();
        foreach (var pet in Hero._listPet)
            Train(new(Hero, pet));
        var wings = new WingGrowth(Hero);
        while (wings is { Open: true, Next: { } next } && wings.Price <= Hero.GetItemAmount(next._idUpgradeStarItem))
            wings.Grow();
        CarryArtifact();
    }

    /// <summary>Pays for more places in his storage when few are left.</summary>
    void MakeRoom()
    {
        while (Hero.GetItemPackage().GetEmptySlotAmount() < Spare && Hero.GetNextPlaces(bag: false) is var (_, price) && price <= Hero.GetGem() && Hero.Pay(price, nameof(MakeRoom)))
            Hero.ExtendItempackage(false, PlacesAtOnce);
    }

    /// <summary>First every socket gets a jewel, then those that are left become better ones.</summary>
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
                    Hero.SetJewels(gear, [.. Enumerable.Range(0, Item.Sockets).Select(place => place == socket ? jewel._id : 0)]);
        }
        foreach (var jewel in jewels)
            Hero.MergeJewels(jewel, Hero.CountMerges(jewel));
        Hero.SetBetterJewels();
    }

    /// <summary>Draws properties anew until they are good, and keeps what gives him more power.</summary>
    void Recast()
    {
        if (Hero.GetMaxMapLev() < DataManager.Instance().GetGameConfig()._BlacksmithRecastLimitLev)
            return;
        foreach (var gear in Hero._equipPackage.Items.Where(static gear => !gear.IsEmpty))
            for (int property = 0; property < gear.GetItemColorLev(); property++)
                while (gear.GetRandomAttrCurPer((uint)property) < Good && Hero.DrawRecast(gear, property, out _))
                {
                    var drawn = Hero.Undecided!.Value.Drawn;
                    Hero.DecideRecast(Pet.PowerOf(drawn.Kind, (uint)drawn.Value) > Pet.PowerOf(gear._arrRandomType[property], (uint)gear._arrRandomVal[property]));
                }
    }

    /// <summary>Feeds it slot by slot, and lets it climb as soon as it can.</summary>
    void Train(PetTraining training)
    {
        var pet = training.Pet;
        int patience = Hero.GetMaxMapLev() < TrainsByItself ? Trainings : ManyTrainings;
        for (int meal = 0; meal < patience && Hero.GetItemAmount(Resource.PetFood) >= pet.GetTrainConsume(); meal++)
        {
            while (training.Unlock())
            {
            }
            int[] slots = [.. Enumerable.Range(0, PetData.TRAIN_MAX_SLOT).Where(pet.IsUnlocked)];
            if (slots.Length == 0)
                return; // he lacks the shards
            int slot = slots.MinBy(slot => Power(pet.GetTrain(slot)));
            training.Feed(slot);
            if (training.Drawn is { } drawn)
                training.Decide(Pet.PowerOf(drawn.Kind, drawn.Value) > Power(pet.GetTrain(slot)));
            if (pet.CanClimb && Hero.GetItemAmount(Resource.PetBalls) >= pet.GetUpgradeColorConsume())
                training.Climb();
        }

        static long Power((uint Kind, uint Value) train) => train.Value == 0 ? 0 : Pet.PowerOf(train.Kind, train.Value);
    }

    /// <summary>Draws as long as he has gems for it, carries the best one, and polishes that.</summary>
    void CarryArtifact()
    {
        var data = DataManager.Instance();
        if (Hero.GetMaxMapLev() < data.GetGameConfig()._UnLockArtifact.data)
            return;
        while (Hero.DrawArtifacts(1, static _ => false) is not null)
        {
        }
        if (data._dicArtifactData.Values.SelectMany(Hero.GetArtifacts).MaxBy(static artifact => artifact.GetScore()) is not { _data: { } kind } best)
            return;
        if (best != Hero._Artifact)
            Hero.CarryArtifact(best); // a second time would put it away
        while (Hero.RaiseArtifactStar(kind) || Hero.RaiseArtifactLevel(kind))
        {
        }
    }
}
