namespace Gloamhold.Desktop;

/// <summary>Draws the islet of the games beside the town during an event, or during the celebration after Mount Hiccup.</summary>
static class GamesShot
{
    public static Shot Of<T>(bool celebrated = false) where T : uiGameWnd => Shot.Game(game =>
    {
        game.Windows.Of<T>().Samples.First().Show();
        game.Windows.Of<T>().Close();
        if (celebrated)
        {
            game.SetServerTime(game.Data._monsterAttack!.CelebrateBegin);
            game.Windows.Of<uiSealedLand>().Samples.First().Show(); // the sealed land opens at that time
            game.Windows.Of<uiSealedLand>().Close();
        }
        game.Pass(2);
        game.Windows.Of<uiHome>().Root.Get<Button>("Town/Square/Games").Click();
        game.Pass(2);
    }, static game => SampleHero.Enter(game));
}
