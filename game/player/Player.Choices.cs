namespace Gloamhold;

// How he likes to play, which lessons and news he knows, and who he is to the server.
public sealed partial class Player
{
    public const int QuickSlots = 5;

    /// <summary>How he is led: 0 by a tap on the place, others by a pad.</summary>
    [Saved("CtrlType")] public RandomData._UINT _uCtrlType;

    /// <summary>The things that lie at hand.</summary>
    [Saved("shortcurbar")] public readonly ArrayTemplate_UINT _arrShortcutBar = new(QuickSlots);

    /// <summary>Which colours of gear are sold together, in the bag and on a sweep.</summary>
    [Saved] public readonly bool[] _oneKeySell = new bool[CommonDefine._OneKeySellMaxColorLevel];
    [Saved("_RaidOneKeySell")] public readonly bool[] _oneKeyRaidAutoSell = new bool[CommonDefine._OneKeySellMaxColorLevel];

    /// <summary>1 if he may let properties be rolled until they suit him.</summary>
    [Saved("AutoRecast")] public RandomData._UINT _uAutoRecast;

    /// <summary>In the tower he watches videos for more.</summary>
    [Saved] public bool _bTowerVideo = true;

    /// <summary>What he wears or has learned is no longer as he last put it by.</summary>
    [Saved("changeSnapshot")] public bool _changeSnapshot;

    /// <summary>The lessons that he has had, a bit for each.</summary>
    [Saved("freshman")] public ulong _uLearnFlag;

    /// <summary>The monster cards have been dealt out to him.</summary>
    [Saved] public bool _bInitCard;

    /// <summary>The last notice that he has read, the gems that news have brought, and the gifts for those who follow them.</summary>
    [Saved] public RandomData._UINT _uNoticeVersion, _uComGem, _uSocialLoginReward;
    [Saved] public bool _bFollowSns;

    /// <summary>The money that he was to get back has come, as vouchers.</summary>
    [Saved] public bool _bHaveGetVoucher;

    /// <summary>The event of the new year that he takes part in, and how deep he had come when it met him.</summary>
    [Saved("NewYearID")] public RandomData._UINT _uNewYearID;
    [Saved("NewYearLayer")] public RandomData._UINT _uNewYearLayer;

    [Saved("accid")] public RandomData._UINT _accountID;

    /// <summary>The account has said who plays, and that he is of age.</summary>
    [Saved] public bool _bHaveRealName, _isHaveAdult;

    /// <summary>When the server last let him in, and last gave him back a save.</summary>
    [Saved] public RandomData._UINT _uLastLoginServerTime, _uLastRecoveryDataTime;

    /// <summary>The number of the last thing that was noted about what he gained and paid.</summary>
    [Saved] public ulong _nLogID;

    /// <summary>Not 0 while the server holds something for him.</summary>
    [Saved] public RandomData._UINT _uRewardFlag;

    bool _bAutoReflashShop;

    /// <summary>The shop for coins has new goods when he next looks.</summary>
    public bool IsAutoReflashNormalShop() => _bAutoReflashShop;

    public void SetAutoReflashNormalShop(bool bReflash) => _bAutoReflashShop = bReflash;
}
