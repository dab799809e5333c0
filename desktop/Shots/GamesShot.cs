using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The games beside the town, with the mountain or with the stall that follows him.</summary>
static class GamesShot
{
    const float Frame = 1 / 60f;

    public static Shot Of(bool celebrated) => Shot.Game(game =>
    {
        game.Windows.Of<uiMonsterAttack>().Samples.First().Show();
        game.Windows.Of<uiMonsterAttack>().Close();
        if (celebrated)
            game.SetServerTime(game.Data._monsterAttack!.CelebrateBegin);
        for (float passed = 0; passed < 4; passed += Frame)
        {
            game.Frame(Frame);
            if (passed is > 2 and < 2 + Frame)
                game.Windows.Of<uiHome>().Root.Get<Button>("Town/Square/Games").Click();
        }
    }, static game => SampleHero.Enter(game));
}
