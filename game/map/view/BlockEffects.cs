using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>The short effects when a block is found, opened or broken. They are only for show: the rules never wait for them.</summary>
/// <param name="view">The parent of all effects, at the layer's origin.</param>
/// <param name="hero">The node of the hero, to which his gains fly.</param>
sealed class BlockEffects(Node view, Node hero, BlockLayer layer, WorldLibrary library)
{
    const float EffectHeight = .45f; // world units above the floor
    const float RiseSeconds = .9f, SinkSeconds = .8f, FallSeconds = .7f;
    const float DipDepth = .2f, DipSeconds = .2f;
    const float DoorDepth = 2.3f, FloorDepth = 4, RuneHeight = 1.3f;
    const float GrowSeconds = .4f, DelayPerBlock = .035f; // things that are farther away appear later
    const int Coins = 8, ChestCoins = 10, Ores = 14, Crumbs = 11, Rubble = 16;

    /// <summary>Lets new models on a block grow to their full size.</summary>
    public void Grow(PlacedModels models)
    {
        models.Pivot.Scale = new(.05f);
        models.Pivot.ScaleTo(1, GrowSeconds).Ease(Ease.OutBack).Delay(Vector3.Distance(models.Pivot.Position, hero.Position) / BlockLayer.BlockSize * DelayPerBlock);
    }

    /// <summary>Plays the effects of a used block, and removes the models that stood on it.</summary>
    /// <param name="next">The models that stand on the block from now on; null for none.</param>
    public void ShowUse(PlacedModels models, GameMapBlock block, PlacedModels? next, Colour tint)
    {
        var place = models.Pivot.Position;
        switch (models.Kind)
        {
            case eBFTypeMoneyBag:
                Play("coins-taken", place);
                Toss("coin", place, Coins, home: true);
                break;
            case eBFTypeResourcePacket:
                Play("coins-taken", place);
                break;
            case eBFTypeDropThing when models.Things.Main is { } thing:
                Play("broken", place);
                Shatter(thing.Meshes, place, Crumbs);
                break;
            case eBFTypeChest when block.IsTrappedChest:
                next?.Things.Main?.Animator.Play("OPEN");
                Play("appeared", place);
                break;
            case eBFTypeChest or eBFTypeSNSChest or eBFTypeSuperResource:
                next?.Things.Main?.Animator.Play("OPEN");
                Play("chest-opened", place, tint);
                Toss("coin", place, ChestCoins, home: true);
                break;
            case eBFTypeMagicPool:
                next?.Things.Main?.Animator.Play("DRAIN");
                Play("pool-drunk", place);
                Toss("manadrop", place, Coins, home: true);
                break;
            case eBFTypeStatusFlag or eBFTypeSpeedTool when models.Things.Main is { } rune:
                Play("rune-taken", place, tint);
                Dissolve(models, rune, tint);
                return;
            case eBFTypeLockDoor or eBFTypeOpenHiddenArea:
                Play("door-opened", place);
                if (models.Kind == eBFTypeOpenHiddenArea)
                    PlaySound("stoneitem", place); // here and not at the walls, so that it sounds only once
                models.Pivot.ShakeTurn(new(0, 3, 0), SinkSeconds);
                models.Pivot.MoveTo(place - new Vector3(0, DoorDepth, 0), SinkSeconds).Ease(Ease.InQuad);
                models.Remove(SinkSeconds);
                return;
            case eBFTypeEvent:
                Play("appeared", place);
                break;
            case eBFTypeMonsterKey:
                Play("key-taken", place);
                PlaySound("slotget", place);
                Toss("bearerkey", place, count: 1, home: true);
                break;
            case eBFTypeMineMonster:
                Play("mine-won", place);
                PlaySound("foundhiddenarea", place);
                foreach (var ore in Toss("nugget", place, Ores, home: true))
                    ore.PutOn("ore", new() { Tint = tint });
                break;
            case var kind when GameMapBlock.IsMonster(kind):
                Play("beaten", place);
                break;
        }
        models.Remove();
    }

    public void Crumble(Vector3 place)
    {
        Play("wall-fallen", place);
        Shatter(Bake("side").Meshes, place, Rubble);
    }

