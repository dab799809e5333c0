namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, PetData> _arrPetData = new(static pet => pet._id);

    /// <summary>What the world offers for shards, now and in the weeks to come.</summary>
    public readonly List<CPetRechange> _ListPetRechangeList = [];

    public PetData? GetPetData(uint id) => _arrPetData.Of(id);

    /// <summary>What a pet can become at last.</summary>
    public PetData GetPetBestData(PetData pet) => _arrPetData.Where(grade => Pet.FamilyOf(grade._id) == Pet.FamilyOf(pet._id)).MaxBy(static grade => grade._id)!;

    /// <summary>Whether a pet can be had for shards now.</summary>
    public bool CanbeRechangePet(uint upetid) => GetRechange(upetid) is { } offer && offer.uStartTime <= GameApplication.Instance.GetServerTime();

    /// <summary>The offer of a pet that runs now, or else the next one; null if none is known.</summary>
    public CPetRechange? GetRechange(uint upetid) => GameApplication.Instance.GetServerTime() is var now
        ? _ListPetRechangeList.Where(offer => now <= offer.uEndTime && offer._listRechangeID.Contains(upetid)).MinBy(static offer => offer.uStartTime) : null;

    [Loads(21, "@pet", "LoadPetData failed!")]
    bool LoadPets() => PetData.Load(_arrPetData);
}
