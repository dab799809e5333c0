/*
 * Holds the tower's rows and finds the one whose layer range, both ends included, contains the
 * given layer.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<TowerPveData> _arrTowerPveData = [];

    public TowerPveData? GetTowerPveData(uint lev) => _arrTowerPveData.Find(tower => tower._uLimitLevLow <= lev && lev <= tower._uLimitLevHigh);

    [Loads(20, "@towerpve", "LoadTowerPveData failed!")]
    bool LoadTower() => TowerPveData.Load(_arrTowerPveData);
}
