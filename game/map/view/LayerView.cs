using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

/// <summary>The picture of a layer: its blocks in the region's style, the monsters and things on them, and the camera above the hero. It contains no rules.</summary>
public sealed partial class LayerView : Component
{
    /// <summary>The number of frames that a new view needs until it can be shown.</summary>
    public const int FramesToBuild = 5;

    const int LampsApart = 6, LampsApartWithoutWalls = 9; // blocks between lamps; without walls, light reaches farther
    const float LampToWall = .3f;
    const float StageLight = 1.6f, StageReach = 7, StageLightHeight = 2;
    const float AfterFightZoom = 1.3f, ZoomOutSeconds = .9f;
    const float WheelZoomFactor = 1.08f, MinZoom = .8f, MaxZoom = 1.4f;
    const float AimHeight = 4; // world units above the hero: he appears lower on the screen, and the interface hides less of his way
    const float RoarDistance = 5; // world units
    const int RoarsApart = 10; // seconds between two roars of a monster: at least this, less than twice as long
    const float ThingClickHeight = .8f; // world units: where a click hits a standing thing
    const float LowClickHeight = .4f; // the same for portals and runes
    const float MonsterClickRadius = .75f; // world units: a click this near to a monster means the monster

    static readonly Guise _seenThroughWalls = new() { SeeThrough = Colour.Of(0xFFD98A, .42f) }; // the hero, where a wall or a pillar hides him

    static readonly Colour _warning = Colour.Of(0xffa49c);

    static float _playerZoom = 1; // kept for all layers

    readonly Expedition _run;
    readonly BlockLayer _layer;
    readonly Dictionary<GameMapBlock, PlacedModels> _things = [];
    readonly Dictionary<(int X, int Y), Effect> _trail = []; // lights on the hero's way, and a ring at its end
    readonly Dictionary<(int X, int Y), Node> _looseFloor = []; // floor that sinks under the hero, and falls when he leaves it
    BlockEffects _effects = null!;
    Node _heroFoot = null!, _aim = null!, _weather = null!;
    CameraFocus _cameraFocus = null!;
    LookRound _lookRound = null!;
    Effect? _mark;
    (int X, int Y) _lastBlock;
    bool _isHeroInvisible;
    bool _monstersRoar; // at a hero who comes near
    Camera _camera = null!;

    public LayerView(Expedition run)
    {
        _run = run;
        _layer = new(GameMap.Size, GameMap.Size, Library.Biomes[Map.Config.Biome]);
        foreach (var block in Map.Blocks)
            _layer[block.X, block.Y] = GetBlockLook(block);
        _layer.TurnRockIntoDeep();
    }

    static WorldLibrary Library => GameApplication.Instance.Library;

    GameMap Map => _run.Map;

    BlockModels BlockModels => _layer.Biome.BlockModels;

    /// <summary>The tint that makes the region's floor red where monsters guard it: green floor has to lose more of its colour than brown floor.</summary>
    Colour GuardedFloorTint
    {
        get
        {
            const float Kept = 140; // green and blue of the tint on grey floor, 0 to 255
            var floor = _layer.Biome.LightestFloor;
            return new(255, Reduce(floor.G), Reduce(floor.B));

            byte Reduce(byte colour) => (byte)MathF.Min(255, Kept * floor.R / colour);
        }
    }

    /// <summary>The block that is shown in place of a hidden one: wall, or sky in regions without walls.</summary>
    Block HiddenBlockLook => BlockModels["top"].Count > 0 ? Block.Wall : Block.Deep;

    /// <summary>The block that a click on the canvas means: that of the monster or thing seen there, or else the floor.</summary>
    public (int X, int Y) GetClickedBlock(Vector2 point)
    {
        var ray = _camera.ToRay(point);
        if (FindMonster(ray) is { } somebody)
            return (somebody.X, somebody.Y);
        var thing = BlockAtHeight(ThingClickHeight);
        if (Map.GetGameMapBlock(thing.X, thing.Y) is { IsHidden: false, IsOpen: false, Kind: not eBFTypeNone })
            return thing;
        thing = BlockAtHeight(LowClickHeight);
        return Map.GetGameMapBlock(thing.X, thing.Y) is { IsHidden: false, IsCleared: false, Kind: eBFTypeTransformPort or eBFTypeStatusFlag or eBFTypeSpeedTool } ? thing : BlockAtHeight(0);

        (int X, int Y) BlockAtHeight(float height) => _layer.BlockAt(ray.At((height - ray.From.Y) / ray.Direction.Y));
    }

    /// <summary>The height of what stands on a block, with the sign over its head; 0 if the block is empty.</summary>
    public float TopOf(GameMapBlock block) => _things.GetValueOrDefault(block)?.Things.Top ?? 0;

