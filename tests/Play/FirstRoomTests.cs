namespace Gloamhold.Tests;

[Collection("game")]
public class FirstRoomTests
{
    const int Lively = 300; // colours; a plain background has some dozens, the town some thousands

    static readonly Box _middle = new(160, 400, 400, 480), _top = new(40, 1050, 560, 200), _bottom = new(40, 20, 560, 90); // the settings don't cover the last one

    [Fact]
    public void A_player_comes_in_looks_at_the_dungeon_makes_it_cosy_and_leaves()
    {
        using var game = new PlayedGame();
        game.Until("the title shows", () => game.Look(_top).Colours > 10);
        game.Click("@no"); // refuses the agreement, which appears when everything is loaded
        game.Click("@stay");
        game.Click("@agree");
        game.Until("the title has gone", () => !game.Sees("@game"));
        Assert.InRange(game.Look(_middle).Colours, Lively, int.MaxValue);

        game.SkipStory();
        game.Until("the hero is asked for his name", () => game.Sees("@newNameQuestion"));
        game.Click("@surpriseMe");
        game.Paste("Marigold");
        game.Click("1011035");
        game.Until("he has his name", () => !game.Sees("@newNameQuestion"));
        Assert.Equal("Marigold", game.Hero.GetName());

        game.Click("@goDown");
        game.Until("he sees the floor of the first layer", () => game.Sees("MiniMap") && game.Look(_middle) is ( > Lively, > .25f));
        game.Restart();
        game.Click("@start");
        game.Until("he is there again", () => game.Sees("MiniMap") && game.Look(_middle).Colours > Lively);
        game.Click("1191019"); // back to the town
        game.Until("he sees what he has found", () => game.Sees("@stay"));
        game.Click("1191019");
        game.Until("he is home again", () => game.Sees("@goDown") && !game.Sees("veil"));

        float daylight = game.Look(_bottom).Light;
        game.Click("Setting");
        game.Until("it is darker behind the settings", () => game.Look(_bottom).Light < daylight * .6f);
        game.Click("@fastest");
        Assert.Equal(Quality.Fastest, game.Kept.Quality);

        game.Click("@language");
        game.Click("@simplified");
        Assert.Equal(Language.Simplified, game.Kept.Language);
        game.PressBack();
        game.Until("the settings are in Chinese", () => game.Reads("@graphics") == "画质");

        game.Click("@quit");
        game.Click("@no");
        game.Until("the question has gone", () => !game.Sees("@quitReally"));
        game.Click("@quit");
        game.Click("@quit"); // answers the question
        Assert.True(game.Ends());
    }
}
