namespace Gloamhold;

/// <summary>What is the same for everybody, always.</summary>
public static class CommonDefine
{
    public const uint _version1 = 1, _version2 = 5, _version3 = 3; // what the client says of itself
    public const uint _buildversion = 125, _subbuildversion = 0;
    public const string _showBuildVersion = "1.0."; // the player reads this and the build

    /// <summary>As the player reads it.</summary>
    public static readonly string Version = $"V{_showBuildVersion}{_buildversion}.{_subbuildversion}";

    // The world.
    public const int _mapMaxBlockRow = 50; // and columns
    public const int _maxMonsterTeamMember = 4; // beside the one that the block shows

    // Fights.
    public const float _fDefaultHitRatePercent = .95f, _fDefaultHuntPercent = 1.5f; // how often a blow hits, and how many times a critical one counts
    public const int _CoolTimeGroupMax = 10;

    // Things. Rewards up to this id are currencies and grants, which take no room in the bag.
    public const int _CalcuteMaxItemID = 100;
    public const int _packageSize = 100, _storeSize = 350, _tempPackageSize = 80;
    public const int _OneKeySellMaxColorLevel = 6, _OneKeyPetAttrNum = 4, _OneKeyPetAttrVauleLevel = 7;
    public const int _itemGemSlotAmount = 3, _itemRandomPropertyAmount = 6;
    public static readonly uint[] _arrSuitCount = [2, 4, 6, 8, 10]; // worn pieces of a suit that bring something
    public const int _shop_items_max = 6, _snapshot_max = 10;

    // How much of everything there is, and is remembered.
    public const int _dropTableMaxItem = 5, _dropGroupTableMax = 50;
    public const int _maxAchievementLevel = 5, _maxGameResultLogAmount = 10, _maxGameResultItems = 15;
    public const int _maxMinePointsAmount = 30, _maxMineMaxLevel = 15;
    public const int _maxTaskAmount = 512, _maxTaskFlagStore = _maxTaskAmount / 32, _maxCurrentTask = 3;
    public const int _nLoginDayRewardMaxDay = 15, _nContinueLoginDayRewardMaxStep = 3;
}
