namespace Gloamhold;

/// <summary>Shows prizes in a row of slots.</summary>
static class PrizeLines
{
    /// <summary>Fills a line of the template "prizestep". First come the prizes for the damage in one fight, then those for a rank.</summary>
    public static void ShowStep(Widget cell, FightPrizes fights, IReadOnlyList<(int Place, CItemInfo[] Items)> places, int index)
    {
        bool fight = index < fights.Steps.Count;
        int place = index - fights.Steps.Count;
        cell["icon"].Icon = fight ? "swords" : "ranks";
        cell["txt"].Text = fight
            ? GameApplication.Instance.Texts.Format("@mountainFrom", GameApplication.GetKMBTxt(fights.Steps[index].Least))
            : GameApplication.Instance.Texts.Format("@mountainPlace", places[place].Place);
        Show(cell["prizes"], fight ? fights.Steps[index].Items : places[place].Items);
    }

    /// <summary>Fills the slots of a row.</summary>
    public static void Show(Widget row, IEnumerable<CItemInfo> items) => Show(row, [.. items.Select(ToItem)]);

    /// <inheritdoc cref="Show(Widget, IEnumerable{CItemInfo})"/>
    public static void Show(Widget row, IReadOnlyList<Item> items) => Show([.. row.Children.OfType<Slot>()], items);

    /// <inheritdoc cref="Show(Widget, IEnumerable{CItemInfo})"/>
    public static void Show(Slot[] slots, IEnumerable<CItemInfo> items) => Show(slots, [.. items.Select(ToItem)]);

    /// <inheritdoc cref="Show(Widget, IEnumerable{CItemInfo})"/>
    public static void Show(Slot[] slots, IReadOnlyList<Item> items) => slots.Fill(items, static (slot, item) => slot.ShowOffered(item));

    /// <summary>Returns what the hero gets with a product of the stores.</summary>
    public static Item[] ContentsOf(GiftBoxData box) => [.. GameApplication.Instance.GetPlayer()!.GetGifts(box).Select(gift => ToItem(gift, box))];

    /// <summary>Returns a prize as an item. From a store product, gear is the very piece that the hero gets.</summary>
    public static Item ToItem(CItemInfo prize, GiftBoxData? box) => box?.GetGear(prize._uItemID) ?? ToItem(prize);

    public static Item ToItem(CItemInfo prize) => Item.CreatePreview(prize._uItemID, prize._nItemNum);
}
