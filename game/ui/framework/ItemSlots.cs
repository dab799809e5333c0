namespace Gloamhold;

/// <summary>Shows items in slots: what an item is, how good it is, and whether it is better than what the hero wears.</summary>
public static class ItemSlots
{
    /// <summary>The opacity of a picture for something that is missing.</summary>
    public const float MissingAlpha = .35f;

    /// <summary>The slot frame with golden corners, for bosses and other special things.</summary>
    public const int SpecialFrame = 4;

    /// <summary>The colour of a jewel for each attribute that it can give. A fused jewel gives two.</summary>
    static readonly (eRoleAttr Gives, string Colour)[] _jewels =
        [(eRoleAttr.eRAAttackVal, "yello"), (eRoleAttr.eRAPiercingForce, "green"), (eRoleAttr.eRAMagicVal, "puple"), (eRoleAttr.eRAHpVal, "red")];

    /// <summary>Shows an item; null empties the slot. A click opens the item's details, unless the window sets another action afterwards.</summary>
    /// <param name="owner">The hero who wears the item: his strengthening of that gear place is shown too.</param>
    /// <param name="worn">Marks the item as worn.</param>
    public static void Show(this Slot slot, Item? item, IPlayer? owner = null, bool worn = false)
    {
        slot.Empty();
        if (item?._itemData is not { } data)
        {
            slot.Clicked = null;
            return;
        }
        slot.Clicked = () => uiManager.Instance.ShowItemDescInfo(item, owner);
        slot.Level = (int)item.GetItemColorLev();
        slot.Picture = data._icon;
        slot.Mark("equip", worn);
        slot.Mark("lock", data._type == eItemType.eItemTypeMission);
        slot.Mark("select", item._bSelect);
        slot.Mark("equitlock", item._nEquitLock != 0);
        bool tooHigh = GameApplication.Instance.GetPlayer() is { } hero && hero.GetLevel() < data._uUseLimitLevel;
        slot.Mark("levlimit", tooHigh ? Phrases.Level(data._uUseLimitLevel) : "");
        if (item.GetOverlayCnt() > 1 && (data._uOverlayCnt > 1 || data._type == eItemType.eItemTypeGemCoin || data._id <= CommonDefine._CalcuteMaxItemID))
            slot.Count = GameApplication.GetKMBTxt(item.GetOverlayCnt());
        if (data.isEquipment())
            ShowGear(slot, item, data, owner, worn);
    }

    /// <summary>Shows an item that the hero could get, with the attributes that it would have on him. His strengthening of the gear place counts.</summary>
    public static void ShowOffered(this Slot slot, Item item)
    {
        item.ReCalaculateAttr(GameApplication.Instance.GetPlayer());
        slot.Show(item);
        if (item._itemData is not null)
            slot.Clicked = () => uiManager.Instance.ShowOffered(item);
    }

    /// <summary>Shows what somebody wears in a gear place. An empty place shows its strengthening, and faintly what belongs there.</summary>
    public static void ShowWorn(this Slot slot, IPlayer owner, int place)
    {
        var worn = owner.GetEquipPackage().GetItemByIdx(place);
        slot.Show(worn, owner);
        slot["Icon"].Alpha = worn?._itemData is null ? MissingAlpha : 1;
        if (worn?._itemData is not null)
            return;
        slot.Picture = PlaceholderIcon((uint)place);
        if (owner.GetEquipmentStrengthen((uint)place) is not 0 and var strengthened)
            slot.Count = "+" + strengthened;
    }

    /// <summary>Returns a picture of the gear that belongs in a place.</summary>
    public static string? PlaceholderIcon(uint place) => DataManager.Instance()._arrItemData.FirstOrDefault(item => item.isEquipment() && item._subType == place)?._icon;

    /// <summary>Shows an amount of a currency or an item, as a reward or a price.</summary>
    public static void Show(this Slot slot, uint id, long count) => slot.ShowOffered(Item.CreatePreview(id, count));

    /// <inheritdoc cref="Show(Slot, uint, long)"/>
    public static void Show(this Slot slot, CItemInfo things) => slot.Show(things._uItemID, things._nItemNum);

    /// <summary>True if the hero would be stronger with this gear.</summary>
    public static bool IsBetter(Item item) => item._itemData?.isEquipment() == true && GameApplication.Instance.GetPlayer()?.PowerGainOf(item) > 0;

    static void ShowGear(Slot slot, Item item, ItemData data, IPlayer? owner, bool worn)
    {
        slot.Frame = slot.Level;
        slot.Mark("equitlev", data._order.ToString());
        slot.Mark("better", !worn && IsBetter(item));
        if (item.GetEquipmentStrengthen(owner) is not 0 and var strengthened)
            slot.Count = "+" + strengthened;
        for (int socket = 0; socket < item._uGemSlotCnt; socket++)
            slot.Socket(socket, ColourOf(item._arrGem[socket]));
    }

    static string? ColourOf(uint jewel)
    {
        if (DataManager.Instance().GetItemData(jewel) is not { } data)
            return null;
        string[] colours = [.. _jewels.Where(known => data._attrBase.GetVal(known.Gives) > 0).Select(static known => known.Colour).Take(2)];
        return colours switch // the pictures of jewels with two colours have these names
        {
            [] => null,
            [var one] => one,
            ["yello", var other] => "yellow_" + other,
            [var one, "red"] => one + "_red",
            _ => "green_puple",
        };
    }
}
