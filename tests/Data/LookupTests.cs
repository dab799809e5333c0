/*
 * Checks the lookups that DataManager offers over loaded tables: records by id, rank, points or
 * recipe level, texts by id and language, and random names. Each test puts the tables it needs
 * into its BareGame, loads them and asks for hits, for the borders of ranges and for things that
 * don't exist. A failed lookup gives null, 0, an empty text or the caller's fallback, depending on
 * the method.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class LookupTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Records_are_found_by_id_rank_or_points()
    {
        // Id 0 asks for the first board of the wanted kind: a for faces (kind 1), b for the others
        // (kind 2). Id 23 occurs twice, and the earlier row, c, wins.
        _game.Put("@headerboard", "id,kind,order,icon,lock,hint,exchange", "1,1,1,a,0,0,", "22,2,1,b,0,0,", "23,2,2,c,0,0,", "23,2,3,d,0,0,");
        _game.Put("@pvpreward", "row,from,to,text,zh,gems,a,a,b,b,c,c", "1,1,10,top,top,90,0,0,0,0,0,0", "2,11,50,mid,mid,20,0,0,0,0,0,0");
        _game.Put("@viplevel", "level,points,rewards,rights,hidden", "1,100,1_5,5;6,0", "2,300,1_5,5;6;99,0");
        var data = _game.Load();

        Assert.Equal(("a", "b", "c"), (data.GetHeaderBoard(0, isFace: true)?._strICON, data.GetHeaderBoard(0, isFace: false)?._strICON, data.GetHeaderBoard(23, isFace: false)?._strICON));
        Assert.Null(data.GetHeaderBoard(7, isFace: true));
        Assert.Null(data.GetMonsterData(15));
        Assert.Contains("data is null monster id15", _game.Errors);
        // Both ends of a rank range belong to it, and a rank past the last range, such as 999,
        // still gets the last reward.
        Assert.Equal((90u, 20u, 20u), (data.GetPvpRewardDataByRank(10)!._uGem.data, data.GetPvpRewardDataByRank(11)!._uGem.data, data.GetPvpRewardDataByRank(999)!._uGem.data));
        Assert.Equal((0u, 1u, 2u), (data.GetVipLevel(99), data.GetVipLevel(299), data.GetVipLevel(300)));
        Assert.Equal((24f, 1000f, 30f), (DataManager.GetRMBPrice(4), DataManager.GetRMBPrice(154), DataManager.GetRMBPrice(5)));
    }

    [Fact]
    public void Recipes_are_found_by_kind_and_by_level()
    {
        _game.Put("@right", "id,type,value", $"7,{(uint)eAddonEffectType.eAETReduceMineCostPercent},-.25,0,0,0,0,0");
        // The first two rows are levels of the same recipe 10, so three rows make two recipes.
        // eRecipeTypeMax asks for all kinds at once, and indexes count from 0.
        _game.Put("@recipe", "id", Recipe(1, 10, 1, 1), Recipe(2, 10, 1, 2), Recipe(3, 20, 3, 1));
        var data = _game.Load();

        Assert.Equal((2, 1, 0), (data.GetRecipeTypeAmount(eRecipeType.eRecipeTypeMax), data.GetRecipeTypeAmount(eRecipeType.eRecipeArmorType), data.GetRecipeTypeAmount(eRecipeType.eRecipeOmamentType)));
        Assert.Equal((20u, 2, 2u), (data.GetRecipeTypeByIdx(eRecipeType.eRecipeTypeMax, 1)?._idRecipe, data.GetRecipeDataAmount(10), data.GetRecipeDataByIdx(10, 1)?._uLevel));
        Assert.Null(data.GetRecipeDataByIdx(10, 2));
        (data.Hero = new()).GetRoleRight().AddRight(7, _eRightEvent.Ever);
        var recipe = data.GetRecipeDataByIdx(20, 0)!;
        // The right takes a quarter off the iron: 101 * .75 = 75.75, which is cut to 75. The gold
        // price stays at 101.
        Assert.Equal((101u, 75u, .5f), (recipe._uCostGold, recipe._uCostIron, recipe._fNormalRate));

        static string Recipe(int row, int id, int kind, int level) =>
            TableRows.Row("recipe", ("id", $"{row}"), ("recipe", $"{id}"), ("kind", $"{kind}"), ("level", $"{level}"), ("gold", "101"), ("iron", "101"), ("usual", ".5"));
    }

    [Fact]
    public void Texts_come_by_id_or_not_at_all()
    {
        _game.Assets.Put("texts.csv", "1,a tip,提示,提示,совет\n505,Get,获得~,獲得,Взять\n"u8.ToArray());
        // Id 8 leads to text 505. Id 9 leads to 7, for which there is no text, so the caller's
        // fallback is returned.
        _game.Put("@gametextfix", "id,other", "8,505", "9,7");
        _game.Put("@tips", "from,to,first,last", "0,10,505,505", "20,30,1,2");
        var data = _game.Load();
        _game.Game.Settings.Language = Language.Russian;

        Assert.Equal(("Взять", "Взять", "没有", "没有"), (data.GetGameText(505, "没有"), data.GetGameText(8, "没有"), data.GetGameText(9, "没有"), data.GetGameText(0, "没有")));
        // Russian is the fourth language, so the fourth part is taken. A string with three parts
        // has none for it and gives the fallback.
        Assert.Equal(("d", "-"), (data.GetGameTextByStr("a;b;c;d;e", "-"), data.GetGameTextByStr("a;b;c", "-")));
        Assert.Equal(("Взять", "совет", ""), (Tip(10), Tip(20), Tip(11)));
        Assert.Equal((1u, 0u), (DataManager.GetRandomTip(firstLoading: false), DataManager.GetRandomTip(firstLoading: true)));
        data._bShowGameTxtID = true;
        Assert.Equal(("505", "9", "@start"), (data.GetGameText(505, "没有"), data.GetGameText(9, "没有"), _game.Game.Texts["@start"]));

        string Tip(uint deepest)
        {
            // A new hero for each call keeps the depth of the call before out of the result. Depth
            // 11 lies between the ranges 0 to 10 and 20 to 30 and gets no tip.
            data.Hero = new();
            data.Hero.SetMaxMapLev(deepest);
            return data.GetTipData();
        }
    }

    [Fact]
    public void Names_are_drawn_and_judged()
    {
        _game.Put("@badname", "word", "king");
        // One name in each table leaves the random draw a single outcome. Both Chinese languages
        // draw from the zh tables and join the parts without dots.
        foreach (string part in (string[])["en_a", "en_b", "en_c", "ru_a", "ru_b", "ru_c", "zh_a", "zh_b", "zh_c"])
            _game.Put("@player_name_" + part, "id,name", "1," + part);
        var data = _game.Load();

        Assert.Equal(["en_a.en_b.en_c", "zh_azh_bzh_c", "zh_azh_bzh_c", "ru_a.ru_b.ru_c"], Enum.GetValues<Language>().Select(language =>
        {
            _game.Game.Texts.Language = language;
            return data.RandomName();
        }));
        // True means that the name is refused. A listed word counts even inside a longer one, as
        // king does in aking.
        Assert.Equal((true, true, false), (data.CheckBadName("aking"), data.CheckBadName("a b"), data.CheckBadName("Ada")));
        Assert.Equal((true, false, false), (DataManager.IsSimChinese("小龙 7。"), DataManager.IsSimChinese("小龍"), DataManager.IsSimChinese("Ada")));
    }
}
