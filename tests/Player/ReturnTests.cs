/*
 * Checks that a hero from an older build gets his refunds by mail, and gets them once. The tests
 * put small refund tables in place, prepare a hero or a save, and run UpgradeOldHero, which sets
 * the build number back so that VersionUpgrade has work to do. GiftsInMails then turns the waiting
 * letters into short texts such as "2x500", an item id and its count.
 */
using System.Text.Json.Nodes;
using static Gloamhold.Tests.Household;

namespace Gloamhold.Tests;

/// <summary>Refunds for heroes who were saved before the rules changed.</summary>
[Collection("game")]
public sealed class ReturnTests : IDisposable
{
    readonly Household _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void What_was_spent_under_older_rules_comes_back_once()
    {
        _home.Put("@strengthen_return", "1,20,500,50,0,5", "21,40,900,90,9,9");
        _home.Put("@demon_return", "2,20");
        _home.Hero.SetMaxMapLev(7);
        new Item().UnpackFromJsonData(JsonNode.Parse($$"""{"id":{{Blade}},"Cnt":1,"DT":2,"DV":0,"DP":12}""")!, _home.Hero);
        VersionUpgrade.Update(_home.Hero);
        Assert.Empty(GiftsInMails(_home.Hero)); // this hero has always had today's rules
        foreach (uint layer in (uint[])[7, 30])
        {
            _home.Hero.SetMaxMapLev(layer);
            UpgradeOldHero(_home.Hero);
        }
        Assert.Equal(["2x500 6x50 8x5", "1x1000 2x31000 6x9300 7x4650 8x2325"], GiftsInMails(_home.Hero));
    }

    [Theory]
    [InlineData("""{"FT":7,"st":["0","1"],"lv":["3","9","5","0","0","4"]}""", "3x750")]
    [InlineData("""{"FT":7,"ST0":0,"STF0":1,"LV0":3,"E0":9,"LV1":"5","E1":0}""", "3x750")]
    [InlineData("""{"exchanged":1}""", null)]
    public void Star_signs_wait_in_the_save_and_become_food_once(string signs, string? food)
    {
        _home.Put("@ruled_exchange", "3,100", "5,250");
        _home.Hero.AddSoul(1001);
        var save = JsonNode.Parse(_home.Hero.PackToJsonData(bSynch: false))!;
        save["extdata"]!["RD"] = JsonNode.Parse(signs);
        // The hero is loaded and saved once without an upgrade, so the star signs have to pass
        // through a save before they are exchanged.
        var hero = Read(Read(save.ToJsonString()).PackToJsonData(bSynch: false));
        UpgradeOldHero(hero);
        // Upgrading again after another save shows that the exchange is remembered in the save.
        hero = Read(hero.PackToJsonData(bSynch: false));
        UpgradeOldHero(hero);
        // SingleOrDefault gives null when there is no letter, as the last case expects, and throws
        // if a second one has come.
        Assert.Equal((food, 1001L), (GiftsInMails(hero).SingleOrDefault(), hero.GetSoul()));

        static Player Read(string save)
        {
            var hero = new Player();
            hero.Create(save);
            return hero;
        }
    }

    static void UpgradeOldHero(Player hero)
    {
        hero._lastBuildVersion = 124; // the last build with the old rules
        VersionUpgrade.Update(hero);
    }

    static IEnumerable<string> GiftsInMails(Player hero) =>
        hero.WaitingMails.Select(static mail => string.Join(' ', mail._ListReward.Select(static gift => $"{gift._uItemID}x{gift._nItemNum}")));
}
