namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, PetData> _arrPetData = new(static pet => pet._id);

    public PetData? GetPetData(uint id) => _arrPetData.Of(id);

    /// <summary>A pet at its first grade.</summary>
    public PetData? GetPetBaseData(uint upetid) => GetPetData(upetid) is { _uStarLev: 0 } pet ? pet : null;

    public void GetPetLevel0Data(List<PetData> _ListPetData) => _ListPetData.AddRange(_arrPetData.Where(static pet => pet._uStarLev == 0));

    public int GetPetNum() => _arrPetData.Count(static pet => pet._uStarLev == 0);

    [Loads(21, "@pet", "LoadPetData failed!")]
    bool LoadPets() => PetData.Load(_arrPetData);
}
