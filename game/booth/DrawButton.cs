namespace Gloamhold;

/// <summary>Fills the buttons of the template "draw", and the bars that show how far away a guaranteed prize is.</summary>
static class DrawButton
{
    /// <param name="free">The text in place of the price if the draw is free.</param>
    /// <param name="share">The price as a share of the usual one, for the discount label.</param>
    public static void ShowCost(this Button button, uint currency, int price, string? free = null, float share = 1)
    {
        button["price"].ShowPrice(currency, price);
        button["less"].Active = free is null && share < 1;
        button["less/txt"].Text = uiShop.DiscountText((int)MathF.Round(share * 100));
        button["price/icon"].Active = free is null;
        if (free is not null)
            button["price/txt"].Text = free;
        button["new"].Active = free is not null;
    }

    /// <summary>Shows that a film pays for the draw, and how many films are left today.</summary>
    public static void ShowFilmCost(this Button button, int left, int dailyLimit)
    {
        button.ShowCost(currency: 0, price: 0);
        button["price/icon"].Icon = "film";
        button["price/txt"].Text = $"{left}/{dailyLimit}";
    }

    /// <summary>Returns the price during the current event as a share of the usual one; 1 without an event.</summary>
    public static float GetEventPriceShare(eEventType kind) => DataManager.Instance().GetCurEvent(kind)?._activeRecharge.data ?? 1;

    /// <summary>Shows how many draws are left until a guaranteed prize.</summary>
    public static void ShowDrawsLeft(this ProgressBar bar, string text, long left, long total)
    {
        bar.Active = total > 0;
        if (total > 0)
            (bar.Fill, bar.Text) = ((total - left) / (float)total, GameApplication.Instance.Texts.Format(text, left));
    }
}
