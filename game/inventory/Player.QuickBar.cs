using static Gloamhold.eItemEffectType;

namespace Gloamhold;

// What he has at hand on a layer and in a fight.
public sealed partial class Player
{
    public const int QuickSlots = 5;

    /// <summary>The things that lie at hand.</summary>
    [Saved("shortcurbar")] public readonly ArrayTemplate_UINT _arrShortcutBar = new(QuickSlots);

    /// <summary>What can lie at hand. It fills the places that he left free, in this order.</summary>
    static readonly eItemEffectType[] _atHand =
    [
        eItemEffectTypeAddHP, eItemEffectTypeAddMP, eItemEffectTypeAddHPPercent, eItemEffectTypeAddMPPercent,
        eItemEffectFollowStone, eItemEffectRandomTransport, eItemEffectTransportNearEnter, eItemEffectTypeAddStatus,
    ];

    /// <summary>All that he has and that could lie at hand, each thing once. At home his potions lie in the storage.</summary>
    public IEnumerable<uint> ForQuickBar => Reach
        .Where(static item => item._itemData is { _type: eItemType.eItemTypeConsume } data && _atHand.Contains(data._effectType)).Select(static item => item._idData).Distinct();

    /// <summary>At home it would be wasted: a run begins in good health, and soup is forgotten on the stairs.</summary>
    public static bool IsForLater(ItemData thing) => GameApplication.Instance.Mode == FightMode.None && _atHand.Contains(thing._effectType);

    /// <summary>It does nothing in a fight.</summary>
    public static bool IsForWalks(ItemData thing) => thing._effectType is >= eItemEffectRandomTransport and <= eItemEffectSoulItem;

    /// <summary>What lies at hand by itself is his own choice from now on, so that he can change it place by place. What he has chosen and used up keeps its place if nothing else lies there.</summary>
    public void KeepQuickBar()
    {
        Span<uint> places = stackalloc uint[QuickSlots];
        FillQuickBar(places);
        for (int i = 0; i < QuickSlots; i++)
            if (places[i] != 0)
                _arrShortcutBar[i] = places[i];
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Puts a thing into a place, and only there; 0 frees the place.</summary>
    /// <param name="trades">It comes from another place: what lay in this one goes there.</param>
    public void PutAtHand(int place, uint id, bool trades = true)
    {
        for (int i = 0; id != 0 && i < QuickSlots; i++)
            if (_arrShortcutBar[i] == id)
                _arrShortcutBar[i] = trades ? _arrShortcutBar[place] : 0;
        _arrShortcutBar[place] = id;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Says which thing lies in which place: his own choice while the bag holds it, and potions in the others. 0 is an empty place.</summary>
    public void FillQuickBar(Span<uint> places)
    {
        for (int i = 0; i < places.Length; i++)
            places[i] = i < QuickSlots && CountInBag(_arrShortcutBar[i]) > 0 ? _arrShortcutBar[i] : 0;
        foreach (uint thing in ForQuickBar.OrderBy(static id => Array.IndexOf(_atHand, DataManager.Instance().GetItemData(id)!._effectType)).ThenBy(static id => id)) // wherever it lies in the bag
            if (!IsChosen(thing) && places.IndexOf(0u) is >= 0 and var free)
                places[free] = thing;
    }

    /// <summary>His mana isn't enough for his first skill.</summary>
    public bool LacksMana => GetPlayerSkill().GetActiveSkillByIdx(0) is { } skill && GetMp() < skill._data.GetConsumeMP((int)GetLevel());

    /// <summary>How many of a thing he can reach.</summary>
    public long CountInBag(uint id) => Reach.Where(item => item._idData == id).Sum(static item => (long)item._uOverlayCnt);

    /// <summary>Uses a thing that he can reach. Gives the text that says why he doesn't; null if he did, if it still cools down, or if he has been told already.</summary>
    /// <param name="disappearTime">One that perishes then; 0 for any.</param>
    public string? UseAtHand(uint id, uint disappearTime = 0)
    {
        if (GetHp() == 0 || DataManager.Instance().GetItemData(id) is not { } data || GetItemCoolTime(data) > 0)
            return null;
        bool leads = data._effectType is eItemEffectRandomTransport or eItemEffectFollowStone or eItemEffectTransportNearEnter;
        if (IsForLater(data) || leads && !GameApplication.Instance.IsInGame)
            return "@onlyBelow";
        if (GameApplication.Instance.Mode == FightMode.Duel) // the others drink nothing either
            return "@noPotionsInDuels";
        if (IsForWalks(data) && GameApplication.Instance.Fight is not null)
            return "1046";
        if (data._effectType == eItemEffectTypeDoubleExp && IsDoubleExpTime())
            return "1129";
        if (data._effectType is eItemEffectTypeAddHP or eItemEffectTypeAddHPPercent && GetHp() >= GetMaxHp()
            || data._effectType is eItemEffectTypeAddMP or eItemEffectTypeAddMPPercent && GetMp() >= GetMaxMp())
            return "1755";
        if (!_itemPackage.UseItem(this, id, disappearTime))
            return leads ? null : data._effectType == eItemEffectTypeRandomExchange ? "1130" : "1755";
        if (data._uCoolGroupID != 0 && GameApplication.Instance.Mode != FightMode.None) // only down there he must wait for the next one
            SetItemCoolTime(data._uCoolGroupID, data.GetCoolDownTimeSed());
        CalaculatePlayerAttr();
        DataManager.Instance().SaveUserData();
        return null;
    }

    bool IsChosen(uint id)
    {
        for (int i = 0; i < QuickSlots; i++)
            if (_arrShortcutBar[i] == id)
                return true;
        return false;
    }
}
