namespace Gloamhold;

// With whom, on what and in which clothes he goes out.
public sealed partial class Player
{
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

    public void PutOn(SkinData skin)
    {
        _curSkin.data = skin.id;
        KeepChoice();
    }

    void KeepChoice()
    {
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
    }
}
