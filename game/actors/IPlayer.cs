namespace Gloamhold;

/// <summary>A hero: the player's own or a rival.</summary>
public abstract partial class IPlayer : IRole
{
    public const uint NoDemon = uint.MaxValue, FirstFace = 1, FirstFrame = 22, PlainSkin = 1;
    public const int GearSlots = (int)UIEquipmentType.eEquipMax;

    const int FaceCount = 12;
    const string NoName = "NONAME";

    public uint _idPlayer, _idServer, _uFace, _uFrame, _uWingLevel, _uWingStars, _uCornerLevel, _idWingView, _uWingUpgradeStepLoseTimes;

    /// <summary>The number of the build that last updated the hero's save.</summary>
    public uint _lastBuildVersion = CommonDefine._buildversion;
    public string _strAccID = "", _sName = NoName;
    public bool _bGetFromServer = true, _bReturnWing; // _bReturnWing: true once the hero got back what older rules took for his wings
    public RandomData._UINT _uLevel, _uStrVal, _uIntVal, _uAgiVal, _uVitVal, _uVipLevel, _curSkin, _curRideID, _uCurWingLevelCost;

    public readonly List<Pet> _listPet = [];
    public readonly List<uint> _arrSkin = [PlainSkin];
    public readonly Dictionary<uint, Ride> _dicRide = [];
    public readonly Dictionary<uint, int> _dicArtifactStar = [], _dicArtifactLevel = [];

    /// <summary>For each gear slot: the levels of its strengthening and of its enchantment (Demon), and which of two paths the enchantment takes; <see cref="NoDemon"/> for none.</summary>
    public readonly ArrayTemplate_UINT _arrEquipmentStrengthen = new(GearSlots), _arrEquipmentDemonLev = new(GearSlots), _arrEquipmentDemonType = new(GearSlots);

    protected IPlayer()
    {
        _uLevel.data = 1;
        (_uFace, _uFrame) = ((uint)Random.Shared.Next(FaceCount), FirstFrame); // not from the game's own random numbers, because rivals are also created on other threads
        _equipPackage = new(this, GearSlots);
        for (int slot = 0; slot < GearSlots; slot++)
        {
            _equipPackage.SetOpen(slot, true);
            _arrEquipmentDemonType[slot] = NoDemon;
        }
        _playerSkill = new(this);
    }

    public PlayerSkill _playerSkill { get; }

    /// <summary>The gear that the hero wears, one slot for each <see cref="UIEquipmentType"/>.</summary>
    public ItemPackage _equipPackage { get; }

    public Artifact? _Artifact { get; protected set; }

    /// <summary>True if the player has given the hero a name.</summary>
    public bool HasName => _sName != NoName;

    public void SetName(string name) => _sName = name;

    public override string GetName() => _sName;

    public override uint GetLevel() => _uLevel.data;

    public override string GetFaceUrl() => DataManager.Instance().GetHeaderBoard(_uFace, true)?._strICON ?? "";

    public override int GetStrengthVal() => AddPoints(base.GetStrengthVal(), _uStrVal);

    public override int GetIntellectVal() => AddPoints(base.GetIntellectVal(), _uIntVal);

    public override int GetAgillityVal() => AddPoints(base.GetAgillityVal(), _uAgiVal);

    public override int GetVitalityVal() => AddPoints(base.GetVitalityVal(), _uVitVal);

    public PlayerSkill GetPlayerSkill() => _playerSkill;

    public ItemPackage GetEquipPackage() => _equipPackage;

    public virtual bool IsMoving() => false;

    public override float GetColliderBoxY() => 2.2f;

    static int AddPoints(int own, RandomData._UINT points) => (int)Math.Min(int.MaxValue, own + (long)points.data);
}
