using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Putting on and taking off gear, with its sounds and notices.
public sealed partial class Player
{
    const uint LastArmourSlot = 4, MetalWeaponSlot = 9; // gear in the slots 0 to 4 and 9 clanks

    /// <summary>The gear within reach that the hero could wear and that is better than what he wears.</summary>
    public IEnumerable<Item> BetterGear => ReachableItems.Where(item => item._itemData!._uUseLimitLevel <= GetLevel() && ItemSlots.IsBetter(item));

    /// <summary>Returns how much power the hero would gain with this gear in place of what he wears. The jewels would move over, and suits count.</summary>
    public long PowerGainOf(Item gear)
    {
        var worn = _equipPackage.GetItemByIdx((int)gear._itemData!._subType);
        var withoutWorn = With(worn, times: -1, _roleAttr);
        return (long)CalaculateFightValue(With(gear, times: 1, withoutWorn), bEquipment: true) - CalaculateFightValue(With(worn, times: 1, withoutWorn), bEquipment: true);

        RoleAttr With(Item? piece, int times, RoleAttr others)
        {
            var sum = new RoleAttr();
            sum.Equip(others);
            if (piece?._itemData is not { _idSuit: var suit })
                return sum;
            sum.Equip(piece._itemAttrNoGem, times);
            int pieces = GetSuitCount(suit) + (worn?._itemData?._idSuit == suit ? 0 : 1); // worn with this piece; the suit's bonus depends on that exact number
            if (suit != 0 && DataManager.Instance().GetSuitData(suit, (uint)pieces) is { } step
                && DataManager.Instance().GetRightData(step._idRight) is { _type: eAETAddStatus } right
                && DataManager.Instance().GetStatusData((uint)right._value) is { } status)
                sum.Equip(status._attr, times);
            return sum;
        }
    }

    /// <summary>Puts on gear from the bag. Returns false during a fight.</summary>
    public bool Wear(Item gear)
    {
        if (_bFightingStatus)
        {
            uiManager.Instance.HintText("1087", bad: true);
            return false;
        }
        uint slot = gear._itemData!._subType;
        var (old, power) = (_equipPackage.GetItemByIdx((int)slot), GetFightVaule());
        SpawnItem(bSrcEquipmentPackage: false, _itemPackage.SlotOf(gear), bTagEquipmentPackage: true, (int)slot);
        DataManager.Instance().SaveUserData();
        PlayGearSound(slot);
        GameApplication.Instance.PowerChanged?.Invoke(power);
        if (old is { _itemData: not null } && old.HaveGem() && _equipPackage.SlotOf(gear) >= 0)
            GameApplication.Instance.JewelsLeft?.Invoke(old, gear);
        return true;
    }

    /// <summary>Takes off the gear in a slot. Returns false during a fight, or if there is no room for it.</summary>
    public bool TakeOffGear(int slot)
    {
        if (_bFightingStatus || _itemPackage.GetEmptySlotIdx() < 0)
        {
            uiManager.Instance.HintText(_bFightingStatus ? "1087" : "1130", bad: true);
            return false;
        }
        long power = GetFightVaule();
        TakeOff(slot);
        DataManager.Instance().SaveUserData();
        PlayGearSound((uint)slot);
        GameApplication.Instance.PowerChanged?.Invoke(power);
        return true;
    }

    static void PlayGearSound(uint slot) => GameApplication.Instance.Sound.Interface.Play(slot is <= LastArmourSlot or MetalWeaponSlot ? "uiequiparmor" : "uiequipnoarmor");
}
