namespace Gloamhold.Bench;

/// <summary>Shows one layer after the other, and prints how much memory each allocates: what stays in use while it is shown, and what is garbage at once.</summary>
static class DescentRun
{
    const float BuildSeconds = .2f;

    public static void Print(int layers)
    {
        using var ground = new ProvingGround();
        SampleHero.Enter(ground.Game);
        for (int layer = 1; layer <= layers; layer++)
            ShowLayer(ground.Game, layer); // a first round, because models are baked only once, and the game does that in advance
        Console.WriteLine("layer   new KB    stays   thrown away");
        for (int layer = 1; layer <= layers; layer++)
        {
            var (made, kept) = ShowLayer(ground.Game, layer);
            Console.WriteLine($"{layer,5} {made / 1000,8} {kept / 1000,8} {(made - kept) / 1000,13}");
        }
    }

    static (long Made, long Kept) ShowLayer(GameApplication game, int layer)
    {
        var map = new GameMap((uint)layer, earlierEntries: 0);
        map.UnmaskAllBlock();
        long before = GC.GetTotalMemory(true), start = GC.GetTotalAllocatedBytes(true);
        var run = new Expedition(game.GetPlayer()!, map, map.Start);
        var node = new Node("run", game.Scene.Root);
        node.Add(run);
        new Node("layer", node).Add(new LayerView(run)).ShowKnown();
        game.Scene.Pass(BuildSeconds);
        game.Scene.WaitForBackground();
        game.Scene.Pass(BuildSeconds);
        long made = GC.GetTotalAllocatedBytes(true) - start, kept = Math.Max(0, GC.GetTotalMemory(true) - before);
        run.End();
        game.Scene.Pass(BuildSeconds);
        return (made, kept);
    }
}
