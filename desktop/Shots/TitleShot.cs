namespace Gloamhold.Desktop;

/// <summary>The title picture, with the window over it.</summary>
static class TitleShot
{
    /// <summary>As it is while the game loads.</summary>
    public static void Build(Canvas canvas, WorldLibrary library)
    {
        _ = new TitleScene(canvas.Scene, library);
        canvas.Layouts.Open("uiHome");
    }

    /// <summary>All is loaded, and somebody has played before.</summary>
    public static Shot Back() => new((_, _, _) =>
    {
        var game = GameApplication.Instance;
        uiAgreement.Agree();
        game.Load();
        HeroHome.Dress(game);
        game.GetPlayer()!.SetName("Ada");
        game.Title!.Show(game.GetPlayer()!);
        game.Windows.Hide(game.Windows.Of<uiNotify>()); // the town hasn't begun to talk
        game.Windows.Changed();
        game.Frame(Playing.Frame);
    })
    { Begin = static (assets, language) => Playing.Begin(assets, language).Canvas };
}
