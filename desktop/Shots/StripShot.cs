using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>The first five minutes of somebody who has never played: a picture at even steps of time, all on one sheet. Nothing is arranged: what there is to see is seen.</summary>
sealed class StripShot
{
    const float Frame = 1 / 60f, Apart = 27, Thought = .9f;
    const int Pictures = 12, Columns = 6, Width = 320, Height = 569;

    readonly string _folder = Directory.CreateTempSubdirectory("gloamhold-strip-").FullName;

    float _idle;

    public static Shot Of()
    {
        var strip = new StripShot();
        GameApplication? game = null;
        return new((stage, _, _) => strip.Play(stage, game!), Seconds: 0)
        {
            Begin = (assets, language) =>
            {
                Shots.UseFreshFolder();
                game = new(assets, new(DataFolder.File("preferences.json")));
                game.Settings.Language = language;
                return game.Canvas;
            },
            Finish = strip.Join,
        };
    }

    void Play(Stage stage, GameApplication game)
    {
        game.Begin();
        game.GetRandom().Seed(1);
        var home = game.Windows.Of<uiHome>();
        while (!home.Loaded)
            game.Frame(Frame);
        int picture = 0;
        Draw(1);
        home.Enter();
        Draw(3); // he is asked for his name
        game.GetPlayer()!._sName = "Ada";
        foreach (var window in game.Windows.Open.Where(static window => window.IsDialog).ToArray())
            game.Windows.Hide(window);
        Draw(1);
        game.EnterGame(1);
        Draw(1);
        while (picture < Pictures)
            Draw(Apart);

        void Draw(float after)
        {
            for (float passed = 0; passed < after; passed += Frame)
            {
                game.Frame(Frame);
                Lead(game);
            }
            stage.Draw();
            stage.Skins.Finish();
            stage.Draw(Path.Combine(_folder, $"{picture++:00}.png"));
        }
    }

    /// <summary>Sends him to what is nearest, once he has looked for a moment.</summary>
    void Lead(GameApplication game)
    {
        if (game.Run is not { Fight: null, IsWalking: false } run || game.GetPlayer() is not { } hero || (_idle += Frame) < Thought)
            return;
        _idle = 0;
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
        if (run.Map.FindNext(run.At) is { } goal)
            run.Go(goal.X, goal.Y);
    }

    void Join(string file)
    {
        var sheet = Raylib.GenImageColor(Columns * Width, (Pictures + Columns - 1) / Columns * Height, Color.Black);
        foreach (var (i, name) in Directory.GetFiles(_folder).Order().Index())
        {
            var picture = Raylib.LoadImage(name);
            Raylib.ImageDraw(ref sheet, picture, new(0, 0, picture.Width, picture.Height), new(i % Columns * Width, i / Columns * Height, Width - 4, Height - 4), Color.White);
            Raylib.UnloadImage(picture);
        }
        Raylib.ExportImage(sheet, file);
        Raylib.UnloadImage(sheet);
        Directory.Delete(_folder, true);
    }
}
