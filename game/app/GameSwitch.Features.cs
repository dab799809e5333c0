namespace Gloamhold;

/// <summary>Whether a feature can be opened, or shows itself at all.</summary>
public static partial class GameSwitch
{
    [SwitchKey("mission")] public static bool _bSwitchMission = true;
    [SwitchKey("archi")] public static bool _bSwitchArchi = true;
    [SwitchKey("mail")] public static bool _bSwitchMail = true;
    [SwitchKey("tower")] public static bool _bSwitchTower = true;
    [SwitchKey("train")] public static bool _bSwitchTrain = true;
    [SwitchKey("wooden")] public static bool _bSwitchWooden = true; // the training dummy in the town
    [SwitchKey("pet")] public static bool _bSwitchPet = true;
    [SwitchKey("slot")] public static bool _bSwitchSlot = true; // the lottery
    [SwitchKey("exploer")] public static bool _bSwitchExploer = true; // the explore pass
    [SwitchKey("vipgift")] public static bool _bSwitchVipGift = true;
    [SwitchKey("pay")] public static bool _bSwitchPay = true; // purchases
    [SwitchKey("mine")] public static bool _bSwitchMine = true;
    [SwitchKey("pvp")] public static bool _bSwitchPvp = true;
    [SwitchKey("ironsmith")] public static bool _bSwitchIronSmith = true;
    [SwitchKey("storepackage")] public static bool _bSwitchStorePackage = true; // the storage
    [SwitchKey("shop")] public static bool _bSwitchShop = true;
    [SwitchKey("golevel")] public static bool _bSwitchGoLevel = true; // the way into the dungeon
    [SwitchKey("headerinfo")] public static bool _bSwitchHeaderInfo = true; // the character sheet
    [SwitchKey("heroroad")] public static bool _bSwitchRoadOfHero; // a new hero's first days
    [SwitchKey("heroroadreward")] public static bool _bSwitchRoadOfHeroReward;
    [SwitchKey("popularreward")] public static bool _bSwitchPopularReward = true; // rewards for invited friends
    [SwitchKey("popularacc")] public static bool _bSwitchPopularAccept = true; // being invited
    [SwitchKey("redemption")] public static bool _bSwitchRedemption; // gift codes
    [SwitchKey("petreward")] public static bool _bSwitchPetReward = true; // the offer of a pet
    [SwitchKey("changeequit")] public static bool _bSwitchChangeEquit = true;
    [SwitchKey("winglevel")] public static bool _bSwitchWingLevel = true;
    [SwitchKey("petfeed")] public static bool _bSwitchPetFeed = true; // training slots of pets
    [SwitchKey("restepet")] public static bool _bSwitchResetPet = true;
    [SwitchKey("autopet")] public static bool _bSwitchAutoPet = true;
    [SwitchKey("petupgrade")] public static bool _bSwitchPetUpgrade = true;
    [SwitchKey("gemcompound")] public static bool _bSwitchGemCompound = true;
    [SwitchKey("strengthen")] public static bool _bSwitchStrengThen = true;
    [SwitchKey("recast")] public static bool _bSwitchRecast = true; // rolling random properties anew
    [SwitchKey("topbattle")] public static bool _bSwitchTopBattle = true;
    [SwitchKey("embed")] public static bool _bSwitchEmbed = true; // gems in sockets
    [SwitchKey("demon")] public static bool _bSwitchDemon = true; // enchanting
    [SwitchKey("alchemy")] public static bool _bSwitchAlchemy = true;
    [SwitchKey("soulofdust")] public static bool _bSwitchSoulOfDustGet = true; // soul dust for sold items
    [SwitchKey("restoredata")] public static bool _bSwitchRestoreData = true; // recovering a save
    [SwitchKey("randevent")] public static bool _bRandEvent = true; // random events in layers
    [SwitchKey("petchip")] public static bool _bSwitchPetChip = true;
    [SwitchKey("raid")] public static bool _bSwitchRaid = true; // sweeping layers offline
    [SwitchKey("card")] public static bool _bSwitchMonsterCard = true; // monster cards; without them no right works
    [SwitchKey("firewark")] public static bool _bSwitchFirewark;
    [SwitchKey("guestcanpay")] public static bool _bSwitchGuestCanPay;
    [SwitchKey("speciallevel")] public static bool _bSwitchSpecialLevel = true;
    [SwitchKey("addstauts")] public static bool _bSwitchAddStauts = true; // the choice of a right on entering a layer
    [SwitchKey("petchipshare")] public static bool _bSwitchPetChipShare = true;
    [SwitchKey("storenormal")] public static bool _bSwitchStoreNormal = true;
    [SwitchKey("storegrownplan")] public static bool _bSwitchStoreGrownPlan = true;
    [SwitchKey("storelimit")] public static bool _bSwitchStoreLimit = true;
    [SwitchKey("storesupervaule")] public static bool _bSwitchSuperVaule = true;
    [SwitchKey("storepet")] public static bool _bSwitchPetStore = true;
    [SwitchKey("callsolt")] public static bool _bSwitchCallSlot = true; // the summon
    [SwitchKey("artifact")] public static bool _bSwitchArtifact = true;
    [SwitchKey("artifactsolt")] public static bool _bSwitchArtifactSlot = true; // the artifact draw
    [SwitchKey("supervip")] public static bool _superVipBuy = true;
    [SwitchKey("showSelfAd")] public static bool _showSelfAd = true; // our own adverts
    [SwitchKey("enableCustom")] public static bool _enableCustom; // customer service
    [SwitchKey("logres")] public static bool _logres = true; // the resource log
    [SwitchKey("logpetfed")] public static bool _logPetFood = true;
    [SwitchKey("logwing")] public static bool _logWing = true;
    [SwitchKey("skin")] public static bool _skin = true;
    [SwitchKey("thanklist")] public static bool _thanklist = true;
    [SwitchKey("fpsbtn")] public static bool _fpsBtn;
    [SwitchKey("newyeartop")] public static bool _showNewYearTopBG;
    [SwitchKey("snapshot")] public static bool _snapshotSwitch = true; // build presets
    [SwitchKey("ride")] public static bool _rideSwitch = true;
    [SwitchKey("xlog")] public static bool _xLogSwitch = true;
    [SwitchKey("monthgiftbox")] public static bool _MonthGiftBox = true;
    [SwitchKey("getreward_save")] public static bool _getreward_save = true; // each reward is saved at once
}
