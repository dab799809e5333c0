using System.Numerics;

namespace Gloamhold;

/// <summary>
/// Moves the hero on a layer: to the place that a finger touches, or where a pad, the stick or the keys point. Does nothing while a dialog is open.
/// A long press on a foe only shows his card. The hero goes there if the press was short.
/// </summary>
public sealed class HeroGuide : Component
{
    const string NoWayText = "1043", FullBagText = "1076";
    const float ResendSeconds = .15f; // seconds after which a finger that stays down sends the hero again

    /// <summary>Seconds for which the player looks at a foe before his card opens.</summary>
    public const float LookSeconds = .5f;

    float _sinceSent, _sincePress; // seconds; a hitch counts as one short frame, so that it makes no long press
    bool _followsFinger, _mayShowCard;
    bool _hasToldRefusal; // the player has been told that the hero can't go, and isn't told again until the next press
    ControlPads _pads = null!;
    Vector2? _pointerWhenSent; // the pointer when it last sent the hero, or when a dialog was open
    (GameMap Map, (int X, int Y) Goal, GameMapBlock Barrier)? _blockedWay; // where the hero should go, and the block that stopped him

    /// <summary>Returns true if there is a foe below the pointer whose card can open.</summary>
    public Func<bool>? IsOnFoe { get; init; }

    /// <summary>True if a pad, the stick or the keys moved the hero last.</summary>
    public bool IsSteered { get; private set; }

    /// <summary>True if the pointer hasn't moved since it sent the hero or a dialog was open. A foe who comes below it then isn't meant.</summary>
    public bool IsPointerResting => Game.Canvas.Pointer == _pointerWhenSent;

    static GameApplication Game => GameApplication.Instance;

    protected override void OnCreated()
    {
        var ground = (Widget)Node;
        ground.Pressed = _ => Press();
        ground.Released = _ => Release();
        _pads = new(ground);
    }

    protected override void OnFrame()
    {
        if (_blockedWay is var (map, goal, barrier) && barrier.IsCleared && Game.Run is { Fight: null, IsWalking: false } run && run.Map == map && !Game.Windows.HasDialog())
            WalkTo(run, goal, fights: false);
        if (Game.Windows.HasDialog())
            _pointerWhenSent = Game.Canvas.Pointer;
        _sincePress += Scene.Clock.RealDelta;
        _pads.Update();
        var stick = Game.Input.Stick;
        if (stick.Length() <= .5f)
            stick = _pads.Stick;
        bool steers = stick.Length() > .5f;
        if (!_followsFinger && !steers)
        {
            _hasToldRefusal = false;
            return;
        }
        if (Game.Windows.HasDialog())
            _followsFinger = false;
        else if (steers)
        {
            if (!Game.Windows.IsCovered && !IsStoppedByFullBag()) // not behind a mask: a fight could begin before the player sees anything
                Game.Run?.Steer(stick);
            (IsSteered, _blockedWay) = (true, null);
        }
        else if ((_sinceSent += Scene.Clock.RealDelta) > ResendSeconds)
            FollowPointer();
    }

    void Press()
    {
        (_sincePress, _hasToldRefusal, IsSteered) = (0, false, false);
        _pads.Press();
        bool touches = Game.GetPlayer()!.Control == HeroControl.Touch;
        _mayShowCard = touches && IsOnFoe?.Invoke() == true;
        _pointerWhenSent = null;
        _followsFinger = touches && !_mayShowCard;
        if (_followsFinger)
            SendToPointer();
        else if (!touches)
            TouchDoor();
    }

    /// <summary>Lets a touch open a door, or tell that it is locked, although a pad moves the hero.</summary>
    static void TouchDoor()
    {
        if (Game.Run is not { Fight: null, View: { } view } run || Game.GetPlayer() is not { } hero || hero.GetHp() == 0)
            return;
        var at = view.GetClickedBlock(Game.Canvas.Pointer);
        run.Map.OpenDoor(hero, at);
        if (run.Map.IsLocked(at) && run.Map.GetGameMapBlock(at.X, at.Y) is { } door)
            Game.Windows.HintText(Reason(door), bad: true);
    }

