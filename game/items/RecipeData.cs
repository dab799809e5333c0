/*
 * Reads one row of the recipe table: what is needed, what it costs, what comes out and how likely
 * that is. One row is one level of a recipe. The metal costs are kept as the table gives them and
 * lowered for the hero each time they are read, while gold is exposed as it stands.
 */
namespace Gloamhold;

/// <summary>How a smith makes one thing of another. Several levels share one recipe.</summary>
public sealed class RecipeData(CsvRow row)
{
    /// <summary>
    /// The amounts before any reduction. They are private so that callers go through the properties
    /// below, which apply the hero's bonus.
    /// </summary>
    readonly RandomData._UINT _iron = row.Uint(12).Guarded(), _tong = row.Uint(13).Guarded(), _silver = row.Uint(14).Guarded();

    public readonly uint _idRecipe = row.Uint(1);
    /// <summary>
    /// Compared with eRecipeType by its number, so the order of that enum must match the table.
    /// </summary>
    public readonly uint _uType = row.Uint(2);
    public readonly uint _uLevel = row.Uint(3);
    public readonly uint _uPlayerLimtMapLevel = row.Uint(4); // the hero must have been so deep
    public readonly uint _idNameTxt = row.Uint(5);
    public readonly uint _idDescTxt = row.Uint(6);
    public readonly uint _idBaseItem = row.Uint(7);
    public readonly uint _idProductItem = row.Uint(8);
    public readonly RandomData._UINT _uAddExp = row.Uint(9).Guarded();
    public readonly uint _idMaterial = row.Uint(10);
    public readonly RandomData._UINT _uCostGold = row.Uint(11).Guarded();
    public readonly float[] _arrUpgradeRate = [row.Float(15), row.Float(16), row.Float(17), row.Float(18), row.Float(19)]; // by the number of iron blocks
    public readonly float _fMinRate = row.Float(20);
    public readonly float _fNormalRate = row.Float(21);

    // What metal it takes our hero.
    public uint _uCostIron => DataManager.Instance().PriceFor(_iron, eAddonEffectType.eAETReduceMineCostPercent);

    /// <summary>
    /// Worked out at each read, so a change in the hero's bonus counts at once.
    /// </summary>
    public uint _uCostTong => DataManager.Instance().PriceFor(_tong, eAddonEffectType.eAETReduceMineCostPercent);

    public uint _uCostSilver => DataManager.Instance().PriceFor(_silver, eAddonEffectType.eAETReduceMineCostPercent);

    public static bool Load(List<RecipeData> list) => Records.Load("@recipe", list, row => new(row));

    public string GetName() => Records.Text(_idNameTxt);

    public string GetDesc() => Records.Text(_idDescTxt);
}
