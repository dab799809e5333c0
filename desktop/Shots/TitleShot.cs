namespace Gloamhold.Desktop;

/// <summary>Draws the title with its window.</summary>
static class TitleShot
{
    public static void Build(Canvas canvas, WorldLibrary library)
    {
        _ = new TitleScene(canvas.Scene, library);
        canvas.Layouts.Open("uiHome");
    }

    /// <summary>Draws the title of a loaded game, for a player who has played before.</summary>
    public static Shot ForReturningPlayer() => new((_, _, _) =>
    {
        var game = GameApplication.Instance;
        uiAgreement.Agree();
        game.Load();
        AdvancedHero.Create(game);
        game.GetPlayer()!.SetName("Ada");
        game.Title!.Show(game.GetPlayer()!);
        game.Windows.Hide(game.Windows.Of<uiNotify>()); // messages only appear in the town
        game.Windows.Changed();
        game.Frame(ShotHelpers.FrameTime);
    })
    { CreateCanvas = static (assets, language) => ShotHelpers.Begin(assets, language).Canvas };
}
