namespace Gloamhold;

// Offers that the game makes by itself, in the town and on the layers.
public sealed partial class Player
{
    const uint DepthShowRule = 3;
    const uint AlwaysOfferFromLayer = 19;

    /// <summary>1 if the next chest that the hero opens may hold an offer.</summary>
    [Saved] public RandomData._UINT _uLimitOffsaleFlag;

    /// <summary>The layer with the first offer.</summary>
    public const uint FirstOfferLayer = 4;

    /// <summary>An offer that the hero has found on a layer. He sees it when he is back in the town.</summary>
    public GiftBoxData? FoundOffer { get; set; }

    /// <summary>The free pet behind the gift button in the town. While the hero has to wait for it, limited offers go first.</summary>
    public PetData? TownPetGift => PetRewardWait == 0 || NextEndingOffer is null ? PetReward : null;

    /// <summary>The offer behind the gift button if there is no pet: the one that ends first, or the next box for new heroes.</summary>
    public GiftBoxData? TownOffer => TownPetGift is null ? NextEndingOffer ?? GetNewPlayerGiftBox() : null;

    /// <summary>Returns the server time at which an offer ends; null if it has no end or doesn't run now.</summary>
    public uint? GetOfferEnd(GiftBoxData box) => HasFixedTimes(box) ? box._uEndTime : GetRunningTimes(box) is { } time && time._uEndTime > time._uStartTime ? time._uEndTime : null;

    /// <summary>Called when the player looks at an offer. The time of a limited one begins with the first look.</summary>
    public void MarkOfferSeen(GiftBoxData box)
    {
        if (box == FoundOffer)
            FoundOffer = null; // so that the town doesn't show it again
        if (box._uGiftType == eStoreType.eStoreLimit && GetRunningTimes(box) is null)
            AddLimitGiftBox(box);
    }

    /// <summary>Returns an offer for the hero's depth that he hasn't seen; null if there is none. If several are due, all but the returned one begin at once in the store.</summary>
    public GiftBoxData? GetLevelLimitBox()
    {
        var due = DataManager.Instance()._arrGiftBoxData.FindAll(box => box._uGiftType == eStoreType.eStoreLimit && box._uShowRule == DepthShowRule
            && box._uLimitLevLow <= GetMaxMapLev() && GetMaxMapLev() <= box._uLimitLevHigh && !HaveShowLevelLimitBox(box) && IsRightDepthOffer(box));
        foreach (var box in due.SkipLast(1))
            AddLimitGiftBox(box);
        return due.LastOrDefault();
    }

    /// <summary>Returns the box for new heroes that is offered on a layer; null if there is none. Only some of the first layers offer one.</summary>
    public GiftBoxData? GetLayerOffer(uint layer) => GetNewPlayerGiftBox() is { } box
        && (layer is 5 or 8 or 9 or (>= 11 and <= 14) or >= AlwaysOfferFromLayer || layer == FirstOfferLayer && (GetMaxMapLev() > layer || box == FoundOffer || HasSeenOffer(box))) ? box : null;

    /// <summary>The pack that helps a fallen hero to get up; null if he has had it, or can still get up for free.</summary>
    public GiftBoxData? RevivePack => Expedition.PriceOfRising(this) > 0
        && DataManager.Instance().GetGiftBoxByProductID("iap_deadrelifepack") is { } pack && GetBuysLeft(pack) != 0 ? pack : null;

    /// <summary>Called after a victory. The first one on the layer with the first offer finds that offer.</summary>
    public void FindFirstOffer(uint layer)
    {
        if (layer == FirstOfferLayer && GetLayerOffer(layer) is null)
            FoundOffer = GetNewPlayerGiftBox();
    }

    /// <summary>Called when the hero opens a chest. On some days the first chest holds an offer; if that runs already, its time begins again.</summary>
    public void FindOfferInChest()
    {
        if (_uLimitOffsaleFlag.data == 0)
            return;
        _uLimitOffsaleFlag.data = 0;
        if (GetGiftBoxRecommend() is not { } box)
            return;
        FoundOffer = box;
        if (GetRunningTimes(box) is not null)
            AddLimitGiftBox(box);
    }

    /// <summary>Returns the best offer that the hero can find in a chest; null if there is none.</summary>
    GiftBoxData? GetGiftBoxRecommend() => DataManager.Instance()._arrGiftBoxData
        .Where(box => box._type == eGiftBoxType.eGiftBoxOffsale && box._uPriority > 0 && GetMaxMapLev() >= box._uLimitLevLow && GetBuysLeft(box) != 0 && IsInSeason(box, Today)
            && (box._uShowRule != DepthShowRule || IsRightDepthOffer(box)))
        .MaxBy(static box => box._uPriority);

    /// <summary>Returns the times of a limited offer; null if it doesn't run now.</summary>
    CLimitTimeBoxInfo? GetRunningTimes(GiftBoxData box) => _dicLimitBoxInfo.Find(info => info._uID == box._id && info.IsRunningAt(GameApplication.Instance.GetServerTime()));

    GiftBoxData? NextEndingOffer => GetStoreOffers().OrderBy(static offer => offer.Ends).FirstOrDefault().Box;

    bool HasSeenOffer(GiftBoxData box) => _dicLimitBoxInfo.Exists(info => info._uID == box._id);

    /// <summary>True if an offer has the right size for the hero, and he has taken none for the same layers. The size grows with each offer that he takes, and shrinks with each that he doesn't.</summary>
    bool IsRightDepthOffer(GiftBoxData offer)
    {
        var layerRanges = DataManager.Instance()._arrGiftBoxData.Where(box => box._uShowRule == DepthShowRule && box._uGiftGroup == offer._uGiftGroup && box._uLimitLevLow <= offer._uLimitLevLow)
            .GroupBy(static box => box._uLimitLevLow).OrderBy(static range => range.Key);
        long size = 1;
        bool taken = false; // whether the hero took the offer for the previous range of layers
        foreach (var range in layerRanges)
        {
            var first = range.First();
            size = Math.Max(1, Math.Min(taken ? size + first._uUpLevel : size - first._uDownLevel, range.Max(static box => box._uGiftLevel)));
            taken = range.Any(box => IsBuy(box._sProductId));
        }
        return !taken && offer._uGiftLevel == size;
    }

    bool HaveShowLevelLimitBox(GiftBoxData curgb) => _dicLimitBoxInfo.Exists(info => info.HasBegunBy(GameApplication.Instance.GetServerTime())
        && DataManager.Instance().GetGiftBox(info._uID) is { } seen && (seen._uGiftGroup, seen._uLimitLevLow) == (curgb._uGiftGroup, curgb._uLimitLevLow));
}