    void Release()
    {
        _pads.Release();
        if (_mayShowCard && _sincePress <= LookSeconds)
            SendToPointer();
        (_followsFinger, _mayShowCard) = (false, false);
    }

    /// <summary>Sends the hero to the pointer, or as near as he can get. The player is told what is in the way.</summary>
    void SendToPointer()
    {
        _pointerWhenSent = Game.Canvas.Pointer;
        var hero = Game.GetPlayer()!;
        if (Game.Run is not { Fight: null, View: { } view } run || hero.GetHp() == 0)
            return;
        var at = view.GetClickedBlock(Game.Canvas.Pointer);
        run.Map.OpenDoor(hero, at);
        if (at == run.At && run.IsWalking)
        {
            run.TurnBack(); // a click on the hero's own block stops him
            _blockedWay = null;
        }
        else if (!FollowPointer())
            WalkTo(run, at, fights: true);
    }

    /// <summary>Sends the hero to a block, or up to whatever stops him. Once that is gone, he goes on.</summary>
    /// <param name="fights">True if the hero may begin a fight for it. He never does so when he goes on by himself.</param>
    void WalkTo(Expedition run, (int X, int Y) goal, bool fights)
    {
        _blockedWay = null;
        if (IsStoppedByFullBag())
            return;
        if ((fights || run.Map.IsReachableWithoutFight(run.At, goal)) && Go(run, goal))
            run.View?.Mark(goal.X, goal.Y);
        else if (run.Approach(goal.X, goal.Y) is { } barrier)
        {
            _blockedWay = (run.Map, goal, barrier);
            run.View?.Mark(barrier.X, barrier.Y);
            if (!barrier.IsGuarded || (barrier.X, barrier.Y) != goal) // a foe to whom the hero was sent isn't in the way
                Game.Windows.HintText(Reason(barrier), bad: true);
        }
        else if (run.Map.IsCutOff(run.At, goal))
            Game.Windows.HintText(NoWayText, bad: true);
    }

    /// <summary>Returns whether a full bag keeps the hero from setting out, and tells the player once. Finds in a race need no room.</summary>
    bool IsStoppedByFullBag()
    {
        if (Game.Run is not { Fight: null, Map.Race: null } || Game.GetPlayer() is not { } hero || hero.GetHp() == 0 || hero.GetItemPackage().GetEmptySlotIdx() >= 0)
            return false;
        if (!_hasToldRefusal)
            Game.Windows.HintText(FullBagText, bad: true);
        return _hasToldRefusal = true;
    }

    static string Reason(GameMapBlock barrier) => barrier.Kind == eBlockFuncType.eBFTypeLockDoor ? "1068"
        : barrier.Kind == eBlockFuncType.eBFTypeHiddenArea ? "@crackedWall"
        : barrier.IsGuarded && Game.Data.GetMonsterData(barrier.Monster) is { } foe ? Game.Texts.Format("@barsTheWay", foe.getName())
        : NoWayText;

    /// <summary>Sends the hero to a block. Returns false at once for a locked one: the player is told before the hero has walked there.</summary>
    static bool Go(Expedition run, (int X, int Y) goal) => !run.Map.IsLocked(goal) && run.Go(goal.X, goal.Y);

    bool FollowPointer()
    {
        (_sinceSent, _pointerWhenSent) = (0, Game.Canvas.Pointer);
        if (Game.Run is not { Fight: null, View: { } view } run || IsStoppedByFullBag())
            return false;
        var (x, y) = run.Map.GetClickTarget(run.At, view.GetClickedBlock(Game.Canvas.Pointer));
        if (!Go(run, (x, y)))
            return false;
        if (_blockedWay is var (_, _, barrier) && (barrier.X, barrier.Y) != (x, y))
            _blockedWay = null; // the player has chosen another goal
        view.Mark(x, y);
        return true;
    }
}
