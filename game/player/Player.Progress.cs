namespace Gloamhold;

// How deep he has come, and how high in the tower.
public sealed partial class Player
{
    const int DailyTokens = 5;

    [Saved(Needed = true)] public RandomData._UINT _uMaxMapLevel;
    [Saved] public RandomData._UINT _uTowerPVELevMax, _uTowerPVELev;

    /// <summary>What he has left from one floor of the tower to the next.</summary>
    [Saved] public RandomData._INT64 _uTowerPVEHP, _uTowerPVEMP;

    public uint GetMaxMapLev() => _uMaxMapLevel.data;

    /// <summary>True if he has never been so deep.</summary>
    public bool SetMaxMapLev(uint lev)
    {
        if (lev <= GetMaxMapLev())
            return false;
        _uMaxMapLevel.data = lev;
        return true;
    }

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
}
