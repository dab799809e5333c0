/*
 * Checks that the hero who plays behind the title does so silently, while the player's own hero,
 * the current run and the notices stay as they were.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class RehearsalTests : GameTests
{
    [Fact]
    public void The_hero_who_plays_behind_the_title_changes_nothing_for_the_players_hero()
    {
        var hero = _game.BeginAtOnce();
        hero._uLevel.data = 9;
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        // Packing turns the hero into a single string, so one comparison after the second of play
        // reveals a change in any field that is packed.
        string before = hero.PackToJsonData(bSynch: true);
        List<string> heard = [];
        _game.Sound.Played += (_, name) => heard.Add(name);
        Wait(1);
        Assert.Contains("getcoin", heard); // the stand-in hero, who plays behind the title, has collected gold
        Assert.True(_game.Sound.Effects.Silent);
        Assert.Equal((hero, before, null), (_game.GetPlayer(), hero.PackToJsonData(bSynch: true), _game.Run));
        Assert.False(((Widget)_game.Canvas.Find("uiNotify/NewGear")!).Shown);

        _game.EnterGame(1);
        PlayUntil(() => !_game.Windows.SkipsRefresh);
        Wait();
        Assert.DoesNotContain(_game.Windows.Of<uiGame>().Root.VisibleParts(), part => part.Text == _game.Texts.Format("@nowLevel", 9)); // the hero had this level before
    }
}
