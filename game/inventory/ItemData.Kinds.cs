namespace Gloamhold;

public sealed partial class ItemData
{
    public uint _effectData0 => Effect(0);

    public uint _effectData1 => Effect(1);

    public string getName() => Records.Text(_idNameTxt);

    /// <summary>The name, and before it that of the suit.</summary>
    public string getPreTitleAndName() =>
        (DataManager.Instance().GetSuitData(_idSuit, CommonDefine._arrSuitCount[0]) is { } suit ? Records.Text(suit._idPreTextID).Split(';')[0] : "") + getName();

    public string getDesc() => Records.Text(_idDescTxt);

    public string getTypeName() => Records.Text(_idTypeTxt);

    public bool isEquipment() => _type == eItemType.eItemTypeEquip;

    public bool isGem() => _type == eItemType.eItemTypeGem;

    /// <summary>A jewel that merges or fuses into a better one.</summary>
    public bool CanGrow => isGem() && (_uRandomAttrLevMin != 0 || Fusion.Of(this).Length > 0);

    public bool isPetEgg() => _effectType == eItemEffectType.eItemEffectPetItem;

    public bool isRideEgg() => _effectType == eItemEffectType.eItemEffectTypeRideItem;

    public bool isSkin() => _effectType == eItemEffectType.eItemEffectTypeSkin;

    /// <summary>A pet, a ride, a skin, a portrait or a frame: it joins the hero at once, and a second one is of no use.</summary>
    public bool Joins => isPetEgg() || isRideEgg() || isSkin() || _type == eItemType.eItemTypeHeaderFrame;

    /// <summary>Used, it turns into something else.</summary>
    public bool IsWrapped => _exchangeID != 0 || _effectType == eItemEffectType.eItemEffectTypeRandomExchange;

    /// <summary>It only stands for something else, and becomes that when used: all that he has of it at once.</summary>
    public bool GoesTogether => _effectType == eItemEffectType.eItemEffectSoulItem || _effectType == eItemEffectType.eItemEffectTypeNone && _exchangeID != 0;

    /// <summary>Seconds until our hero can use the next one. Between fights he need not wait long for a potion.</summary>
    public uint GetCoolDownTimeSed() => IsPotion && DataManager.Instance().Hero is { _bFightingStatus: false }
        ? DataManager.Instance().GetGameConfig()._minCoolTime : _uCoolDownTimeSed;

    /// <summary>What one of it sells for: obsidian or gold.</summary>
    public (uint Id, uint Amount) Price => _uSellObsidian.data > 0 ? (Resource.Obsidian, _uSellObsidian.data) : (Resource.Gold, _uSellMoney.data);

    /// <summary>The soul dust that it leaves when sold, or 0.</summary>
    public uint getSoulOfDustID() => Resource.DustOf(_order);

    /// <summary>The places in a bag that so many of them fill.</summary>
    public int NeedSlots(uint count) => _uOverlayCnt == 0 ? 0 : (int)((count + _uOverlayCnt - 1) / _uOverlayCnt);

    bool IsPotion => _effectType is eItemEffectType.eItemEffectTypeAddHP or eItemEffectType.eItemEffectTypeAddMP
        or eItemEffectType.eItemEffectTypeAddHPPercent or eItemEffectType.eItemEffectTypeAddMPPercent;

    uint Effect(int index) => index < _effectData?.Length ? _effectData[index] : 0;
}
