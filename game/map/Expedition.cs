using System.Numerics;

namespace Gloamhold;

/// <summary>The hero on a layer: he walks where he is sent, bumps into things, and fights. It needs no picture.</summary>
public sealed partial class Expedition : Component
{
    const float Pace = 5; // world units in a second
    const float Between = .41f; // an eighth of a turn belongs to each way
    const float TurnPace = 14; // share of a turn in a second
    const float DancesAfter = 18; // seconds that he stood about, all in all
    const float LongestFall = 3; // seconds; he may dress anew meanwhile, and then he stands
    const float Kick = .35f; // seconds until what he kicks breaks

    readonly Player _hero;
    readonly Queue<(int X, int Y)> _way = [];
    Outing? _outing;
    float _stood;
    Vector3 _stands;
    float _faces = 45, _goal = 45; // degrees
    bool _turns; // between two rows of blocks the other one is next
    bool _hidden; // nobody sees him
    float _falls; // for so many seconds
    GameMapBlock? _kicked;

    /// <param name="at">Where he stands.</param>
    public Expedition(Player hero, GameMap map, (int X, int Y) at)
    {
        (_hero, Map, At, Safe) = (hero, map, at, at);
        map.Attacked += Meet;
        map.PortalReached += Ask;
        map.Carried += (x, y) => Put((x, y));
    }

    public GameMap Map { get; }

    /// <summary>The block on which he stands.</summary>
    public (int X, int Y) At { get; private set; }

    /// <summary>Where he stands after a fight that he hasn't won.</summary>
    public (int X, int Y) Safe { get; private set; }

    /// <summary>What he stands on in the world, and what moves with him.</summary>
    public Node Place { get; private set; } = null!;

    /// <summary>Shows it, if somebody looks.</summary>
    public LayerView? View { get; set; }

    public bool IsWalking => _way.Count > 0;

    /// <summary>The blocks to which he goes, one after the other.</summary>
    public IEnumerable<(int X, int Y)> Way => _way;

    /// <summary>The player answers, watches or reads something: the hero goes no further meanwhile, for he would run into a fight.</summary>
    public Func<bool>? IsDistracted { get; init; }

    /// <summary>He stands at an open way down.</summary>
    public event Action? Reached;

    /// <summary>He lies on the ground, be it after a fight, by poison or in a trap. It is told in each frame, until somebody helps him up or home.</summary>
    public event Action? Fallen;

    static GameApplication Game => GameApplication.Instance;

    /// <summary>Sends him to a block. False if he sees no way there.</summary>
    public bool Go(int x, int y)
    {
        if (Fight is not null || _hero.GetHp() == 0 || Map.Race is { IsOn: false })
            return false;
        if ((x, y) == At && !IsWalking && Map.GetGameMapBlock(x, y) is { Kind: eBlockFuncType.eBFTypeTransformPort } portal)
        {
            Map.OnEnter(_hero, portal, true); // he wasn't ready before
            return true;
        }
        if (Pending(nameof(Kick)) && Map.GetGameMapBlock(x, y) == _kicked)
            return true; // he is at it
        if (Map.FindPath(At, (x, y)) is not { } way)
            return false;
        var next = _way.Count > 0 ? _way.Peek() : At;
        _way.Clear();
        if (next != At && way[0] != next)
            _way.Enqueue(At); // he is between two blocks, and turns round
        foreach (var step in way)
            _way.Enqueue(step);
        _hero.PlayAnim("RUN");
        return true;
    }

    /// <summary>Back to the last block, where he has been already.</summary>
    public void TurnBack()
    {
        _way.Clear();
        _way.Enqueue(At);
    }

    /// <summary>Goes towards a block to which he sees no way yet. Gives who or what stops him: he keeps a step away from there.</summary>
    public GameMapBlock? Approach(int x, int y)
    {
        var barrier = Map.FindBarrier(At, (x, y));
        if (barrier is not null && Map.FindPath(At, (barrier.X, barrier.Y))?.FindLast(Map.IsFree) is { } near && Map.IsFree(near))
            Go(near.X, near.Y);
        return barrier;
    }

    /// <summary>Goes one or two blocks where the stick or the keys point; up is away from the eye, and between two rows of blocks.</summary>
    public void Steer(Vector2 stick)
    {
        if (_way.Count > 1 || _way.Count == 1 && _way.Peek() == At)
            return;
        float x = -stick.X - stick.Y, y = stick.X - stick.Y, far = MathF.Max(MathF.Abs(x), MathF.Abs(y));
        bool between = MathF.Min(MathF.Abs(x), MathF.Abs(y)) > Between * far;
        var next = _way.Count > 0 ? _way.Peek() : At; // he looks one ahead, so that he doesn't stop at each block
        (int X, int Y) one = (next.X + MathF.Sign(x), next.Y), other = (next.X, next.Y + MathF.Sign(y));
        if (between ? _turns : MathF.Abs(y) == far)
            (one, other) = (other, one);
        if (between && !Map.IsFree(one) && Map.IsFree(other))
            (one, other) = (other, one);
        if (_way.Count == 0)
            _ = Go(one.X, one.Y) || between && Go(other.X, other.Y);
        else if (Map.IsBlockOpen(one.X, one.Y) && Map.FindPath(next, one) is [_])
            _way.Enqueue(one);
        if (_way.Count > 0 && _way.Last() is var last && last != next)
            _turns = last.Y == next.Y;
    }

