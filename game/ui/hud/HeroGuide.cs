using System.Numerics;

namespace Gloamhold;

/// <summary>
/// Leads the hero: to where a finger comes or stays down on the ground, or where a pad below it, the stick or the keys point. Not while a dialog lies over the layer.
/// To somebody whom one can ask about he goes only when the finger is lifted again soon.
/// </summary>
public sealed class HeroGuide : Component
{
    const string NoWay = "1043", Laden = "1076";
    const float HeldSeconds = .15f; // a finger that stays down leads him so often

    /// <summary>So long one looks at somebody until one is told of him.</summary>
    public const float LookSeconds = .5f;

    float _held, _pressed; // seconds; a hitch makes no long press
    bool _leads, _asks;
    bool _refused; // he has heard that he can't go, and need not hear it until he is sent anew
    ControlPads _pads = null!;
    Vector2? _sent; // where the finger or the pointer was when it sent him or did something else
    (GameMap Map, (int X, int Y) Goal, GameMapBlock Barrier)? _barred; // where he wanted to go, and who or what stopped him

    /// <summary>The finger may want to ask about what is below it.</summary>
    public Func<bool>? Asks { get; init; }

    /// <summary>A pad, the stick or the keys led him last.</summary>
    public bool Steered { get; private set; }

    /// <summary>The pointer lies where it last sent him, or pressed a dialog's button. Who comes under it there wasn't asked about.</summary>
    public bool Rests => Game.Canvas.Pointer == _sent;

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
        if (_barred is var (map, goal, barrier) && barrier.IsCleared && Game.Run is { Fight: null, IsWalking: false } run && run.Map == map && !Game.Windows.HasDialog())
            Head(run, goal, fights: false);
        if (Game.Windows.HasDialog())
            _sent = Game.Canvas.Pointer;
        _pressed += Scene.Clock.RealDelta;
        _pads.Follow();
        var stick = Game.Input.Stick;
        if (stick.Length() <= .5f)
            stick = _pads.Stick;
        bool steers = stick.Length() > .5f;
        if (!_leads && !steers)
        {
            _refused = false;
            return;
        }
        if (Game.Windows.HasDialog())
            _leads = false;
        else if (steers)
        {
            if (!Game.Windows.IsDark && !IsLaden()) // in the dark he would meet somebody before anybody sees it
                Game.Run?.Steer(stick);
            (Steered, _barred) = (true, null);
        }
        else if ((_held += Scene.Clock.RealDelta) > HeldSeconds)
            Lead();
    }

    void Press()
    {
        (_pressed, _refused, Steered) = (0, false, false);
        _pads.Press();
        bool touches = Game.GetPlayer()!.Control == HeroControl.Touch;
        _asks = touches && Asks?.Invoke() == true;
        _sent = null;
        _leads = touches && !_asks;
        if (_leads)
            Send();
        else if (!touches)
            Knock();
    }

    /// <summary>Whoever leads him by a pad still opens a door by a touch, or hears that it is locked.</summary>
    static void Knock()
    {
        if (Game.Run is not { Fight: null, View: { } view } run || Game.GetPlayer() is not { } hero || hero.GetHp() == 0)
            return;
        var at = view.At(Game.Canvas.Pointer);
        run.Map.OpenDoor(hero, at);
        if (run.Map.IsLocked(at) && run.Map.GetGameMapBlock(at.X, at.Y) is { } door)
            Game.Windows.HintText(Reason(door), bad: true);
    }

    void Release()
    {
        _pads.Release();
        if (_asks && _pressed <= LookSeconds)
            Send();
        (_leads, _asks) = (false, false);
    }

    /// <summary>He goes there, or as near as he can, and then hears what is in his way.</summary>
    void Send()
    {
        _sent = Game.Canvas.Pointer;
        var hero = Game.GetPlayer()!;
        if (Game.Run is not { Fight: null, View: { } view } run || hero.GetHp() == 0)
            return;
        var at = view.At(Game.Canvas.Pointer);
        run.Map.OpenDoor(hero, at);
        if (at == run.At && run.IsWalking)
        {
            run.TurnBack(); // he is to stay there
            _barred = null;
        }
        else if (!Lead())
            Head(run, at, fights: true);
    }

    /// <summary>He goes to a block, or up to who or what stops him. Once that is gone, he goes on.</summary>
    /// <param name="fights">Also to somebody, or to what somebody guards: nobody begins the next fight by himself.</param>
    void Head(Expedition run, (int X, int Y) goal, bool fights)
    {
        _barred = null;
        if (IsLaden())
            return;
        if ((fights || run.Map.IsCalm(run.At, goal)) && Go(run, goal))
            run.View?.Mark(goal.X, goal.Y);
        else if (run.Approach(goal.X, goal.Y) is { } barrier)
        {
            _barred = (run.Map, goal, barrier);
            run.View?.Mark(barrier.X, barrier.Y);
            if (!barrier.IsGuarded || (barrier.X, barrier.Y) != goal) // whom he was sent to is not in his own way
                Game.Windows.HintText(Reason(barrier), bad: true);
        }
        else if (run.Map.IsCutOff(run.At, goal))
            Game.Windows.HintText(NoWay, bad: true);
    }

    /// <summary>With a full bag he only goes where he was going already, and is told. What he finds in a race takes no room.</summary>
    bool IsLaden()
    {
        if (Game.Run is not { Fight: null, Map.Race: null } || Game.GetPlayer() is not { } hero || hero.GetHp() == 0 || hero.GetItemPackage().GetEmptySlotIdx() >= 0)
            return false;
        if (!_refused)
            Game.Windows.HintText(Laden, bad: true);
        return _refused = true;
    }

    static string Reason(GameMapBlock barrier) => barrier.Kind == eBlockFuncType.eBFTypeLockDoor ? "1068"
        : barrier.Kind == eBlockFuncType.eBFTypeHiddenArea ? "@crackedWall"
        : barrier.IsGuarded && Game.Data.GetMonsterData(barrier.Monster) is { } foe ? Game.Texts.Format("@barsTheWay", foe.getName())
        : NoWay;

    /// <summary>Before what is locked he hears so at once, not when he has walked there.</summary>
    static bool Go(Expedition run, (int X, int Y) goal) => !run.Map.IsLocked(goal) && run.Go(goal.X, goal.Y);

    bool Lead()
    {
        (_held, _sent) = (0, Game.Canvas.Pointer);
        if (Game.Run is not { Fight: null, View: { } view } run || IsLaden())
            return false;
        var (x, y) = run.Map.Aim(run.At, view.At(Game.Canvas.Pointer));
        if (!Go(run, (x, y)))
            return false;
        if (_barred is var (_, _, barrier) && (barrier.X, barrier.Y) != (x, y))
            _barred = null; // he has something else in mind
        view.Mark(x, y);
        return true;
    }
}
