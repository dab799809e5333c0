/*
 * Plays a new hero through the first layer and into the second: exploring, claiming missions,
 * drinking, falling, reviving and restarting. An Explorer chooses the goals and PlayedGame clicks
 * them, while the test changes the hero's health directly where it needs a certain state. The last
 * part compares a snapshot of the run from before a restart with the one after it.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public class FirstStepsTests
{
    /// <summary>
    /// Explore sets the game clock to this speed and back to 1 when it ends, so the clicks between
    /// run at normal speed.
    /// </summary>
    const float Pace = 30;

    [Fact]
    public void A_new_hero_fights_drinks_is_paid_falls_and_goes_on_where_he_stopped()
    {
        using var game = new PlayedGame(Quality.Fastest);
        game.Click("@agree");
        game.SkipStory();
        game.Click("@surpriseMe");
        game.Click("1011035"); // "OK"
        game.Until("he has his name", () => !game.IsVisible("@newNameQuestion"));
        game.Click("@goDown");
        game.Until("he is on the first layer", () => game.IsVisible("MiniMap"));
        Assert.NotNull(game.Hero.GetTransform()!["player"].Get<ClipEffects>()); // makes the trails of the hero's blows

        long gold = game.Hero.GetMoney();
        // Without a condition, this ends only when the hero is asked whether to go down; the click
        // on "Enter" below answers that question.
        game.Explore(new(game.Game), Pace);
        Assert.Equal((0, 0), (CountLeft(eBlockFuncType.eBFTypeChest), CountLeft(eBlockFuncType.eBFTypeMonsterNormal)));
        Assert.True(game.Hero.GetMoney() > gold);
        game.Click("1191027"); // "Enter"
        game.Until("he is on the second layer", () => game.Run.Map.Layer == 2);

        long potions = Potions();
        game.Click("Mission");
        game.Click("@claimTask"); // two missions are done: the second layer and the second level
        game.Click("@claimTask");
        game.Until("he has his potions", () => Potions() > potions);
        game.PressBack();

        // Takes half of the health away, because a potion could not raise it if it were full.
        game.Hero.AddHp(-game.Hero.GetMaxHp() / 2); // the new level has healed the hero
        (potions, long health) = (Potions(), game.Hero.GetHp());
        game.Click("quick0");
        game.Until("he has drunk", () => game.Hero.GetHp() > health);
        Assert.Equal(potions - 1, Potions());

        game.Explore(new(game.Game), Pace, () => game.Run.Fight is not null);
        // Leaves exactly 1: with 80 health, this adds -79. The next blow then fells the hero.
        game.Hero.AddHp(1 - game.Hero.GetHp()); // no foe beats the hero this early
        game.Until("he has fallen and is asked", () => game.IsVisible("1191011")); // "Revive"
        game.Click("@getUp");
        game.Until("he is up again", () => game.Hero.GetHpRate() == 1);

        int foes = CountLeft(eBlockFuncType.eBFTypeMonsterNormal);
        // Stops between fights and after at least one more victory, so the snapshot holds progress
        // made on this layer.
        game.Explore(new(game.Game), Pace, () => game.Run.Fight is null && CountLeft(eBlockFuncType.eBFTypeMonsterNormal) < foes);
        var was = State();
        game.Restart();
        game.Click("@start");
        game.Until("he is there again", () => game.IsVisible("MiniMap"));
        // Tuples compare value by value, so layer, place, gold, experience, potions and the chests
        // and foes left must all match.
        Assert.Equal(was, State());

        // Reads the map of the current run at each call, so after a restart it counts the blocks
        // of the reloaded layer.
        int CountLeft(eBlockFuncType kind) => game.Run.Map.Blocks.Count(block => block.Kind == kind && !block.IsCleared);

        long Potions() => game.Hero.CountReachable(401001);

        (uint, (int, int), long, long, long, int, int) State() => (game.Run.Map.Layer, game.Run.At, game.Hero.GetMoney(), game.Hero.GetExp(), Potions(), CountLeft(eBlockFuncType.eBFTypeChest), CountLeft(eBlockFuncType.eBFTypeMonsterNormal));
    }
}
