namespace Gloamhold.Desktop;

/// <summary>Draws the first four minutes of a new player on one sheet: four pictures of the start, then one every 27 seconds. Nothing is prepared for them.</summary>
static class StripShot
{
    const float PictureInterval = 27, ThinkingTime = .9f; // seconds
    const int PictureCount = 12, Columns = 6, Width = 320, Height = 569;

    public static Shot Of()
    {
        GameApplication? game = null;
        return new((stage, _, _) => Play(stage, game!), Columns * Width, PictureCount / Columns * Height, Seconds: 0)
        {
            CreateCanvas = (assets, language) => (game = ShotHelpers.Begin(assets, language)).Canvas,
        };
    }

    static void Play(Stage stage, GameApplication game)
    {
        var pictures = new PictureRows(stage, Columns);
        float idle = 0;
        game.GetRandom().Seed(1);
        var home = game.Load();
        Take(1);
        home.Enter();
        Take(3); // the game asks for the hero's name
        game.GetPlayer()!._sName = "Ada";
        game.CloseDialogs();
        Take(1);
        game.EnterGame(1);
        Take(1);
        for (int taken = 4; taken < PictureCount; taken++)
            Take(PictureInterval);
        pictures.Show();

        void Take(float after)
        {
            for (float passed = 0; passed < after; passed += ShotHelpers.FrameTime)
            {
                game.Frame(ShotHelpers.FrameTime);
                if (game is not { Run: { Fight: null, IsWalking: false } run } || (idle += ShotHelpers.FrameTime) < ThinkingTime)
                    continue;
                idle = 0;
                PlayNextStep(game, run);
            }
            stage.Draw();
            stage.Skins.Finish();
            pictures.Take();
        }
    }

    /// <summary>Closes a window if one is open, or else sends the hero to the nearest goal.</summary>
    static void PlayNextStep(GameApplication game, Expedition run)
    {
        if (game.Windows.IsOpen<uiDoorman>())
        {
            game.Windows.Of<uiDoorman>().Close();
            game.EnterNextLevel();
            return;
        }
        if (game.Windows.IsOpen<uiTip>())
        {
            game.Windows.Of<uiTip>().Close();
            return;
        }
        if (run.Map.FindNextGoal(run.At) is { } goal)
            run.Go(goal.X, goal.Y);
    }
}
