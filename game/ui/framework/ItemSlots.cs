namespace Gloamhold;

/// <summary>Draws a thing into its place so that a glance tells what it is, how good it is, and whether it is better than what the hero wears.</summary>
public static class ItemSlots
{
    /// <summary>How much one sees of what isn't there.</summary>
    public const float Faint = .35f;

    /// <summary>The frame of whom one doesn't meet every day: golden corners.</summary>
    public const int Special = 4;

    /// <summary>A jewel's colour by what it gives; a fused one gives two things.</summary>
    static readonly (eRoleAttr Gives, string Colour)[] _jewels =
        [(eRoleAttr.eRAAttackVal, "yello"), (eRoleAttr.eRAPiercingForce, "green"), (eRoleAttr.eRAMagicVal, "puple"), (eRoleAttr.eRAHpVal, "red")];

    /// <summary>A click shows it in all its details, unless the window says otherwise afterwards.</summary>
    /// <param name="owner">Who wears it: then his strengthening of that place stands on it.</param>
    /// <param name="worn">It is marked as worn.</param>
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

    /// <summary>Shows what he could have, as it would be if he wore it: what the smith did to its place counts for both.</summary>
    public static void Offer(this Slot slot, Item item)
    {
        item.ReCalaculateAttr(GameApplication.Instance.GetPlayer());
        slot.Show(item);
        if (item._itemData is not null)
            slot.Clicked = () => uiManager.Instance.ShowOffered(item);
    }

    /// <summary>What somebody wears in one of his places for gear. An empty place keeps its strengthening, and shows faintly what belongs there.</summary>
    public static void ShowWorn(this Slot slot, IPlayer owner, int place)
    {
        var worn = owner.GetEquipPackage().GetItemByIdx(place);
        slot.Show(worn, owner);
        slot["Icon"].Alpha = worn?._itemData is null ? Faint : 1;
        if (worn?._itemData is not null)
            return;
        slot.Picture = Outline((uint)place);
        if (owner.GetEquipmentStrengthen((uint)place) is not 0 and var strengthened)
            slot.Count = "+" + strengthened;
    }

    /// <summary>The picture of what belongs to a place for gear.</summary>
    public static string? Outline(uint place) => DataManager.Instance()._arrItemData.FirstOrDefault(item => item.isEquipment() && item._subType == place)?._icon;

    /// <summary>So much of a currency, or so many of a thing, as a reward or a price.</summary>
    public static void Show(this Slot slot, uint id, long count) => slot.Offer(Item.Of(id, count));

    /// <inheritdoc cref="Show(Slot, uint, long)"/>
    public static void Show(this Slot slot, CItemInfo things) => slot.Show(things._uItemID, things._nItemNum);

    /// <summary>Whether the hero would be stronger with it.</summary>
    public static bool IsBetter(Item item) => item._itemData?.isEquipment() == true && GameApplication.Instance.GetPlayer()?.GainFrom(item) > 0;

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
        return colours switch
        {
            [] => null,
            [var one] => one,
            ["yello", var other] => "yellow_" + other,
            [var one, "red"] => one + "_red",
            _ => "green_puple",
        };
    }
}
