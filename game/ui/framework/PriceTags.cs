using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What something costs, in the template "price". It is red if the hero hasn't so much.</summary>
static class PriceTags
{
    const uint Short = 0xFF7A6A;

    /// <param name="currency">A currency, or a thing that is given for it.</param>
    public static void ShowPrice(this Widget row, uint currency, long price)
    {
        row["icon"].Icon = DataManager.Instance().GetItemData(currency)?._icon;
        row["txt"].Text = GameApplication.GetKMBTxt(price);
        row["txt"].TextColour = GameApplication.Instance.GetPlayer()!.GetItemAmount(currency) < price ? Colour.Of(Short) : null;
    }
}
