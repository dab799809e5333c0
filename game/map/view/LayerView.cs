using System.Numerics;
using Gloamhold.Engine;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>The picture of a layer: its blocks in the region's clothes, who and what is on them, and the eye above the hero. It follows the rules, and decides nothing.</summary>
public sealed class LayerView(Expedition run) : Component
{
    const int LampsApart = 6; // blocks
    const float ToWall = .3f;
    const float Glance = .8f; // how high one looks at when one taps somebody

    static readonly Colour _danger = Colour.Of(0xffa49c);

    /// <summary>The colour of each blessing, from <see cref="_firstRune"/> on.</summary>
    static readonly Colour[] _runes = [Colour.Of(0xff6a4a), Colour.Of(0xffc84a), Colour.Of(0x5ce0ff), Colour.Of(0x6ade5a), Colour.Of(0xc07aff)];

    const uint _firstRune = 20001;

    readonly Dictionary<GameMapBlock, Node> _things = [];
    BlockLayer _layer = null!;
    Node _foot = null!;
    Camera _camera = null!;

    static WorldLibrary Library => GameApplication.Instance.Library;

    GameMap Map => run.Map;

    Clothes Clothes => _layer.Biome.Clothes;

    /// <summary>The block that the player means with a point of the canvas: somebody or something that stands there, or the floor.</summary>
    public (int X, int Y) At(Vector2 point)
    {
        var ray = _camera.ToRay(point);
        var (x, y) = Meet(Glance);
        return Map.GetGameMapBlock(x, y) is { IsHidden: false, IsOpen: false, Kind: not eBFTypeNone } ? (x, y) : Meet(0);

        (int, int) Meet(float height) => _layer.At(ray.At((height - ray.From.Y) / ray.Direction.Y));
    }

    protected override void OnCreated()
    {
        _layer = new(GameMap.Size, GameMap.Size, Library.Biomes[Map.Config.Biome]);
        foreach (var block in Map.Blocks)
            _layer[block.X, block.Y] = Fill(block);
        _layer.Deepen();
        LightUp();
        foreach (var block in Map.Blocks)
            if (!Map.IsBlockMask(block.X, block.Y))
                Discover(block.X, block.Y);
        _layer.Finish();
        Node.Add(_layer);

        _foot = new("foot", Node) { Position = run.Place.WorldPosition };
        Library.Effects.Play("ring-hero", _foot, size: Furniture.ActorSize);
        new Node("lantern", _foot) { Position = new(1, 2.2f, .4f) }.Add(new Light { Colour = _layer.Biome.Lantern, Strength = 1.5f * _layer.Biome.Lamps, Range = 6.5f });
        foreach (string weather in Clothes["weather"])
            Library.Effects.Play(weather, _foot);
        Node.Add(Atmosphere.Dungeon(_layer.Biome, _foot));
        var eye = new Node("eye", Node);
        _camera = eye.Add(new Camera());
        eye.Add(new CameraRig { Target = _foot });

        Map.Discovered += Discover;
        Map.Changed += Change;
        run.Changed += Look;
    }

    protected override void OnFrame()
    {
        _foot.Position = run.Place.WorldPosition;
        GameApplication.Instance.Sound.Listen(_foot.Position, CameraView.Dungeon.Yaw);
    }

    /// <summary>A fight has its own place.</summary>
    void Look()
    {
        Node.Active = run.Fight is null;
        if (run.Fight is null)
            Node["eye"].Get<CameraRig>()!.Snap();
    }

    static Block Fill(GameMapBlock block) => block switch
    {
        { IsHidden: true } or { Kind: eBFTypeHiddenArea } => Block.Wall,
        { Kind: eBFTypeLeaveDeleteBlock } => Block.Loose,
        { Cell.Build: 1 } => Block.Wall,
        { Cell.Build: 3 } => Block.Low,
        { Cell.Build: 4 or 11 } => Block.Path,
        { Cell.Build: 10 } => Block.Stage,
        _ => Block.Floor,
    };

    void Discover(int x, int y)
    {
        _layer.See(x, y);
        if (Map.GetGameMapBlock(x, y) is { } block)
            Furnish(block);
    }

    void Change(GameMapBlock block)
    {
        bool gone = Map.GetGameMapBlock(block.X, block.Y) is null;
        _layer[block.X, block.Y] = gone ? Block.Deep : Fill(block);
        if (_things.Remove(block, out var things))
            things.Destroy();
        if (!gone && !Map.IsBlockMask(block.X, block.Y))
            Furnish(block);
        foreach (var (x, y) in ((int, int)[])[(block.X - 1, block.Y), (block.X + 1, block.Y), (block.X, block.Y - 1), (block.X, block.Y + 1)])
            _layer.Tint(x, y, Map.GetFuncMainBlock(x, y) is null ? Colour.White : _danger);
    }

