namespace Gloamhold;

static class ItemName
{
    /// <summary>Shows an item's name in its colour, or another text if there is no item.</summary>
    public static void ShowName(this Widget text, Item? thing, string none = "") =>
        (text.Text, text.TextColour) = thing?._itemData is { } data ? (data.getPreTitleAndName(), Item.GetItemColorLevColor(thing.GetItemColorLev())) : (none, default(Colour?));
}
