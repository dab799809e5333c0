using BenchmarkDotNet.Attributes;
using Gloamhold.Desktop;
using Raylib_cs;

namespace Gloamhold.Bench;

/// <summary>A whole frame in a real window: a busy dungeon with 30 characters, lights and effects, and the interface over it.</summary>
[MemoryDiagnoser]
public class WindowBench
{
    GameWindow _window = null!;
    Assets _assets = null!;
    Canvas _canvas = null!;
    Stage _stage = null!;

    [Params("Fantastic", "Good", "Fastest")]
    public string Level { get; set; } = "";

    [GlobalSetup]
    public void Open()
    {
        var quality = Quality.Named(Level);
        _assets = Desktop.Program.OpenAssets();
        _window = new((int)GameWindow.CanvasWidth, (int)GameWindow.CanvasHeight, quality.SmoothEdges);
        Raylib.SetTargetFPS(0);
        _canvas = new(new(), _assets, new(_assets.Text("texts.csv")!));
        _stage = new(_window, _canvas, _assets);
        _stage.World.Quality = quality;
        DungeonShot.Build(_canvas.Scene, new(_assets), crowd: 26);
        _canvas.Layouts.Open("uiGame");
        for (int frame = 0; frame < 200; frame++) // until all pictures of the interface are painted
            Frame();
        Console.WriteLine($"// {Level}: {_stage.World.Cost.Calls} draw calls for the world, one for the interface");
    }

    [GlobalCleanup]
    public void Close()
    {
        _stage.Dispose();
        _window.Dispose();
        _assets.Dispose();
    }

    [Benchmark]
    public void Frame()
    {
        _canvas.Scene.Step(1 / 60f);
        _stage.Draw();
    }
}
