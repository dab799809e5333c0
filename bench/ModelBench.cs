/*
 * Measures two costs of dressed figures. Fill adds heroes to one scene until their poses hold
 * enough parts, then tops the scene up with plain nodes; Frame steps that scene again and again,
 * so its state carries over between calls. BakeDressedHero shares only the library and the gear
 * with it.
 */
using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>A frame with dressed heroes that have 2,000 parts together, in a scene of 10,000 nodes; and baking a dressed hero.</summary>
[MemoryDiagnoser]
public class ModelBench
{
    const int Parts = 2000, Nodes = 10_000;

    static readonly Dictionary<string, string> _gear = new()
    {
        ["CAPE"] = "cape1",
        ["ARMOR"] = "knightmail",
        ["RSHOULDER"] = "pauldron2",
        ["LSHOULDER"] = "pauldron2",
        ["WEAPON"] = "sword2",
        ["LSHIELD"] = "knightshield",
    };

    readonly Scene _scene = new();
    readonly List<Figure> _figures = [];
    ModelLibrary _library = null!;
    int _dyeCount;

    [GlobalSetup]
    public void Fill()
    {
        _library = new(Desktop.Program.OpenAssets());
        // The step runs after the body, so it adds the pose length of the figure just made; the
        // total may pass 2,000 by part of one hero.
        for (int parts = 0; parts < Parts; parts += _figures[^1].Pose.Length)
        {
            var figure = new Node("hero", _scene.Root).Add(new Figure(_library, "hero"));
            foreach (var (socket, item) in _gear)
                figure.Wear(socket, item);
            figure.Animator.Play(_figures.Count % 2 == 0 ? "RUN" : "IDLEFIRE");
            _figures.Add(figure);
        }
        // Count includes the root and what the heroes brought along, so only the shortfall is
        // added.
        for (int nodes = Count(_scene.Root); nodes < Nodes; nodes++)
            _ = new Node("stone", _scene.Root);
    }

    [Benchmark]
    public float Frame()
    {
        float sum = 0;
        _scene.Step(1 / 60f);
        foreach (var figure in _figures)
            sum += figure.Pose[^1].M11;
        return sum;
    }

    /// <summary>
    /// The counter gives "cape 000000", then "cape 000001"; the mask keeps it to six hex digits.
    /// </summary>
    [Benchmark]
    public BakedModel BakeDressedHero() => _library.GetLook("hero", _gear, $"cape {_dyeCount++ & 0xFFFFFF:x6}").Value; // a new colour each time, because baked looks are cached

    static int Count(Node node) => 1 + node.Children.Sum(Count);
}
