namespace Gloamhold;

// How he likes to play, which lessons and news he knows, and who he is to the server.
public sealed partial class Player
{
    public const int QuickSlots = 5;

    /// <summary>The things that lie at hand.</summary>
    [Saved("shortcurbar")] public readonly ArrayTemplate_UINT _arrShortcutBar = new(QuickSlots);

    /// <summary>Which colours of gear are sold together, in the bag and on a sweep.</summary>
    [Saved] public readonly bool[] _oneKeySell = new bool[CommonDefine._OneKeySellMaxColorLevel];
    [Saved("_RaidOneKeySell")] public readonly bool[] _oneKeyRaidAutoSell = new bool[CommonDefine._OneKeySellMaxColorLevel];

    /// <summary>1 if he may let properties be rolled until they suit him.</summary>
    [Saved("AutoRecast")] public RandomData._UINT _uAutoRecast;

    /// <summary>What he wears or has learned is no longer as he last put it by.</summary>
    [Saved("changeSnapshot")] public bool _changeSnapshot;

    /// <summary>The lessons that he has had, a bit for each.</summary>
    [Saved("freshman")] public ulong _uLearnFlag;

    /// <summary>The last notice that he has read.</summary>
    [Saved] public RandomData._UINT _uNoticeVersion;

    /// <summary>The event of the new year that he takes part in, and how deep he had come when it met him.</summary>
    [Saved("NewYearID")] public RandomData._UINT _uNewYearID;
    [Saved("NewYearLayer")] public RandomData._UINT _uNewYearLayer;

    [Saved("accid")] public RandomData._UINT _accountID;

    /// <summary>The number of the last thing that was noted about what he gained and paid.</summary>
    [Saved] public ulong _nLogID;
}
