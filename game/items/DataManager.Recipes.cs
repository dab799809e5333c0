/*
 * Holds the recipes, the rebuilding data and the smith's levels, and answers questions about them.
 * The Loads methods fill the tables, and the lookups read them. The three produce arrays belong
 * together: the same index in each is the same level, with level 1 at index 0.
 */
namespace Gloamhold;

// What is made of other things.
public sealed partial class DataManager
{
    /// <summary>
    /// The answer when no higher level is left, so large that it reads as out of reach.
    /// </summary>
    const uint ProducedEnough = 100000000;

    public readonly KeyedList<(uint Recipe, uint Base), RecipeData> _arrRecipeData = new(static recipe => (recipe._idRecipe, recipe._idBaseItem));
    public readonly KeyedList<uint, RebuildData> _arrRebuildData = new(static data => data._idOrder);
    public readonly ArrayTemplate_UINT _arrProduceExp = new(CommonDefine._maxProduceLevel);
    public readonly ArrayTemplate_UINT _arrProduceIronBlockMax = new(CommonDefine._maxProduceLevel);
    public readonly ArrayTemplate_UINT _arrProduceMaterialMax = new(CommonDefine._maxProduceLevel);

    public RebuildData? GetRebuildData(uint order) => _arrRebuildData.Of(order);

    /// <summary>
    /// A recipe id alone isn't enough, since its levels share it; the base item tells them apart.
    /// </summary>
    public RecipeData? GetRecipeData(uint idRecipe, uint idBaseItemID) => _arrRecipeData.Of((idRecipe, idBaseItemID));

    /// <summary>Recipes by type, each once; the type after the last one stands for all.</summary>
    public uint GetRecipeTypeAmount(eRecipeType type) => (uint)OfType(type).Count();

    public RecipeData? GetRecipeTypeByIdx(eRecipeType type, uint index) => OfType(type).ElementAtOrDefault((int)index);

    /// <summary>All levels of a recipe.</summary>
    public uint GetRecipeDataAmount(uint idRecipe) => (uint)_arrRecipeData.Count(recipe => recipe._idRecipe == idRecipe);

    public RecipeData? GetRecipeDataByIdx(uint idRecipe, uint index) => _arrRecipeData.Where(recipe => recipe._idRecipe == idRecipe).ElementAtOrDefault((int)index);

    public uint GetProduceMaxIronBlock(uint level) => OfLevel(_arrProduceIronBlockMax, level);

    public uint GetProduceMaxMaterial(uint level) => OfLevel(_arrProduceMaterialMax, level);

    public uint GetProduceLevel(uint exp)
    {
        // The last threshold that exp has reached wins, so they must rise. With 0, 100 and 300, an
        // exp of 150 gives level 2. Below all of them it stays 1.
        uint level = 1;
        for (int i = 0; i < _arrProduceExp.Length; i++)
            if (_arrProduceExp[i] <= exp)
                level = (uint)i + 1;
        return level;
    }

    /// <summary>What is missing to the next level, or all that lies between both.</summary>
    public uint GetProduceUpgradeNeedExp(uint exp, bool bNeedTotal)
    {
        // Finds the first threshold above exp. With 0, 100 and 300, an exp of 150 lacks 150 to the
        // next level, while the whole step is 300 - 100 = 200.
        for (int i = 0; i < _arrProduceExp.Length; i++)
            if (exp < _arrProduceExp[i])
                return _arrProduceExp[i] - (!bNeedTotal ? exp : i > 0 ? _arrProduceExp[i - 1] : 0);
        return ProducedEnough;
    }

    [Loads(14, "@recipe", "LoadRecipeData failed!")]
    bool LoadRecipes() => RecipeData.Load(_arrRecipeData);

    [Loads(15, "@produce", "LoadProduceData failed!")]
    bool LoadProduceData() => GameApplication.Instance.LoadCsv("@produce").Read(row =>
    {
        // The place of the row sets the level, not its first cell; that cell only has to be other
        // than 0. Rows beyond the highest level are skipped.
        int level = row.Index - 1;
        if (row.Uint(0) != 0 && level < CommonDefine._maxProduceLevel)
            (_arrProduceExp[level], _arrProduceIronBlockMax[level], _arrProduceMaterialMax[level]) = (row.Uint(1), row.Uint(2), row.Uint(3));
    });

    [Loads(36, "@rebuild", "Load alchemy.txt failed!")]
    bool LoadRebuilding() => RebuildData.Load(_arrRebuildData);

    /// <summary>
    /// Only first levels count, so that further levels of a recipe don't add entries. The amount
    /// and the lookup by index both use this, so each index below the amount finds a recipe.
    /// </summary>
    IEnumerable<RecipeData> OfType(eRecipeType type) => _arrRecipeData.Where(recipe => recipe._uLevel == 1 && (type == eRecipeType.eRecipeTypeMax || recipe._uType == (uint)type));

    /// <summary>
    /// Levels start at 1; level 0 or one past the table gives 0.
    /// </summary>
    static uint OfLevel(ArrayTemplate_UINT values, uint level) => level >= 1 && level <= values.Length ? values[level - 1] : 0;
}
