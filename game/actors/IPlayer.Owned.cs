namespace Gloamhold;

// The hero's pets, rides and wings, and the levels of his ten gear slots.
public abstract partial class IPlayer
{
    /// <summary>The factor for the hero's walking speed; 1 is normal.</summary>
    public float _fMoveSpeedAdd { get; private set; } = 1;
    Pet? _followPet;

    public override Pet? GetCurrentFollowPet() => _listPet.Find(static pet => pet._bFollow);

    public void SetPetFollow(uint idPet) => _listPet.ForEach(pet => pet.SetFollow(pet._idPetData == idPet));

    public bool HasPetType(uint idPet) => GetPetByPetID(idPet) is not null;

    /// <summary>Returns the hero's pet of the same kind as this one, whatever its grade.</summary>
    public Pet? GetPetByPetID(uint petID) => _listPet.Find(pet => Pet.KindOf(pet._idPetData) == Pet.KindOf(petID));

    /// <summary>Called when another pet accompanies the hero. Replaces the statuses that the previous one gave.</summary>
    public void OnChangeFollowPet()
    {
        _followPet?.OnFollow(false);
        _followPet = GetCurrentFollowPet();
        _followPet?.OnFollow(true);
    }

    /// <summary>Adds a pet. Returns false if the id is unknown or the hero has a pet of the same family.</summary>
    public virtual bool OnGetPet(uint idPet)
    {
        if (DataManager.Instance().GetPetData(idPet) is null || _listPet.Exists(pet => Pet.FamilyOf(pet._idPetData) == Pet.FamilyOf(idPet)))
            return false;
        var pet = new Pet(this);
        pet.Initialize(idPet);
        _listPet.Add(pet);
        _bAttrNeedCalculate = true;
        if (_listPet.Count == 1)
        {
            pet.SetFollow(true);
            OnChangeFollowPet();
        }
        return true;
    }

    /// <summary>Adds a ride. Returns false if the id is unknown or the hero has it already.</summary>
    public virtual bool OnGetRide(uint idRide)
    {
        if (_dicRide.ContainsKey(idRide) || new Ride(this) is var ride && !ride.Initialize(idRide))
            return false;
        _dicRide[idRide] = ride;
        if (_dicRide.Count == 1 && ride._data._uStepRide == 0) // a ride with a higher step must grow before it can be mounted
        {
            _curRideID.data = idRide;
            ride.Mount();
        }
        _bAttrNeedCalculate = true;
        return true;
    }

    public WingData? GetWingData() => DataManager.Instance().GetWingData(_uWingLevel, _uWingStars, _uCornerLevel);

    public uint GetEquipmentStrengthen(uint type) => _arrEquipmentStrengthen[type];

    public void SetEquipmentStrengthen(uint type, uint lv) => _arrEquipmentStrengthen[type] = lv;

    /// <summary>Gets the level of a gear slot's enchantment, and which of its two paths the player has chosen. Returns false if there is no such slot.</summary>
    public bool GetEquimentDemon(uint type, out uint lv, out uint index)
    {
        bool exists = type < GearSlots;
        (lv, index) = exists ? (_arrEquipmentDemonLev[type], _arrEquipmentDemonType[type]) : (0, 0);
        return exists;
    }

    public void ChangeEquimentDemon(uint type, uint sel)
    {
        if (type < GearSlots)
            _arrEquipmentDemonType[type] = sel;
    }

    public void AddEquimentDemonLv(uint type, uint addlv)
    {
        if (type < GearSlots)
            _arrEquipmentDemonLev[type] += addlv;
    }

    /// <summary>Returns how many pieces of a suit the hero wears in the first <paramref name="slots"/> gear slots.</summary>
    public int GetSuitCount(uint idSuit, int slots = GearSlots)
    {
        int count = 0;
        for (int slot = 0; slot < slots; slot++)
            count += _equipPackage.GetItemByIdx(slot)?._itemData?._idSuit == idSuit ? 1 : 0;
        return count;
    }

    public uint GetEquitGemNumByID(uint gemid) => CountGems(gem => gem == gemid);

    public bool HaveGetSkin(uint uSkinID) => _arrSkin.Contains(uSkinID);

    public override void SetMoveSpeedAdd(float speedAdd) => _fMoveSpeedAdd = speedAdd;

    public virtual void MountArtifact(Artifact? art) => (_Artifact, _bAttrNeedCalculate) = (art, true);

    uint CountGems(Func<uint, bool> counts)
    {
        uint count = 0;
        foreach (var item in _equipPackage.Items)
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                count += counts(item._arrGem[socket]) ? 1u : 0;
        return count;
    }
}
