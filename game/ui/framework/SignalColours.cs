namespace Gloamhold;

/// <summary>The colours and arrows for good and bad changes, the same in every window.</summary>
static class SignalColours
{
    public static readonly Colour Good = Colour.Of(0x7DF06A), Bad = Colour.Of(0xFF7A6A);

    /// <summary>Returns the colour of a change; null if there is none.</summary>
    public static Colour? Of(double change) => change > 0 ? Good : change < 0 ? Bad : null;

    /// <summary>Colours a text red if its number is too small or too large.</summary>
    public static void RedIf(this Widget text, bool wrong) => text.TextColour = wrong ? Bad : null;

    /// <summary>Fills the template "price". The price is red if the hero can't pay it.</summary>
    /// <param name="currency">The id of a currency or an item.</param>
    public static void ShowPrice(this Widget row, uint currency, long price)
    {
        long held = GameApplication.Instance.GetPlayer()!.GetItemAmount(currency);
        row["icon"].Icon = DataManager.Instance().GetItemData(currency)?._icon;
        row["txt"].Text = GameApplication.GetDistinctTxt(price, Math.Min(held, price)); // always short if the hero can pay it: a quick second purchase must not look like one at a new price
        row["txt"].RedIf(held < price);
    }

    /// <summary>Shows an arrow up or down, or none without a change.</summary>
    public static void ShowTrend(this Widget arrow, double change) => (arrow.Active, arrow.Icon) = (change != 0, change > 0 ? "arrow" : "down");

    /// <summary>Shows how much better or worse something is, in the parts "way" and "gain" of a line.</summary>
    public static void ShowGain(this Widget line, double gain)
    {
        line["way"].ShowTrend(gain);
        line["gain"].Active = gain != 0;
        line["gain"].Text = Math.Abs(gain) >= 1 ? GameApplication.GetKMBTxt((long)Math.Abs(gain)) : $"{Math.Round(Math.Abs(gain) * 100, 1)}%"; // a gain below 1 is a share
        line["gain"].TextColour = gain > 0 ? Good : Bad;
    }

    /// <summary>Marks the better of two choices: first what the hero has, then what he could have instead.</summary>
    public static void Compare(Button[] choices, double gain)
    {
        (choices[0]["better"].Active, choices[1]["better"].Active) = (gain < 0, gain > 0);
        (choices[0].Skin, choices[1].Skin) = (gain < 0 ? "green" : "slate", gain > 0 ? "green" : "slate");
    }
}
