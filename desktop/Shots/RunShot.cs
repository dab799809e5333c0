namespace Gloamhold.Desktop;

/// <summary>A real run: a layer as its player sees it after some steps, or a fight on it.</summary>
static class RunShot
{
    const uint FirstPet = 10; // the layer on which it waits

    /// <param name="layer">Where he goes down.</param>
    /// <param name="fights">He goes on until somebody stops him, and then fights for some seconds.</param>
    public static Shot Of(uint layer, bool fights) => Shot.Game(game =>
    {
        if (layer >= FirstPet)
            game.Data.Hero!.OnGetPet(HeroHome.Toastfox);
        game.EnterGame(layer);
        game.Pass(1);
        game.CloseDialogs();
        var run = game.Run!;
        if (fights)
            run.Map.UnmaskAllBlock();
        var ways = run.Map.Blocks.Where(block => fights ? block.IsGuarded : block.IsOpen).Select(block => run.Map.FindPath(run.At, (block.X, block.Y))).OfType<List<(int X, int Y)>>();
        var way = fights ? ways.MinBy(static way => way.Count)! : ways.MaxBy(static way => way.Count)!;
        run.Go(way[^1].X, way[^1].Y);
        run.View!.Mark(way[^1].X, way[^1].Y);
        for (float passed = 0; fights ? run.Fight is null : passed < way.Count * .2f && run.Fight is null; passed += Playing.Frame)
            game.Frame(Playing.Frame);
        game.Windows.HideDialogMask();
        game.Pass(fights ? 2.5f : .2f); // with the bars and words over the world
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .1f };

    /// <summary>A hero of some experience before the one who guards the way down.</summary>
    /// <param name="health">What is left of his health when the picture is drawn.</param>
    /// <param name="seconds">So long they have fought.</param>
    public static Shot Boss(uint layer, double health, float seconds) => Shot.Game(game =>
    {
        game.GetPlayer()!._uExploreTimes.data = 1; // he knows how one walks
        game.EnterGame(layer);
        game.Pass(.1f); // there is nothing to see before
        var (map, hero) = (game.Run!.Map, game.GetPlayer()!);
        map.OnEnter(hero, map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeMonsterDoor), false);
        game.Windows.HideDialogMask();
        game.Pass(seconds);
        hero.AddHp((long)(hero.GetMaxHp() * health) - hero.GetHp());
        game.Pass(.4f);
    }, game =>
    {
        SampleHero.Enter(game);
        game.GetRandom().Seed((int)layer);
    }) with
    { Seconds = .02f };

    /// <summary>A newcomer doesn't know what to do.</summary>
    public static Shot Idle() => Shot.Game(static game =>
    {
        game.EnterGame(1);
        game.Pass(3.1f);
        game.Windows.HideDialogMask();
    }) with
    { Seconds = .1f };

    /// <summary>He has come deeper than ever, and sees what that has opened.</summary>
    public static Shot Opened(uint layer, float seconds) => Shot.Game(game =>
    {
        game.EnterGame(layer - 1);
        game.Frame(Playing.Frame);
        game.EnterNextLevel();
        game.GetPlayer()!.AddExp(seconds > 1 ? 0 : game.GetPlayer()!.GetNeedExp());
        for (float passed = 0; passed < seconds; passed += Playing.Frame)
        {
            game.Frame(Playing.Frame);
            game.CloseDialogs();
        }
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .02f };

    /// <summary>He hears who has moved in.</summary>
    public static Shot Welcome(uint layer) => Shot.Game(game =>
    {
        game.GetPlayer()!._uExploreTimes.data = 1; // a newcomer has enough to read
        game.EnterGame(layer);
        game.Pass(1);
        game.CloseDialogs();
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .1f };

    /// <summary>He looks at a foe before he wakes him.</summary>
    public static Shot Look(uint layer) => Shot.Game(game =>
    {
        game.EnterGame(layer);
        var run = game.Run!;
        game.Pass(1);
        game.CloseDialogs();
        var eye = HeadBars.EyeOf(game.Scene)!;
        var foe = run.Map.Blocks.Where(block => block.IsGuarded && !run.Map.IsBlockMask(block.X, block.Y)).MinBy(block => Math.Abs(block.X - run.At.X) + Math.Abs(block.Y - run.At.Y))!;
        var at = eye.ToScreen(GameMap.GetBlockPosition(foe.X, foe.Y) with { Y = .8f });
        game.Input.Pointer = new(at.X, at.Y);
        game.Pass(1);
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .1f };
}