    /// <summary>Lets loose floor sink a little below the hero and come back. Returns the node of the floor.</summary>
    public Node Dip(Vector3 place)
    {
        var slab = CreateSlab(place);
        slab.MoveTo(place - new Vector3(0, DipDepth, 0), DipSeconds).Ease(Ease.OutQuad).Then(() => slab.MoveTo(place, DipSeconds).Ease(Ease.OutBack));
        return slab;
    }

    /// <summary>Lets loose floor fall behind the hero.</summary>
    /// <param name="slab">The node from <see cref="Dip"/>; null if there is none.</param>
    public void Drop(Vector3 place, Node? slab)
    {
        Play("floor-fallen", place);
        PlaySound("stoneitem", place);
        slab ??= CreateSlab(place);
        slab.StopTweens();
        slab.MoveTo(place - new Vector3(0, FloorDepth, 0), FallSeconds).Ease(Ease.InQuad);
        slab.TurnTo(new(25, 10, -20), FallSeconds);
        slab.ScaleTo(.3f, FallSeconds).Ease(Ease.InCubic);
        slab.Destroy(FallSeconds);
    }

    Node CreateSlab(Vector3 place)
    {
        var slab = new Node("slab", view) { Position = place };
        slab.Add(new Figure(library.Models, GetRegionModel("loose")) { Tint = layer.Biome.ModelTint });
        return slab;
    }

    public void Snap(PlacedModels trap)
    {
        Play("trap-snapped", trap.Pivot.Position);
        trap.Pivot.Scale = new(1, 1.9f, 1);
        trap.Pivot.ScaleTo(1, GrowSeconds).Ease(Ease.OutBack);
    }

    public Effect Play(string effect, Vector3 place) => library.Effects.Play(effect, view, place + new Vector3(0, EffectHeight, 0));

    public static void PlaySound(string name, Vector3 place) => GameApplication.Instance.Sound.Effects.Play(name, place);

    void Play(string effect, Vector3 place, Colour tint) => Play(effect, place).Tint = tint;

    static void Dissolve(PlacedModels models, Figure rune, Colour tint)
    {
        rune.Node.Tween(0, 1, RiseSeconds, part => rune.PutOn("taken", new() { Dissolve = part, Rim = tint, Flash = Colour.White.Fade((1 - part) * .6f) }));
        rune.Node.MoveTo(rune.Node.Position + new Vector3(0, RuneHeight, 0), RiseSeconds).Ease(Ease.OutCubic);
        rune.Node.TurnBy(new(0, 270, 0), RiseSeconds);
        models.Remove(RiseSeconds);
    }

    /// <summary>Lets crumbs of a thing fly apart, each in one of its colours.</summary>
    void Shatter(IReadOnlyList<MeshData> meshes, Vector3 place, int count)
    {
        var (mesh, dice) = (meshes[0], view.Scene.Dice);
        foreach (var crumb in Toss("crumb", place, count, home: false))
            crumb.PutOn("stuff", new() { Tint = mesh.Colours[mesh.Indices[dice.Whole(0, mesh.PlainTriangles * 3)]] with { A = 255 } });
    }

    List<Figure> Toss(string model, Vector3 place, int count, bool home)
    {
        var (tossed, dice) = (new List<Figure>(), view.Scene.Dice);
        for (int i = 0; i < count; i++)
        {
            var (x, z) = MathF.SinCos((i + dice.Between(0, .7f)) * MathF.Tau / count);
            float speed = count > 1 ? dice.Between(1.1f, 2.4f) : 0;
            var node = new Node(model, view) { Position = place + new Vector3(x * .15f, EffectHeight, z * .15f), Scale = new(dice.Between(.8f, 1.2f)) };
            tossed.Add(node.Add(new Figure(library.Models, model)));
            node.Add(new TossedThing(new(x * speed, dice.Between(3.6f, 5.6f), z * speed), dice.Between(.75f, 1.1f), home ? hero : null));
        }
        return tossed;
    }

    BakedModel Bake(string use) => library.Models.Bake(GetRegionModel(use), layer.Biome.ModelTint, coarse: true);

    /// <summary>The region's first model for a use such as "loose", or else that of its usual floor.</summary>
    string GetRegionModel(string use) => layer.Biome.BlockModels[use].Concat(layer.Biome.BlockModels["tile"]).First(static name => name != "none");
}
