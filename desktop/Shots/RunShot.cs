namespace Gloamhold.Desktop;

/// <summary>Draws a layer as the player sees it after some steps, or a fight on it.</summary>
static class RunShot
{
    const uint FirstPetLayer = 10;

    /// <param name="fights">True to send the hero to the nearest monster and draw the fight.</param>
    public static Shot Of(uint layer, bool fights) => Shot.Game(game =>
    {
        if (layer >= FirstPetLayer)
            game.Data.Hero!.OnGetPet(AdvancedHero.Toastfox);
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
        for (float passed = 0; fights ? run.Fight is null : passed < way.Count * .2f && run.Fight is null; passed += ShotHelpers.FrameTime) // until the fight, or for a fifth of a second per step
            game.Frame(ShotHelpers.FrameTime);
        game.Windows.HideDialogMask();
        game.Pass(fights ? 2.5f : .2f); // until bars and texts are over the scene
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .1f };

    /// <summary>Draws an experienced hero in the fight with a layer's gatekeeper.</summary>
    /// <param name="health">The share of his health that the hero has left, from 0 to 1.</param>
    /// <param name="seconds">The seconds since the fight began.</param>
    public static Shot Boss(uint layer, double health, float seconds) => Shot.Game(game =>
    {
        game.GetPlayer()!._uExploreTimes.data = 1; // avoids the hint that explains how to walk
        game.EnterGame(layer);
        game.Pass(.1f); // nothing is visible before
        var (map, hero) = (game.Run!.Map, game.GetPlayer()!);
        map.OnEnter(hero, map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeMonsterDoor), bRealEnter: false);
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

    public static Shot IdleHint() => Shot.Game(static game =>
    {
        game.EnterGame(1);
        game.Pass(3.1f);
        game.Windows.HideDialogMask();
    }) with
    { Seconds = .1f };

    /// <summary>Draws the messages about what a new deepest layer has opened.</summary>
    public static Shot NewFeatures(uint layer, float seconds) => Shot.Game(game =>
    {
        game.EnterGame(layer - 1);
        game.Frame(ShotHelpers.FrameTime);
        game.EnterNextLevel();
        game.GetPlayer()!.AddExp(seconds > 1 ? 0 : game.GetPlayer()!.GetNeedExp()); // an early picture shows the message about a new level
        for (float passed = 0; passed < seconds; passed += ShotHelpers.FrameTime)
        {
            game.Frame(ShotHelpers.FrameTime);
            game.CloseDialogs();
        }
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .02f };

    public static Shot NewMonster(uint layer) => Shot.Game(game =>
    {
        game.GetPlayer()!._uExploreTimes.data = 1; // a new player gets other hints instead
        game.EnterGame(layer);
        game.Pass(1);
        game.CloseDialogs();
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .1f };

    /// <summary>Draws the card of a monster at which the player points.</summary>
    public static Shot MonsterCard(uint layer) => Shot.Game(game =>
    {
        game.EnterGame(layer);
        var run = game.Run!;
        game.Pass(1);
        game.CloseDialogs();
        var eye = HeadBars.WorldCameraOf(game.Scene)!;
        var foe = run.Map.Blocks.Where(block => block.IsGuarded && !run.Map.IsBlockMask(block.X, block.Y)).MinBy(block => Math.Abs(block.X - run.At.X) + Math.Abs(block.Y - run.At.Y))!;
        var at = eye.ToScreen(GameMap.GetBlockPosition(foe.X, foe.Y) with { Y = .8f });
        game.Input.Pointer = new(at.X, at.Y);
        game.Pass(1);
        game.Windows.HideDialogMask();
    }, game => game.GetRandom().Seed((int)layer)) with
    { Seconds = .1f };
}
