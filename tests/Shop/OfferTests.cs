/*
 * Feeds a few rows to the readers of the game's tables and checks the objects that come out, above
 * all for cells with wrong parts and for rows out of order. BareGame takes the rows under the name
 * of their table; a test then loads them and asks the objects for prices, points, targets or
 * stars. Rows have to be put in place before Load, which reads them.
 */
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class OfferTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_buyer_of_a_box_picks_one_of_each_group()
    {
        string[] cells = ["101_1;102_1|103_2;104_2", "101_1;x|102_1;103_1", "101_1"]; // a single item leaves no choice
        // The bar separates groups and the semicolon the things in a group, and 103_2 means two of
        // 103. The part x is dropped, which leaves a group of one beside a group with a choice.
        var boxes = _game.Read<GiftBoxData>(GiftBoxData.Load, "@giftbox", [.. cells.Select(cell => Row("giftbox", ("id", "1"), ("choices", cell)))]);
        Assert.Equal(["101x1 102x1 | 103x2 104x2", "101x1 | 102x1 103x1", ""], boxes.Select(box => string.Join(" | ", box._listCustomGift.Select(Told))));

        static string Told(CCustomeBox group) => string.Join(' ', group._listCustom.Select(item => $"{item._uItemID}x{item._nItemNum}"));
    }

    [Fact]
    public void A_box_says_what_it_is_and_how_much_room_it_takes()
    {
        _game.Assets.Put("texts.csv", "11,One,一,一,Один\n12,Two,二,二,Два"u8.ToArray());
        _game.Put("@item", "head", Row("item", ("id", "7"), ("stack", "999")), Row("item", ("id", "201"), ("stack", "3")), Row("item", ("id", "202")));
        var data = _game.Load();
        var box = Assert.Single(_game.Read<GiftBoxData>(GiftBoxData.Load, "@giftbox",
            Row("giftbox", ("id", "1"), ("texts", "11;12"), ("product", "iap_SpiritualCrystal_6"), ("item1", "201"), ("count1", "5"), ("item2", "202"), ("count2", "9"), ("item3", "1"), ("count3", "500"), ("item4", "7"), ("count4", "2000")))); // item 7 is a currency
        // Index 1 is the second of the texts 11;12. Index 2 lies past the end and gives an empty
        // text instead of an error.
        Assert.Equal(("Two", "", 2), (box.GetDesc(1), box.GetDesc(2), Player.SlotsFor(box.ContentItems)));
    }

    [Fact]
    public void Talent_points_come_at_their_levels()
    {
        // The rows are neither sorted nor unique. The first row for level 20 counts and the one
        // with 9 is ignored, so level 30 has 1 + 2 + 3 = 6 points.
        _game.Put("@skill_point", "head", "10,1", "30,3", "20,2", "20,9");
        var points = new GiftPointData();
        Assert.True(points.Load());
        Assert.Equal((0u, 3u, 6u), (points.GetTotalPoint(9), points.GetTotalPoint(25), points.GetTotalPoint(30)));
        Assert.True(points.GetNextPoint(20, out uint level, out uint gain));
        Assert.Equal((30u, 3u), (level, gain));
        Assert.False(points.GetNextPoint(30, out _, out _));
        Assert.Equal((false, true), (points.IsGiftOpen(9), points.IsGiftOpen(10)));
    }

    [Fact]
    public void Each_of_the_first_days_has_its_pages()
    {
        _game.Put("@newplayer1", "head", "1,11,12,5_10,2_30,,,,", "7,11,12,5_10;201034_1,6_10;201034_1;5_100,2_30,,,");
        _game.Put("@newplayer2", "head", "7,11,201034;2;2;100;80,201034;2;2;100,,,");
        _game.Put("@newplayer3", "head", "7,11,pack,12,201034_1;bad;5_10");
        _game.Load();
        // Days count from 0 here but from 1 in the table, so 6 finds the row that begins with 7.
        // Index 1 finds nothing, as no row begins with 2.
        var targets = CNewPlayerData1.GetData(6)!._target;
        Assert.Equal(2, targets.Count);
        Assert.Equal((_eNewPlayerType.PVP, true, false), (targets[0]._type, targets[0].CanFinish(8), targets[0].CanFinish(11))); // the target is a rank, so lower numbers are better
        Assert.Equal((_eNewPlayerType.Level, true, false), (targets[1]._type, targets[1].CanFinish(30), targets[1].CanFinish(29)));
        Assert.Null(CNewPlayerData1.GetData(1));
        // The second offer lacks the fifth part, the reduced price, and is dropped.
        Assert.Equal(80u, (uint)Assert.Single(CNewPlayerData2.GetData(6)!._items)._curPrice);
        Assert.Equal(2, CNewPlayerData3.GetData(6)!._items.Count);
    }

    [Fact]
    public void The_chance_of_a_step_for_wings_rises_with_the_things_spent()
    {
        // A part names a start, an end, a chance and a tip, with the limits as fractions of 100.
        // So 49 lies below .5, 50 already in the next range, and 100 in none, which gives zeros.
        // The part 0_1_1 is too short and is skipped.
        var info = new CUpdateStarInfo("100;5;0_.5_.1_1731;0_1_1;.5_1_.3_1732");
        Assert.Equal([(.1f, 1731u), (.1f, 1731u), (.3f, 1732u), (0, 0u)],
            ((uint[])[0, 49, 50, 100]).Select(spent => (info.GetCurSucRate(spent), info.GetCurTips(spent))));
    }

    [Fact]
    public void Special_levels_give_stars()
    {
        var level = _game.Read<SpecialLevelData>(SpecialLevelData.Load, "@speciallevelsinfo", "9,1,1,0,0,0,0,4,0,60,100,1_1,200,1_2,300,1_3")[9];
        // A limit belongs to the better result: 100 gives the first star, 299 still two.
        Assert.Equal([0, 1, 2, 3], ((uint[])[99, 100, 299, 300]).Select(level.GetStar));
    }
}
