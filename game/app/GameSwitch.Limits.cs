namespace Gloamhold;

public static partial class GameSwitch
{
    // Full-screen adverts: from which hero's level and layer on, and the seconds between two; 0 for none.
    public static uint _uFullAdPlayerLv;
    public static uint _uFullAdPlayerMap = 5;
    public static uint _uFullAdInterval;
    public static uint _uFullAdLastTime;

    // How often progress is also kept by the server. Where there are two, a number is drawn from the first up to the second.
    [SwitchKey("upload")] public static int _nSetUploadInterval = 2;
    [SwitchKey("gemUploadSet")] public static uint _gemUploadSet = 3;
    [SwitchKey("wingSUTmin")] public static int _wingStarUploadTimeMin = 9;
    [SwitchKey("wingSUTmax")] public static int _wingStarUploadTimeMax = 15;
    [SwitchKey("petTUTmin")] public static int _petUploadTimeMin = 10;
    [SwitchKey("petTUTmax")] public static int _petUploadTimeMax = 30;
    [SwitchKey("equipTUTmin")] public static int _equipUploadTimeMin = 5;
    [SwitchKey("equipTUTmax")] public static int _equipUploadTimeMax = 10;
    [SwitchKey("rideupgradecheck")] public static int _nUpgradeRideCheckTimes = 20;

    // Sweeping layers: its seconds, the layer that opens it, the minutes that a video saves, and such videos in a sweep and a day.
    [SwitchKey("raidTime")] public static uint _raidTime = DefaultRaidTime;
    [SwitchKey("raidLayer")] public static uint _raidLayer = 100;
    [SwitchKey("videoRaid")] public static uint _videoForRaidTime = 10; // minutes
    [SwitchKey("videoTimesForRaid")] public static uint _videoTimesForRaidPerRound;
    [SwitchKey("raidtimenum")] public static int _nRaidTimeNum = 3;

    // Draws a day, and which of them can't fail.
    [SwitchKey("callsolotperday")] public static int _nCallSlotTime = 10000;
    [SwitchKey("callmustget")] public static int _nCallSlotMustGet = 20;
    [SwitchKey("artifactsolotperday")] public static int _nArtifactSlotTime = 10000;
    [SwitchKey("artifactmustget")] public static int _nArtifactSlotMustGet = 30;
    public static int _uMaxRefreshTimes = 20; // of each shop and of the lottery

    // What can be had for a video, so many times a day.
    [SwitchKey("adSlotTimes")] public static int _adSlotTimes = 1;
    [SwitchKey("callsolotvideo")] public static int _nCallSlotVideoTime = 1;
    [SwitchKey("slotfreshtime")] public static int _nSlotRefreshTime = 1;
    [SwitchKey("shopvideonum")] public static int _nShopVideoNum = 2;
    [SwitchKey("getshopitemnum")] public static int _nGetShopItemNum;
    [SwitchKey("towervideonum")] public static int _nTowerVideoNum = 1; // behind each floor
    [SwitchKey("monstercardvideonum")] public static int _nMonsterCardVideoNum = 2;
    [SwitchKey("monstercardrewardnum")] public static int _nMonsterCardChipNum = 1; // chips for each
    [SwitchKey("pvprefreshnum")] public static int _nPvpRefreshNum;
    [SwitchKey("deadvideonum")] public static int _nDeadVideoNum = 1;
    [SwitchKey("taskvideomulti")] public static int _nTaskVideoMulti; // so many more times the reward
    [SwitchKey("achivideoremulti")] public static int _nAchiVideoMulti;
    [SwitchKey("videocooltime")] public static int _nVideoCoolTime; // seconds between two
    [SwitchKey("skipadtimes")] public static int _skipADTimes = 1; // so many need not be watched
    [SwitchKey("petchipnum")] public static int[] _ListPetNumVideo = []; // after so many videos there is a chip

    /// <summary>The day on which the player does not want to be asked about skipping videos.</summary>
    public static uint _hideSkipADUI;

    [SwitchKey("sharereward")] public static int _ShareReward = 20;
    [SwitchKey("sharetime")] public static int _nShareTimePerDay = 3;
    [SwitchKey("sharePetChip")] public static int _sharePetChip;

    [SwitchKey("firstBuyResetTime")] public static uint _firstBuyResetTime;
    [SwitchKey("demoncheck")] public static uint _equipmentDemonCheckLv = 50;
    [SwitchKey("pvpfightoffset")] public static uint _PVPFightOffset; // the gap in power for each more status …
    [SwitchKey("pvpfightstatus")] public static uint _PVPFightStatus; // … of this kind
    [SwitchKey("randeventid")] public static uint[] _ListRandEventID = []; // layer events that don't come up
    [SwitchKey("removeStatus")] public static uint[] _removeStatus = []; // taken from everybody once
    [SwitchKey("logloginday")] public static int _nLogEnterLevDays = 1;
    [SwitchKey("storeTips")] public static uint _storeTipsID = 40100000; // a text
    [SwitchKey("communitygroup")] public static string _strCommunityGroup = "";
    [SwitchKey("communityurl")] public static string _strUrl = "";

    /// <summary>How far the rules for players under age hold.</summary>
    public static int _nSwitchRealName;
}
