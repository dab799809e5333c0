using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// The monsters and things on the blocks.
public sealed partial class LayerView
{
    const float RubbleOffset = .68f; // blocks, from the middle of the wall

    /// <summary>The colours of the runes, beginning with <see cref="MapLevelConfig.FirstRune"/>.</summary>
    static readonly Colour[] _runes = [Colour.Of(0xff6a4a), Colour.Of(0xffc84a), Colour.Of(0x5ce0ff), Colour.Of(0x6ade5a), Colour.Of(0xc07aff)];

    /// <summary>The colours of the ores, by <see cref="eMineType"/>.</summary>
    static readonly Colour[] _ores = [Colour.Of(0xffd04a), Colour.Of(0xa8b6cc), Colour.Of(0xf0904a), Colour.Of(0xf2f8ff)];

    /// <summary>Places the models that belong on a block. Null if there are none, or they are there already.</summary>
    PlacedModels? PlaceModels(GameMapBlock block)
    {
        if (block.IsHidden || block.Kind == eBFTypeNone || _things.ContainsKey(block))
            return null;
        var standing = new PlacedModels(block, _layer, Node, Library);
        var things = standing.Things;
        var (x, y) = (block.X, block.Y);
        if (block.IsGuarded && DataManager.Instance().GetMonsterData(block.Monster) is { } monster)
            PlaceMonster(things, block, monster);
        else if (block.IsCleared)
            PlaceRemains(things, block, GetYawFromWall(block));
        else
            switch (block.Kind)
            {
                case eBFTypeTransformPort: things.PlacePortal(x, y, size: .85f); break;
                case eBFTypeResourcePacket: things.PlaceObject(Map.Race?.PrizeId == Resource.PetFood ? "rations" : "coins", x, y, yaw: 45); break;
                case eBFTypeSuperResource: PlaceTreasure(things, x, y); break;
                case eBFTypeMoneyBag: things.PlaceObject("coins", x, y, yaw: 45); break;
                case eBFTypeDropThing: PlaceRegionModel(things, block, "breakable", "jar", yaw: 45); break;
                case eBFTypeChest or eBFTypeSNSChest: PlaceChest(things, block, "chest", GetYawFromWall(block)); break;
                case eBFTypeStatusFlag when block.Rune == MapLevelConfig.Bedsheet: PlaceRuneModel("bedsheet", size: 1.25f); break;
                case eBFTypeSpeedTool when Pick("speed", block) is { } tool: PlaceRuneModel(tool, size: 1.1f); break;
                case eBFTypeStatusFlag or eBFTypeSpeedTool: things.PlaceCrystal(x, y, RuneColour(block), size: 1.1f); break;
                case eBFTypeTrap: PlaceRegionModel(things, block, "trap", "trap"); break;
                case eBFTypeLockDoor: PlaceRegionModel(things, block, "door", "door", IsWall(x - 1, y) ? 0 : 90); break;
                case eBFTypeHiddenArea: PlaceCrackedWall(things, x, y); break;
                case eBFTypeOpenHiddenArea: things.PlaceObject("lever", x, y, yaw: 45, size: 1.1f, _layer.Biome.ModelTint); break;
                case eBFTypeMagicPool: PlaceRegionModel(things, block, "pool", "pool"); break;
                case eBFTypeEvent: things.PlaceSign("talksign", things.PlaceActor(Map.StrangerModel, x, y, yaw: 45)); break;
                case >= eBFTypeTransport0 and <= eBFTypeTransport9 when Pick("carrier", block) is { } carrier: things.PlaceObject(carrier, x, y, GetYawToEnd(block)); break;
                case >= eBFTypeTransport0 and <= eBFTypeTransport9: things.PlacePortal(x, y, size: .55f); break;
            }
        if (things.IsEmpty)
        {
            standing.Remove();
            return null;
        }
        return _things[block] = standing;

        void PlaceRuneModel(string model, float size) // a special model in the colour of its rune
        {
            things.PlaceObject(model, x, y, yaw: 45, size, $"{_layer.Biome.ModelTint} {ModelPlacer.GetGemTint(RuneColour(block))}");
            things.Glow("crystal", GameMap.GetBlockPosition(x, y) with { Y = .6f }, Colour.White);
        }
    }

    /// <summary>The height of the region's walls, with what grows on them; 0 if the region has none.</summary>
    float WallTop => field > 0 ? field : field = BlockModels["top"].Distinct().Select(name => Library.Models.Bake(name, _layer.Biome.ModelTint, coarse: true).High.Y).DefaultIfEmpty().Max();

    /// <summary>Places the region's own model for a use such as "door", or the common one if the region has none.</summary>
    void PlaceRegionModel(ModelPlacer things, GameMapBlock block, string use, string otherwise, float yaw = 0) =>
        things.PlaceObject(Pick(use, block) ?? otherwise, block.X, block.Y, yaw, tint: _layer.Biome.ModelTint);

    void PlaceChest(ModelPlacer things, GameMapBlock block, string use, float yaw) => things.PlaceObject(Pick(use, block) ?? use, block.X, block.Y, yaw, size: 1.15f, ChestTint(block.Chest));

