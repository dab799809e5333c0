using static Gloamhold.eItemEffectType;

namespace Gloamhold;

// The quick bar, from which items are used on a layer and in a fight.
public sealed partial class Player
{
    public const int QuickSlots = 5;

    /// <summary>The ids of the items that the player has put into the quick bar; 0 for none.</summary>
    [Saved("shortcurbar")] public readonly ArrayTemplate_UINT _arrShortcutBar = new(QuickSlots);

    /// <summary>The effects of items that can be in the quick bar. They fill its free slots in this order.</summary>
    static readonly eItemEffectType[] _quickBarEffects =
    [
        eItemEffectTypeAddHP, eItemEffectTypeAddMP, eItemEffectTypeAddHPPercent, eItemEffectTypeAddMPPercent,
        eItemEffectFollowStone, eItemEffectRandomTransport, eItemEffectTransportNearEnter, eItemEffectTypeAddStatus,
    ];

    /// <summary>The ids of all items that the hero could put into the quick bar. At home, those in the storage count too.</summary>
    public IEnumerable<uint> QuickBarItems => ReachableItems
        .Where(static item => item._itemData is { _type: eItemType.eItemTypeConsume } data && _quickBarEffects.Contains(data._effectType)).Select(static item => item._idData).Distinct();

    /// <summary>True if the item would be wasted now, because the hero is at home. He begins each run in full health, and without the effect of a soup.</summary>
    public static bool IsWastedAtHome(ItemData thing) => GameApplication.Instance.Mode == FightMode.None && _quickBarEffects.Contains(thing._effectType);

    /// <summary>True if the item has no effect in a fight.</summary>
    public static bool IsUselessInFights(ItemData thing) => thing._effectType is >= eItemEffectRandomTransport and <= eItemEffectSoulItem;

    /// <summary>Makes the automatically filled slots the player's choice, so that he can change them one by one. A used-up item keeps its slot if nothing else is there.</summary>
    public void AdoptQuickBar()
    {
        Span<uint> slots = stackalloc uint[QuickSlots];
        FillQuickBar(slots);
        for (int i = 0; i < QuickSlots; i++)
            if (slots[i] != 0)
                _arrShortcutBar[i] = slots[i];
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Puts an item into a slot of the quick bar and removes it from all others; 0 empties the slot.</summary>
    /// <param name="swaps">True to swap: the old item goes to where the new one was.</param>
    public void SetQuickSlot(int slot, uint id, bool swaps = true)
    {
        for (int i = 0; id != 0 && i < QuickSlots; i++)
            if (_arrShortcutBar[i] == id)
                _arrShortcutBar[i] = swaps ? _arrShortcutBar[slot] : 0;
        _arrShortcutBar[slot] = id;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Fills the slots of the quick bar: first with the player's choice as far as he has it, then with other items. 0 is an empty slot.</summary>
    public void FillQuickBar(Span<uint> slots)
    {
        for (int i = 0; i < slots.Length; i++)
            slots[i] = i < QuickSlots && CountReachable(_arrShortcutBar[i]) > 0 ? _arrShortcutBar[i] : 0;
        foreach (uint thing in QuickBarItems.OrderBy(static id => Array.IndexOf(_quickBarEffects, DataManager.Instance().GetItemData(id)!._effectType)).ThenBy(static id => id)) // sorted, so that the slots don't depend on the order in the bag
            if (!IsInQuickBar(thing) && slots.IndexOf(0u) is >= 0 and var free)
                slots[free] = thing;
    }

    /// <summary>True if the hero has too little mana for his first skill.</summary>
    public bool LacksMana => GetPlayerSkill().GetActiveSkillByIdx(0) is { } skill && GetMp() < skill._data.GetConsumeMP((int)GetLevel());

    /// <summary>Returns how many of an item the hero can reach now.</summary>
    public long CountReachable(uint id) => ReachableItems.Where(item => item._idData == id).Sum(static item => (long)item._uOverlayCnt);

    /// <summary>Uses an item. Returns the text id of the reason if he can't; null if it was used, is cooling down, or the player has been told the reason.</summary>
    /// <param name="disappearTime">The expiry time of the item; 0 for any.</param>
    public string? UseReachable(uint id, uint disappearTime = 0)
    {
        if (GetHp() == 0 || DataManager.Instance().GetItemData(id) is not { } data || GetItemCoolTime(data) > 0)
            return null;
        bool isDungeonStone = data._effectType is eItemEffectRandomTransport or eItemEffectFollowStone or eItemEffectTransportNearEnter;
        if (IsWastedAtHome(data) || isDungeonStone && !GameApplication.Instance.IsInGame)
            return "@onlyBelow";
        if (GameApplication.Instance.Mode == FightMode.Duel) // rivals drink no potions either
            return "@noPotionsInDuels";
        if (IsUselessInFights(data) && GameApplication.Instance.Fight is not null)
            return "1046";
        if (data._effectType == eItemEffectTypeDoubleExp && IsDoubleExpTime())
            return "1129";
        if (data._effectType is eItemEffectTypeAddHP or eItemEffectTypeAddHPPercent && GetHp() >= GetMaxHp()
            || data._effectType is eItemEffectTypeAddMP or eItemEffectTypeAddMPPercent && GetMp() >= GetMaxMp())
            return "1755";
        if (!_itemPackage.UseItem(this, id, disappearTime))
            return isDungeonStone ? null : data._effectType == eItemEffectTypeRandomExchange ? "1130" : "1755";
        if (data._uCoolGroupID != 0 && GameApplication.Instance.Mode != FightMode.None) // there is no cooldown at home
            SetItemCoolTime(data._uCoolGroupID, data.GetCoolDownTimeSed());
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
        return null;
    }

    bool IsInQuickBar(uint id)
    {
        for (int i = 0; i < QuickSlots; i++)
            if (_arrShortcutBar[i] == id)
                return true;
        return false;
    }
}
