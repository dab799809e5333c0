using static Gloamhold.eGiftPackeType;
using static Gloamhold.eStoreType;

namespace Gloamhold;

public sealed partial class uiVipStore
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Try(eStoreNormal, eGiftDay)),
        ("week", () => Try(eStoreNormal, eGiftWeek)),
        ("month", () => Try(eStoreNormal, eGiftMonth)),
        ("gems", () => Try(eStoreNormal, eGiftDiamond)),
        ("offers", () =>
        {
            Try(eStoreNormal, eGiftDay);
            Hero.AddLimitGiftBox(Data.GetGiftBoxByProductID("iap_limitoffsalestep2")!);
            Refresh();
            _shelves[EndsSoon].On = true;
            Refresh();
        }),
        ("services", () =>
        {
            Try(eStoreSuperValue);
            Hero.Buy(Data.GetVipGiftBox()!);
            Hero.Buy(Data.GetSuperVipGiftBox()!);
            Refresh();
        }),
        ("had", () =>
        {
            Try(eStoreSuperValue);
            Hero.Buy(Data.GetVipGiftBox()!);
            Hero.TakeServiceGifts();
            Refresh();
        }),
        ("later", () =>
        {
            Try(eStoreNormal, eGiftWeek);
            foreach (var (box, _) in _goods)
                Hero.Buy(box);
            Refresh();
        }),
        ("untaken", () => Try(eStoreGrownPlan)),
        ("funds", () =>
        {
            Try(eStoreGrownPlan);
            Hero.Buy(FundBox);
            Refresh();
        }),
        ("pets", () => Try(eStorePet)),
    ];

    void Try(eStoreType page, eGiftPackeType shelf = eGiftDay)
    {
        if (Game.GetServerTime() == 0)
            Game.SetServerTime(1_782_900_000);
        ShowPage(page, shelf);
    }
}
