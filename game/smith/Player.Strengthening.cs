using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Strengthening gear slots. It counts for any gear that the hero wears there.
public sealed partial class Player
{
    const uint AchievementStep = 15;

    /// <summary>How often the hero has strengthened a gear slot.</summary>
    [Saved] public RandomData._UINT _uStrengthenCnt;

    /// <summary>Returns the price of a gear slot's next step in iron, copper, silver and gold. Empty after the last step.</summary>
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

    /// <summary>True if the hero can pay for the next step of a gear slot, and the gear that he wears there can use it.</summary>
    public bool CanStrengthen(uint slot) =>
        GetEquipmentStrengthen(slot) < GetStrengthenLimit(slot) && GetStrengthenPrice(slot) is { Length: > 0 } price && CanPay(price);

    /// <summary>Returns the highest step that the gear worn in a slot can use; 0 if the slot is empty.</summary>
    public uint GetStrengthenLimit(uint slot) => _equipPackage.GetItemByIdx((int)slot)?._itemData?._strengthenMax ?? 0;

    /// <summary>Strengthens a gear slot by one step. Returns false if there is none, or the hero can't pay.</summary>
    /// <param name="gems">The most gems that the player has agreed to pay for what is missing.</param>
    public bool Strengthen(uint slot, long gems = 0)
    {
        var price = GetStrengthenPrice(slot);
        if (price.Length == 0 || !Pay(price, nameof(Strengthen), gems))
            return false;
        uint level = GetEquipmentStrengthen(slot) + 1;
        SetEquipmentStrengthen(slot, level);
        _uStrengthenCnt.data++;
        RecalculateGear();
        Did(Deed.Strengthened);
        Did(Deed.StrengthenedTo, level);
        if (level == AchievementStep)
            Did(Deed.StrengthenedToTop);
        AnnounceStrengthening(slot, level);
        return true;
    }

    internal void RecalculateGear()
    {
        _equipPackage.UpdateEquipmentAttr();
        _itemPackage.UpdateEquipmentAttr();
        _tempPackage.UpdateEquipmentAttr();
        CalaculatePlayerAttr();
        ShowStrengthenEffect();
        DataManager.Instance().SaveUserData();
    }
}
