/*
 * Turns each row of the recipe table into a record whose fields are read once, by column number,
 * when Load builds it. Only the raw metal amounts stay private; the cost properties put them
 * through the discount at each read.
 */
namespace Gloamhold;

/// <summary>A level of a recipe, which makes an item out of another one and metal. The game itself uses no recipes.</summary>
public sealed class RecipeData(CsvRow row)
{
    /// <summary>
    /// Also shifts the columns after the rates: with 5, the rates fill columns 15 to 19, _fMinRate
    /// is column 20 and _fNormalRate column 21.
    /// </summary>
    const int RateCount = 5;

    readonly uint _iron = row.Uint(12), _copper = row.Uint(13), _silver = row.Uint(14);

    public readonly uint _idRecipe = row.Uint(1);
    public readonly eRecipeType _uType = (eRecipeType)row.Uint(2);
    public readonly uint _uLevel = row.Uint(3);
    public readonly uint _uPlayerLimtMapLevel = row.Uint(4);
    public readonly uint _idNameTxt = row.Uint(5);
    public readonly uint _idDescTxt = row.Uint(6);
    public readonly uint _idBaseItem = row.Uint(7);
    public readonly uint _idProductItem = row.Uint(8);
    public readonly uint _uAddExp = row.Uint(9);
    public readonly uint _idMaterial = row.Uint(10);
    public readonly uint _uCostGold = row.Uint(11);
    public readonly float[] _arrUpgradeRate = [.. Enumerable.Range(15, RateCount).Select(row.Float)];
    public readonly float _fMinRate = row.Float(15 + RateCount);
    public readonly float _fNormalRate = row.Float(16 + RateCount);

    /// <summary>The price in metal, with the hero's discount.</summary>
    public uint _uCostIron => Price(_iron);
    public uint _uCostTong => Price(_copper);
    public uint _uCostSilver => Price(_silver);

    public string GetName() => Records.Text(_idNameTxt);

    public string GetDesc() => Records.Text(_idDescTxt);

    public static bool Load(List<RecipeData> list) => Records.Load("@recipe", list, row => new(row));

    /// <summary>
    /// Asks for the discount anew on each call, so nothing is cached here. _uCostGold doesn't pass
    /// through it and stays the table's amount.
    /// </summary>
    static uint Price(uint metal) => DataManager.Instance().PriceFor(metal, eAddonEffectType.eAETReduceMineCostPercent);
}
