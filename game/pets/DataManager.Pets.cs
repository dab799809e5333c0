namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, PetData> _arrPetData = new(static pet => pet._id);

    /// <summary>The limited offers of pets for shards, current and coming ones.</summary>
    public readonly List<CPetRechange> _ListPetRechangeList = [];

    public PetData? GetPetData(uint id) => _arrPetData.Of(id);

    /// <summary>Returns the highest grade of a pet's family.</summary>
    public PetData GetPetBestData(PetData pet) => _arrPetData.Where(grade => Pet.FamilyOf(grade._id) == Pet.FamilyOf(pet._id)).MaxBy(static grade => grade._id)!;

    /// <summary>True if a pet is on offer for shards now.</summary>
    public bool CanbeRechangePet(uint upetid) => GetRechange(upetid) is { } offer && offer.uStartTime <= GameApplication.Instance.GetServerTime();

    /// <summary>Returns the current or next offer of a pet; null if there is none.</summary>
    public CPetRechange? GetRechange(uint upetid) => GameApplication.Instance.GetServerTime() is var now
        ? _ListPetRechangeList.Where(offer => now <= offer.uEndTime && offer._listRechangeID.Contains(upetid)).MinBy(static offer => offer.uStartTime) : null;

    [Loads(21, "@pet", "LoadPetData failed!")]
    bool LoadPets() => PetData.Load(_arrPetData);
}