    /// <summary>Places a cracked wall, which falls once its lever is found: light comes out of the crack, and rubble lies on each side.</summary>
    void PlaceCrackedWall(ModelPlacer things, int x, int y)
    {
        var light = _layer.Biome.Torch;
        things.Glow("cracks", BlockLayer.BlockCentre(x, y), light);
        things.PlaceObject("crack", x, y, yaw: (x * 3 + y) % 4 * 90, tint: ModelPlacer.GetGemTint(light)).Node.Position += new Vector3(0, WallTop, 0);
        foreach (var (outX, outY, yaw) in (ReadOnlySpan<(int, int, float)>)[(0, 1, 0), (1, 0, 90), (0, -1, 180), (-1, 0, 270)])
            if (Map.GetGameMapBlock(x + outX, y + outY) is { IsHidden: false, Cell.Build: not 1 }) // anything but a high wall
                things.PlaceObject("rubble", x + outX * RubbleOffset, y + outY * RubbleOffset, yaw, tint: _layer.Biome.ModelTint);
    }

    void PlaceMonster(ModelPlacer things, GameMapBlock block, MonsterData monster)
    {
        string ring = block.Kind switch
        {
            eBFTypeMonsterElite or eBFTypeMonsterKey or eBFTypeMineMonster => "ring-elite",
            eBFTypeMonsterRare => "ring-gilded",
            eBFTypeMonsterBoss or eBFTypeMonsterDoor => "ring-boss",
            _ => "",
        };
        var actor = things.PlaceActor(monster._prefab, block.X, block.Y, yaw: 20 + (block.X * 7 + block.Y * 13) % 50, monster._fMapScale, ring);
        actor.Animator.Play("IDLE");
        if (block.Kind == eBFTypeMonsterRare)
            actor.PutOn("gilded", Monster.GildedLook);
        if (block.Kind == eBFTypeMonsterKey)
            things.PlaceSign("bearerkey", actor);
        if (block.Kind == eBFTypeMonsterDoor)
            things.PlaceSign("gatesign", actor);
        if (block.Kind == eBFTypeMineMonster)
            things.PlaceSign("minesign", actor);
        TintAround(block.X, block.Y);
    }

    /// <summary>Updates the colour of a block's floor and of its neighbours: red where a monster stands or stops the hero.</summary>
    void TintAround(int x, int y)
    {
        foreach (var (nextX, nextY) in (ReadOnlySpan<(int, int)>)[(x, y), (x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1)])
        {
            bool red = Map.IsBlockOpen(nextX, nextY) ? Map.GetStoppingGuard(nextX, nextY) is not null : !_isHeroInvisible && Map.GetGameMapBlock(nextX, nextY) is { IsGuarded: true };
            _layer.Tint(nextX, nextY, red ? GuardedFloorTint : Colour.White);
        }
    }

    void PlaceRemains(ModelPlacer things, GameMapBlock block, float yaw)
    {
        switch (block.Kind)
        {
            case eBFTypeDropThing: things.PlaceObject("pebbles", block.X, block.Y, yaw: 45, size: 1.2f); break;
            case eBFTypeChest or eBFTypeSNSChest: PlaceChest(things, block, "openchest", yaw); break;
            case eBFTypeMagicPool: PlaceRegionModel(things, block, "drypool", "drypool"); break;
        }
    }

    static Colour RuneColour(GameMapBlock block) => block.Rune == MapLevelConfig.Bedsheet ? Colour.White : _runes[(block.Rune - MapLevelConfig.FirstRune) % _runes.Length];

    static Colour ChestLight(eChestType kind) => kind switch
    {
        eChestType.eChestSilver => Colour.Of(0xb8d0ff),
        eChestType.eChestRMB => Colour.Of(0xd8a0ff),
        eChestType.eChestSNS => Colour.Of(0xffb8d8),
        _ => Colour.Of(0xffd880),
    };

    static string ChestTint(eChestType kind) => kind switch
    {
        eChestType.eChestSilver => "red 6a86c8 gold e6ecff",
        eChestType.eChestGold => "red d88a28 gold fff0a0",
        eChestType.eChestRMB => "red 8a4ad8 gold ffc440",
        eChestType.eChestSNS => "red ff94bc gold fffaf0",
        _ => "",
    };

    /// <summary>One of the region's models for a use such as "door", chosen by the block's position; null if the region has none.</summary>
    string? Pick(string use, GameMapBlock block) => BlockModels[use] is { Count: > 0 } names ? names[(block.X / 4 + block.Y) % names.Count] : null;

    /// <summary>The direction from a transport to its end, in degrees, rounded to quarter turns.</summary>
    float GetYawToEnd(GameMapBlock transport)
    {
        var end = Map.GetTransportEnd(transport) ?? transport;
        return MathF.Round(MathF.Atan2(end.X - transport.X, end.Y - transport.Y) / (MathF.PI / 2)) * 90;
    }

    float GetYawFromWall(GameMapBlock block) => IsWall(block.X, block.Y - 1) ? 0 : IsWall(block.X - 1, block.Y) ? 90 : 45;

    bool IsWall(int x, int y) => _layer[x, y] is Block.Wall or Block.Low;
}
