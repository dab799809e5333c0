namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, PetData> _arrPetData = new(static pet => pet._id);

    /// <summary>What the world offers for shards.</summary>
    public readonly List<CPetRechange> _ListPetRechangeList = [];

    public PetData? GetPetData(uint id) => _arrPetData.Of(id);

    /// <summary>A pet at its first grade.</summary>
    public PetData? GetPetBaseData(uint upetid) => GetPetData(upetid) is { _uStarLev: 0 } pet ? pet : null;

    /// <summary>What a pet can become at last.</summary>
    public PetData GetPetBestData(PetData pet) => _arrPetData.Where(grade => Pet.FamilyOf(grade._id) == Pet.FamilyOf(pet._id)).MaxBy(static grade => grade._id)!;

    public void GetPetLevel0Data(List<PetData> _ListPetData) => _ListPetData.AddRange(_arrPetData.Where(static pet => pet._uStarLev == 0));

    public int GetPetNum() => _arrPetData.Count(static pet => pet._uStarLev == 0);

    /// <summary>Whether a pet can be had for shards now.</summary>
    public bool CanbeRechangePet(uint upetid) => GameApplication.Instance.GetServerTime() is var now
        && _ListPetRechangeList.Exists(offer => offer.uStartTime <= now && now <= offer.uEndTime && offer._listRechangeID.Contains(upetid));

    [Loads(21, "@pet", "LoadPetData failed!")]
    bool LoadPets() => PetData.Load(_arrPetData);
}
