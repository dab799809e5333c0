/*
 * Builds a scene of small family trees and times one step of it. The first nodes also carry
 * endless tweens, repeated calls and routines, so the load doesn't run out however often Step is
 * called.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>A steady frame of a large scene.</summary>
[MemoryDiagnoser]
public class SceneBench
{
    const int Nodes = 10_000, Moving = 2_000, Timed = 300;

    readonly Scene _scene = new();

    [GlobalSetup]
    public void Build()
    {
        for (int i = 0; i < Nodes; i++)
        {
            // Each tenth node starts a group under the root, and the next nine become its
            // children: nodes 11 to 19 belong to node 10.
            var parent = i % 10 == 0 ? _scene.Root : _scene.Root.Children[^1];
            var node = new Node("node", parent) { Position = new(i % 100, 0, i / 100) };
            // 10,000 / 2,000 = 5, so nodes 0, 5, 10 and so on walk.
            node.Add<Component>(i % (Nodes / Moving) == 0 ? new Walker() : new Idler());
            if (i >= Timed)
                continue;
            node.ScaleTo(1.1f, .4f).Ease(Ease.OutSine).PingPong();
            node.Repeat("blink", i * .01f, .5f, static () => { });
            node.Run(Breathe());
        }
        // Outlasts the largest stagger above, 299 × .01 = 2.99 seconds.
        _scene.Pass(3);
    }

    /// <summary>10,000 nodes with a component each, 2,000 of them moving, and 300 each of tweens, routines and repeated calls.</summary>
    [Benchmark]
    public void Step() => _scene.Step(1 / 60f);

    static IEnumerator<Wait> Breathe()
    {
        while (true)
            yield return Wait.Seconds(.1f);
    }

    sealed class Walker : Component
    {
        protected internal override void OnFrame() => Node.Position += new Vector3(0, 0, Scene.Clock.Delta);

        /// <summary>
        /// Reads the world transform after the frame's moves, so that its cost is part of the step.
        /// </summary>
        protected internal override void OnLateFrame() => _ = Node.World;
    }

    sealed class Idler : Component
    {
        float _time;

        protected internal override void OnFrame() => _time += Scene.Clock.Delta;
    }
}
