namespace Gloamhold.Bench;

/// <summary>
/// Lets a newcomer play through the first layers and then open every window, and prints what each frame took of the game's own thread: rules, interface, saving,
/// listing and submitting what is drawn. xvfb-run -a gives it a screen where there is none.
/// </summary>
static class FrameRun
{
    const float Stay = 5, Look = .5f; // seconds in the town, and for each window
    const uint Stretch = 10; // layers

    public static void Print(int layers)
    {
        var meter = new FrameMeter();
        using var ground = new ScreenGround(meter);
        var game = ground.Game;
        game.Seed(0);
        ground.Pass(Stay);
        game.Windows.Of<uiHome>().Enter();
        ground.Pass(Stay);
        meter.Print("Title and town");
        foreach (var layer in new Newcomer(ground, hasty: true).Play(layers))
            if (layer.Layer % Stretch == 0 || layer.Layer == layers)
                meter.Print($"Down to layer {layer.Layer}");
        SampleHero.FillBag(SampleHero.Enter(game), game.Data);
        foreach (string sample in WindowSamples.Names)
        {
            var window = WindowSamples.Show(sample);
            ground.Pass(Look);
            window.Close();
            ground.Pass(Look);
        }
        meter.Print("Every window");
    }
}
