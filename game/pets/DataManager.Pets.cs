namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, PetData> _arrPetData = new(static pet => pet._id);

    /// <summary>What the world offers for shards.</summary>
    public readonly List<CPetRechange> _ListPetRechangeList = [];

    public PetData? GetPetData(uint id) => _arrPetData.Of(id);

    /// <summary>What a pet can become at last.</summary>
    public PetData GetPetBestData(PetData pet) => _arrPetData.Where(grade => Pet.FamilyOf(grade._id) == Pet.FamilyOf(pet._id)).MaxBy(static grade => grade._id)!;

    /// <summary>Whether a pet can be had for shards now.</summary>
    public bool CanbeRechangePet(uint upetid) => GameApplication.Instance.GetServerTime() is var now
        && _ListPetRechangeList.Exists(offer => offer.uStartTime <= now && now <= offer.uEndTime && offer._listRechangeID.Contains(upetid));

    [Loads(21, "@pet", "LoadPetData failed!")]
    bool LoadPets() => PetData.Load(_arrPetData);
}
