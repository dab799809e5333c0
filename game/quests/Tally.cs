using static Gloamhold._eExploreTaskType;
using static Gloamhold.eAchievementType;
using static Gloamhold.eDialyTaskType;
using static Gloamhold.eTaskType;
using static Gloamhold.eUIGameWndType;

namespace Gloamhold;

/// <summary>Says what counts a deed: a mission, daily task, achievement or task of the pass. A new deed needs one line here.</summary>
/// <param name="Reached">True if the amount is a value that was reached, not one to add up.</param>
/// <param name="Room">The window in which the deed is done. Nothing asks for the deed before the hero can open that window.</param>
/// <param name="Page">What a link to the window needs at its end, if the deed isn't done on the first page.</param>
public sealed record Tally(eTaskType? Mission = null, eDialyTaskType? Daily = null, eAchievementType? Achievement = null, _eExploreTaskType? Pass = null,
    bool Reached = false, eUIGameWndType? Room = null, string Page = "")
{
    static readonly Dictionary<Deed, Tally> _all = new()
    {
        [Deed.CameToday] = new(Daily: Login, Achievement: eATLoginDays),
        [Deed.SetOut] = new(Achievement: eATExploreTimes),
        [Deed.ReachedLayer] = new(eTTExploreFixMapLevel, Achievement: eATExploreLevel, Reached: true),
        [Deed.ReachedLevel] = new(eTTPlayerLevel, Achievement: eATPlayerLevel, Reached: true),
        [Deed.ReachedPower] = new(eTTAttrFightValue, Achievement: eATPlayerAttrFightValue, Reached: true),
        [Deed.ReachedStrength] = new(eTTAttrStrValue, Reached: true),
        [Deed.ReachedIntellect] = new(eTTAttrIntValue, Reached: true),
        [Deed.ReachedAgility] = new(eTTAttrAgiValue, Reached: true),
        [Deed.ReachedVitality] = new(eTTAttrVitValue, Reached: true),

        [Deed.WonFight] = new(Pass: MONSTER),
        [Deed.WonBossFight] = new(Pass: BOSS, Room: eDialogSelectLevelType),
        [Deed.BeatHost] = new(Daily: KillBoss, Room: eDialogSelectLevelType),
        [Deed.Killed] = new(eTTKillFixMonster),
        [Deed.KilledCommon] = new(Achievement: eATKillNormalMonsterAmount),
        [Deed.KilledGilded] = new(Achievement: eATKillRareMonsterAmount),
        [Deed.KilledElite] = new(Achievement: eATKillEliteMonsterAmount),
        [Deed.KilledBoss] = new(Achievement: eATKillBossMonsterAmount),
        [Deed.Died] = new(Achievement: eATExploreDeadTimes),
        [Deed.Rose] = new(Achievement: eATExploreRelifeTimes),

        [Deed.FoundGold] = new(Achievement: eATExplorePickupGold),
        [Deed.OpenedPurse] = new(Achievement: eATExplorePickupGoldPackageAmount),
        [Deed.BrokeThing] = new(Achievement: eATExploreExploreDropThingAmount, Pass: THING),
        [Deed.FoundRune] = new(Achievement: eATExploreGetStatus),
        [Deed.OpenedHiddenRoom] = new(Achievement: eATExploreOpenHiddenArea),
        [Deed.OpenedDoor] = new(Achievement: eATExploreOpenLockDoor),
        [Deed.OpenedChest] = new(Pass: CHEST),
        [Deed.OpenedPlainChest] = new(Achievement: eATExploreOpenNormalChestAmount),
        [Deed.OpenedSilverChest] = new(Achievement: eATExploreOpenSilverChestAmount),
        [Deed.OpenedGoldChest] = new(Achievement: eATExploreOpenGoldChestAmount),
        [Deed.OpenedJewelChest] = new(Achievement: eATExploreOpenGemChestAmount),
        [Deed.OpenedFriendsChest] = new(Achievement: eATExploreOpenSNSChestAmount),
        [Deed.WonStar] = new(eTTSpecialLvStars, Achievement: eATSpecialLvStars, Room: eDialogSelectLevelType),

        [Deed.Got] = new(eTTGetItem),
        [Deed.WoreSuit] = new(eTTSuit, Reached: true, Room: eDialogPlayerInfoType),
        [Deed.DrankHealth] = new(eTTUseHPItem),
        [Deed.DrankMana] = new(eTTUseMPItem),
        [Deed.SoldGear] = new(Daily: SellEquipment, Room: eDialogStorePackageType),
        [Deed.ExtendedBag] = new(eTTExtendItempackage, Achievement: eATPlayerExtendPackageTimes, Room: eDialogBackPackageType),
        [Deed.ExtendedStorage] = new(eTTExtendStorepackage, Achievement: eATPlayerExtendStorePackageTimes, Room: eDialogStorePackageType),
        [Deed.Strengthened] = new(eTTEquipmentStrengthen, Room: eDialogEquipmentAddonType),
        [Deed.StrengthenedTo] = new(Achievement: eATEquipmentStrengthLevel, Reached: true, Room: eDialogEquipmentAddonType),
        [Deed.StrengthenedToTop] = new(Achievement: eATEquipmentStrengthMaxLevelAmount, Room: eDialogEquipmentAddonType),
        [Deed.Enchanted] = new(eTTEquipmentDemon, Achievement: eATEquipmentDemonTimes, Room: eDialogEquipmentDemonType),
        [Deed.OpenedSocket] = new(Achievement: eATEquipmentOpenGemSlotTimes, Room: eDialogEquipmentEmbedType),
        [Deed.SetJewel] = new(eTTEquipmentEmbed, Achievement: eATEquipmentEmbedTimes, Room: eDialogEquipmentEmbedType),
        [Deed.Recast] = new(eTTEquipmentRecast, Achievement: eATEquipmentRecastTimes, Pass: RECAST, Room: eDialogEquipmentRecastType),
        [Deed.MergedJewels] = new(eTTEquipmentUpgradeGem, Room: eDialogEquipmentEmbedType),

        [Deed.GavePoints] = new(eTTAttrAssignAttrPoint, Room: eDialogPlayerInfoType),
        [Deed.LearnedSkill] = new(eTTLearnSkill, Room: eDialogSkill),
        [Deed.FedPet] = new(Pass: FEED),
        [Deed.RaisedWings] = new(Pass: WING),
        [Deed.SpentEnergy] = new(Daily: UseEnergy, Room: eDialogSelectLevelType),

        [Deed.RefreshedShop] = new(eTTReflashShop, RefreshShop, eATFlashShopTimes, Room: eDialogShopType),
        [Deed.Bought] = new(Pass: SHOP, Room: eDialogShopType), // also outside the shop
        [Deed.BoughtInShop] = new(Daily: BuyShop, Room: eDialogShopType),
        [Deed.TookPack] = new(eTTMoneyPay, Room: eDialogLayerVipStore),
        [Deed.Summoned] = new(Daily: SlotCall, Room: eDialogSlotType, Page: "&SubWnd&1"),
        [Deed.SpunWheel] = new(Achievement: eATSlotCount, Pass: SLOT, Room: eDialogSlotType),

        [Deed.MinedIron] = new(Achievement: eATMineIron, Room: eDialogMineType),
        [Deed.MinedCopper] = new(Achievement: eATMineTong, Room: eDialogMineType),
        [Deed.MinedSilver] = new(Achievement: eATMineSliver, Room: eDialogMineType),
        [Deed.HiredMiner] = new(eTTMineEmployWorker, Achievement: eATMineEmployWorkers, Room: eDialogMineType),
        [Deed.UpgradedMine] = new(eTTMineUpgrade, Room: eDialogMineType),
        [Deed.WonGoldMine] = new(eTTHasGoldMine, Room: eDialogSelectLevelType),
        [Deed.WonIronMine] = new(eTTHasIronMine, Room: eDialogSelectLevelType),
        [Deed.WonCopperMine] = new(eTTHasTongMine, Room: eDialogSelectLevelType),
        [Deed.WonSilverMine] = new(eTTHasSliverMine, Room: eDialogSelectLevelType),
        [Deed.WonMineWarGold] = new(Achievement: eATMineWarCoin, Room: eDialogMineWar),
        [Deed.FoughtWorldMineWar] = new(Daily: eDialyTaskType.WorldMineWar, Room: eDialogWorldMineWar),

        [Deed.StartedDuel] = new(eTTPVP, Arena, eATArenaPvpTimes, Room: eDialogArenaType),
        [Deed.FinishedDuel] = new(Pass: PVP, Room: eDialogArenaType),
        [Deed.TookArenaReward] = new(eTTPVPReward, Room: eDialogArenaType),
        [Deed.ReachedRank] = new(Achievement: eATArenaRank, Reached: true, Room: eDialogArenaType),
        [Deed.StartedTowerFight] = new(Daily: Tower, Room: eDialogTowerPve),
        [Deed.WonTowerFight] = new(Achievement: eATTowerCount, Pass: TOWER, Room: eDialogTowerPve),
    };

    static readonly Dictionary<eTaskType, Tally> _missions = By(static tally => tally.Mission);
    static readonly Dictionary<eDialyTaskType, Tally> _dailies = By(static tally => tally.Daily);
    static readonly Dictionary<eAchievementType, Tally> _achievements = By(static tally => tally.Achievement);
    static readonly Dictionary<_eExploreTaskType, Tally> _passes = By(static tally => tally.Pass);

    public static Tally Of(Deed deed) => _all[deed];

    /// <summary>Returns the tally of a mission type; null if nothing reports such deeds.</summary>
    public static Tally? Of(eTaskType kind) => _missions.GetValueOrDefault(kind);

    public static Tally? Of(eDialyTaskType kind) => _dailies.GetValueOrDefault(kind);

    public static Tally? Of(eAchievementType kind) => _achievements.GetValueOrDefault(kind);

    public static Tally? Of(_eExploreTaskType kind) => _passes.GetValueOrDefault(kind);

    /// <summary>True if the game has the window for the deed.</summary>
    public bool Exists => Room is not { } room || uiManager.Has(room);

    /// <summary>True if a hero who has reached this layer can do the deed.</summary>
    public bool IsOpen(uint layer) => Room is not { } room || uiManager.Has(room) && Openings.IsOpen(room, layer);

    static Dictionary<T, Tally> By<T>(Func<Tally, T?> kind) where T : struct => _all.Values.Where(tally => kind(tally) is not null).ToDictionary(tally => kind(tally)!.Value);
}