    /// <summary>Places lamps along the walls that the eye sees, far enough from each other, and what the floor plan itself wants to stand there.</summary>
    void LightUp()
    {
        var things = new Furniture(_layer, Node, Library);
        var lamps = new List<(int X, int Y)>();
        foreach (var block in Map.Blocks)
        {
            var (x, y) = (block.X, block.Y);
            if (block.Cell.Build is 5 or 11)
            {
                string use = block.Cell.Build == 5 ? "pillar" : "landmark";
                things.Furnish(Pick(use, block) ?? "pillar", x, y, 45);
                if (use == "landmark")
                    lamps.Add((x, y));
            }
            else if (block is { Cell.Build: 2, IsHidden: false } && (_layer[x - 1, y] == Block.Wall || _layer[x, y - 1] == Block.Wall) && lamps.TrueForAll(lamp => Math.Abs(lamp.X - x) + Math.Abs(lamp.Y - y) >= LampsApart))
            {
                bool behind = _layer[x - 1, y] == Block.Wall;
                things.Furnish(Pick("lamp", block) ?? "sconce", x - (behind ? ToWall : 0), y - (behind ? 0 : ToWall), 45);
                lamps.Add((x, y));
            }
        }
    }

    void Furnish(GameMapBlock block)
    {
        if (block.IsHidden || _things.ContainsKey(block))
            return;
        var place = new Node("things", Node);
        var things = new Furniture(_layer, place, Library);
        var (x, y) = (block.X, block.Y);
        if (block.IsGuarded && DataManager.Instance().GetMonsterData(block.Monster) is { } monster)
            Post(things, block, monster);
        else if (block.IsCleared)
            Leave(things, block);
        else
            switch (block.Kind)
            {
                case eBFTypeTransformPort: things.Portal(x, y, .85f); break;
                case eBFTypeMoneyBag: things.Thing("coins", x, y, 45); break;
                case eBFTypeDropThing: Own("breakable", "jar", 45); break;
                case eBFTypeChest or eBFTypeSNSChest: things.Thing("chest", x, y, Faces(block), 1.15f, ChestTint(block.Chest)); break;
                case eBFTypeStatusFlag: things.Crystal(x, y, _runes[(block.Rune - _firstRune) % _runes.Length], 1.1f); break;
                case eBFTypeTrap: Own("trap", "trap", 0); break;
                case eBFTypeLockDoor: Own("door", "door", IsWall(x - 1, y) ? 0 : 90); break;
                case eBFTypeOpenHiddenArea: things.Thing("lever", x, y, 45, 1.1f); break;
                case eBFTypeMagicPool: things.Thing("pool", x, y); break;
                case >= eBFTypeTransport0 and <= eBFTypeTransport9: things.Portal(x, y, .55f); break;
            }
        if (place.Children.Count == 0)
            place.Destroy();
        else
            _things[block] = place;

        void Own(string use, string otherwise, float yaw) => things.Thing(Pick(use, block) ?? otherwise, x, y, yaw, tint: Pick(use, block) is null ? "" : _layer.Biome.Tint);
    }

    /// <summary>Lets somebody stand there, and colours the floor on which he can't be passed.</summary>
    void Post(Furniture things, GameMapBlock block, MonsterData monster)
    {
        string ring = block.Kind switch
        {
            eBFTypeMonsterElite or eBFTypeMonsterRare or eBFTypeMonsterKey => "ring-elite",
            eBFTypeMonsterBoss or eBFTypeMonsterDoor => "ring-boss",
            _ => "",
        };
        things.Actor(monster._prefab, block.X, block.Y, 20 + (block.X * 7 + block.Y * 13) % 50, monster._fMapScale, ring).Animator.Play("IDLE");
        foreach (var (x, y) in ((int, int)[])[(block.X - 1, block.Y), (block.X + 1, block.Y), (block.X, block.Y - 1), (block.X, block.Y + 1)])
            _layer.Tint(x, y, _danger);
    }

    static void Leave(Furniture things, GameMapBlock block)
    {
        switch (block.Kind)
        {
            case eBFTypeDropThing: things.Thing("pebbles", block.X, block.Y, 45, 1.2f); break;
            case eBFTypeChest or eBFTypeSNSChest: things.Thing("openchest", block.X, block.Y, 45, 1.15f, ChestTint(block.Chest)); break;
            case eBFTypeMagicPool: things.Thing("drypool", block.X, block.Y); break;
        }
    }

    static string ChestTint(eChestType kind) => kind switch
    {
        eChestType.eChestSilver => "red 6a86c8 gold e6ecff",
        eChestType.eChestGold => "red d88a28 gold fff0a0",
        eChestType.eChestRMB => "red 8a4ad8 gold ffc440",
        _ => "",
    };

    /// <summary>One of the region's models for a use, another one from place to place; null if it has none.</summary>
    string? Pick(string use, GameMapBlock block) => Clothes[use] is { Count: > 0 } names ? names[(block.X / 4 + block.Y) % names.Count] : null;

    float Faces(GameMapBlock block) => IsWall(block.X, block.Y - 1) ? 0 : IsWall(block.X - 1, block.Y) ? 90 : 45;

    bool IsWall(int x, int y) => _layer[x, y] is Block.Wall or Block.Low;
}
