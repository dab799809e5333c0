namespace Gloamhold.Desktop;

/// <summary>A picture to draw: its content, its size in canvas units, and the seconds for which its scene runs before.</summary>
sealed record Shot(Action<Stage, Canvas, Assets> Build, int Width = 720, int Height = 1280, float Seconds = 1)
{
    public Func<Assets, Language, Canvas> CreateCanvas { get; init; } = static (assets, language) => new(new(), assets, new(assets.Text("texts.csv") ?? "") { Language = language });

    /// <summary>Returns a picture of the running game. It begins in the town, where the given code plays it.</summary>
    /// <param name="before">Prepares the game before the hero enters the town.</param>
    public static Shot Game(Action<GameApplication> play, Action<GameApplication>? before = null) => new((_, _, _) =>
    {
        var game = GameApplication.Instance; // not captured by a closure, which would keep three hundred games in memory
        var home = game.Load();
        game.Pass(.2f); // until the rehearsal behind the title is over, whose hero would be in the picture
        game.Scene.Root.Get<Herald>()!.Enabled = false; // no window may open by itself
        game.Windows.Hide(game.Windows.Of<uiNotify>()); // messages would cover the middle while the hero enters
        game.Seed(1); // the same random numbers each time, so that pictures can be compared
        before?.Invoke(game);
        if (game.Data.Hero is null)
            (game.Data.Hero = new()).Create(null);
        if (game.Data.Hero is { HasName: false } newcomer)
            (newcomer._sName, newcomer._uLearnFlag) = ("Ada", ulong.MaxValue); // no story, and no lessons over the picture
        home.Enter();
        while (home.IsArriving) // the signs of the town only appear after that
            game.Frame(ShotHelpers.FrameTime);
        game.Windows.Show<uiNotify>();
        game.Scene.Dice.Seed(1); // again, because the way into the town takes a varying number of frames
        play(game);
        game.Windows.Changed(); // refreshes the windows, as after a click
        while (game.Windows.SkipsRefresh) // a mask covers a new layer at first
            game.Frame(ShotHelpers.FrameTime);
        game.Windows.EndFrame();
    }, Seconds: 2)
    { CreateCanvas = static (assets, language) => ShotHelpers.Begin(assets, language).Canvas };

    /// <summary>Returns a picture of a scene without the interface.</summary>
    public static Shot World(Func<Scene, WorldLibrary, Camera> build) => new((_, canvas, assets) => build(canvas.Scene, new(assets)));

    public static Shot Sheet(Action<Sheet> draw, int width, int height) => new((stage, canvas, _) =>
    {
        Sheet? sheet = null;
        stage.DrawOver = pen =>
        {
            pen.Clip = Pen.Everywhere; // the sheet may be wider than the canvas
            draw(sheet ??= new(pen, canvas.TextLayouter, canvas.Styles));
        };
    }, width, height);
}
