namespace Gloamhold;

// The pet that everybody is given who has been deep enough, or has stayed long enough.
public sealed partial class Player
{
    /// <summary>The one that will be his; null if he has one of its kind.</summary>
    public PetData? PetReward => GameSwitch._bSwitchPetReward && DataManager.Instance().GetPetData(Promise[0]) is { } pet && !HasPetType(pet._id) ? pet : null;

    /// <summary>Seconds until he can take it.</summary>
    public uint PetRewardWait
    {
        get
        {
            uint hours = Promise[2], now = GameApplication.Instance.GetServerTime(), stayed = _createTime.data == 0 || now < _createTime.data ? 0 : now - _createTime.data;
            return GetMaxMapLev() >= Promise[1] || stayed >= hours * Calendar.Hour ? 0 : hours * Calendar.Hour - stayed;
        }
    }

    /// <summary>A pet, a layer and hours.</summary>
    static uint[] Promise => DataManager.Instance().GetGameConfig()._petReward;

    /// <summary>Takes it along. False if it isn't his yet.</summary>
    public bool TakePetReward()
    {
        if (PetReward is not { } pet || PetRewardWait > 0 || !OnGetPet(pet._id))
            return false;
        KeepChoice();
        return true;
    }
}
