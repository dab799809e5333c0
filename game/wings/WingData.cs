namespace Gloamhold;

/// <summary>The hero's wings at one point of their growth: seventeen tiers of five stars, each star with five corners.</summary>
public sealed class WingData(CsvRow row)
{
    public const uint _WING_OPEN_MAPLEVEL_ = 200;
    public const uint _WING_STAR_MAX_LEVEL_ = 5;
    public const uint _WING_MAX_STEP_LEVEL = 17;

    public readonly uint _idLevel = row.Uint(1); // the tier
    public readonly uint _uStarLevel = row.Uint(2);
    public readonly uint _uCornerLevel = row.Uint(3);
    public readonly uint _idNameTxt = row.Uint(4);
    public readonly uint _idDescTxt = row.Uint(5);
    public readonly string _prefab = row.Text(6);
    public readonly string _strIcon = row.Text(7);
    public readonly uint _idUpgradeStarItem = row.Uint(8); // the material that this point of growth costs
    public readonly CUpdateStarInfo[] _ListUpdateStar = [new(row.Text(9))]; // always a single entry
    public readonly RandomData._UINT _uOldCost = row.Uint(10).Guarded();
    public readonly RoleAttr _attr = RoleAttr.Read(row, 11);

    /// <summary>The amount of material that a new star or tier costs the hero, with his advantages.</summary>
    public uint _uComposeNeedCnt => DataManager.Instance().PriceFor(_ListUpdateStar[0].BaseNeed, eAddonEffectType.eAETReduceWingLevelCostPercent);

    public static bool Load(List<WingData> list) => Records.Load("@wing", list, row => new(row));

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);
}
