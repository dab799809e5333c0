/*
 * Plays a first visit from the title to quitting, with real clicks and keys, and judges it by
 * visible widgets, measured pixels and saved settings. The steps build on each other: each click
 * needs the screen that the one before has opened. A restart halfway shows that the dungeon visit
 * survives in the save.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public class FirstRoomTests
{
    const int TownColours = 300; // colours; a plain background has some dozens, the town some thousands

    static readonly Box _middle = new(160, 400, 400, 480), _top = new(40, 1050, 560, 200), _bottom = new(40, 20, 560, 90); // the settings don't cover the last one

    [Fact]
    public void A_player_comes_in_looks_at_the_dungeon_makes_it_cosy_and_leaves()
    {
        using var game = new PlayedGame();
        game.Until("the title shows", () => game.Measure(_top).Colours > 10);
        game.Click("@disagree"); // refuses the agreement, which appears when everything is loaded
        game.Click("1171002"); // "Cancel"
        game.Click("@agree");
        game.Until("the title has gone", () => !game.IsVisible("@game"));
        Assert.InRange(game.Measure(_middle).Colours, TownColours, int.MaxValue);

        game.SkipStory();
        game.Until("the hero is asked for his name", () => game.IsVisible("@newNameQuestion"));
        game.Click("@surpriseMe");
        game.Paste("Marigold");
        game.Click("1011035"); // "OK"
        game.Until("he has his name", () => !game.IsVisible("@newNameQuestion"));
        Assert.Equal("Marigold", game.Hero.GetName());

        game.Click("@goDown");
        // The minimap alone is not enough: the middle must also have more than 300 colours and be
        // brighter than .25, so a dark or empty picture keeps the wait going.
        game.Until("he sees the floor of the first layer", () => game.IsVisible("MiniMap") && game.Measure(_middle) is ( > TownColours, > .25f));
        game.Restart();
        game.Click("@start");
        game.Until("he is there again", () => game.IsVisible("MiniMap") && game.Measure(_middle).Colours > TownColours);
        game.Click("1191019"); // back to the town
        game.Until("he sees what he has found", () => game.IsVisible("@stay"));
        // The same text id again: Click takes the topmost match, which is now the one in the
        // question that has just opened.
        game.Click("1191019");
        game.Until("he is home again", () => game.IsVisible("@goDown") && !game.IsVisible("veil"));

        float daylight = game.Measure(_bottom).Light;
        game.Click("Setting");
        // Relative to the light measured before the click: from .5 it must fall below .3.
        game.Until("it is darker behind the settings", () => game.Measure(_bottom).Light < daylight * .6f);
        game.Click("@fastest");
        // SavedSettings reads the preferences file anew at each use, so this checks what was
        // written, not what the running game holds.
        Assert.Equal(Quality.Fastest, game.SavedSettings.Quality);

        game.Click("@language");
        game.Click("@simplified");
        Assert.Equal(Language.Simplified, game.SavedSettings.Language);
        game.PressBack();
        game.Until("the settings are in Chinese", () => game.TextOf("@graphics") == "画质");

        game.Click("@quit");
        game.Click("@no");
        // Without this wait, the next click could hit the button of the question that is still
        // closing.
        game.Until("the question has gone", () => !game.IsVisible("@quitReally"));
        game.Click("@quit");
        game.Click("@quit");
        Assert.True(game.EndsByItself());
    }
}
