namespace Gloamhold;

// What the save tells about things in use, about those that are counted for life, and about the service that he has reached.
public sealed partial class Player
{
    static IEnumerable<SavedValue> SavedItems()
    {
        foreach (var (i, (key, _)) in _treasures.Index())
        {
            yield return Number<uint>($"_uTotal{key}", hero => hero._treasuresFound[i], (hero, count) => hero._treasuresFound[i] = count);
            yield return Number<uint>($"_uIAPTotal{key}", hero => hero._treasuresBought[i], (hero, count) => hero._treasuresBought[i] = count);
        }
        yield return Number<uint>("viprwlv", static hero => hero._uVipRewardLv.data, static (hero, level) =>
        {
            hero._uVipRewardLv.data = level;
            hero.AddVipLevelRight();
        });
        yield return Row("itemcool", static hero => hero._arrItemCoolTimeGroup);
    }
}
