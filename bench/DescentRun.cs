namespace Gloamhold.Bench;

/// <summary>
/// Goes down layer after layer and prints the new memory that the picture of each takes, with all who stand there: how much of it stays while the layer
/// is shown, and how much is thrown away at once. What stays is thrown away later, unless the next layers take it over: then they need little that is new.
/// </summary>
static class DescentRun
{
    const float Arrival = .2f; // seconds until all is built

    public static void Print(int layers)
    {
        using var ground = new ProvingGround();
        SampleHero.Enter(ground.Game);
        for (int layer = 1; layer <= layers; layer++)
            Show(ground.Game, layer); // models are baked once, and the game does it beforehand
        Console.WriteLine("layer   new KB    stays   thrown away");
        for (int layer = 1; layer <= layers; layer++)
        {
            var (made, kept) = Show(ground.Game, layer);
            Console.WriteLine($"{layer,5} {made / 1000,8} {kept / 1000,8} {(made - kept) / 1000,13}");
        }
    }

    static (long Made, long Kept) Show(GameApplication game, int layer)
    {
        var map = new GameMap((uint)layer, 0);
        map.UnmaskAllBlock();
        long before = GC.GetTotalMemory(true), start = GC.GetTotalAllocatedBytes(true);
        var run = new Expedition(game.GetPlayer()!, map, map.Start);
        var node = new Node("run", game.Scene.Root);
        node.Add(run);
        new Node("layer", node).Add(new LayerView(run)).ShowKnown();
        game.Scene.Pass(Arrival);
        game.Scene.Settle();
        game.Scene.Pass(Arrival);
        long made = GC.GetTotalAllocatedBytes(true) - start, kept = Math.Max(0, GC.GetTotalMemory(true) - before);
        run.End();
        game.Scene.Pass(Arrival);
        return (made, kept);
    }
}
