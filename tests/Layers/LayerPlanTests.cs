/*
 * Checks floor plans by flooding them from their spawn cells. FindReachable does the flooding,
 * with two flags for the key and the lever, and AssertFinishes repeats it with what the last round
 * has found. The tests that load finished plans first copy the scene assets into a bare game.
 * Another test packs small drawings and compares the faults that the packer reports, and the last
 * one looks up a model for each obstacle that the plans of a region use.
 */
using Gloamhold.Pack;

namespace Gloamhold.Tests;

/// <summary>Walks through the layer plans as the game loads them, by the game's rules.</summary>
[Collection("game")]
public sealed class LayerPlanTests
{
    const int Size = 50;

    [Fact]
    public void Every_page_of_every_book_and_every_race_can_be_finished()
    {
        using var game = new BareGame();
        foreach (string name in GameAssets.All.Names.Where(static name => name.Contains("scene")))
            game.Assets.Put(name, GameAssets.All.Bytes(name)!);

        // Book 0 is checked for the pages -3, -2 and 0 to 60, the other books for 1 to 60.
        for (int book = 0; book <= 13; book++)
            for (int scene = book == 0 ? -3 : 1; scene <= 60; scene++)
                if (scene != -1) // the plans 0, -2 and -3 are those of the first three layers
                    AssertFinishes(LayerPlan.Load(book, scene), $"book {book}, page {scene}");
        for (int race = 1; race <= 12; race++)
        {
            var plan = LayerPlan.OfRace(race)!;
            // Races get neither key nor lever, so a resource packet behind a locked door or a
            // hidden wall would fail here.
            var reached = FindReachable(plan, hasKey: false, isLeverPulled: false);
            Assert.True(Cells(plan).Where(static cell => cell.Cell.Kind == eBlockFuncType.eBFTypeResourcePacket).All(cell => reached.Contains(cell.At)), $"race {race}");
            Assert.Contains(Cells(plan), cell => cell.Cell is { Build: 2, IsRefuge: true });
        }
    }

    [Theory]
    [InlineData("#####\n#<.>#\n#####", null)]
    [InlineData("#####\n#<#>#\n#####", "1.txt:4: the portal is out of reach")]
    [InlineData("#######\n#<D>.K#\n#######", "1.txt:4: its key is out of reach")]
    [InlineData("#######\n#<?>.!#\n#######", "1.txt:4: its lever is out of reach")]
    [InlineData("######\n#<.Q>#\n######", "1.txt:4: the transport Q leads nowhere")]
    [InlineData("#####\n#<-.#\n##.>#\n##-##\n##b.#\n#####", "1.txt:7: . is out of reach")]
    [InlineData("######\n#<>-.#\n######", "1.txt:4: nobody gets away from here once the floor has fallen")]
    [InlineData("####\n#<.#\n####", "1.txt: has 0 of > instead of 1")]
    [InlineData("####\n#<h>\n####", "1.txt: the sign h in line 4 means nothing")]
    public void A_plan_that_cannot_be_finished_is_refused(string drawing, string? fault)
    {
        // The plan is packed from a folder of its own, so the faults can come from nothing but
        // this drawing and its list of pages.
        using var folder = new TempFolder();
        Directory.CreateDirectory(folder.File("assets/layers/first"));
        File.WriteAllText(folder.File("assets/layers/first/1.txt"), "A try.\n\n" + drawing);
        File.WriteAllText(folder.File("assets/layers/pages.csv"), "first,1a");
        var packing = new Packing(folder.File("assets"), cacheFolder: folder.File("kept"));
        new LayerPacker().Pack(packing);
        // A sound drawing must cause no fault at all, while a bad one may cause others besides the
        // expected one.
        if (fault is null)
            Assert.Empty(packing.Faults);
        else
            Assert.Contains("assets/layers/first/" + fault, packing.Faults);
    }

    [Fact]
    public void Each_region_has_a_model_for_every_kind_of_block_in_its_plans()
    {
        var biomes = new WorldLibrary(GameAssets.All).Biomes;
        using var game = new BareGame();
        foreach (string name in GameAssets.All.Names.Where(static name => name.Contains("scene")))
            game.Assets.Put(name, GameAssets.All.Bytes(name)!);

        for (uint region = 0; region < 10; region++)
        {
            // Region 0 takes its biome from layer 1 * LayersPerRegion and its plans from book 1,
            // so both count from one while the loop counts from zero.
            var blockModels = biomes[new MapLevelConfig((region + 1) * MapLevelConfig.LayersPerRegion).Biome].BlockModels;
            var uses = Enumerable.Range(1, 60).SelectMany(page => Cells(LayerPlan.Load((int)region + 1, page)!)).Select(static cell => UseOf(cell.Cell)).OfType<string>().Distinct();
            Assert.Empty(uses.Where(use => blockModels[use].Count == 0).Select(use => $"{use} in region {region + 1}")); // a missing model would be an invisible obstacle
        }

        // The order matters: a block that falls when left counts as loose, whatever its Build is.
        // Cells that give null need no model here and are dropped by OfType.
        static string? UseOf(PlanCell cell) => cell switch
        {
            { Kind: eBlockFuncType.eBFTypeLeaveDeleteBlock } => "loose",
            { Build: 3 } => "low",
            { Build: 5 } => "pillar",
            { Build: 10 } => "stage",
            { Build: 11 } => "landmark",
            { Build: 12 } => "slide",
            _ => null,
        };
    }

