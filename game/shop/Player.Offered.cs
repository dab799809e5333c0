namespace Gloamhold;

// What is offered to him without his asking: each thing seldom, and nothing that he has seen already.
public sealed partial class Player
{
    const uint ByDepth = 3; // the rule of such offers
    const uint LastPlainLayer = 19;

    /// <summary>1 if the next chest may come with an offer.</summary>
    [Saved] public RandomData._UINT _uLimitOffsaleFlag;

    /// <summary>Where he meets the first offer.</summary>
    public const uint FirstGiftLayer = 4;

    /// <summary>An offer that he has come upon. He looks at it when he has time.</summary>
    public GiftBoxData? Found { get; set; }

    /// <summary>What the town holds out to him today: a pet that is his, or will be …</summary>
    public PetData? PresentOfToday => PetRewardWait == 0 || OfferForAWhile is null ? PetReward : null;

    /// <summary>… or else the offer that is over first, or the next box for new heroes.</summary>
    public GiftBoxData? OfferOfToday => PresentOfToday is null ? OfferForAWhile ?? GetNewPlayerGiftBox() : null;

    /// <summary>When an offer is over; null if it stays, or doesn't run now.</summary>
    public uint? EndOf(GiftBoxData box) => HasWindow(box) ? box._uEndTime : TimeOf(box) is { } time && time._uEndTime > time._uStartTime ? time._uEndTime : null;

    /// <summary>He looks at an offer. One that is there for a while begins with that, and looking again makes it no longer.</summary>
    public void LookAt(GiftBoxData box)
    {
        if (box == Found)
            Found = null; // he need not be shown it again
        if (box._uGiftType == eStoreType.eStoreLimit && TimeOf(box) is null)
            AddLimitGiftBox(box);
    }

    /// <summary>The offer that comes by itself because he has been so deep, once for each stretch of the way. If there are more, the others wait in the store.</summary>
    public GiftBoxData? GetLevelLimitBox()
    {
        var due = DataManager.Instance()._arrGiftBoxData.FindAll(box => box._uGiftType == eStoreType.eStoreLimit && box._uShowRule == ByDepth
            && box._uLimitLevLow <= GetMaxMapLev() && GetMaxMapLev() <= box._uLimitLevHigh && !HaveShowLevelLimitBox(box) && SuitsOnTheWay(box));
        foreach (var box in due.SkipLast(1))
            AddLimitGiftBox(box);
        return due.LastOrDefault();
    }

    /// <summary>The box for new heroes that somebody holds out to him on this layer; null where nobody does.</summary>
    public GiftBoxData? OfferOn(uint layer) => GetNewPlayerGiftBox() is { } box
        && (layer is 5 or 8 or 9 or (>= 11 and <= 14) or >= LastPlainLayer || layer == FirstGiftLayer && (GetMaxMapLev() > layer || box == Found || HasSeen(box))) ? box : null;

    /// <summary>The pack for who has fallen, unless he has had it already. The first falls cost nothing, and need none.</summary>
    public GiftBoxData? HelpInNeed => Expedition.PriceOfRising(this) > 0
        && DataManager.Instance().GetGiftBoxByProductID("iap_deadrelifepack") is { } pack && GetBuysLeft(pack) != 0 ? pack : null;

    /// <summary>His first victory on that layer is worth an offer.</summary>
    public void LookAround(uint layer)
    {
        if (layer == FirstGiftLayer && OfferOn(layer) is null)
            Found = GetNewPlayerGiftBox();
    }

    /// <summary>On some days one lies under the lid of the first chest, if there is one for him then. If it runs already, it has all of its time again.</summary>
    public void LookUnderLid()
    {
        if (_uLimitOffsaleFlag.data == 0)
            return;
        _uLimitOffsaleFlag.data = 0;
        if (GetGiftBoxRecommend() is not { } box)
            return;
        Found = box;
        if (TimeOf(box) is not null)
            AddLimitGiftBox(box);
    }

    /// <summary>The best of what may lie about for him.</summary>
    GiftBoxData? GetGiftBoxRecommend() => DataManager.Instance()._arrGiftBoxData
        .Where(box => box._type == eGiftBoxType.eGiftBoxOffsale && box._uPriority > 0 && GetMaxMapLev() >= box._uLimitLevLow && GetBuysLeft(box) != 0 && IsInSeason(box, Today)
            && (box._uShowRule != ByDepth || SuitsOnTheWay(box)))
        .MaxBy(static box => box._uPriority);

    /// <summary>The while for which an offer is there; null if it doesn't run now.</summary>
    CLimitTimeBoxInfo? TimeOf(GiftBoxData box) => _dicLimitBoxInfo.Find(info => info._uID == box._id && info.Holds(GameApplication.Instance.GetServerTime()));

    GiftBoxData? OfferForAWhile => GetStoreOffers().OrderBy(static offer => offer.Ends).FirstOrDefault().Box;

    bool HasSeen(GiftBoxData box) => _dicLimitBoxInfo.Exists(info => info._uID == box._id);

    /// <summary>On each stretch of the way such an offer has one size for him: a larger one if he has taken that of the stretch before, or else a smaller one. He can have one there.</summary>
    bool SuitsOnTheWay(GiftBoxData offer)
    {
        var stretches = DataManager.Instance()._arrGiftBoxData.Where(box => box._uShowRule == ByDepth && box._uGiftGroup == offer._uGiftGroup && box._uLimitLevLow <= offer._uLimitLevLow)
            .GroupBy(static box => box._uLimitLevLow).OrderBy(static stretch => stretch.Key);
        long size = 1;
        bool taken = false; // that of the last stretch
        foreach (var stretch in stretches)
        {
            var first = stretch.First();
            size = Math.Max(1, Math.Min(taken ? size + first._uUpLevel : size - first._uDownLevel, stretch.Max(static box => box._uGiftLevel)));
            taken = stretch.Any(box => IsBuy(box._sProductId));
        }
        return !taken && offer._uGiftLevel == size;
    }

    bool HaveShowLevelLimitBox(GiftBoxData curgb) => _dicLimitBoxInfo.Exists(info =>
        DataManager.Instance().GetGiftBox(info._uID) is { } seen && (seen._uGiftGroup, seen._uLimitLevLow) == (curgb._uGiftGroup, curgb._uLimitLevLow));
}