    /// <summary>He leaves the layer; nothing of it stays.</summary>
    public void End()
    {
        _hero.Killed -= Count;
        if (_hero._bFightingStatus)
        {
            _hero.SetRuanwayFlag();
            _hero.OnLeaveFighting();
        }
        _outing?.Remove();
        _hero.Destory();
        Node.Active = false; // at once: what still unfolds here must not meet the next layer
        Node.Destroy();
    }

    /// <summary>The layer as it is kept.</summary>
    public string Pack() => Map.Race is { IsOver: true } ? "" : Map.Pack(Fight is null ? At : Safe);

    protected override void OnCreated()
    {
        Place = new("hero's place", Node);
        _hero.Killed += Count;
        Put(At);
        _outing = Outing.Begin(_hero, Node);
        _hero.CreateModel(Place, showSkin: true);
        _hero.ShowTorch(true);
        Rest();
    }

    protected override void OnFrame()
    {
        if (Fight is not null)
            return;
        if (_hero.GetHp() == 0)
        {
            _way.Clear();
            _falls += Scene.Clock.Delta;
            if (_hero.LiesDown || _falls > LongestFall) // he is seen falling first
                Fallen?.Invoke();
            return;
        }
        _falls = 0;
        if (_hidden && !_hero._bInvisibleStatus && IsWalking)
            GoRound();
        _hidden = _hero._bInvisibleStatus;
        if (IsWalking && IsDistracted?.Invoke() == true)
            TurnBack();
        float way = Pace * _hero._fMoveSpeedAdd * Scene.Clock.Delta;
        if (Map.Race is { } race)
            way *= RacePace(race);
        while (way > 0 && _hero.GetHp() > 0 && _way.TryPeek(out var next))
            if (next != At && !Map.IsBlockOpen(next.X, next.Y))
                Bump(next);
            else
                way = Step(next, way);
        if (Fight is not null)
            return;
        Stand();
        if (!IsWalking)
            StandAbout();
    }

    /// <summary>They see him again: he goes on around those whom he would have passed, or back to the last block if there is no such way.</summary>
    void GoRound()
    {
        var (x, y) = _way.Last();
        if (!Go(x, y))
            TurnBack();
    }

    /// <summary>Whoever has nothing to do begins to dance.</summary>
    void StandAbout()
    {
        _stood += Scene.Clock.Delta;
        if (_stood < DancesAfter)
            return;
        (_stood, _goal) = (0, 45); // for whoever watches
        _hero.PlayAnim("DANCE");
    }

    /// <summary>Lets the clock of a race run. Gives how much faster he is there than elsewhere; 0 once it is over.</summary>
    float RacePace(Race race)
    {
        race.Pass(Scene.Clock.Delta);
        if (race.Treasure == TreasureState.Out && race.TreasureAt == At)
            Map.OnEnter(_hero, Map.GetGameMapBlock(At.X, At.Y)!, true); // he has waited for it
        if (race.IsOn)
            return Race.Pace;
        if (IsWalking)
        {
            _way.Clear();
            Rest();
        }
        return 0;
    }

    /// <summary>Goes on towards a block. Gives what is left of the way that he can go now.</summary>
    float Step((int X, int Y) next, float way)
    {
        var gap = LookAt(next);
        float length = gap.Length();
        if (length > way)
        {
            _stands += gap / length * way;
            return 0;
        }
        _stands += gap;
        _way.Dequeue();
        Arrive(next);
        if (_way.Count == 0 && Fight is null && _hero.GetHp() > 0)
            _hero.PlayAnim("IDLE");
        return way - length;
    }

    void Arrive((int X, int Y) next)
    {
        if (next == At)
            return;
        var left = At;
        At = next;
        if (Map.GetGameMapBlock(left.X, left.Y) is { } before)
            Map.OnLeave(before);
        if (Map.GetFuncMainBlock(next.X, next.Y) is null || !Map.IsBlockOpen(Safe.X, Safe.Y)) // the floor there may have fallen
            Safe = next;
        Map.OnEnter(_hero, Map.GetGameMapBlock(next.X, next.Y)!, true);
        ClimbOut();
    }

    /// <summary>If all around him has fallen, he climbs up again where he came in.</summary>
    void ClimbOut()
    {
        if (Fight is null && !Map.HasWayOut(At.X, At.Y))
            Put(Map.Start);
    }

    void Ask()
    {
        if (_way.Count > 1)
            return; // he only passes by
        _way.Clear();
        Reached?.Invoke();
    }

    /// <summary>Uses what is in his way. Through a door he goes on.</summary>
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
            Later(nameof(Kick), Kick, () => Map.OnEnter(_hero, block, false));
            return;
        }
        Map.OnEnter(_hero, block, false);
        ClimbOut();
    }

    /// <summary>Turns to a block. Gives the way there.</summary>
    Vector3 LookAt((int X, int Y) block)
    {
        var way = GameMap.GetBlockPosition(block.X, block.Y) - _stands;
        if (way != default)
            _goal = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        return way;
    }

    void Stand()
    {
        _faces += MathF.IEEERemainder(_goal - _faces, 360) * (1 - MathF.Exp(-TurnPace * Scene.Clock.Delta));
        Place.World = Furniture.Stand(_stands, _faces);
    }

    void Put((int X, int Y) place)
    {
        _way.Clear();
        (At, Safe) = (place, place);
        _stands = GameMap.GetBlockPosition(place.X, place.Y);
        Stand();
        Rest();
    }

    void Rest()
    {
        if (!_hero.LiesDown) // nobody falls twice
            _hero.PlayAnim(_hero.GetHp() > 0 ? "IDLE" : "DEATH");
    }
}
