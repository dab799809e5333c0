/*
 * Answers all questions about recipes from one flat list with an entry for each level of a recipe.
 */
namespace Gloamhold;

// The smith's recipes.
public sealed partial class DataManager
{
    public readonly List<RecipeData> _arrRecipeData = [];

    public int GetRecipeTypeAmount(eRecipeType type) => Recipes(type).Count();

    /// <summary>
    /// An index outside the matches gives null.
    /// </summary>
    public RecipeData? GetRecipeTypeByIdx(eRecipeType type, int index) => Recipes(type).ElementAtOrDefault(index);

    public int GetRecipeDataAmount(uint idRecipe) => Levels(idRecipe).Count();

    public RecipeData? GetRecipeDataByIdx(uint idRecipe, int index) => Levels(idRecipe).ElementAtOrDefault(index);

    /// <summary>
    /// Only entries of level 1 count, so higher levels don't repeat a recipe. eRecipeTypeMax
    /// matches every type.
    /// </summary>
    IEnumerable<RecipeData> Recipes(eRecipeType type) => _arrRecipeData.Where(recipe => recipe._uLevel == 1 && (type == eRecipeType.eRecipeTypeMax || recipe._uType == type));

    /// <summary>
    /// Keeps the order of the loaded list; nothing sorts by level.
    /// </summary>
    IEnumerable<RecipeData> Levels(uint idRecipe) => _arrRecipeData.Where(recipe => recipe._idRecipe == idRecipe);

    [Loads(14, "@recipe", "LoadRecipeData failed!")]
    bool LoadRecipes() => RecipeData.Load(_arrRecipeData);
}
