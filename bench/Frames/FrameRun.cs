namespace Gloamhold.Bench;

/// <summary>Plays the first layers, opens every window, and prints the frames that took the main thread longest. Without a screen, run it with xvfb-run -a.</summary>
static class FrameRun
{
    const float TownSeconds = 5, WindowSeconds = .5f;
    const uint LayersPerReport = 10;

    public static void Print(int layers)
    {
        var meter = new FrameMeter();
        using var ground = new ScreenGround(meter);
        var game = ground.Game;
        game.Seed(0);
        ground.Pass(TownSeconds);
        game.Windows.Of<uiHome>().Enter();
        ground.Pass(TownSeconds);
        meter.Print("Title and town");
        foreach (var layer in new Newcomer(ground, hasty: true).Play(layers))
            if (layer.Layer % LayersPerReport == 0 || layer.Layer == layers)
                meter.Print($"Down to layer {layer.Layer}");
        SampleHero.FillBag(SampleHero.Enter(game), game.Data);
        foreach (string sample in WindowSamples.Names)
        {
            var window = WindowSamples.Show(sample);
            ground.Pass(WindowSeconds);
            window.Close();
            ground.Pass(WindowSeconds);
        }
        meter.Print("Every window");
    }
}
