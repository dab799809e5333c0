namespace Gloamhold;

/// <summary>Shows an item for sale in a line with the parts "slot" and "title" and the template "buy".</summary>
static class WareLine
{
    /// <param name="isAvailable">False if the item is sold out.</param>
    public static void ShowForSale(this Widget line, Item item, bool isAvailable, uint currency, long price, Action buy)
    {
        line.Get<Slot>("slot").ShowOffered(item);
        (line["title"].Text, line["title"].TextColour) = (item._itemData!.getName(), Item.GetItemColorLevColor(item.GetItemColorLev()));
        var button = line.Get<Button>("buy");
        (button.Enabled, button["price"].Active, button["soldout"].Active) = (isAvailable, isAvailable, !isAvailable);
        button["price"].ShowPrice(currency, price);
        button.Clicked = buy;
    }

    /// <summary>Lets the player choose how many to buy, in a part "Count" made of the template "howmany".</summary>
    public static void AskHowMany(this Widget line, ShopWare ware)
    {
        line["Count"].Active = ware.Left > 1;
        line["Count"].Text = ware.HasUnlimitedStock ? $"{ware.Count}" : $"{ware.Count}/{ware.Left}";
        line.Get<Button>("Count/dec").Clicked = () => Want(-1);
        line.Get<Button>("Count/add").Clicked = () => Want(1);

        void Want(int more)
        {
            if (ware.ChangeCount(more))
                GameApplication.Instance.Sound.Interface.Play("uiChangeResCount");
        }
    }
}
