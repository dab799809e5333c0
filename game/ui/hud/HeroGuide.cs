using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>
/// Leads the hero: to where a finger comes or stays down on the ground, or where the stick and the keys point. Not while a dialog lies over the layer.
/// To somebody whom one can ask about he goes only when the finger is lifted again soon.
/// </summary>
public sealed class HeroGuide : Component
{
    const string NoWay = "1043";
    const float HeldSeconds = .15f; // a finger that stays down leads him so often

    /// <summary>So long one looks at somebody until one is told of him.</summary>
    public const float LookSeconds = .45f;

    float _held;
    double _pressed;
    bool _leads, _asks;
    Vector2? _sent; // where the finger or the pointer was when it sent him

    /// <summary>The finger may want to ask about what is below it.</summary>
    public Func<bool>? Asks { get; init; }

    /// <summary>The stick or the keys led him last.</summary>
    public bool Steered { get; private set; }

    /// <summary>The pointer lies where it last sent him. Who comes under it there wasn't asked about.</summary>
    public bool Rests => Game.Canvas.Pointer == _sent;

    static GameApplication Game => GameApplication.Instance;

    protected override void OnCreated()
    {
        var ground = (Widget)Node;
        ground.Pressed = _ => Press();
        ground.Released = _ => Release();
    }

    protected override void OnFrame()
    {
        var stick = Game.Input.Stick;
        bool steers = stick.Length() > .5f;
        if (!_leads && !steers)
            return;
        if (Game.Windows.HasDialog())
            _leads = false;
        else if (steers)
        {
            if (!Game.Windows.Rests) // else he would meet somebody before anybody sees it
                Game.Run?.Steer(stick);
            Steered = true;
        }
        else if ((_held += Scene.Clock.RealDelta) > HeldSeconds)
            Lead();
    }

    void Press()
    {
        (_pressed, Steered) = (Scene.Clock.RealNow, false);
        _asks = Asks?.Invoke() == true;
        _sent = null;
        _leads = !_asks;
        if (_leads)
            Send();
    }

    void Release()
    {
        if (_asks && Scene.Clock.RealNow - _pressed < LookSeconds)
            Send();
        (_leads, _asks) = (false, false);
    }

    /// <summary>He goes there, or as near as he can, and then hears what is in his way.</summary>
    void Send()
    {
        if (Lead() || Game.Run is not { Fight: null, View: { } view } run)
            return;
        var (x, y) = view.At(Game.Canvas.Pointer);
        if (run.Approach(x, y) is { } barrier)
        {
            view.Mark(barrier.X, barrier.Y);
            Game.Windows.HintText(Reason(barrier), bad: true);
        }
        else if (run.Map.IsCutOff(run.At, (x, y)))
            Game.Windows.HintText(NoWay, bad: true);
    }

    static string Reason(GameMapBlock barrier) => barrier.Kind == eBlockFuncType.eBFTypeLockDoor ? "1068"
        : barrier.IsGuarded && Game.Data.GetMonsterData(barrier.Monster) is { } foe ? Game.Texts.Format("@barsTheWay", foe.getName())
        : NoWay;

    bool Lead()
    {
        (_held, _sent) = (0, Game.Canvas.Pointer);
        if (Game.Run is not { Fight: null, View: { } view } run)
            return false;
        var (x, y) = run.Map.Aim(run.At, view.At(Game.Canvas.Pointer));
        if (!run.Go(x, y))
            return false;
        view.Mark(x, y);
        return true;
    }
}
