using static Gloamhold.eCommonTipType;
using static Gloamhold.TipAnswer;

namespace Gloamhold;

/// <summary>The buttons below a question.</summary>
public enum TipAnswer
{
    Ok,
    YesOrNo,

    /// <summary>Only a yes, which costs gems.</summary>
    Price,

    /// <summary>A yes that costs gems, and a no.</summary>
    PriceOrNo,
}

/// <summary>How a question looks: its texts, its buttons, and how it can be closed.</summary>
/// <param name="HasCheckBox">Offers a check box: the question isn't asked again until the game ends.</param>
/// <param name="NeedsAnswer">Only the buttons close the question.</param>
/// <param name="Pauses">The game is paused until the player answers.</param>
/// <param name="IsOptional">The question can be closed without an answer; then nothing happens.</param>
/// <param name="IsLoss">The hero loses something if the player says yes, so that button is red.</param>
public sealed record TipLook(
    string Title, string Text, TipAnswer Answer = Ok, string Yes = "1011035", string No = "1171002",
    bool HasCheckBox = false, bool NeedsAnswer = false, bool Pauses = false, bool IsOptional = false, bool IsLoss = false)
{
    /// <summary>Removes the check box while films are left. A player who has ticked it would pay gems for what a film gives for free.</summary>
    public TipLook WithFilmsLeft(int filmsLeft) => filmsLeft > 0 ? this with { HasCheckBox = false } : this;

    /// <summary>The questions that several windows ask in the same way.</summary>
    public static readonly Dictionary<eCommonTipType, TipLook> All = new()
    {
        [eCommonTipsReflashMoneyShop] = new("1191007", "1191008", Price, HasCheckBox: true),
        [eCommonTipsOpenGemSlot] = new("1191009", "1191010"),
        [eCommonTipsRelive] = new("1191011", "40090009", PriceOrNo, Yes: "@getUp", No: "1191019", NeedsAnswer: true),
        [eCommonTipsReflashPVPTargetList] = new("1191013", "1191014", Price),
        [eCommonTipsBuyPvpToken] = new("1191015", "1191016", Price),
        [eCommonTipsStorePackageFull] = new("1191017", "1191018", Yes: "1717"),
        [eCommonTipsResetAttrPoint] = new("1191021", "1191022", Price),
        [eCommonTipsResetSkillAttrPoint] = new("1191039", "1191040", Price),
        [eCommonTipsResetUnactiveSkillAttrPoint] = new("1191023", "1191024", Price),
        [eCommonTipsLeaveWithoutAssignAttrPoint] = new("1191036", "1191037", YesOrNo, Yes: "1191038", No: "@no"),
        [eCommonTipsRunwayConfirm] = new("1191032", "1191033", YesOrNo, Pauses: true),
        [eCommonTipsForback] = new("1579", "1676", YesOrNo, Pauses: true),
        [eCommonTipsOnkeyStrengthen] = new("1191043", "1191044", Price, HasCheckBox: true),
        [eCommonTipsOnekeyDemon] = new("1191045", "1191046", Price),
        [eCommonTipsOnekeyRecast] = new("1191049", "1191050", Price, HasCheckBox: true),
        [eCommonTipsOnekeyEmpolyWorker] = new("1191060", "1191061", Price),
        [eCommonTipsOnekeyMineUpgrade] = new("1191062", "1191063", Price),
        [eCommonTipsChangeLowGraphic] = new("1191067", "1191068", YesOrNo, NeedsAnswer: true),
        [eCommonTipGetPetByPetChip] = new("@petDen", "1274", YesOrNo),
        [eCommonTipsOnekeyPetUpgradeStar] = new("1191098", "1191099", Price),
        [eCommonTipsOnekeyPetUpgradeColor] = new("1191100", "1191101", Price),
        [eCommonTipsOnekeyPetTrain] = new("1191096", "1191097", Price, HasCheckBox: true),
        [eCommonTipsOnekeyWingCompose] = new("941001", "941002", Price),
        [eCommonTipsOnekeyWingUpgradeStar] = new("941003", "941004", Price, HasCheckBox: true),
        [eCommonTipsOnekeyWingUpgradeStep] = new("941005", "941006", Price),
        [eCommonTipsKick] = new("@townHall", "@heroElsewhere", NeedsAnswer: true),
        [eCommonTipsNeedRecovery] = new("@townHall", "@otherCopy", YesOrNo, Yes: "@yes", No: "@no", NeedsAnswer: true),
        [eCommonTipsRefreshSlot] = new("1515", "1516", Price),
        [eCommonTipsBuyChallenge1] = new("1611", "1612", Price),
        [eCommonTipsBuyChallenge2] = new("1611", "1613", Price),
        [eCommonTipsSoulBead] = new("90012", "90019", YesOrNo, Yes: "1717"),
        [eCommonTipsUnlockSnapshot] = new("90032", "90033", Price),
        [eCommonTipsNeedKillBoss] = new("7012", "80225"),
        [eCommonTipsExchangeEquipGem] = new("7012", "90050", YesOrNo, Yes: "90052", No: "@no"),
        [eCommonTipsHasBetterGem] = new("7012", "90055", YesOrNo, Yes: "90056", No: "@no"),
        [eCommonTipsOnekeyRideUpgrade] = new("90079", "90078", Price, HasCheckBox: true),
        [eCommonTipsBuyWorldMineWarChallenge] = new("1611", "1613", Price),
        [eCommonTipsTowerOpenChest] = new("7012", "90100", Price, HasCheckBox: true),
        [eCommonTipsArtifactGem] = new("40090108", "40090114", YesOrNo, Yes: "1717"),
        [eCommonTipsGetArtifactResetLvRes] = new("7012", "40090133", YesOrNo, Yes: "1717"),
    };
}
