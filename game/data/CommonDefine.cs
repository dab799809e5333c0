namespace Gloamhold;

/// <summary>Constants of the game that neither tables nor the server can change.</summary>
public static class CommonDefine
{
    public const uint _version1 = 1, _version2 = 5, _version3 = 3; // the version of the save format
    public const uint _buildversion = 125, _subbuildversion = 0;
    public const string _showBuildVersion = "1.0."; // shown to the player before the build number

    /// <summary>The full version number as the player sees it.</summary>
    public static readonly string Version = $"V{_showBuildVersion}{_buildversion}.{_subbuildversion}";

    // Layers.
    public const int _mapMaxBlockRow = 50; // rows and columns of blocks
    public const int _maxMonsterTeamMember = 4; // besides the monster that is visible on the layer

    // Fights.
    public const float _fDefaultHitRatePercent = .95f, _fDefaultHuntPercent = 1.5f; // the chance of a hit, and the damage factor of a critical blow
    public const int _CoolTimeGroupMax = 10;

    // Items. Ids up to the first number belong to currencies and other rewards that take no room in the bag.
    public const int _CalcuteMaxItemID = 100;
    public const int _packageSize = 100, _storeSize = 350, _tempPackageSize = 80;
    public const int _OneKeySellMaxColorLevel = 6, _OneKeyPetAttrNum = 4, _OneKeyPetAttrVauleLevel = 7;
    public const int _itemGemSlotAmount = 3, _itemRandomPropertyAmount = 6;
    public static readonly uint[] _arrSuitCount = [2, 4, 6, 8, 10]; // the numbers of worn pieces for which a suit gives a bonus
    public const int _shop_items_max = 6, _snapshot_max = 10;

    // Sizes of tables and lists.
    public const int _dropTableMaxItem = 5, _dropGroupTableMax = 50;
    public const int _maxAchievementLevel = 5, _maxGameResultLogAmount = 10, _maxGameResultItems = 15;
    public const int _maxMinePointsAmount = 30, _maxMineMaxLevel = 15;
    public const int _maxTaskAmount = 512, _maxTaskFlagStore = _maxTaskAmount / 32, _maxCurrentTask = 3;
    public const int _nLoginDayRewardMaxDay = 15, _nContinueLoginDayRewardMaxStep = 3;
}
