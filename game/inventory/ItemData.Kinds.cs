namespace Gloamhold;

public sealed partial class ItemData
{
    public uint _effectData0 => Effect(0);

    public uint _effectData1 => Effect(1);

    public string getName() => Records.Text(_idNameTxt);

    /// <summary>Returns the name, after that of the suit.</summary>
    public string getPreTitleAndName() =>
        (DataManager.Instance().GetSuitData(_idSuit, CommonDefine._arrSuitCount[0]) is { } suit ? Records.Text(suit._idPreTextID).Split(';')[0] : "") + getName();

    public string getDesc() => Records.Text(_idDescTxt);

    public string getTypeName() => Records.Text(_idTypeTxt);

    public bool isEquipment() => _type == eItemType.eItemTypeEquip;

    public bool isGem() => _type == eItemType.eItemTypeGem;

    /// <summary>True if the jewel can be merged or fused into a better one.</summary>
    public bool CanMergeOrFuse => isGem() && (_uRandomAttrLevMin != 0 || Fusion.Of(this).Length > 0);

    public bool isPetEgg() => _effectType == eItemEffectType.eItemEffectPetItem;

    public bool isRideEgg() => _effectType == eItemEffectType.eItemEffectTypeRideItem;

    public bool isSkin() => _effectType == eItemEffectType.eItemEffectTypeSkin;

    /// <summary>True for a pet, ride, skin, portrait or frame. The hero has it at once, without an item in the bag, and can't have it twice.</summary>
    public bool IsOwnedOnce => isPetEgg() || isRideEgg() || isSkin() || _type == eItemType.eItemTypeHeaderFrame;

    /// <summary>True if the item turns into something else when it is used.</summary>
    public bool TurnsIntoOther => _exchangeID != 0 || _effectType == eItemEffectType.eItemEffectTypeRandomExchange;

    /// <summary>True if the item only stands for something else, such as souls. Using it turns all that the hero has of it into that.</summary>
    public bool IsUsedTogether => _effectType == eItemEffectType.eItemEffectSoulItem || _effectType == eItemEffectType.eItemEffectTypeNone && _exchangeID != 0;

    /// <summary>Returns the cooldown after the item is used, in seconds. Outside fights, it is short for potions.</summary>
    public uint GetCoolDownTimeSed() => IsPotion && DataManager.Instance().Hero is { _bFightingStatus: false }
        ? DataManager.Instance().GetGameConfig()._minCoolTime : _uCoolDownTimeSed;

    /// <summary>The price of a single item when it is sold, in obsidian or gold.</summary>
    public (uint Id, uint Amount) Price => _uSellObsidian.data > 0 ? (Resource.Obsidian, _uSellObsidian.data) : (Resource.Gold, _uSellMoney.data);

    /// <summary>Returns the id of the soul dust that the item leaves when it is sold; 0 if it leaves none.</summary>
    public uint getSoulOfDustID() => Resource.DustOf(_order);

    /// <summary>Returns the number of slots that this many items fill.</summary>
    public int NeedSlots(uint count) => _uOverlayCnt == 0 ? 0 : (int)((count + _uOverlayCnt - 1) / _uOverlayCnt);

    bool IsPotion => _effectType is eItemEffectType.eItemEffectTypeAddHP or eItemEffectType.eItemEffectTypeAddMP
        or eItemEffectType.eItemEffectTypeAddHPPercent or eItemEffectType.eItemEffectTypeAddMPPercent;

    uint Effect(int index) => index < _effectData?.Length ? _effectData[index] : 0;
}
