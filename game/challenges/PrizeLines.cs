using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Shows what there is to win where all heroes fight together.</summary>
static class PrizeLines
{
    /// <summary>A line of the template "prizestep": first what one fight is worth, then what a place is.</summary>
    public static void ShowStep(Widget cell, FightPrizes fights, IReadOnlyList<(int Place, CItemInfo[] Items)> places, int index)
    {
        bool fight = index < fights.Steps.Count;
        int place = index - fights.Steps.Count;
        cell["icon"].Icon = fight ? "swords" : "trophy";
        cell["txt"].Text = fight
            ? GameApplication.Instance.Texts.Format("@mountainFrom", GameApplication.GetKMBTxt(fights.Steps[index].Least))
            : GameApplication.Instance.Texts.Format("@mountainPlace", places[place].Place);
        Show(cell["prizes"], fight ? fights.Steps[index].Items : places[place].Items);
    }

    /// <summary>Fills the slots of a row.</summary>
    public static void Show(Widget row, CItemInfo[] items)
    {
        for (int i = 0; row.Children.ElementAtOrDefault(i) is Slot slot; i++)
        {
            slot.Active = i < items.Length;
            if (slot.Active)
                slot.Show(items[i]._uItemID, items[i]._nItemNum);
        }
    }

    /// <summary>Fills slots with what the hero has got.</summary>
    public static void Show(Slot[] slots, IReadOnlyList<Item> items)
    {
        foreach (var (i, slot) in slots.Index())
        {
            slot.Active = i < items.Count;
            if (slot.Active)
                slot.Show(items[i], GameApplication.Instance.GetPlayer());
        }
    }

    public static Item Thing(CItemInfo prize)
    {
        var item = new Item();
        item.Create(prize._uItemID, null);
        item._uOverlayCnt = (uint)Math.Max(1, prize._nItemNum);
        return item;
    }
}
