namespace Gloamhold;

/// <summary>Shows what several items bring together when they are sold.</summary>
static class SaleSums
{
    /// <summary>Fills a row of the template "salesums": gold, obsidian, and soul dust of all kinds.</summary>
    public static void ShowSaleSums(this Widget row, IEnumerable<Item> things)
    {
        var prices = GameApplication.Instance.GetPlayer()!.GetSellPrices(things).ToLookup(static price => Resource.IsDust(price.Id) ? Resource.FirstDust : price.Id);
        foreach (uint id in (ReadOnlySpan<uint>)[Resource.Gold, Resource.Obsidian, Resource.FirstDust])
        {
            var (least, most) = (prices[id].Sum(static price => price.Least), prices[id].Sum(static price => price.Most));
            row[$"r{id}"].Active = most > 0;
            row[$"r{id}/txt"].Text = FormatRange(least, most);
        }
    }

    /// <summary>Returns a sum as a text, or a range if luck decides.</summary>
    public static string FormatRange(long least, long most) => least == most ? GameApplication.GetKMBTxt(most) : $"{least}–{most}";
}
