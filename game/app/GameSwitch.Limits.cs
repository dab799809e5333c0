namespace Gloamhold;

public static partial class GameSwitch
{
    const int AsBalanced = -1; // the balance says how many

    // Sweeping layers: its seconds, the layer that opens it, the minutes that a video saves, and such videos a day.
    [SwitchKey("raidTime")] public static uint _raidTime = DefaultRaidTime;
    [SwitchKey("raidLayer")] public static uint _raidLayer = 100;
    [SwitchKey("videoRaid")] public static uint _videoForRaidTime = 10; // minutes
    [SwitchKey("raidtimenum")] public static int _nRaidTimeNum = 3;

    // Draws a day, and which of them can't fail.
    [SwitchKey("callsolotperday")] public static int _nCallSlotTime = 10000;
    [SwitchKey("callmustget")] public static int _nCallSlotMustGet = 20;
    [SwitchKey("artifactsolotperday")] public static int _nArtifactSlotTime = 10000;
    [SwitchKey("artifactmustget")] public static int _nArtifactSlotMustGet = 30;
    public static int _uMaxRefreshTimes = 20; // of each shop and of the lottery

    // What can be had for a video, so many times a day.
    [SwitchKey("addgemnum")] public static int _nGemVideoNum = AsBalanced;
    [SwitchKey("addfoodnum")] public static int _nEnergyVideoNum = AsBalanced;
    [SwitchKey("adSlotTimes")] public static int _adSlotTimes = 1;
    [SwitchKey("callsolotvideo")] public static int _nCallSlotVideoTime = 1;
    [SwitchKey("slotfreshtime")] public static int _nSlotRefreshTime = 1;
    [SwitchKey("shopvideonum")] public static int _nShopVideoNum = 2;
    [SwitchKey("getshopitemnum")] public static int _nGetShopItemNum = 1; // of what lies first on the shelf for gems
    [SwitchKey("petchipnum")] public static uint[] _ListPetNumVideo = [1, 2, 3, 4, 5]; // which of them bring a pet shard
    [SwitchKey("towervideonum")] public static int _nTowerVideoNum = 1; // behind each floor
    [SwitchKey("monstercardvideonum")] public static int _nMonsterCardVideoNum = 2;
    [SwitchKey("monstercardrewardnum")] public static int _nMonsterCardChipNum = 1; // chips for each
    [SwitchKey("prizevideonum")] public static int _nPrizeVideoNum = 1; // for a mission or an achievement …
    [SwitchKey("taskvideomulti")] public static int _nTaskVideoMulti = 1; // … which pays so many times more
    [SwitchKey("achivideoremulti")] public static int _nAchiVideoMulti = 1;
    [SwitchKey("deadvideonum")] public static int _nDeadVideoNum = 1;
    [SwitchKey("skipadtimes")] public static int _skipADTimes = 1; // so many need not be watched

    /// <summary>The day on which nobody is asked about skipping videos.</summary>
    public static uint _hideSkipADUI;

    [SwitchKey("firstBuyResetTime")] public static uint _firstBuyResetTime;
    [SwitchKey("demoncheck")] public static uint _equipmentDemonCheckLv = 50;
    [SwitchKey("pvpfightoffset")] public static uint _PVPFightOffset; // the gap in power for each more status …
    [SwitchKey("pvpfightstatus")] public static uint _PVPFightStatus; // … of this kind
    [SwitchKey("randeventid")] public static uint[] _ListRandEventID = []; // layer events that don't come up
    [SwitchKey("removeStatus")] public static uint[] _removeStatus = []; // taken from everybody once
    [SwitchKey("storeTips")] public static uint _storeTipsID = 40100000; // a text

    /// <summary>After so many unanswered questions in a row the player is told.</summary>
    [SwitchKey("FAILTIMES")] public static uint FAILTIMES = 6;

    /// <summary>The most notes that are sent at a time.</summary>
    [SwitchKey("maxlognum")] public static int _nMaxLogMsgNum = 100;
}
