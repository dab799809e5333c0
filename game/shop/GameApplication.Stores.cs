namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Raised when the hero has got several rewards at once, with the store product that contained them, if any.</summary>
    public Action<IReadOnlyCollection<CItemInfo>, GiftBoxData?>? Gifted { get; set; }

    /// <summary>Raised when the hero has taken a store product with a service, such as VIP.</summary>
    public Action<GiftBoxData>? ServiceTaken { get; set; }

    /// <summary>Raised when the hero was given VIP points and can claim a VIP level.</summary>
    public Action? VipLevelReached { get; set; }

    /// <summary>Gives the hero a store product, or tells the player why not and returns false. No money is ever charged, and every window that offers a product must say so.</summary>
    /// <param name="picks">The index of the chosen item in each group, if the buyer can choose.</param>
    public bool IAPBuy(string productid, params int[] picks)
    {
        if (GetPlayer() is not { } hero || Data.GetGiftBoxByProductID(productid) is not { } box)
            return false;
        if (hero.WhyNotBuy(box, picks) is { } reason)
        {
            Windows.HintText(reason, bad: true);
            return false;
        }
        var gifts = hero.Buy(box, picks)!;
        Data.AddBuyLog($"{GetServerTime()} {box._sProductId}");
        Network?.RequestUploadData();
        if (gifts.Count == 0 || hero.GetServiceDays(box) > 0)
            Windows.HintText("@worksNow");
        if (Player.GetPoints(box) is > 0 and var points)
            gifts.Add(new(Player.VipPoints, (int)points));
        Gifted?.Invoke(gifts, box);
        if (box._uVIPDays > 0)
            ServiceTaken?.Invoke(box);
        return true;
    }
}
