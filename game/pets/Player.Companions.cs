namespace Gloamhold;

// With whom and on what he goes out.
public sealed partial class Player
{
    /// <summary>The shards for which he can have a pet now; 0 if that isn't on offer, or he has one of its kind.</summary>
    public uint GetShardPrice(PetData kind) => !HasPetType(kind._id) && DataManager.Instance().CanbeRechangePet(kind._id) ? kind._uChipNum : 0;

    /// <summary>He could have one of those on offer at once.</summary>
    public bool HasPetToGet => DataManager.Instance() is var data && data._ListPetRechangeList.Exists(offer =>
        Array.Exists(offer._listRechangeID, id => data.GetPetData(id) is { } kind && GetShardPrice(kind) is > 0 and var price && price <= GetPetChip()));

    /// <summary>He has looked at his pets since the game began, and knows of the shards for films.</summary>
    public bool HasSeenDen { get; set; }

    /// <summary>Something waits at the den: a pet for his shards, or a shard for a film.</summary>
    public bool HasDenGift => HasPetToGet || HasVideoForShards && _listPet.Count > 0 && !HasSeenDen;

    /// <summary>Gives the shards, and gets the pet. If that can't be he is told why, and nothing changes.</summary>
    public bool GetPetByChip(PetData kind)
    {
        uint price = GetShardPrice(kind);
        if (price == 0)
            uiManager.Instance.HintText("@offerOver", bad: true); // it ended while he was asked
        if (price == 0 || !Pay(Resource.PetChips, price, nameof(GetPetByChip)))
            return false;
        OnGetPet(kind._id);
        KeepChoice();
        return true;
    }

    public static bool CanMount(Ride ride) => ride.GetCurStep() >= ride._data._uStepRide;

    /// <summary>Lets this pet go along, in place of the one before.</summary>
    public void TakeAlong(Pet pet)
    {
        SetPetFollow(pet._idPetData);
        OnChangeFollowPet();
        _changeSnapshot = true;
        KeepChoice();
    }

    /// <summary>Changes to another ride; null leaves him on foot.</summary>
    public void Mount(Ride? ride)
    {
        if (_dicRide.TryGetValue(_curRideID.data, out var before))
            before.Unmount();
        _curRideID.data = ride?._id ?? 0;
        ride?.Mount();
        KeepChoice();
    }

    void KeepChoice()
    {
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }
}
