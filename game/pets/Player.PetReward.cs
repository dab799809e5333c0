namespace Gloamhold;

// The free pet for a hero who has reached a certain layer, or was created long enough ago.
public sealed partial class Player
{
    /// <summary>The free pet that the hero will get; null if he has it.</summary>
    public PetData? PetReward => GameSwitch._bSwitchPetReward && DataManager.Instance().GetPetData(PetRewardTerms[0]) is { } pet && !HasPetType(pet._id) ? pet : null;

    /// <summary>The seconds until the hero can take the free pet.</summary>
    public uint PetRewardWait
    {
        get
        {
            uint hours = PetRewardTerms[2], now = GameApplication.Instance.GetServerTime(), stayed = _createTime.data == 0 || now < _createTime.data ? 0 : now - _createTime.data;
            return GetMaxMapLev() >= PetRewardTerms[1] || stayed >= hours * Calendar.Hour ? 0 : hours * Calendar.Hour - stayed;
        }
    }

    /// <summary>The id of the free pet, the layer that brings it, and the hours after which it comes anyway.</summary>
    static uint[] PetRewardTerms => DataManager.Instance().GetGameConfig()._petReward;

    /// <summary>Gives the hero his free pet. Returns false if he can't have it yet.</summary>
    public bool TakePetReward()
    {
        if (PetReward is not { } pet || PetRewardWait > 0 || !OnGetPet(pet._id))
            return false;
        UpdateAndSave();
        return true;
    }
}
