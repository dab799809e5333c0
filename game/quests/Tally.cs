/*
 * Ties each deed of the hero to the counters that it moves, and to the window in which it is done.
 * Player.Did looks a deed up here and passes its amount on to the mission, daily task, pass task
 * and achievement that the entry names. The same entries can also be found from the other side, by
 * the type of a counter: Task.CanBeDone does so to learn whether a mission's window is open to the
 * hero. The tables are built once, when the type is first used, and hold nothing about a hero or
 * his progress.
 */
using static Gloamhold._eExploreTaskType;
using static Gloamhold.eAchievementType;
using static Gloamhold.eDialyTaskType;
using static Gloamhold.eTaskType;
using static Gloamhold.eUIGameWndType;

namespace Gloamhold;

/// <summary>Says which mission, daily task, achievement and pass task count a deed. A new deed needs one line here.</summary>
/// <param name="Reached">True if the amount is a value that was reached, not one to add up.</param>
/// <param name="Window">The window in which the deed is done. Nothing asks for the deed before the hero can open that window.</param>
/// <param name="LinkSuffix">What a link to the window needs at its end, if the deed isn't done on the first page. {0} stands for the layer of a mission.</param>
public sealed record Tally(eTaskType? Mission = null, eDialyTaskType? Daily = null, eAchievementType? Achievement = null, _eExploreTaskType? Pass = null,
    bool Reached = false, eUIGameWndType? Window = null, string LinkSuffix = "")
{
    /// <summary>
    /// Unnamed arguments fill Mission, Daily, Achievement and Pass in that order, so RefreshedShop
    /// moves three counters and no pass task. Reached applies to the mission and the achievement of
    /// an entry alike; the daily and pass tasks get the amount without it and would add up a
    /// reached value, so no entry with Reached names either. The mine entries leave it false
    /// although they aren't added up: Task.Count sends their types to OnValChange with the layer in
    /// place of the amount. A deed that only raises DeedDone would still need an entry.
    /// </summary>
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
        [Deed.WonBossFight] = new(Pass: BOSS, Window: eDialogSelectLevelType),
        [Deed.WonDailyBossFight] = new(Daily: KillBoss, Window: eDialogSelectLevelType),
        [Deed.Killed] = new(eTTKillFixMonster),
        [Deed.KilledCommon] = new(Achievement: eATKillNormalMonsterAmount),
        [Deed.KilledGilded] = new(Achievement: eATKillRareMonsterAmount),
        [Deed.KilledElite] = new(Achievement: eATKillEliteMonsterAmount),
        [Deed.KilledBoss] = new(Achievement: eATKillBossMonsterAmount),
        [Deed.Died] = new(Achievement: eATExploreDeadTimes),
        [Deed.RoseAfterFall] = new(Achievement: eATExploreRelifeTimes),

        [Deed.FoundGold] = new(Achievement: eATExplorePickupGold),
        [Deed.OpenedMoneyBag] = new(Achievement: eATExplorePickupGoldPackageAmount),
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
        [Deed.WonStar] = new(eTTSpecialLvStars, Achievement: eATSpecialLvStars, Window: eDialogSelectLevelType),

        [Deed.GotItem] = new(eTTGetItem),
        [Deed.WoreSuit] = new(eTTSuit, Reached: true, Window: eDialogPlayerInfoType),
        [Deed.DrankHealth] = new(eTTUseHPItem),
        [Deed.DrankMana] = new(eTTUseMPItem),
        [Deed.SoldGear] = new(Daily: SellEquipment, Window: eDialogStorePackageType),
        [Deed.ExtendedBag] = new(eTTExtendItempackage, Achievement: eATPlayerExtendPackageTimes, Window: eDialogBackPackageType),
        [Deed.ExtendedStorage] = new(eTTExtendStorepackage, Achievement: eATPlayerExtendStorePackageTimes, Window: eDialogStorePackageType),
        [Deed.Strengthened] = new(eTTEquipmentStrengthen, Window: eDialogEquipmentAddonType),
        [Deed.StrengthenedTo] = new(Achievement: eATEquipmentStrengthLevel, Reached: true, Window: eDialogEquipmentAddonType),
        [Deed.StrengthenedToTop] = new(Achievement: eATEquipmentStrengthMaxLevelAmount, Window: eDialogEquipmentAddonType),
        [Deed.Enchanted] = new(eTTEquipmentDemon, Achievement: eATEquipmentDemonTimes, Window: eDialogEquipmentDemonType),
        [Deed.OpenedSocket] = new(Achievement: eATEquipmentOpenGemSlotTimes, Window: eDialogEquipmentEmbedType),
        [Deed.SetJewel] = new(eTTEquipmentEmbed, Achievement: eATEquipmentEmbedTimes, Window: eDialogEquipmentEmbedType),
        [Deed.Recast] = new(eTTEquipmentRecast, Achievement: eATEquipmentRecastTimes, Pass: RECAST, Window: eDialogEquipmentRecastType),
        [Deed.MergedJewels] = new(eTTEquipmentUpgradeGem, Window: eDialogEquipmentEmbedType),

        [Deed.GavePoints] = new(eTTAttrAssignAttrPoint, Window: eDialogPlayerInfoType),
        [Deed.LearnedSkill] = new(eTTLearnSkill, Window: eDialogSkill),
        [Deed.FedPet] = new(Pass: FEED),
        [Deed.RaisedWings] = new(Pass: WING),
        [Deed.SpentEnergy] = new(Daily: UseEnergy, Window: eDialogSelectLevelType),

        [Deed.RefreshedShop] = new(eTTReflashShop, RefreshShop, eATFlashShopTimes, Window: eDialogShopType),
        [Deed.Bought] = new(Pass: SHOP, Window: eDialogShopType), // counts what is bought anywhere, not only in the shop
        [Deed.BoughtInShop] = new(Daily: BuyShop, Window: eDialogShopType),
        [Deed.TookPack] = new(eTTMoneyPay, Window: eDialogLayerVipStore),
        [Deed.Summoned] = new(Daily: SlotCall, Window: eDialogSlotType, LinkSuffix: "&SubWnd&1"),
        [Deed.SpunWheel] = new(Achievement: eATSlotCount, Pass: SLOT, Window: eDialogSlotType),

        [Deed.MinedIron] = new(Achievement: eATMineIron, Window: eDialogMineType),
        [Deed.MinedCopper] = new(Achievement: eATMineTong, Window: eDialogMineType),
        [Deed.MinedSilver] = new(Achievement: eATMineSliver, Window: eDialogMineType),
        [Deed.HiredMiner] = new(eTTMineEmployWorker, Achievement: eATMineEmployWorkers, Window: eDialogMineType),
        [Deed.UpgradedMine] = new(eTTMineUpgrade, Window: eDialogMineType),
        [Deed.WonGoldMine] = new(eTTHasGoldMine, Window: eDialogSelectLevelType, LinkSuffix: "&Layer&{0}"),
        [Deed.WonIronMine] = new(eTTHasIronMine, Window: eDialogSelectLevelType, LinkSuffix: "&Layer&{0}"),
        [Deed.WonCopperMine] = new(eTTHasTongMine, Window: eDialogSelectLevelType, LinkSuffix: "&Layer&{0}"),
        [Deed.WonSilverMine] = new(eTTHasSliverMine, Window: eDialogSelectLevelType, LinkSuffix: "&Layer&{0}"),
        [Deed.WonMineWarGold] = new(Achievement: eATMineWarCoin, Window: eDialogMineWar),
        [Deed.FoughtWorldMineWar] = new(Daily: eDialyTaskType.WorldMineWar, Window: eDialogWorldMineWar),

        [Deed.StartedDuel] = new(eTTPVP, Arena, eATArenaPvpTimes, Window: eDialogArenaType),
        [Deed.FinishedDuel] = new(Pass: PVP, Window: eDialogArenaType),
        [Deed.TookArenaReward] = new(eTTPVPReward, Window: eDialogArenaType),
        [Deed.ReachedRank] = new(Achievement: eATArenaRank, Reached: true, Window: eDialogArenaType),
        [Deed.StartedTowerFight] = new(Daily: Tower, Window: eDialogTowerPve),
        [Deed.WonTowerFight] = new(Achievement: eATTowerCount, Pass: TOWER, Window: eDialogTowerPve),
    };

    /// <summary>
    /// These four fields must stay below _all. Static initializers run from top to bottom, and
    /// IndexBy reads _all, which would still be null if one of them came first; the type would then
    /// fail to load. Each index holds the same Tally objects as _all, not copies.
    /// </summary>
    static readonly Dictionary<eTaskType, Tally> _missions = IndexBy(static tally => tally.Mission);
    /// <summary>
    /// An entry appears in each index for which it names a type: StartedDuel is found here under
    /// Arena, and also under eTTPVP and eATArenaPvpTimes.
    /// </summary>
    static readonly Dictionary<eDialyTaskType, Tally> _dailies = IndexBy(static tally => tally.Daily);
    /// <summary>
    /// Related deeds need achievement types of their own to be told apart here, as StrengthenedTo
    /// and StrengthenedToTop have.
    /// </summary>
    static readonly Dictionary<eAchievementType, Tally> _achievements = IndexBy(static tally => tally.Achievement);
    /// <summary>
    /// Deeds without a pass task, such as SoldGear, are left out, so this index is much smaller
    /// than _all.
    /// </summary>
    static readonly Dictionary<_eExploreTaskType, Tally> _passes = IndexBy(static tally => tally.Pass);

    /// <summary>
    /// Throws KeyNotFoundException for a deed without an entry, unlike the overloads below.
    /// Player.Did calls this before it counts anything, so a forgotten entry shows up the first
    /// time the deed is reported, with no counter changed.
    /// </summary>
    public static Tally Of(Deed deed) => _all[deed];

    /// <summary>Returns the tally of a mission type; null if nothing reports such deeds.</summary>
    public static Tally? Of(eTaskType kind) => _missions.GetValueOrDefault(kind);

    /// <summary>
    /// Null if no entry names the type, because Tally is a class and its default is null. Callers
    /// must allow for that, as Task.CanBeDone does for missions with ?. and == true.
    /// </summary>
    public static Tally? Of(eDialyTaskType kind) => _dailies.GetValueOrDefault(kind);

    /// <summary>
    /// The type of the argument picks the overload. A nullable type, such as the Achievement of
    /// another Tally, must be unwrapped first.
    /// </summary>
    public static Tally? Of(eAchievementType kind) => _achievements.GetValueOrDefault(kind);

    /// <summary>
    /// ExploreTaskData.type is cast from a number in a table, and such a cast doesn't check that
    /// the enum has a member for it. A number that no entry uses gives null here, not an exception.
    /// </summary>
    public static Tally? Of(_eExploreTaskType kind) => _passes.GetValueOrDefault(kind);

    /// <summary>
    /// Also true for a deed that needs no window, such as Died. IsOpen makes the same test and then
    /// asks Openings about the layer; this one doesn't depend on how far the hero has come.
    /// </summary>
    public bool HasWindow => Window is not { } window || uiManager.Has(window);

    /// <summary>True if a hero who has reached this layer can do the deed.</summary>
    public bool IsOpen(uint layer) => Window is not { } window || uiManager.Has(window) && Openings.IsOpen(window, layer);

    /// <summary>
    /// Turns _all round for one kind of counter. Entries without that kind are dropped first, so
    /// the Value that follows is never read from null. ToDictionary throws on a repeated key: if
    /// two deeds named the same mission type, the static fields could not be set up and every use
    /// of Tally would fail. To let several deeds move one counter, report one more deed beside
    /// them, as Player.DidFight does with WonDailyBossFight. The struct constraint makes T? a
    /// Nullable, which has that Value.
    /// </summary>
    static Dictionary<T, Tally> IndexBy<T>(Func<Tally, T?> kind) where T : struct => _all.Values.Where(tally => kind(tally) is not null).ToDictionary(tally => kind(tally)!.Value);
}
