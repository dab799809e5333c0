using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The title picture.</summary>
public sealed class TitleScene
{
    public TitleScene(Scene scene, WorldLibrary library)
    {
        Node = new("title", scene.Root);
        var w = System.Diagnostics.Stopwatch.StartNew();
        var town = new Town(scene, library);
        Console.WriteLine($"town {w.ElapsedMilliseconds}");
        town.Camera.Node.DestroyNow();
        Camera = new Node("camera", Node) { Position = new(0, 10, -48) }.Add(new Camera { Lens = 34 });
        Camera.Node.LookAt(new Vector3(0, -6, 0));
    }

    public Node Node { get; }

    public Camera Camera { get; }
}
