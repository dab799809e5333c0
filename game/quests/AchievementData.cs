/*
 * Reads one row of the achievement table into fields that don't change afterwards; Load fills a
 * list with such rows.
 */
namespace Gloamhold;

/// <summary>An achievement: what it counts, and the target and reward of each of its five steps.</summary>
public sealed class AchievementData(CsvRow row)
{
    public readonly eAchievementType _type = (eAchievementType)row.Uint(1);
    public readonly uint _uCanUse = row.Uint(2);
    public readonly uint _idNameTxt = row.Uint(3);
    public readonly uint _idDescTxt = row.Uint(4);
    /// <summary>
    /// Targets and rewards alternate: with five steps, the targets are in columns 5, 7, 9, 11 and
    /// 13, the gems in 6, 8, 10, 12 and 14.
    /// </summary>
    public readonly ArrayTemplate_UINT _arrData1 = row.GuardedColumns(5, CommonDefine._maxAchievementLevel, step: 2); // the targets
    public readonly ArrayTemplate_UINT _arrGemReward = row.GuardedColumns(6, CommonDefine._maxAchievementLevel, step: 2);
    public readonly string _icon = row.Text(15);

    public static bool Load(List<AchievementData> list) => Records.Load("@achievement", list, row => new(row));

    public string getName() => Records.Text(_idNameTxt);

    /// <summary>
    /// The text id serves as the key of the format, and the target fills its gap.
    /// </summary>
    public string getDesc(uint target) => GameApplication.Instance.Texts.Format(_idDescTxt.ToString(), GameApplication.GetWholeTxt(target));
}
