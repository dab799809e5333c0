namespace Gloamhold;

/// <summary>What the game knows: its tables and texts, the save, what servers told, and the player's smaller choices.</summary>
public sealed partial class DataManager
{
    // Which dollar prices don't cost six times as much in yuan.
    static readonly (uint Dollars, float Yuan)[] _yuan =
    [
        (6, 40), (10, 68), (15, 98), (20, 128), (25, 168), (30, 198), (50, 328), (60, 398), (100, 648), (154, 1000), (200, 1288), (300, 1988),
        (400, 2588), (500, 3288), (600, 3888), (700, 4500), (800, 5188), (900, 5888), (1000, 6480),
    ];

    // Which pets feed themselves, and on what.
    public readonly bool[] _oneKeyPetAttr = new bool[CommonDefine._OneKeyPetAttrNum];
    public readonly bool[] _oneKeyAttrVaule = new bool[CommonDefine._OneKeyPetAttrVauleLevel];
    public bool _oneKeyMaxAttr;

    [OfHero] public bool _useRaidTicket;
    [OfHero] public bool _bAutoRecast;
    [OfHero] public List<uint>? _arrAutoRecastSettings;

    /// <summary>The day on which he doesn't want to be asked any more whether he would like to skip a film.</summary>
    [OfHero] public uint _hideSkipADUI;

    /// <summary>How many chapters of the season's story were shown, and when that season began.</summary>
    [OfHero] public RandomData._INT _showSealedLandStory;
    [OfHero] public string _sealedLandBeginTime = "";

    // The fight of the moment, for the server's judgement.
    public uint _targetMonsterID, _targetPlayerID;
    public long _targetHpBegin, _targetHpEnd, _myHpBegin, _myHpEnd;
    public uint _enterFightTime, _leaveFightTime;
    public readonly List<long> _tarDamageList = [], _myDamageList = [];
    public float _plaDefense, _plaPiercing, _tarDefense, _tarPiercing;

    public static DataManager Instance() => GameApplication.Instance.Data;

    public static float GetRMBPrice(uint uDollar)
    {
        foreach (var (dollars, yuan) in _yuan)
            if (dollars == uDollar)
                return yuan;
        return uDollar * 6;
    }

    /// <summary>Something is on its way to the disk.</summary>
    public bool IsWriting => _saveFile.IsWriting || _copyFile?.IsWriting == true || _cacheFile.IsWriting;

    /// <summary>Writes what changed since the last time.</summary>
    /// <param name="atOnce">All is on the disk when this returns, also what it refused a moment ago.</param>
    /// <returns>False if the save is still to be written.</returns>
    public bool Write(bool atOnce = false)
    {
        bool saved = _saveFile.Write(atOnce); // if there is room for one file, it is this one
        _copyFile?.Write(atOnce);
        _cacheFile.Write(atOnce);
        return saved;
    }
}
