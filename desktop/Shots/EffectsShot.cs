/*
 * Sets up three boards: the library's effects, the statuses on heroes, and the guises with two
 * trails of movement. Nothing is drawn here; the builders place figures and start or schedule
 * their effects. Build and BuildGuises count their starts back from Seconds, so that much time
 * must pass before the picture shows what they intend. ShowBestMoment does this for Build by
 * playing an effect once to learn how long it lasts.
 */
using System.Numerics;

namespace Gloamhold.Desktop;

/// <summary>Draws all effects side by side, each at its best moment, and a figure in every guise.</summary>
static class EffectsShot
{
    /// <summary>
    /// The time, counted from the building of the board, at which the picture is due; delayed
    /// effects, the run and the attack are timed to suit it.
    /// </summary>
    public const float Seconds = 1.5f;

    const int EffectsPerRow = 7, GuisesPerRow = 3;
    const float BestMoment = .2f; // the share of an effect's duration after which most of it is visible

    /// <summary>The effects of the title and the town, which are left out because they fill whole pictures.</summary>
    static readonly string[] _skyEffects = ["titlesky", "titleclouds", "titlewindows", "gloam", "evening", "clouds"];

    static readonly string[] _states =
    [
        "burning", "poisoned", "frozen", "stunned", "shocked", "shield", "soapy", "glassed", "starry", "steaming",
        "rage", "haste", "hushed", "weary", "gritty", "doomed",
    ];

    /// <summary>
    /// These play at the head and the other states at the body. A name here must be spelt as in
    /// _states to have any effect.
    /// </summary>
    static readonly string[] _headEffects = ["stunned", "shocked", "hushed", "weary", "gritty", "doomed"];

    static readonly (string Name, Guise Guise)[] _guises =
    [
        ("flash", new() { Flash = Colour.Of(0xffffff, .7f) }),
        ("alpha", new() { Alpha = .45f }),
        ("dissolve", new() { Dissolve = .5f }),
        ("grey", new() { Grey = 1 }),
        ("rim and tint", new() { Rim = Colour.Of(0xff5030), Tint = Colour.Of(0xffd0d0) }),
        ("see through", new() { SeeThrough = Colour.Of(0xff5a40, .6f) }),
    ];

    public static void Build(Stage stage, Canvas canvas, WorldLibrary library)
    {
        var board = new Board(stage, canvas, width: 24, ground: false);
        // Sorting keeps an effect's place on the board independent of the library's own order.
        string[] names = [.. library.Effects.Names.Except(_skyEffects).Order()];
        // Rounds up, so that a last row that isn't full counts too: 15 names give 21 / 7 = 3 rows,
        // 14 give 2. The rows share the canvas height. Without names the loop doesn't run, and
        // nothing is divided by the 0 rows.
        int rows = (names.Length + EffectsPerRow - 1) / EffectsPerRow;
        for (int i = 0; i < names.Length; i++)
            ShowBestMoment(library.Effects, names[i], new("middle", board.Place(51 + i % EffectsPerRow * 103, (i / EffectsPerRow + .72f) * GameWindow.CanvasHeight / rows, names[i])) { Position = new(0, 1.2f, 0) });
    }

    /// <summary>Draws the effects that statuses have on a fighter. The player must recognize each at a glance.</summary>
    public static void BuildStates(Stage stage, Canvas canvas, WorldLibrary library)
    {
        const int Columns = 4;
        var board = new Board(stage, canvas, width: 9, ground: false);
        foreach (var (i, name) in _states.Index())
        {
            // Sixteen states fill four rows. The sixth, i = 5, stands in the second column of the
            // second row, at 270, 580.
            var figure = board.Place(90 + i % Columns * 180, 280 + i / Columns * 300, name, size: 1.3f).Add(new Figure(library.Models, "hero"));
            library.Effects.Play(name, figure.Socket(_headEffects.Contains(name) ? "HEAD" : "BODY"));
        }
    }

    public static void BuildGuises(Stage stage, Canvas canvas, WorldLibrary library)
    {
        var board = new Board(stage, canvas, width: 9, ground: false);
        for (int i = 0; i < _guises.Length; i++)
            Stand(130 + i % GuisesPerRow * 230, 320 + i / GuisesPerRow * 330, _guises[i].Name).PutOn(_guises[i].Name, _guises[i].Guise);
        var wall = new MeshBuilder(); // stands before the last figure, which is visible through it
        wall.Add(Solid.Box(new(2.6f, 1.1f, .3f)), Matrix4x4.CreateTranslation(0, .55f, 1.4f), Colour.Of(0x7d7599));
        // This is the place that the loop gives to the sixth guise: 130 + 2 * 230 across and 320 +
        // 330 down. If "see through" moves within _guises, the wall must follow.
        board.Place(130 + 2 * 230, 650).Add(new StaticMesh(wall, casts: false));

        var runner = Stand(220, 1080, "after-images");
        runner.Animator.Play("RUN");
        runner.Node.Angles = new(0, -90, 0);
        runner.Node.Add(new AfterImages { IsEmitting = true });
        // The target is his own place, read before the next line shifts him 5 aside. He thus runs
        // back to where the board put him and arrives when Seconds are over.
        runner.Node.MoveTo(runner.Node.Position, Seconds);
        runner.Node.Position += new Vector3(5, 0, 0);

        var fencer = Stand(500, 1080, "weapon trail");
        fencer.Node.Angles = new(0, -40, 0);
        fencer.Wear("WEAPON sword2");
        fencer.Socket("WEAPON").Add(new WeaponTrail { IsDrawing = true });
        // The attack is .3 seconds old when the picture is due, so the blade is in motion and has
        // a trail to show.
        fencer.Later("attack", Seconds - .3f, () => fencer.Animator.Play("ATTACK1"));

        Figure Stand(float x, float y, string name) => board.Place(x, y, name, size: 1.5f).Add(new Figure(library.Models, "hero"));
    }

    /// <summary>
    /// Plays an effect so that a fifth of its duration is over at Seconds. The first playing only
    /// serves to read Remaining while it is still the whole duration. An endless effect has no such
    /// share and simply goes on. An effect of 2 seconds is destroyed and played again after 1.5 - 2
    /// * .2 = 1.1 seconds. The wait stays above 0 for durations below 7.5 seconds.
    /// </summary>
    static void ShowBestMoment(EffectLibrary effects, string name, Node at)
    {
        var effect = effects.Play(name, at);
        if (float.IsPositiveInfinity(effect.Remaining))
            return;
        float wait = Seconds - effect.Remaining * BestMoment;
        effect.Node.Destroy();
        at.Later("play", wait, () => effects.Play(name, at));
    }
}
