/*
 * Puts the VIP store into states worth looking at, one for each named sample. Each opens a page
 * through ShowSample, and some then change the hero with his own methods, such as Buy, and call
 * Refresh to draw the result. The hero is really changed by this.
 */
using static Gloamhold.eGiftPackeType;
using static Gloamhold.eStoreType;

namespace Gloamhold;

public sealed partial class uiVipStore
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowSample(eStoreNormal, eGiftDay)),
        ("week", () => ShowSample(eStoreNormal, eGiftWeek)),
        ("month", () => ShowSample(eStoreNormal, eGiftMonth)),
        ("gems", () => ShowSample(eStoreNormal, eGiftDiamond)),
        ("offers", () =>
        {
            ShowSample(eStoreNormal, eGiftDay);
            Hero.AddLimitGiftBox(Data.GetGiftBoxByProductID("iap_limitoffsalestep2")!);
            // Two passes are needed: the first makes the shelf of limited offers active, as
            // Refresh would otherwise fall back to shelf 0, and the second fills the list from it.
            Refresh();
            _shelves[LimitedOffersShelf].On = true;
            Refresh();
        }),
        ("services", () =>
        {
            ShowSample(eStoreSuperValue);
            Hero.Buy(Data.GetVipGiftBox()!);
            Hero.Buy(Data.GetSuperVipGiftBox()!);
            Refresh();
        }),
        ("had", () =>
        {
            ShowSample(eStoreSuperValue);
            Hero.Buy(Data.GetVipGiftBox()!);
            Hero.TakeServiceGifts();
            Refresh();
        }),
        ("later", () =>
        {
            ShowSample(eStoreNormal, eGiftWeek);
            // Walks the array that was current at the start, even if a refresh assigns a new one.
            foreach (var (box, _) in _goods)
                Hero.Buy(box);
            Refresh();
        }),
        ("untaken", () => ShowSample(eStoreGrownPlan)),
        ("funds", () =>
        {
            ShowSample(eStoreGrownPlan);
            Hero.Buy(FundBox);
            Refresh();
        }),
        ("pets", () => ShowSample(eStorePet)),
    ];

    void ShowSample(eStoreType page, eGiftPackeType shelf = eGiftDay)
    {
        // At server time 0 Refresh leaves the list empty, so a time is set unless there is one.
        if (Game.GetServerTime() == 0)
            Game.SetServerTime(1_782_900_000);
        ShowPage(page, shelf);
    }
}
