namespace Gloamhold.Desktop;

/// <summary>A real run: a layer as its player sees it after some steps, or the first fight on it.</summary>
static class RunShot
{
    const float Frame = 1 / 60f;

    /// <param name="layer">Where he goes down.</param>
    /// <param name="fights">He goes on until somebody stops him, and then fights for some seconds.</param>
    public static Shot Of(uint layer, bool fights) => Shot.Game(game =>
    {
        game.EnterGame(layer);
        var run = game.Run!;
        if (fights)
            run.Map.UnmaskAllBlock();
        var ways = run.Map.Blocks.Where(block => fights ? block.IsGuarded : block.IsOpen).Select(block => run.Map.FindPath(run.At, (block.X, block.Y))).OfType<List<(int X, int Y)>>();
        var way = fights ? ways.MinBy(static way => way.Count)! : ways.MaxBy(static way => way.Count)!;
        run.Go(way[^1].X, way[^1].Y);
        for (float passed = 0; fights ? run.Fight is null : passed < way.Count * .2f && run.Fight is null; passed += Frame)
            game.Frame(Frame);
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with { Seconds = fights ? 2.6f : .3f };
}
