namespace Gloamhold.Desktop;

/// <summary>The games beside the town, with whom a window is about, or with the stall that follows the mountain.</summary>
static class GamesShot
{
    public static Shot Of<T>(bool celebrated = false) where T : uiGameWnd => Shot.Game(game =>
    {
        game.Windows.Of<T>().Samples.First().Show();
        game.Windows.Of<T>().Close();
        if (celebrated)
        {
            game.SetServerTime(game.Data._monsterAttack!.CelebrateBegin);
            game.Windows.Of<uiSealedLand>().Samples.First().Show(); // it opens then
            game.Windows.Of<uiSealedLand>().Close();
        }
        game.Pass(2);
        game.Windows.Of<uiHome>().Root.Get<Button>("Town/Square/Games").Click();
        game.Pass(2);
    }, static game => SampleHero.Enter(game));
}
