namespace Gloamhold;

/// <summary>A go at luck, to be clicked: knows the parts of the template "draw", and the bar below which something comes for sure.</summary>
static class DrawButton
{
    /// <summary>Says what a go costs.</summary>
    /// <param name="free">What it says instead if it costs nothing.</param>
    /// <param name="share">Of the usual price.</param>
    public static void Cost(this Button button, uint currency, int price, string? free = null, float share = 1)
    {
        button["price"].ShowPrice(currency, price);
        button["less"].Active = free is null && share < 1;
        button["less/txt"].Text = uiShop.Cheaper((int)MathF.Round(share * 100));
        button["price/icon"].Active = free is null;
        if (free is not null)
            button["price/txt"].Text = free;
        button["new"].Active = free is not null;
    }

    /// <summary>Says that a film pays, and how many there are today.</summary>
    public static void CostFilm(this Button button, int left, int most)
    {
        button.Cost(0, 0);
        button["price/icon"].Icon = "film";
        button["price/txt"].Text = $"{left}/{most}";
    }

    /// <summary>The share of the usual price that is asked while an event of that kind goes on.</summary>
    public static float ShareNow(eEventType kind) => DataManager.Instance().GetCurEvent(kind)?._activeRecharge.data ?? 1;

    /// <summary>How far it is to what comes for sure.</summary>
    public static void ShowWay(this ProgressBar way, string text, long left, long whole)
    {
        way.Active = whole > 0;
        if (whole > 0)
            (way.Fill, way.Text) = ((whole - left) / (float)whole, GameApplication.Instance.Texts.Format(text, left));
    }
}
