namespace Gloamhold;

// His daily climb of the tower.
public sealed partial class Player
{
    const int Dice = 100;

    [Saved] public RandomData._UINT _uTowerPVELevMax, _uTowerPVELev;

    /// <summary>What he has left from one floor of the tower to the next.</summary>
    [Saved] public RandomData._INT64 _uTowerPVEHP, _uTowerPVEMP;

    [Saved("towerchests")] TowerChests? _towerChests;

    /// <summary>What waits behind the floor that he has beaten. It stays until he goes on.</summary>
    public TowerChests? TowerChests => _towerChests;

    public uint GetTowerPveLev() => _uTowerPVELev.data;

    /// <summary>Everybody from the floors is beaten for today.</summary>
    public bool HasClearedTower => GetTowerPveLev() > TowerPveData.TOWERPVE_MAX;

    /// <summary>The tower for heroes who have been as deep as he.</summary>
    public TowerPveData? Tower => DataManager.Instance().GetTowerPveData(GetMaxMapLev());

    /// <summary>Begins the day's climb, unless it is under way.</summary>
    public void OpenTowerPVE()
    {
        if (_uTowerPVELev.data > 1)
            return;
        _uTowerPVELev.data = 1;
        (_uTowerPVEHP.data, _uTowerPVEMP.data) = (GetTowerMaxHp(), GetTowerMaxMp());
    }

    public void SetTowerPveLev(uint lev)
    {
        _uTowerPVELev.data = lev;
        _uTowerPVELevMax.data = Math.Max(_uTowerPVELevMax.data, lev);
    }

    /// <summary>He has beaten a floor: the next one waits, with what he has left, and three chests before it.</summary>
    public void WinTowerFloor(TowerPveData tower, uint floor, SideResult result)
    {
        _towerChests = new(tower, floor);
        if (GetTowerPveLev() == floor)
        {
            SetTowerPveLev(floor + 1);
            (_uTowerPVEHP.data, _uTowerPVEMP.data) = (Math.Max(1, result.HeroHp), result.HeroMp); // even if he fell with his foe
        }
        else // a new day has begun meanwhile, and with it a new climb: only his record has grown
            _uTowerPVELevMax.data = Math.Max(_uTowerPVELevMax.data, floor + 1);
        Did(Deed.WonTowerFight);
    }

    /// <summary>Opens a chest; all but the first one for gems. Null if it is open, or he lacks them.</summary>
    /// <param name="film">He has watched one for it instead.</param>
    public CItemInfo? OpenTowerChest(int chest, bool film = false)
    {
        if (TowerChests is not { } chests || chests[chest] != TowerChests.Closed || !film && !Pay(chests.PriceFor(this), nameof(OpenTowerChest)))
            return null;
        var prize = chests.Open(chest, GameApplication.Instance.GetRandom().Whole(0, Dice), film);
        GetReward(prize._uItemID, prize._nItemNum, nameof(OpenTowerChest), GainKind.Promised);
        return prize;
    }

    /// <summary>He leaves what is still closed.</summary>
    public void LeaveTowerChests()
    {
        _towerChests = null;
        DataManager.Instance().SaveUserData();
    }
}
