using System.Numerics;

namespace Gloamhold;

/// <summary>The hero on a layer: he walks where he is sent, uses what is in his way, and fights. It works without a picture.</summary>
public sealed partial class Expedition : Component
{
    const float WalkSpeed = 5; // world units per second
    const float DiagonalThreshold = .41f; // the tangent of 22.5°: each of the eight directions gets an eighth of a turn
    const float TurnRate = 14; // per second; the turn slows down towards its end
    const float SecondsUntilDance = 18; // of standing still, even with walks in between
    const float MaxFallSeconds = 3; // a new model during the fall stands upright, so the death clip would never end
    const float KickSeconds = .35f; // from the start of a kick until the object breaks

    readonly Player _hero;
    readonly Queue<(int X, int Y)> _way = [];
    HeroUpdater? _heroUpdater;
    float _idleSeconds;
    Vector3 _position;
    float _heading = 45, _targetHeading = 45; // degrees
    bool _nextStepAlongY; // on a diagonal way, steps along x and y take turns
    bool _wasInvisible;
    float _fallSeconds;
    GameMapBlock? _kicked;

    public Expedition(Player hero, GameMap map, (int X, int Y) at)
    {
        (_hero, Map, At, RetreatBlock) = (hero, map, at, at);
        map.Attacked += BeginFight;
        map.PortalReached += OnPortalReached;
        map.Teleported += (x, y) => PlaceAt((x, y));
    }

    public GameMap Map { get; }

    /// <summary>The block on which the hero stands.</summary>
    public (int X, int Y) At { get; private set; }

    /// <summary>The block to which the hero returns after a fight that he has not won.</summary>
    public (int X, int Y) RetreatBlock { get; private set; }

    /// <summary>The node that moves and turns with the hero. His model is below it.</summary>
    public Node HeroNode { get; private set; } = null!;

    /// <summary>The picture of the layer; null if the game runs without one.</summary>
    public LayerView? View { get; set; }

    public bool IsWalking => _way.Count > 0;

    /// <summary>The blocks that are still ahead on the hero's way, in order.</summary>
    public IEnumerable<(int X, int Y)> Way => _way;

    /// <summary>True while the player reads, watches or answers something. The hero stops then, because he could run into a fight.</summary>
    public Func<bool>? IsDistracted { get; init; }

    /// <summary>Raised when the hero stops at an open way down.</summary>
    public event Action? PortalReached;

    /// <summary>Raised in each frame while the hero lies on the ground, after a fight, by poison or in a trap, until he gets up or is carried home.</summary>
    public event Action? Fallen;

    static GameApplication Game => GameApplication.Instance;

    /// <summary>Sends the hero to a block. False if he can't go there now.</summary>
    public bool Go(int x, int y)
    {
        if (Fight is not null || _hero.GetHp() == 0 || Map.Race is { IsRunning: false })
            return false;
        if ((x, y) == At && !IsWalking && Map.GetGameMapBlock(x, y) is { Kind: eBlockFuncType.eBFTypeTransformPort } portal)
        {
            Map.OnEnter(_hero, portal, bRealEnter: true); // the player has said no before, and is asked again
            return true;
        }
        if (Pending(nameof(KickSeconds)) && Map.GetGameMapBlock(x, y) == _kicked)
            return true; // the kick is already under way
        if (Map.FindPath(At, (x, y)) is not { } way)
            return false;
        var next = _way.Count > 0 ? _way.Peek() : At;
        _way.Clear();
        if (next != At && way[0] != next)
            _way.Enqueue(At); // the hero is between two blocks, and turns round
        foreach (var step in way)
            _way.Enqueue(step);
        _hero.PlayAnim("RUN");
        return true;
    }

    /// <summary>Sends the hero back to the last block that he has reached.</summary>
    public void TurnBack()
    {
        _way.Clear();
        _way.Enqueue(At);
    }

    /// <summary>Sends the hero towards a block that he can't reach yet. Returns the block that bars his way; he stops a step before it.</summary>
    public GameMapBlock? Approach(int x, int y)
    {
        var barrier = Map.FindBarrier(At, (x, y));
        if (barrier is not null && Map.FindPath(At, (barrier.X, barrier.Y))?.FindLast(Map.IsFree) is { } near && Map.IsFree(near))
            Go(near.X, near.Y);
        return barrier;
    }

