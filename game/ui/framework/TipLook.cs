using static Gloamhold.eCommonTipType;
using static Gloamhold.TipAnswer;

namespace Gloamhold;

/// <summary>The buttons below a question.</summary>
public enum TipAnswer
{
    Ok,
    YesOrNo,

    /// <summary>Yes costs gems.</summary>
    Price,

    /// <summary>The same, and one may refuse.</summary>
    PriceOrNo,

    /// <summary>It is only told.</summary>
    None,
}

/// <summary>How a question reads: its texts, and what can be answered.</summary>
/// <param name="Box">It can be answered once and for all until the game ends.</param>
/// <param name="Stays">Only its buttons close it.</param>
/// <param name="Pauses">The game stands still until it is answered.</param>
public sealed record TipLook(string Title, string Text, TipAnswer Answer = Ok, string Yes = "1011035", string No = "1171002", bool Box = false, bool Stays = false, bool Pauses = false)
{
    /// <summary>All that are asked in more than one place, or that a server may ask for.</summary>
    public static readonly Dictionary<eCommonTipType, TipLook> All = new()
    {
        [eCommonTipsReflashGemShop] = new("1191005", "1191006", Price, Box: true),
        [eCommonTipsReflashMoneyShop] = new("1191007", "1191008", Price, Box: true),
        [eCommonTipsReflashEquipShop] = new("1191069", "1191070", Price, Box: true),
        [eCommonTipsOpenGemSlot] = new("1191009", "1191010"),
        [eCommonTipsRelive] = new("1191011", "40090009", PriceOrNo, No: "1191019", Stays: true),
        [eCommonTipsReflashPVPTargetList] = new("1191013", "1191014", Price),
        [eCommonTipsBuyPvpToken] = new("1191015", "1191016", Price),
        [eCommonTipsStorePackageFull] = new("1191017", "1191018", None),
        [eCommonTipsStorePackageFullInBlackSmith] = new("1191017", "1191018", None),
        [eCommonTipsReturnCityCostGem] = new("1191019", "1191020", Price),
        [eCommonTipsResetAttrPoint] = new("1191021", "1191022", Price),
        [eCommonTipsResetSkillAttrPoint] = new("1191039", "1191040", Price),
        [eCommonTipsResetUnactiveSkillAttrPoint] = new("1191023", "1191024", Price),
        [eCommonTipsClearALLDATA] = new("1191083", "1191084", Yes: "1191085"),
        [eCommonTipsRunwayConfirm] = new("1191032", "1191033", YesOrNo, Pauses: true),
        [eCommonTipsForback] = new("1579", "1676", YesOrNo, Pauses: true),
        [eCommonTipsLeaveWithoutAssignAttrPoint] = new("1191036", "1191037", YesOrNo, Yes: "1191038", Stays: true),
        [eCommonTipsOnkeyStrengthen] = new("1191043", "1191044", Price, Box: true),
        [eCommonTipsOnekeyDemon] = new("1191045", "1191046", Price),
        [eCommonTipsOnekeyRecast] = new("1191049", "1191050", Price, Box: true),
        [eCommonTipsOnekeyEmpolyWorker] = new("1191060", "1191061", Price),
        [eCommonTipsOnekeyMineUpgrade] = new("1191062", "1191063", Price),
        [eCommonTipsSNSChest] = new("1191064", "1191065", Yes: "1191066"),
        [eCommonTipsChangeLowGraphic] = new("1191067", "1191068", Stays: true),
        [eCommonTipGotoBuyHPMPItem] = new("1191071", "1191072", YesOrNo, Yes: "1191074", No: "1191073", Stays: true),
        [eCommonTipGetPetByPetChip] = new("@petDen", "1274", YesOrNo),
        [eCommonTipsGameAppNeedUpgrade] = new("1191076", "1191077", Stays: true),
        [eCommonTipsRate] = new("1191078", "1191079", Yes: "1191080"),
        [eCommonTipsNotifyKillBossDoor] = new("1191081", "1191082", Stays: true),
        [eCommonTipsEmbedReplaceGem] = new("1191086", "1191087", YesOrNo),
        [eCommonTipsLawLockAccount] = new("1191088", "1191089", Stays: true),
        [eCommonTipsReconnect] = new("1191090", "1191091", Stays: true),
        [eCommonTipsLoginSocial] = new("1191092", "1191093"),
        [eCommonTipsOnekeyPetUpgradeStar] = new("1191098", "1191099", Price),
        [eCommonTipsOnekeyPetUpgradeColor] = new("1191100", "1191101", Price),
        [eCommonTipsOnekeyPetTrain] = new("1191096", "1191097", Price, Box: true),
        [eCommonTipsUpgradePetStar] = new("1191108", "1191109", Yes: "1321013"),
        [eCommonTipsOnekeyWingCompose] = new("941001", "941002", Price),
        [eCommonTipsOnekeyWingUpgradeStar] = new("941003", "941004", Price, Box: true),
        [eCommonTipsOnekeyWingUpgradeStep] = new("941005", "941006", Price),
        [eCommonTipsSelectNewPetAttr] = new("", "1303", YesOrNo, Yes: "1304", No: "1305"),
        [eCommonTipsReturnTestMoney] = new("1387", "1389", YesOrNo, Stays: true),
        [eCommonTipsVoucherDes] = new("1392", "1393"),
        [eCommonTipsUseVoucher] = new("1394", "1395", YesOrNo, Stays: true),
        [eCommonTipsShopBuy] = new("1406", "1407", Price, Box: true),
        [eCommonTipsKick] = new("@townHall", "@heroElsewhere", Stays: true),
        [eCommonTipsNeedRecovery] = new("@townHall", "@otherCopy", YesOrNo, Yes: "@yes", No: "@no", Stays: true),
        [eCommonTipsForceKick] = new("", "1421", None),
        [eCommonTipsRefreshSlot] = new("1515", "1516", Price),
        [eCommonTipsBuyChallenge1] = new("1611", "1612", Price),
        [eCommonTipsBuyChallenge2] = new("1611", "1613", Price),
        [eCommonTipsSellOutOfLimit] = new("", "1678", YesOrNo, Yes: "1221006", Stays: true),
        [eCommonTipsRealName] = new("7012", "7011"),
        [eCommonTipsMinor] = new("7012", "7013"),
        [eCommonTipsEnergyFull] = new("7012", "1756"),
        [eCommonTipsReloadPatch] = new("", ""),
        [eCommonTipsSoulBead] = new("90012", "90019", YesOrNo, Yes: "1717", Stays: true),
        [eCommonTipsUnlockSnapshot] = new("90032", "90033", Price),
        [eCommonTipsNeedKillBoss] = new("7012", "80225"),
        [eCommonTipsExchangeEquipGem] = new("7012", "90050", YesOrNo, Yes: "90052"),
        [eCommonTipsHasBetterGem] = new("7012", "90055", YesOrNo, Yes: "90056"),
        [eCommonTipsOnekeyRideUpgrade] = new("90079", "90078", Price, Box: true),
        [eCommonTipsBuyWorldMineWarChallenge] = new("1611", "1613", Price),
        [eCommonTipsTowerOpenChest] = new("7012", "90100", Price, Box: true),
        [eCommonTipsArtifactGem] = new("40090108", "40090114", YesOrNo, Yes: "1717", Stays: true),
        [eCommonTipsGetArtifactResetLvRes] = new("", "40090133", YesOrNo, Yes: "1717", Stays: true),
    };
}
