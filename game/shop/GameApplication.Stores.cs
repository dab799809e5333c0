namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>The hero has got these together, out of a box of the stores if one is named: he is shown all of it.</summary>
    public Action<IReadOnlyCollection<CItemInfo>, GiftBoxData?>? Gifted { get; set; }

    /// <summary>He has taken a service of the stores: it works from now on.</summary>
    public Action<GiftBoxData>? Served { get; set; }

    /// <summary>His points have reached a new level of service.</summary>
    public Action? ServiceRose { get; set; }

    /// <summary>The one way to take a product of the stores. False if the hero can't have it, which he is told. No money is ever charged; whoever offers one says so.</summary>
    /// <param name="picks">What he has chosen of it, if there is a choice.</param>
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
            Served?.Invoke(box);
        return true;
    }
}
