namespace Gloamhold;

// The hero's daily climb of the tower.
public sealed partial class Player
{
    const int ChestDrawRange = 100;

    [Saved] public RandomData._UINT _uTowerPVELevMax, _uTowerPVELev; // the next floor to beat: the highest ever, and that of today

    /// <summary>The health and mana that the hero takes from one floor of the tower to the next.</summary>
    [Saved] public RandomData._INT64 _uTowerPVEHP, _uTowerPVEMP;

    [Saved("towerchests")] TowerChests? _towerChests;

    /// <summary>The chests behind the last beaten floor; null once the hero has gone on.</summary>
    public TowerChests? TowerChests => _towerChests;

    public uint GetTowerPveLev() => _uTowerPVELev.data;

    /// <summary>True if the hero has beaten all floors of the tower today.</summary>
    public bool HasClearedTower => GetTowerPveLev() > TowerPveData.TOWERPVE_MAX;

    /// <summary>The monsters and prizes of the tower for the hero's depth.</summary>
    public TowerPveData? Tower => DataManager.Instance().GetTowerPveData(GetMaxMapLev());

    /// <summary>Begins the day's climb with full health and mana, unless the hero has beaten a floor already.</summary>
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

    /// <summary>Counts a floor as beaten. The hero gets three chests, and keeps his remaining health and mana for the next floor.</summary>
    public void WinTowerFloor(TowerPveData tower, uint floor)
    {
        _towerChests = new(tower, floor);
        if (GetTowerPveLev() == floor)
        {
            SetTowerPveLev(floor + 1);
            KeepTowerHealth(floor);
        }
        else // a new day has begun during the fight, and with it a new climb: only the record counts
            _uTowerPVELevMax.data = Math.Max(_uTowerPVELevMax.data, floor + 1);
        Did(Deed.WonTowerFight);
    }

    /// <summary>Keeps the health and mana that the hero has left after a floor for the next one, unless a new climb has begun.</summary>
    public void KeepTowerHealth(uint floor)
    {
        if (GetTowerPveLev() == floor + 1)
            (_uTowerPVEHP.data, _uTowerPVEMP.data) = (Math.Max(1, GetHp()), GetMp()); // at least 1, even if the hero fell together with his foe
    }

    /// <summary>Opens a chest. All but the first cost gems or a film. Returns null if it is open already, or if the hero lacks the gems.</summary>
    /// <param name="film">True if the player has watched a film instead of paying gems.</param>
    public CItemInfo? OpenTowerChest(int chest, bool film = false)
    {
        if (TowerChests is not { } chests || chests[chest] != TowerChests.Closed || !film && !Pay(chests.PriceFor(this), nameof(OpenTowerChest)))
            return null;
        var prize = chests.Open(chest, GameApplication.Instance.GetRandom().Whole(0, ChestDrawRange), film);
        GetReward(prize._uItemID, prize._nItemNum, nameof(OpenTowerChest), GainKind.Promised);
        return prize;
    }

    /// <summary>Gives up the chests that are still closed.</summary>
    public void LeaveTowerChests()
    {
        _towerChests = null;
        DataManager.Instance().SaveUserData();
    }
}
