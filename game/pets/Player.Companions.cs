namespace Gloamhold;

// The pet and the ride that accompany the hero.
public sealed partial class Player
{
    /// <summary>The price of a pet in shards; 0 if it is not on offer or the hero already has one of its kind.</summary>
    public uint GetShardPrice(PetData kind) => !HasPetType(kind._id) && DataManager.Instance().CanbeRechangePet(kind._id) ? kind._uChipNum : 0;

    /// <summary>True if the hero has the shards for a pet that is on offer.</summary>
    public bool CanAffordPet => DataManager.Instance() is var data && data._ListPetRechangeList.Exists(offer =>
        Array.Exists(offer._listRechangeID, id => data.GetPetData(id) is { } kind && GetShardPrice(kind) is > 0 and var price && price <= GetPetChip()));

    /// <summary>True if the player has opened the pet den since the game started, and so has seen that films pay shards.</summary>
    public bool HasSeenDen { get; set; }

    /// <summary>True if the den has something to get: a pet that the hero can pay, or a film that pays shards.</summary>
    public bool HasDenGift => CanAffordPet || HasVideoForShards && _listPet.Count > 0 && !HasSeenDen;

    /// <summary>Buys a pet for shards. If that is impossible, tells the player why and returns false.</summary>
    public bool GetPetByChip(PetData kind)
    {
        uint price = GetShardPrice(kind);
        if (price == 0)
            uiManager.Instance.HintText("@offerOver", bad: true); // it ended while the question was open
        if (price == 0 || !Pay(Resource.PetChips, price, nameof(GetPetByChip)))
            return false;
        OnGetPet(kind._id);
        UpdateAndSave();
        return true;
    }

    public static bool CanMount(Ride ride) => ride.GetCurStep() >= ride._data._uStepRide;

    public void SetCompanion(Pet pet)
    {
        SetPetFollow(pet._idPetData);
        OnChangeFollowPet();
        _changeSnapshot = true; // the accompanying pet belongs to the build
        UpdateAndSave();
    }

    /// <summary>Puts the hero on a ride, or on foot if it is null.</summary>
    public void Mount(Ride? ride)
    {
        if (_dicRide.TryGetValue(_curRideID.data, out var before))
            before.Unmount();
        _curRideID.data = ride?._id ?? 0;
        ride?.Mount();
        UpdateAndSave();
    }

    void UpdateAndSave()
    {
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }
}
