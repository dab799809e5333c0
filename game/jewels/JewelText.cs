namespace Gloamhold;

/// <summary>What a jewel brings, in few signs.</summary>
static class JewelText
{
    /// <summary>A line for each thing that it raises: a sign and a number.</summary>
    public static string Of(ItemData jewel, string between = "\n") => jewel._attrBase.InSigns(between);

    /// <summary>The same of all jewels in a piece of gear, in one line.</summary>
    public static string In(Item gear) => string.Join("  ",
        gear._arrGem.Select(DataManager.Instance().GetItemData).OfType<ItemData>().Select(static jewel => Of(jewel, " ")));
}
