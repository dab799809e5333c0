namespace Gloamhold;

public static partial class GameSwitch
{
    const int FromConfig = -1; // the table @config has the number

    // Sweeping layers: seconds for each round, the layer that unlocks it, minutes that a film saves, and films a day.
    [SwitchKey("raidTime")] public static uint _raidTime = DefaultRaidTime;
    [SwitchKey("raidLayer")] public static uint _raidLayer = 100;
    [SwitchKey("videoRaid")] public static uint _videoForRaidTime = 10; // minutes
    [SwitchKey("raidtimenum")] public static int _nRaidTimeNum = 3;

    // Draws a day, and the number of draws of which one is sure to win.
    [SwitchKey("callsolotperday")] public static int _nCallSlotTime = 10000;
    [SwitchKey("callmustget")] public static int _nCallSlotMustGet = 20;
    [SwitchKey("artifactsolotperday")] public static int _nArtifactSlotTime = 10000;
    [SwitchKey("artifactmustget")] public static int _nArtifactSlotMustGet = 30;
    public static int _uMaxRefreshTimes = 20; // refreshes a day of each shop and of the wheel

    // Films a day for each reward.
    [SwitchKey("addgemnum")] public static int _nGemVideoNum = FromConfig;
    [SwitchKey("addfoodnum")] public static int _nEnergyVideoNum = FromConfig;
    [SwitchKey("adSlotTimes")] public static int _adSlotTimes = 1;
    [SwitchKey("callsolotvideo")] public static int _nCallSlotVideoTime = 1;
    [SwitchKey("slotfreshtime")] public static int _nSlotRefreshTime = 1;
    [SwitchKey("shopvideonum")] public static int _nShopVideoNum = 2;
    [SwitchKey("getshopitemnum")] public static int _nGetShopItemNum = 1; // for the first item that the shop sells for gems
    [SwitchKey("petchipnum")] public static uint[] _ListPetNumVideo = [1, 2, 3, 4, 5]; // which films of a day give a pet shard
    [SwitchKey("towervideonum")] public static int _nTowerVideoNum = 1; // for the chests of each tower floor
    [SwitchKey("monstercardvideonum")] public static int _nMonsterCardVideoNum = 2;
    [SwitchKey("monstercardrewardnum")] public static int _nMonsterCardChipNum = 1; // card pieces for each film
    [SwitchKey("prizevideonum")] public static int _nPrizeVideoNum = 1; // for the rewards of missions and achievements
    [SwitchKey("taskvideomulti")] public static int _nTaskVideoMulti = 1; // a film adds the reward of a mission this many times
    [SwitchKey("achivideoremulti")] public static int _nAchiVideoMulti = 1;
    [SwitchKey("deadvideonum")] public static int _nDeadVideoNum = 1;
    [SwitchKey("skipadtimes")] public static int _skipADTimes = 1; // films a day that the player can skip

    /// <summary>The start of the day on which players are not asked about skipping films; 0 for none.</summary>
    public static uint _hideSkipADUI;

    [SwitchKey("firstBuyResetTime")] public static uint _firstBuyResetTime; // server time: the first purchase of a product after it brings extra gems
    [SwitchKey("demoncheck")] public static uint _equipmentDemonCheckLv = 50; // from this level on, the game asks the server before it enchants
    [SwitchKey("pvpfightoffset")] public static uint _PVPFightOffset; // the lead in power for which the stronger hero of a duel gets one more status
    [SwitchKey("pvpfightstatus")] public static uint _PVPFightStatus; // the status that the stronger hero of a duel gets; 0 for none
    [SwitchKey("randeventid")] public static uint[] _ListRandEventID = []; // layer events that are switched off
    [SwitchKey("removeStatus")] public static uint[] _removeStatus = []; // statuses that are removed from each hero once
    [SwitchKey("storeTips")] public static uint _storeTipsID = 40100000; // the id of a text in the store

    /// <summary>The number of unanswered requests in a row after which the player is told.</summary>
    [SwitchKey("FAILTIMES")] public static uint FAILTIMES = 6;

    /// <summary>The maximum number of log entries in a request.</summary>
    [SwitchKey("maxlognum")] public static int _nMaxLogMsgNum = 100;
}
