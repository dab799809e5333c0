namespace Gloamhold;

/// <summary>What is the same for everybody, always.</summary>
public static class CommonDefine
{
    public const uint _version1 = 1, _version2 = 5, _version3 = 3; // what the client says of itself
    public const uint _buildversion = 125, _subbuildversion = 0;
    public const string _showBuildVersion = "1.0."; // the player reads this and the build

    // The world.
    public const string pathPlayerPrefab = "prefabs/characters/player/player001", pathScenePrefabRoot = "cfg/map/";
    public const float _mapBlockWidth = 1.6f;
    public const int _mapMaxBlockRow = 50, _mapMaxBlockCol = 50;
    public const int _maxMonsterTeamMember = 4; // beside the one that the block shows

    // Fights.
    public const float _fDefaultHitRatePercent = .95f;
    public const float _camera_share_intensity = 1; // how hard a hit shakes the camera
    public const int _CoolTimeGroupMax = 10;
    public const int _RecordKillLastTimeMax = 50, _maxKillBossRecord = 3;

    // Things. Rewards up to this id are currencies and grants, which take no room in the bag.
    public const int _CalcuteMaxItemID = 100;
    public const int _packageSize = 100, _storeSize = 350, _tempPackageSize = 80;
    public const int _packageExtendCost = 24; // no more room is sold from this many fives on
    public const int _OneKeySellMaxColorLevel = 6, _OneKeyPetAttrNum = 4, _OneKeyPetAttrVauleLevel = 7;
    public const int _itemGemSlotAmount = 3, _itemRandomPropertyAmount = 6;
    public static readonly uint[] _arrSuitCount = [2, 4, 6, 8, 10]; // worn pieces of a suit that bring something
    public const int _shop_items_max = 6, _snapshot_max = 10;

    // How much of everything there is, and is remembered.
    public const int _dropTableMaxItem = 5, _dropGroupTableMax = 50;
    public const int _maxAchievementLevel = 5, _maxGameResultLogAmount = 10, _maxGameResultItems = 15;
    public const int _maxMinePointsAmount = 30, _maxMineMaxLevel = 15;
    public const int _maxProduceLevel = 15, _maxProduceIronBlockAmount = 5;
    public const int _maxTaskAmount = 512, _maxTaskFlagStore = _maxTaskAmount / 32, _maxCurrentTask = 3;
    public const int _maxConstellationSlot = 4, _nExploreResultTypeMaxRecord = 5;
    public const int _nLoginDayRewardMaxDay = 15, _nContinueLoginDayRewardMaxStep = 3;

    /// <summary>The game's day begins when this clock, eight hours ahead of the server's, shows midnight.</summary>
    public const int _nTimeZoneOffsetSecond = 28800;

    // The picture: the share of its pixels that is drawn, and where the cameras stand.
    public const int _HighGraphic = 100, _MidiumGraphic = 60, _LowGraphic = 50;
    public const float _fNormalGameCameraHeight = 15, _fNormalGameCameraDepth = 15;
    public const float _fSpecialGameCameraHeight = 27.5f, _fSpecialGameCameraDepth = 19.68932f;
    public const float _fFightCameraHeight = 5, _fFightGameCameraDepth = 15;

    // What the player reads while the game starts, in the order of its languages.
    public static readonly string[] _arrGetCFGTips = ["Getting server configuration", "正在获取服务器配置", "正在獲取服務器配置", "Получение конфигурации сервера"];
    public static readonly string[] _arrResourceTips = ["Resource loading", "资源加载中", "資源加載中", "Загрузка"];
    public static readonly string[] _arrReloadPatch =
    [
        "Error loading server configuration, please try again", "加载服务器配置出错，请重试", "加載服務器配置出錯，請重試",
        "Ошибка при загрузке конфигурации сервера, пожалуйста, попробуйте еще раз",
    ];
    public static readonly string[] _arrPathTips = ["Downloading resources", "资源下载中", "資源下載中", "Скачать ресурс\u00a0"];

    /// <summary>The address that players share, once the server has told one.</summary>
    public static string _share_url = "";

    /// <summary>How far the talk with the server has come: 0 begun, 1 addresses, 2 configuration, 3 patch on its way, 4 there, 5 failed.</summary>
    public static int _loading_index;
}
