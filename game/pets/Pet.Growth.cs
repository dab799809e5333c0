using static Gloamhold.eRoleAttr;

namespace Gloamhold;

// How a pet grows: food fills its training slots with attributes. Once they are strong enough, the pet rises to its next grade and keeps them.
public sealed partial class Pet
{
    const int FirstLockedTier = 4; // in lower tiers all slots are open
    const int RollRange = 100;

    public static readonly eRoleAttr[] TrainableAttributes = [eRAHpVal, eRAMpVal, eRAAttackVal, eRADefenseVal];

    static readonly eRoleAttr[] _drawOrder = [eRAMpVal, eRAAttackVal, eRADefenseVal, eRAHpVal]; // one for each quarter of the roll

    /// <summary>The value drawn by the last training, until the player keeps or rejects it; null if there is none. A new grade discards it.</summary>
    public (int Slot, uint Kind, uint Value)? PendingValue { get; set; }

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    /// <summary>Draws a new value for a training slot. The caller decides whether to keep it.</summary>
    public (uint Kind, uint Value) Train(int slot)
    {
        int step = (int)Math.Min(_arrTrainTimes[slot], PetData.TRAIN_MAX - 1);
        var dice = GameApplication.Instance.GetRandom();
        uint points = _data!._arrTrainBaseMul[step] + (uint)dice.Whole(0, (int)_data._arrTrainRndMul[step]);
        var kind = _drawOrder[dice.Whole(0, RollRange) * _drawOrder.Length / RollRange];
        _arrTrainTimes[slot]++;
        Hero.Did(Deed.FedPet);
        return ((uint)kind, points * ValuePerPoint((uint)kind));
    }

    public void SetTrain(int slot, uint kind, uint value) => (_arrTrainSlotAttrType[slot], _arrTrainSlotAttrVal[slot]) = (kind, value);

    public (uint Kind, uint Value) GetTrain(int slot) => (_arrTrainSlotAttrType[slot], _arrTrainSlotAttrVal[slot]);

    public bool IsMaxVaule(uint kind, uint value) => value != 0 && value >= GetMaxVaule(kind);

    /// <summary>Returns the quality of a training value, from 0 to 6.</summary>
    public int GetTrainSlotColor(uint kind, uint value) => ValuePerPoint(kind) is not 0 and var point ? (int)Math.Clamp(value / point, 1, PetData.QualityCount) - 1 : 0;

    /// <summary>Returns the power that an attribute value adds to the pet's owner.</summary>
    public static long PowerOf(uint kind, uint value)
    {
        var attr = new RoleAttr();
        attr._arrAttrVal[kind] = value;
        return IPlayer.CalaculateFightValue(attr, bEquipment: true);
    }

    /// <summary>Returns the power of all values in the training slots.</summary>
    public long GetCurrentStarPower() => IPlayer.CalaculateFightValue(GetRoleAttr(JustCurrentStar: true), bEquipment: true);

    /// <summary>The power that the training slots need for the next grade; 0 if there is none.</summary>
    public uint NeededPower => HaveNextLevel() ? _data!._uStarLevUpgradeNeedPower : 0;

    public bool HaveNextLevel() => DataManager.Instance().GetPetData(_idPetData + 1) is not null;

    public bool CanClimb => NeededPower is not 0 and var needed && GetCurrentStarPower() >= needed && GetUnlocked() < 0;

    /// <summary>Raises the pet to its next grade: the values in its slots become permanent, and the slots empty. Returns false if there is no next grade.</summary>
    public bool DoUpgradeStar()
    {
        if (!HaveNextLevel())
            return false;
        for (int slot = 0; slot < Slots; slot++)
        {
            uint value = _arrTrainSlotAttrVal[slot];
            switch ((eRoleAttr)_arrTrainSlotAttrType[slot])
            {
                case eRAAttackVal: _uAtk.data += value; break;
                case eRADefenseVal: _uDef.data += value; break;
                case eRAHpVal: _uHP.data += value; break;
                case eRAMpVal: _uMP.data += value; break;
            }
        }
        ChangeGrade(_idPetData + 1);
        Hero.Did(Deed.FedPet);
        if (GetStar() == 0)
            Hero.AnnounceFeat("petupgrade", ("what", _idPetData), ("lev", (uint)GetColorLev() + 1));
        return true;
    }

    /// <summary>Sets the attributes that the pet has gained in earlier grades.</summary>
    internal void SetEarlierGains(uint health, uint mana, uint attack, uint defence) => (_uHP.data, _uMP.data, _uAtk.data, _uDef.data) = (health, mana, attack, defence);

    /// <summary>Takes the pet back to its first grade. Unlocked slots stay unlocked.</summary>
    public void Reset()
    {
        _uHP.data = _uMP.data = _uAtk.data = _uDef.data = 0;
        _nCostPetFood.data = _nCostPetBall.data = 0;
        ChangeGrade(FamilyOf(_idPetData));
    }

    public bool IsUnlocked(int slot) => GetColorLev() < FirstLockedTier || LockIndexOf(slot) < _nUnlock.data;

    /// <summary>Returns the first locked training slot; -1 if all are unlocked.</summary>
    public int GetUnlocked() => Enumerable.Range(0, Slots).FirstOrDefault(slot => !IsUnlocked(slot), -1);

    /// <summary>Unlocks the next training slot, and with it all slots of earlier grades.</summary>
    internal void OpenSlot() => _nUnlock.data = LockIndexOf(GetUnlocked()) + 1;

    /// <summary>The price of the next locked slot in shards; 0 if there is none.</summary>
    public uint NextSlotPrice => GetUnlocked() is >= 0 and var slot ? _data!._unlock.ElementAtOrDefault(slot) : 0;

    public uint GetTrainConsume() => DataManager.Instance().PriceFor(_data!._uTrainConsume.data, eAddonEffectType.eAETReducePetFoodPercent);

    public uint GetUpgradeColorConsume() => DataManager.Instance().PriceFor(_data!._uUpgradeColorConsume.data, eAddonEffectType.eAETReducePetBallPercent);

    /// <summary>Returns the index of a training slot among the lockable slots of all grades.</summary>
    int LockIndexOf(int slot) => Slots * (StarsPerTier * (GetColorLev() - FirstLockedTier) + GetStar()) + slot;

    void ChangeGrade(uint id)
    {
        PendingValue = null;
        for (int slot = 0; slot < Slots; slot++)
            _arrTrainSlotAttrType[slot] = _arrTrainSlotAttrVal[slot] = _arrTrainTimes[slot] = 0;
        if (_bFollow)
            OnFollow(follow: false);
        DelRight();
        Initialize(id);
        if (_bFollow)
            OnFollow(follow: true);
    }

    uint ValuePerPoint(uint kind) => _data is not { } data ? 0 : (eRoleAttr)kind switch
    {
        eRAHpVal => data._uTrainBaseHP.data,
        eRAMpVal => data._uTrainBaseMP.data,
        eRAAttackVal => data._uTrainBaseAtk.data,
        eRADefenseVal => data._uTrainBaseDef.data,
        _ => 0,
    };
}
