/*
 * Draws a small fixed set of scenes into PNG files. Run collects the options and names, checks all
 * names, and only then opens the assets and the window that the pictures share. Draw gives each
 * picture its own scene, canvas and stage, steps the scene in frames of 1/60 second and captures
 * the window.
 */
using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Draws pictures of the game into files, without a person: <c>shots [NAME…] [--out DIR] [--list]</c>.</summary>
static class Shots
{
    const float Frame = 1 / 60f;

    /// <summary>Each picture: its size, and how its scene or window is set up.</summary>
    static readonly SortedDictionary<string, Shot> _all = new()
    {
        ["town"] = Shot.Of(TownShot.Build),
        ["dungeon"] = Shot.Of((scene, library) => DungeonShot.Build(scene, library)),
        ["fight"] = Shot.Of(FightShot.Build),
        ["cast"] = Shot.Of(CastShot.Build),
    };

    public static int Run(ReadOnlySpan<string> words)
    {
        var names = new List<string>();
        string folder = "build/shots";
        // --list ends the run at once, even after an unknown name, because names are only
        // collected here and checked afterwards.
        for (int i = 0; i < words.Length; i++)
            if (words[i] == "--list")
            {
                Console.WriteLine(string.Join('\n', _all.Keys));
                return 0;
            }
            else if (words[i] == "--out" && i + 1 < words.Length)
                folder = words[++i];
            else
                names.Add(words[i]);
        // One unknown name stops the run before any picture is drawn. A final --out without a
        // folder was collected as a name and is reported here too.
        if (names.Find(name => !_all.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no picture \"{unknown}\". ./shots --list names them.");
            return 2;
        }
        using var assets = Program.OpenAssets();
        using var window = new GameWindow("Gloamhold", (int)GameWindow.CanvasWidth, (int)GameWindow.CanvasHeight);
        foreach (string name in names.Count > 0 ? names : [.. _all.Keys])
        {
            string file = Path.Combine(folder, name + ".png");
            Draw(_all[name], window, assets, file);
            Console.WriteLine(file);
        }
        return 0;
    }

    static void Draw(Shot shot, GameWindow window, Assets assets, string file)
    {
        Raylib.SetWindowSize(shot.Width, shot.Height);
        var scene = new Scene();
        var canvas = new Canvas(scene, assets, new Texts(assets.Text("texts.csv") ?? ""));
        using var stage = new Stage(window, canvas, assets);
        shot.Set(canvas, assets);
        for (float time = 0; time < shot.Seconds; time += Frame)
        {
            scene.Step(Frame);
            // Drawing once in the first frame is enough to request the skins; Finish completes
            // them after the loop, before the draws that count.
            if (time == 0)
                stage.Draw(); // what is painted on demand is asked for
        }
        stage.Skins.Finish();
        stage.Draw();
        stage.Draw();
        GameWindow.Capture(file);
    }
}
