namespace Gloamhold;

public sealed partial class GameApplication
{
    static readonly TipLook _askToBuy = new("@vipStore", "@noMoney", TipAnswer.YesOrNo, "@takeIt", "@no", Box: true);

    /// <summary>The one way to buy a product of the stores. The player is told why he can't have it, or asked; no money is ever charged.</summary>
    /// <param name="picks">What he has chosen of it, if there is a choice.</param>
    public void IAPBuy(string productid, params int[] picks)
    {
        if (GetPlayer() is not { } hero || Data.GetGiftBoxByProductID(productid) is not { } box)
            return;
        if (hero.WhyNotBuy(box, picks) is { } reason)
            Windows.HintText(reason, bad: true);
        else if (box._uDollarCost == 0)
            Unpack(box, picks);
        else
            AskToBuy(box, picks);
    }

    /// <summary>Gives the hero an offer that has said all about itself. False if he can't have it, which he is told.</summary>
    public bool TakeOffer(GiftBoxData box)
    {
        if (GetPlayer()!.WhyNotBuy(box) is { } reason)
        {
            Windows.HintText(reason, bad: true);
            return false;
        }
        Unpack(box, []);
        return true;
    }

    internal void AskToBuy(GiftBoxData box, params int[] picks) => Windows.Of<uiTip>().Ask(_askToBuy, () => Unpack(box, picks), words: [box.GetName(), box.GetDesc(0)]);

    void Unpack(GiftBoxData box, int[] picks)
    {
        if (GetPlayer()?.Buy(box, picks) is not { } gifts)
            return;
        Data.AddBuyLog($"{GetServerTime()} {box._sProductId}");
        Network?.RequestUploadData();
        if (gifts.Count > 0)
            Windows.Of<uiGetTips>().ShowRewards(gifts);
        else
            Windows.HintText("@worksNow");
    }
}