    /// <summary>The block of the monster nearest to the camera that the ray hits, anywhere from the feet to the head; null if it hits none.</summary>
    GameMapBlock? FindMonster(Ray look)
    {
        const int Parts = 4;
        (GameMapBlock? found, float nearest) = (null, float.MaxValue);
        foreach (var (block, standing) in _things)
            for (int part = 1; part <= Parts && block.IsGuarded && standing.Things.Main is { Gone: false } body; part++)
            {
                var way = Vector3.Transform(new(0, body.Size.Y * part / Parts, 0), body.Node.World) - look.From;
                float far = Vector3.Dot(way, look.Direction);
                if (far < nearest && Vector3.Distance(way, look.Direction * far) < MonsterClickRadius)
                    (found, nearest) = (block, far);
            }
        return found;
    }

    /// <summary>Marks the block to which the player sends the hero, and the way there.</summary>
    public void Mark(int x, int y)
    {
        foreach (var step in _trail.Keys.Where(step => !_run.Way.Contains(step) || _trail[step].Name != EffectFor(step)).ToArray())
            PutOutLight(step);
        foreach (var step in _run.Way.Where(step => step != _run.At && !_trail.ContainsKey(step)))
            _trail[step] = Library.Effects.Play(EffectFor(step), Node, BlockLayer.BlockCentre(step.X, step.Y));
        var place = BlockLayer.BlockCentre(x, y);
        if (_mark is { Gone: false } mark && mark.Node.Position == place)
            return; // the player still holds the pointer there
        _mark?.Stop();
        _mark = Library.Effects.Play("mark", Node, place);
        _mark.Tint = Map.GetGameMapBlock(x, y) is { IsGuarded: true } ? _warning : Colour.White;

        string EffectFor((int X, int Y) step) => step == _run.Way.Last() ? "goal" : "step";
    }

    /// <summary>Places lasting lights on the way from the hero to the portal.</summary>
    public void LightWayDown()
    {
        foreach (var (x, y) in Map.FindWayDown(_run.At))
            Library.Effects.Play("lead", Node, BlockLayer.BlockCentre(x, y));
    }

    protected override void OnCreated()
    {
        PlaceLampsAndPillars();
        _heroFoot = new("foot", Node) { Position = _run.HeroNode.WorldPosition };
        _cameraFocus = new(Map);
        _aim = new("aim", Node) { Position = _cameraFocus.GetFocus(_heroFoot.Position) };
        _effects = new(Node, _heroFoot, _layer, Library);
        _lastBlock = _run.At;
        Library.Effects.Play("ring-hero", _heroFoot, size: ModelPlacer.ActorSize);
        new Node("lantern", _heroFoot) { Position = new(1, 2.2f, .4f) }.Add(new Light { Colour = _layer.Biome.Lantern, Strength = 1.5f * _layer.Biome.LampStrength, Range = 6.5f });
        if (GameApplication.Instance.GetPlayer()?.GetCurrentFollowPet() is { _data: not null } pet)
            new Node("PET(Game)", Node).Add(new PetWalk(pet, _run));
        _weather = new("weather", _heroFoot);
        foreach (string weather in BlockModels["weather"])
            Library.Effects.Play(weather, _weather);
        GameApplication.Instance.Settings.Changed += ApplySettings;
        ApplySettings();
        Node.Add(Atmosphere.Dungeon(_layer.Biome, _heroFoot));
        var eye = new Node("eye", Node);
        _camera = eye.Add(new Camera());
        eye.Add(new CameraRig { Zoom = _playerZoom, Target = _aim, View = CameraView.Dungeon with { AimHeight = CameraView.Dungeon.AimHeight + AimHeight } });
        _lookRound = new(_camera, eye.Get<CameraRig>()!);

        Map.Discovered += OnDiscovered;
        Map.Changed += OnBlockChanged;
        Map.Teleported += OnTeleported;
        _run.FightChanged += OnFightChanged;
        Node.Repeat("roar", first: 1, period: 1, Roar);
        ShowBehindWalls(true);
        if (Map.Race is { } race)
            Watch(race, eye.Get<CameraRig>()!);
    }

    /// <summary>Adds all blocks that the hero has already seen, with what stands on them.</summary>
    public void ShowKnown()
    {
        foreach (var block in Map.Blocks)
            if (!Map.IsBlockMask(block.X, block.Y))
                Reveal(block.X, block.Y);
        if (Map.Race is { RichSecondsLeft: > 0 })
            ResizePackets(true);
        _layer.FinishWithin(FramesToBuild - 1);
        Node.Add(_layer);
    }