    /// <summary>Sends the hero one or two blocks where the stick or the keys point. Up on the screen is diagonal to the rows of blocks.</summary>
    public void Steer(Vector2 stick)
    {
        if (_way.Count > 1 || _way.Count == 1 && _way.Peek() == At)
            return;
        float x = -stick.X - stick.Y, y = stick.X - stick.Y, larger = MathF.Max(MathF.Abs(x), MathF.Abs(y));
        bool isDiagonal = MathF.Min(MathF.Abs(x), MathF.Abs(y)) > DiagonalThreshold * larger;
        var next = _way.Count > 0 ? _way.Peek() : At; // planned one block ahead, so that the hero doesn't stop at each
        (int X, int Y) preferred = (next.X + MathF.Sign(x), next.Y), alternative = (next.X, next.Y + MathF.Sign(y));
        if (isDiagonal ? _nextStepAlongY : MathF.Abs(y) == larger)
            (preferred, alternative) = (alternative, preferred);
        if (isDiagonal && !Map.IsFree(preferred) && Map.IsFree(alternative))
            (preferred, alternative) = (alternative, preferred);
        if (_way.Count == 0)
            _ = Go(preferred.X, preferred.Y) || isDiagonal && Go(alternative.X, alternative.Y);
        else if (Map.IsBlockOpen(preferred.X, preferred.Y) && Map.FindPath(next, preferred) is [_])
            _way.Enqueue(preferred);
        if (_way.Count > 0 && _way.Last() is var last && last != next)
            _nextStepAlongY = last.Y == next.Y;
    }

    /// <summary>Takes the hero off the layer, and destroys all that belongs to this run.</summary>
    public void End()
    {
        _hero.Killed -= CountBeaten;
        if (_hero._bFightingStatus)
        {
            _hero.SetRuanwayFlag();
            _hero.OnLeaveFighting();
        }
        _heroUpdater?.Remove();
        _hero.Destory();
        Node.Active = false; // at once, not at the end of the frame: what is still being built here must not meet the next layer
        Node.Destroy();
    }

    /// <summary>The layer as text for the save; empty if its race is over.</summary>
    public string Pack() => Map.Race is { IsOver: true } ? "" : Map.Pack(Fight is null ? At : RetreatBlock);

    protected override void OnCreated()
    {
        HeroNode = new("hero's place", Node);
        _hero.Killed += CountBeaten;
        PlaceAt(At);
        _heroUpdater = HeroUpdater.Begin(_hero, Node);
        _hero.CreateModel(HeroNode, showSkin: true);
        _hero.ShowTorch(true);
        PlayIdle();
    }

    protected override void OnFrame()
    {
        if (Fight is not null)
            return;
        if (_hero.GetHp() == 0)
        {
            _way.Clear();
            _fallSeconds += Scene.Clock.Delta;
            if (_hero.HasFinishedDying || _fallSeconds > MaxFallSeconds) // the player sees the fall first
                Fallen?.Invoke();
            return;
        }
        _fallSeconds = 0;
        if (_wasInvisible && !_hero._bInvisibleStatus && IsWalking)
            AvoidMonsters();
        _wasInvisible = _hero._bInvisibleStatus;
        if (IsWalking && IsDistracted?.Invoke() == true)
            TurnBack();
        float distance = WalkSpeed * _hero._fMoveSpeedAdd * Scene.Clock.Delta;
        if (Map.Race is { } race)
            distance *= AdvanceRace(race);
        while (distance > 0 && _hero.GetHp() > 0 && _way.TryPeek(out var next))
            if (next != At && !Map.IsBlockOpen(next.X, next.Y))
                Bump(next);
            else
                distance = Step(next, distance);
        if (Fight is not null)
            return;
        UpdateHeroNode();
        if (!IsWalking)
            DanceWhenIdle();
    }

    /// <summary>Called when the hero becomes visible: leads him around the monsters that he would have passed unseen, or back if there is no such way.</summary>
    void AvoidMonsters()
    {
        var (x, y) = _way.Last();
        if (!Go(x, y))
            TurnBack();
    }

    void DanceWhenIdle()
    {
        _idleSeconds += Scene.Clock.Delta;
        if (_idleSeconds < SecondsUntilDance)
            return;
        (_idleSeconds, _targetHeading) = (0, 45); // towards the camera
        _hero.PlayAnim("DANCE");
    }

