namespace Gloamhold;

/// <summary>The data of the game: tables and texts, the save, data from the server, and small choices of the player.</summary>
public sealed partial class DataManager
{
    // Prices in dollars, and the same prices in yuan. For all others, a dollar is six yuan.
    static readonly (uint Dollars, float Yuan)[] _yuan =
    [
        (6, 40), (10, 68), (15, 98), (20, 128), (25, 168), (30, 198), (50, 328), (60, 398), (100, 648), (154, 1000), (200, 1288), (300, 1988),
        (400, 2588), (500, 3288), (600, 3888), (700, 4500), (800, 5188), (900, 5888), (1000, 6480),
    ];

    // The attributes and qualities that a pet keeps when it trains by itself.
    public readonly bool[] _oneKeyPetAttr = new bool[CommonDefine._OneKeyPetAttrNum];
    public readonly bool[] _oneKeyAttrVaule = new bool[CommonDefine._OneKeyPetAttrVauleLevel];
    public bool _oneKeyMaxAttr;

    [OfHero] public bool _useRaidTicket;
    [OfHero] public bool _bAutoRecast;
    [OfHero] public List<uint>? _arrAutoRecastSettings;

    /// <summary>The start of the day on which the player doesn't want to be asked about skipping films.</summary>
    [OfHero] public uint _hideSkipADUI;

    /// <summary>The number of chapters that the player has seen of the sealed land's story, and the start of the season to which they belong.</summary>
    [OfHero] public RandomData._INT _showSealedLandStory;
    [OfHero] public string _sealedLandBeginTime = "";

    // Data about the current fight, which the server checks.
    [OfHero] public uint _targetMonsterID, _targetPlayerID;
    [OfHero] public long _targetHpBegin, _targetHpEnd, _myHpBegin, _myHpEnd;
    [OfHero] public uint _enterFightTime, _leaveFightTime;
    [OfHero] public List<long> _tarDamageList = [], _myDamageList = [];
    [OfHero] public float _plaDefense, _plaPiercing, _tarDefense, _tarPiercing;

    public static DataManager Instance() => GameApplication.Instance.Data;

    public static float GetRMBPrice(uint uDollar)
    {
        foreach (var (dollars, yuan) in _yuan)
            if (dollars == uDollar)
                return yuan;
        return uDollar * 6;
    }

    /// <summary>True while a file is being written.</summary>
    public bool IsWriting => _saveFile.IsWriting || _copyFile?.IsWriting == true || _cacheFile.IsWriting;

    /// <summary>Writes all files that have changed.</summary>
    /// <param name="atOnce">True to wait until all files are on the disk, and to try even those that have just failed.</param>
    /// <returns>False if the save is not written yet.</returns>
    public bool Write(bool atOnce = false)
    {
        bool saved = _saveFile.Write(atOnce); // first, because there may be room for only one file
        _copyFile?.Write(atOnce);
        _cacheFile.Write(atOnce);
        return saved;
    }
}
