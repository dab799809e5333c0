using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Desktop;

/// <summary>Draws a layer shortly after the hero has used one of its blocks, such as a chest or a trap.</summary>
static class LayerMomentShot
{
    const float SecondsAfterUse = .22f;
    const uint FirstLayer = 21; // where the search for a block begins, among the dark layers

    static readonly (int X, int Y)[] _heroPlaces = [(-1, 0), (0, -1), (1, 0), (0, 1)]; // the hero's places beside the block: behind it if possible, so that he doesn't hide it

    public static readonly (string Name, eBlockFuncType Kind)[] All =
    [
        ("coins", eBFTypeMoneyBag), ("breakable", eBFTypeDropThing), ("chest", eBFTypeChest), ("rune", eBFTypeStatusFlag), ("pool", eBFTypeMagicPool),
        ("door", eBFTypeLockDoor), ("wall", eBFTypeHiddenArea), ("lever", eBFTypeOpenHiddenArea), ("floor", eBFTypeLeaveDeleteBlock), ("trap", eBFTypeTrap),
        ("keybearer", eBFTypeMonsterKey), ("gatekeeper", eBFTypeMonsterDoor), ("gilded", eBFTypeMonsterRare), ("mine", eBFTypeMineMonster),
        ("elite", eBFTypeMonsterElite), ("ambush", eBFTypeMonsterLeaveSpawn), ("speed", eBFTypeSpeedTool), ("transport", eBFTypeTransport0),
    ];

    /// <param name="kind">The kind of block that the hero uses. If monsters stand on it, he has beaten their leader.</param>
    /// <param name="used">False to draw the block before the hero uses it.</param>
    public static Shot Of(eBlockFuncType kind, bool used = true) => Shot.Game(game =>
    {
        var (layer, found, place) = Find(kind);
        game.GetPlayer()!._uExploreTimes.data = 1; // avoids the hint that explains how to walk
        game.EnterGame(layer);
        game.Data.GetUserData()!._mapdata = game.Run!.Map.Pack(place);
        game.ResumeGame();
        var run = game.Run!;
        run.Map.UnmaskAllBlock();
        game.Pass(1);
        game.Windows.HideDialogMask();
        if (used)
            Use(game, run, run.Map.GetGameMapBlock(found.X, found.Y)!);
    }, static game => game.GetRandom().Seed(1)) with
    { Seconds = SecondsAfterUse };

    /// <summary>Draws a layer with a bedsheet, which hides the hero from monsters, before or after he puts it on.</summary>
    public static Shot Bedsheet(bool worn) => Shot.Game(game =>
    {
        game.EnterGame(FirstLayer);
        GameMapBlock? sheet;
        while ((sheet = game.Run!.Map.Blocks.FirstOrDefault(static block => block is { Rune: MapLevelConfig.Bedsheet, IsHidden: false })) is null)
            game.EnterNextLevel();
        var (x, y) = _heroPlaces.Select(way => (sheet.X + way.X, sheet.Y + way.Y)).First(at => game.Run.Map.IsBlockOpen(at.Item1, at.Item2));
        game.Data.GetUserData()!._mapdata = game.Run.Map.Pack((x, y));
        game.ResumeGame();
        game.Run.Map.UnmaskAllBlock();
        game.Pass(4); // until the layer has shown its messages
        game.CloseDialogs();
        if (worn)
            game.Run.Go(sheet.X, sheet.Y);
        game.Pass(1);
    }, static game => game.GetRandom().Seed(1));

    static void Use(GameApplication game, Expedition run, GameMapBlock block)
    {
        var hero = game.GetPlayer()!;
        hero._uLockDoorKey.data = 1;
        if (block.IsGuarded)
        {
            run.View!.Node.Active = false; // the layer is hidden during a fight
            run.Map.OnBeaten(hero, block);
            run.View.Node.Active = true;
        }
        else if (block.Kind == eBFTypeTrap)
            for (run.Go(block.X, block.Y); run.IsWalking;)
                game.Frame(ShotHelpers.FrameTime);
        else if (block.Kind is eBFTypeLeaveDeleteBlock or eBFTypeMonsterLeaveSpawn)
            run.Map.OnLeave(block);
        else
            run.Map.OnEnter(hero, block.Kind == eBFTypeHiddenArea ? run.Map.Blocks.First(static lever => lever.Kind == eBFTypeOpenHiddenArea) : block, bRealEnter: false);
    }

    /// <summary>Returns the first layer with such a block, and a free place for the hero beside it.</summary>
    static (uint Layer, GameMapBlock Block, (int X, int Y) Place) Find(eBlockFuncType kind)
    {
        for (uint layer = FirstLayer; ; layer++)
        {
            var map = new GameMap(layer, earlierEntries: 0);
            foreach (var (x, y) in _heroPlaces)
                foreach (var block in map.Blocks.Where(block => block.Kind == kind))
                    if ((block.IsGuarded || map.GetFuncMainBlock(block.X + x, block.Y + y) is null) && map.IsBlockOpen(block.X + x, block.Y + y) && map.GetGameMapBlock(block.X + x, block.Y + y)!.Kind == eBFTypeNone)
                        return (layer, block, (block.X + x, block.Y + y));
        }
    }
}