    /// <summary>Advances the clock of a race. Returns how much faster the hero is than on other layers; 0 while he may not run.</summary>
    float AdvanceRace(Race race)
    {
        race.Advance(Scene.Clock.Delta);
        if (race.Treasure == TreasureState.Out && race.TreasureAt == At)
            Map.OnEnter(_hero, Map.GetGameMapBlock(At.X, At.Y)!, bRealEnter: true); // the treasure has come up where the hero stands
        if (race.IsRunning)
            return Race.SpeedFactor;
        if (IsWalking)
        {
            _way.Clear();
            PlayIdle();
        }
        return 0;
    }

    /// <summary>Moves the hero towards the next block. Returns the distance that he can still go in this frame.</summary>
    float Step((int X, int Y) next, float distance)
    {
        var gap = LookAt(next);
        float length = gap.Length();
        if (length > distance)
        {
            _position += gap / length * distance;
            return 0;
        }
        _position += gap;
        _way.Dequeue();
        Arrive(next);
        if (_way.Count == 0 && Fight is null && _hero.GetHp() > 0)
            _hero.PlayAnim("IDLE");
        return distance - length;
    }

    void Arrive((int X, int Y) next)
    {
        if (next == At)
            return;
        var left = At;
        At = next;
        if (Map.GetGameMapBlock(left.X, left.Y) is { } before)
            Map.OnLeave(before);
        if (Map.GetFuncMainBlock(next.X, next.Y) is null || !Map.IsBlockOpen(RetreatBlock.X, RetreatBlock.Y)) // the floor of the last safe block may have fallen
            RetreatBlock = next;
        Map.OnEnter(_hero, Map.GetGameMapBlock(next.X, next.Y)!, bRealEnter: true);
        ClimbOut();
    }

    /// <summary>If all floor around the hero has fallen, puts him back at the layer's start.</summary>
    void ClimbOut()
    {
        if (Fight is null && !Map.HasWayOut(At.X, At.Y))
            PlaceAt(Map.Start);
    }

    void OnPortalReached()
    {
        if (_way.Count > 1)
            return; // the hero only passes by
        _way.Clear();
        PortalReached?.Invoke();
    }

    /// <summary>Uses what is in the hero's way. If that is a door to which he has the key, he walks on.</summary>
    void Bump((int X, int Y) thing)
    {
        var block = Map.GetGameMapBlock(thing.X, thing.Y)!;
        bool passes = block.Kind == eBlockFuncType.eBFTypeLockDoor && _way.Count > 1 && _hero._uLockDoorKey.data > 0;
        LookAt(thing);
        if (!passes)
        {
            _way.Clear();
            _hero.PlayAnim("IDLE");
        }
        if (block is { Kind: eBlockFuncType.eBFTypeDropThing, IsCleared: false })
        {
            _kicked = block;
            _hero.PlayAnim("ATTACKTHING");
            Later(nameof(KickSeconds), KickSeconds, () => Map.OnEnter(_hero, block, bRealEnter: false));
            return;
        }
        Map.OnEnter(_hero, block, bRealEnter: false);
        ClimbOut();
    }

    /// <summary>Turns the hero to a block. Returns the way there in world units.</summary>
    Vector3 LookAt((int X, int Y) block)
    {
        var offset = GameMap.GetBlockPosition(block.X, block.Y) - _position;
        if (offset != default)
            _targetHeading = float.RadiansToDegrees(MathF.Atan2(offset.X, offset.Z));
        return offset;
    }

    void UpdateHeroNode()
    {
        _heading += MathF.IEEERemainder(_targetHeading - _heading, 360) * (1 - MathF.Exp(-TurnRate * Scene.Clock.Delta));
        HeroNode.World = ModelPlacer.GetStandingTransform(_position, _heading);
    }

    void PlaceAt((int X, int Y) place)
    {
        _way.Clear();
        (At, RetreatBlock) = (place, place);
        _position = GameMap.GetBlockPosition(place.X, place.Y);
        UpdateHeroNode();
        PlayIdle();
    }

    void PlayIdle()
    {
        if (!_hero.HasFinishedDying) // a hero on the ground must not fall again
            _hero.PlayAnim(_hero.GetHp() > 0 ? "IDLE" : "DEATH");
    }
}