    protected override void OnFrame()
    {
        _heroFoot.Position = _run.HeroNode.WorldPosition;
        var game = GameApplication.Instance;
        if (Map.Race is null)
            _lookRound.Follow(game.Input, !game.Windows.HasDialog(), _run.IsWalking || _run.At != _lastBlock, Scene.Clock.RealDelta);
        _aim.Position = _cameraFocus.GetFocus(_heroFoot.Position) + _lookRound.Shift;
        if (_run.At != _lastBlock)
            Arrive();
        if (!_run.IsWalking && _trail.Count > 0)
            foreach (var step in _trail.Keys.ToArray())
                PutOutLight(step);
        if (_isHeroInvisible != game.GetPlayer()!._bInvisibleStatus)
        {
            _isHeroInvisible = !_isHeroInvisible;
            foreach (var block in _things.Keys.Where(static block => block.IsGuarded))
                TintAround(block.X, block.Y);
            if (_trail.Count > 0 && _run.Way.Last() is var (x, y))
                Mark(x, y); // the way may now lead around monsters
        }
        game.Sound.Listen(_heroFoot.Position, CameraView.Dungeon.Yaw);
        if (game.Input.Wheel != 0 && Map.Race is null && !game.Windows.HasDialog())
            Node["eye"].Get<CameraRig>()!.Zoom = _playerZoom = Math.Clamp(_playerZoom * MathF.Pow(WheelZoomFactor, game.Input.Wheel), MinZoom, MaxZoom);
    }

    protected override void OnHidden() => GameApplication.Instance.Input.MovesView = false; // a fight can begin while the player looks round

    protected override void OnDestroyed() => GameApplication.Instance.Settings.Changed -= ApplySettings;

    /// <summary>Applies the settings: a simpler picture has no weather, and monsters don't roar.</summary>
    void ApplySettings()
    {
        var settings = GameApplication.Instance.Settings;
        (_weather.Active, _monstersRoar) = (settings.HasWeather, settings.Quality.Name != Quality.Fastest.Name);
    }

    void Arrive()
    {
        _lastBlock = _run.At;
        PutOutLight(_lastBlock);
        var block = Map.GetGameMapBlock(_lastBlock.X, _lastBlock.Y);
        if (block is { Kind: eBFTypeTrap } && _things.TryGetValue(block, out var spikes))
            _effects.Snap(spikes);
        if (block is { Kind: eBFTypeLeaveDeleteBlock } && !_looseFloor.ContainsKey(_lastBlock))
        {
            _looseFloor[_lastBlock] = _effects.Dip(BlockLayer.BlockCentre(_lastBlock.X, _lastBlock.Y));
            _layer[_lastBlock.X, _lastBlock.Y] = Block.Deep;
        }
    }

    void PutOutLight((int X, int Y) step)
    {
        if (_trail.Remove(step, out var light))
            light.Stop();
    }

    /// <summary>Lets monsters near the hero roar, each at its own times.</summary>
    void Roar()
    {
        if (_isHeroInvisible || !_monstersRoar)
            return;
        int second = (int)Scene.Clock.Now;
        foreach (var (block, standing) in _things)
            if (block.IsGuarded && second % (RoarsApart + (block.X + block.Y) % RoarsApart) == 0
                && Vector3.Distance(standing.Pivot.Position, _heroFoot.Position) <= RoarDistance && standing.Things.Main is { } foe)
            {
                foe.Animator.Play("ROAR");
                foe.Later("calm", foe.Animator.Length("ROAR"), () => foe.Animator.Play("IDLE"));
            }
    }

    /// <summary>Hides the layer during a fight, which has its own scene.</summary>
    void OnFightChanged()
    {
        Node.Active = _run.Fight is null;
        ShowBehindWalls(Node.Active);
        if (_run.Fight is not null)
            return;
        var eye = Node["eye"].Get<CameraRig>()!;
        eye.Zoom = AfterFightZoom * _playerZoom;
        eye.Snap();
        Node.Tween(AfterFightZoom * _playerZoom, _playerZoom, ZoomOutSeconds, zoom => eye.Zoom = zoom).Ease(Ease.OutCubic); // back from a fight, the camera zooms out
    }

    static void ShowBehindWalls(bool on)
    {
        if (GameApplication.Instance.GetPlayer()?._objModel is not { Gone: false } model || model.Get<Figure>() is not { } hero)
            return;
        if (on)
            hero.PutOn("behind", _seenThroughWalls);
        else
            hero.TakeOff("behind");
    }

