namespace Gloamhold;

/// <summary>A thing that lies somewhere for sale, in a line with the parts "slot" and "title" and the template "buy".</summary>
static class WareLine
{
    /// <param name="any">There is some left.</param>
    public static void Offer(this Widget line, Item thing, bool any, uint currency, long price, Action buy)
    {
        line.Get<Slot>("slot").Offer(thing);
        (line["title"].Text, line["title"].TextColour) = (thing._itemData!.getName(), Item.GetItemColorLevColor(thing.GetItemColorLev()));
        var button = line.Get<Button>("buy");
        (button.Enabled, button["price"].Active, button["soldout"].Active) = (any, any, !any);
        button["price"].ShowPrice(currency, price);
        button.Clicked = buy;
    }
}
