namespace Gloamhold;

/// <summary>Short texts about what jewels give.</summary>
static class JewelText
{
    /// <summary>Returns an icon and a number for each attribute that a jewel raises.</summary>
    public static string Of(ItemData jewel, string separator = "\n") => jewel._attrBase.ToIconText(separator);

    /// <summary>Returns what all jewels in a piece of gear give, in one line.</summary>
    public static string In(Item gear) => string.Join("  ",
        gear._arrGem.Select(DataManager.Instance().GetItemData).OfType<ItemData>().Select(static jewel => Of(jewel, " ")));
}
