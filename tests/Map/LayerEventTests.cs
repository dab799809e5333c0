/*
 * Feeds small made-up tables to the loaders of layer events and advantages, then checks how cells
 * are read, which rows are rejected and how often each entry is drawn. The draws use a fixed seed,
 * so their counts repeat from run to run.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class LayerEventTests : IDisposable
{
    readonly BareGame _game = new();

    /// <summary>
    /// The switches are static and outlive a test, so they are reset here, even after a failure.
    /// </summary>
    public void Dispose()
    {
        GameSwitch.Init();
        _game.Dispose();
    }

    [Fact]
    public void The_cells_of_an_answer_say_what_it_does_and_how_likely()
    {
        // Underscores separate an option's type and parameters. The 40 after a semicolon is read
        // as a relative rate and the 5000 after a colon as an absolute one; -1 stands for none,
        // and only options without either are certain.
        _game.Put("@layereventitem", "head", "5,1,0,,900,1100,2_1_-50,3_2001;40,4_0_0.5:5000,7_30012_3_1,1101,,,,,,1102,1_1");
        var choices = LayerEventList.GetEventGroup(5)!.dicGroup[0].select;
        Assert.Equal(["COUNT 1 -50 0, -1 -1 True", "DROP 2001 0 0, 40 -1 False", "HPMP 0 0.5 0, -1 5000 False", "MONSTER 30012 3 1, -1 -1 True"],
            choices[0].Options.Select(static option => $"{option.Type} {option.Param1} {option.Param2} {option.Param3}, {option.RelativeRate} {option.AbsoluteRate} {option.IsCertain}"));
        Assert.Empty(Assert.Single(choices.Skip(1)).Options); // an empty choice ends the list
    }

    [Fact]
    public void A_page_that_makes_no_sense_is_left_out()
    {
        // Only the first row is sound. The others lack a parameter, use type 99 or give a word as
        // a rate, and each brings one error.
        _game.Put("@layereventitem", "head", "5,1,0,,900", "5,1,1,,900,1100,2_1", "5,1,2,,900,1100,99_1", "5,1,3,,900,1100,3_2001;often", "6,1,1,,900");
        Assert.Equal([0u], LayerEventList.GetEventGroup(5)!.dicGroup.Keys);
        Assert.Equal(3, _game.Errors.Count(error => error.StartsWith("@layereventitem") && error.Contains("column 6")));
        Assert.Null(LayerEventList.GetEventGroup(6)); // the event has no first page
        Assert.Null(LayerEventList.GetEventGroup(7));
    }

    [Fact]
    public void Events_come_up_by_weight_unless_they_are_switched_off()
    {
        _game.Put("@layerevent", "head", "12,501;502,601_30;602_70;603_0", "13,,");
        var layers = _game.Load()._layerEventDic;
        _game.Game.Chance.Seed(1);
        // 602 has 70 of 100 parts of the weight, so about 700 of 1000 draws; 603 has weight 0.
        Assert.InRange(Draws().Count(id => id == 602), 650, 750);
        Assert.DoesNotContain(603u, Draws());
        GameSwitch._ListRandEventID = [602];
        Assert.All(Draws(), id => Assert.Equal(601u, id));
        GameSwitch._ListRandEventID = [601, 602];
        Assert.All(Draws(), id => Assert.Equal(0u, id));
        Assert.Equal(0u, layers[13].GetRandomEvent());

        uint[] Draws() => [.. Enumerable.Range(0, 1000).Select(_ => layers[12].GetRandomEvent())];
    }

    [Fact]
    public void A_layer_offers_three_different_advantages()
    {
        var layers = _game.Read<LayerRichData>(LayerRichData.Load, "@layerrich",
            "1,10;10;50;10;70,101;102;;103;104",
            "2,1;1,101;102",
            "3,1;1;1,101;102", // more weights than advantages
            "4,0;0;0,101;102;103");
        _game.Game.Chance.Seed(1);
        var draws = Enumerable.Range(0, 1000).Select(_ => layers[1].RandomAddon()!).ToList();
        Assert.All(draws, rights => Assert.Equal(3, rights.Intersect([101u, 102u, 103u, 104u]).Count()));
        // The weight 50 belongs to an empty entry and must not count: 70 of the other 100 gives
        // about 700 first places. Counted in, it would give only about 467.
        Assert.InRange(draws.Count(rights => rights[0] == 104), 650, 750);
        // Two advantages can't fill three places, so nothing is offered.
        Assert.Null(layers[2].RandomAddon());
        Assert.DoesNotContain(3u, layers.Keys);
        Assert.Equal([0u, 0u, 0u], layers[4].RandomAddon()!);
    }
}
