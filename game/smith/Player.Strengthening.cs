using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// The smith makes one of his ten places for gear stronger, whatever he wears there.
public sealed partial class Player
{
    const uint TopStep = 15; // the one that achievements ask for

    /// <summary>So often he has strengthened his gear.</summary>
    [Saved] public RandomData._UINT _uStrengthenCnt;

    /// <summary>What the next step of a place costs him: iron, copper, silver and gold. Empty once there is no next one.</summary>
    public (uint Id, long Count)[] GetStrengthenPrice(uint slot)
    {
        var data = DataManager.Instance();
        uint level = GetEquipmentStrengthen(slot);
        if (data.GetStrengthenData(slot, level) is not { } step || data.GetStrengthenData(slot, level + 1) is null)
            return [];
        return
        [
            (Resource.Iron, Reduced(step._ConsumeIronAmount)), (Resource.Copper, Reduced(step._ConsumeCopperAmount)),
            (Resource.Silver, Reduced(step._ConsumeSilverAmount)), (Resource.Gold, Reduced(step._ConsumeMoney)),
        ];

        uint Reduced(uint price) => data.PriceFor(price, eAETStrengthen);
    }

    /// <summary>He can pay for the next step of a place, and what he wears there can hold it.</summary>
    public bool CanStrengthen(uint slot) =>
        GetEquipmentStrengthen(slot) < GetStrengthenLimit(slot) && GetStrengthenPrice(slot) is { Length: > 0 } price && CanPay(price);

    /// <summary>How many steps of a place the thing that he wears there can hold; 0 if he wears none.</summary>
    public uint GetStrengthenLimit(uint slot) => _equipPackage.GetItemByIdx((int)slot)?._itemData?._strengthenMax ?? 0;

    /// <summary>Raises a place by one step. False if there is none, or he can't pay.</summary>
    /// <param name="gems">So many he has agreed to give for what he lacks.</param>
    public bool Strengthen(uint slot, long gems = 0)
    {
        var price = GetStrengthenPrice(slot);
        if (price.Length == 0 || !Pay(price, nameof(Strengthen), gems))
            return false;
        uint level = GetEquipmentStrengthen(slot) + 1;
        SetEquipmentStrengthen(slot, level);
        _uStrengthenCnt.data++;
        TakeGearBack();
        Did(Deed.Strengthened);
        Did(Deed.StrengthenedTo, level);
        if (level == TopStep)
            Did(Deed.StrengthenedToTop);
        BoastOfStep(slot, level);
        return true;
    }

    /// <summary>The smith has changed a place: all that can be worn there gives something else now.</summary>
    internal void TakeGearBack()
    {
        _equipPackage.UpdateEquipmentAttr();
        _itemPackage.UpdateEquipmentAttr();
        _tempPackage.UpdateEquipmentAttr();
        CalaculatePlayerAttr();
        ShowStrengthenEffect();
        DataManager.Instance().SaveUserData();
    }
}
