namespace Gloamhold;

static class ItemName
{
    /// <summary>Writes a thing's name in its colour, or what stands there while there is none.</summary>
    public static void ShowName(this Widget text, Item? thing, string none = "") =>
        (text.Text, text.TextColour) = thing?._itemData is { } data ? (data.getPreTitleAndName(), Item.GetItemColorLevColor(thing.GetItemColorLev())) : (none, default(Colour?));
}
