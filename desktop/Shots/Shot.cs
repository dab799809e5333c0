namespace Gloamhold.Desktop;

/// <summary>One picture: what is in it, how large it is, and how many seconds its scene lives before.</summary>
sealed record Shot(Action<Stage, Canvas, Assets> Set, int Width = 720, int Height = 1280, float Seconds = 1)
{
    /// <summary>Makes the canvas, and with it the scene.</summary>
    public Func<Assets, Language, Canvas> Begin { get; init; } = static (assets, language) => new(new(), assets, new(assets.Text("texts.csv") ?? "") { Language = language });

    /// <summary>The game itself, in the town, after its player has done something there.</summary>
    /// <param name="before">What was so when he came.</param>
    public static Shot Game(Action<GameApplication> play, Action<GameApplication>? before = null) => new((_, _, _) =>
    {
        var game = GameApplication.Instance; // kept nowhere: three hundred of them would fill the memory
        var home = game.Load();
        game.Pass(.2f); // else the stand-in who rehearses behind the title would stand in the picture
        game.Scene.Root.Get<Herald>()!.Enabled = false; // nobody comes into a picture by himself
        game.Windows.Hide(game.Windows.Of<uiNotify>()); // what is told on the way in would hide the middle
        game.Seed(1); // two pictures differ only by what has changed
        before?.Invoke(game);
        if (game.Data.Hero is null)
            (game.Data.Hero = new()).Create(null);
        if (game.Data.Hero is { HasName: false } newcomer)
            (newcomer._sName, newcomer._uLearnFlag) = ("Ada", ulong.MaxValue); // no story, and no lessons over the picture
        home.Enter();
        while (home.IsArriving) // only then its signs come up
            game.Frame(Playing.Frame);
        game.Windows.Show<uiNotify>();
        game.Scene.Dice.Seed(1); // however long the way in took
        play(game);
        game.Windows.Changed(); // as after a click
        while (game.Windows.Rests) // he has just come to a layer
            game.Frame(Playing.Frame);
        game.Windows.Step();
    }, Seconds: 2)
    { Begin = static (assets, language) => Playing.Begin(assets, language).Canvas };

    /// <summary>A view of a world.</summary>
    public static Shot World(Func<Scene, WorldLibrary, Camera> build) => new((_, canvas, assets) => build(canvas.Scene, new(assets)));

    /// <summary>Parts of the interface side by side.</summary>
    public static Shot Sheet(Action<Sheet> draw, int width, int height) => new((stage, canvas, _) =>
    {
        Sheet? sheet = null;
        stage.DrawOver = pen =>
        {
            pen.Clip = Pen.Everywhere; // it may be wider than the canvas
            draw(sheet ??= new(pen, canvas.Setter, canvas.Styles));
        };
    }, width, height);
}