    static void AssertFinishes(LayerPlan? plan, string name)
    {
        Assert.True(plan is not null, name);
        var reached = FindReachable(plan, hasKey: false, isLeverPulled: false);
        for (int find = 0; find < 2; find++) // twice: the key may lie behind the lever's wall, or the lever behind the door
            reached = FindReachable(plan, Has(eBlockFuncType.eBFTypeMonsterKey), Has(eBlockFuncType.eBFTypeOpenHiddenArea));
        // Plain floor and special buildings may lie out of reach. Anything else must at least be
        // touched.
        foreach (var (at, cell) in Cells(plan))
            if (cell.Kind is not (eBlockFuncType.eBFTypeNone or eBlockFuncType.eBFTypeSpecailBuild))
                Assert.True(reached.Contains(at), $"{name}: {cell.Kind} at {at}");
        // The loop above would also pass a plan without a portal, so its presence is checked
        // separately.
        Assert.Contains(Cells(plan), cell => cell.Cell.Kind == eBlockFuncType.eBFTypeTransformPort);

        // Reads the variable reached at the time of the call, so each round builds on the one
        // before: the first may find the key, the second the lever behind the door.
        bool Has(eBlockFuncType kind) => Cells(plan).Any(cell => cell.Cell.Kind == kind && reached.Contains(cell.At));
    }

    static IEnumerable<((int Row, int Column) At, PlanCell Cell)> Cells(LayerPlan plan) =>
        from row in Enumerable.Range(0, Size) from column in Enumerable.Range(0, Size) select ((row, column), plan[row, column]);

    /// <summary>Returns the cells that the hero can touch. He beats all monsters, and touches solid things without entering them.</summary>
    static HashSet<(int Row, int Column)> FindReachable(LayerPlan plan, bool hasKey, bool isLeverPulled)
    {
        // ToDictionary throws if two targets share a kind, and the lookup below throws if a
        // transport has no target, so either mistake fails the test.
        var targets = Cells(plan).Where(static cell => (int)cell.Cell.Kind is >= 60 and < 80).ToDictionary(static cell => (int)cell.Cell.Kind, static cell => cell.At);
        var todo = new Queue<(int Row, int Column)>(Cells(plan).Where(static cell => cell.Cell.Kind == eBlockFuncType.eBFTypeSpawnPoint).Select(static cell => cell.At));
        // Cells are marked when they enter the queue. None enters twice, and the search ends even
        // where transports lead in circles.
        var seen = todo.ToHashSet();
        while (todo.TryDequeue(out var at))
        {
            int kind = (int)plan[at.Row, at.Column].Kind;
            // They are already in seen and so count as touched, but the search doesn't go on from
            // them.
            if (kind is 4 or 5 or 9 or 17) // jars, chests and magic pools, which nobody can walk through
                continue;
            (int, int)[] next = kind is >= 50 and < 60 ? [targets[kind + 10]] : [(at.Row - 1, at.Column), (at.Row + 1, at.Column), (at.Row, at.Column - 1), (at.Row, at.Column + 1)]; // a transport leads only to its target: 50 to 60, 51 to 61 and so on
            // The cell is marked last, after CanTouch has agreed. A closed door thus stays
            // unmarked and is missing from the result.
            foreach (var (row, column) in next)
                if (plan[row, column] is { IsEmpty: false } cell && CanTouch(cell) && seen.Add((row, column)))
                    todo.Enqueue((row, column));
        }
        return seen;

        // Without the lever, plain floor must be open from the start, and other things need an
        // Open value below 2. With it, hidden floor opens too, and the Open value of other things
        // no longer matters.
        bool CanTouch(PlanCell cell) => cell.Kind switch
        {
            eBlockFuncType.eBFTypeLockDoor => hasKey,
            eBlockFuncType.eBFTypeHiddenArea => isLeverPulled,
            eBlockFuncType.eBFTypeSpecailBuild => false,
            eBlockFuncType.eBFTypeNone => cell.Open == eBlockOpenType.eBlockWalkEnable || isLeverPulled && cell.Open == eBlockOpenType.eBlockWalkEnableHidden,
            _ => isLeverPulled || (int)cell.Open < 2,
        };
    }
}