    Block GetBlockLook(GameMapBlock block) => block switch
    {
        { IsHidden: true } or { Kind: eBFTypeHiddenArea } => HiddenBlockLook,
        { Kind: eBFTypeLeaveDeleteBlock } => Block.Falling,
        { Cell.Build: 1 } => Block.Wall,
        { Cell.Build: 3 } => Block.Low,
        { Cell.Build: 4 or 11 } => Block.Path,
        { Cell.Build: PlanCell.Slide } or { Cell.Ground: PlanCell.Slide } => Block.Slide,
        { Cell.Build: 10 } => Block.Stage,
        _ => Block.Floor,
    };

    void OnDiscovered(int x, int y)
    {
        if (Reveal(x, y) is { } found)
            _effects.Grow(found);
    }

    PlacedModels? Reveal(int x, int y)
    {
        _layer.SetRevealed(x, y);
        return Map.GetGameMapBlock(x, y) is { } block ? PlaceModels(block) : null;
    }

    void OnBlockChanged(GameMapBlock block)
    {
        var (x, y) = (block.X, block.Y);
        bool gone = Map.GetGameMapBlock(x, y) is null;
        if (gone)
        {
            _looseFloor.Remove((x, y), out var slab);
            _effects.Drop(BlockLayer.BlockCentre(x, y), slab);
        }
        else if (block is { Cell.Kind: eBFTypeHiddenArea, IsHidden: false } && _layer[x, y] == HiddenBlockLook && GetBlockLook(block) != HiddenBlockLook)
            _effects.Crumble(BlockLayer.BlockCentre(x, y));
        _layer[x, y] = gone ? Block.Deep : GetBlockLook(block);
        _things.Remove(block, out var before);
        var now = gone || Map.IsBlockMask(x, y) ? null : PlaceModels(block);
        if (before is not null)
            ShowUse(block, before, now);
        else if (now is not null)
        {
            _effects.Grow(now);
            _effects.Play("appeared", now.Pivot.Position);
        }
        TintAround(x, y);
    }

    void ShowUse(GameMapBlock block, PlacedModels before, PlacedModels? now)
    {
        if (before.Kind == eBFTypeSuperResource && Map.Race?.Treasure == TreasureState.Gone)
        {
            before.Remove(); // the treasure was not found in time
            return;
        }
        _effects.ShowUse(before, block, now, before.Kind switch
        {
            eBFTypeStatusFlag or eBFTypeSpeedTool => RuneColour(block),
            eBFTypeMineMonster => _ores[(int)Map.Config.Mine],
            _ => ChestLight(block.Chest),
        });
        if (before.Kind == eBFTypeMonsterDoor)
            foreach (var way in _things.Values.Where(static way => way.Kind == eBFTypeTransformPort))
                _effects.Play("way-opened", way.Pivot.Position);
    }

    void OnTeleported(int x, int y)
    {
        _effects.Play("carried", _heroFoot.Position);
        _effects.Play("carried", BlockLayer.BlockCentre(x, y));
    }

    /// <summary>Places lamps along the visible walls, at some distance from each other, and the pillars, landmarks and stage lights of the floor plan.</summary>
    void PlaceLampsAndPillars()
    {
        var things = new ModelPlacer(_layer, Node, Library);
        int apart = HiddenBlockLook == Block.Wall ? LampsApart : LampsApartWithoutWalls;
        var lamps = new List<(int X, int Y)>();
        foreach (var block in Map.Blocks)
        {
            var (x, y) = (block.X, block.Y);
            if (block.Cell.Build is 5 or 11)
            {
                string use = block.Cell.Build == 5 ? "pillar" : "landmark";
                things.PlaceRegionDecoration(Pick(use, block) ?? "pillar", x, y, yaw: 45);
                if (use == "landmark")
                    lamps.Add((x, y));
            }
            else if (block.Cell.Build == 10) // the stage at the end of the layer is lit, to be seen from afar
                _layer.Add(new Lamp(BlockLayer.BlockCentre(x, y) with { Y = StageLightHeight }, StageReach, Biome.LinearLight(_layer.Biome.Torch, StageLight * _layer.Biome.LampStrength)));
            else if (block is { Cell.Build: PlanCell.Floor or PlanCell.Slide, IsHidden: false } && (_layer[x - 1, y] == HiddenBlockLook || _layer[x, y - 1] == HiddenBlockLook)
                && lamps.TrueForAll(lamp => Math.Abs(lamp.X - x) + Math.Abs(lamp.Y - y) >= apart))
            {
                bool isWallAtX = _layer[x - 1, y] == HiddenBlockLook;
                things.PlaceRegionDecoration(Pick("lamp", block) ?? "sconce", x - (isWallAtX ? LampToWall : 0), y - (isWallAtX ? 0 : LampToWall), yaw: 45);
                lamps.Add((x, y));
            }
        }
    }
}
