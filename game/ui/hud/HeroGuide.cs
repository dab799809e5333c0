using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>
/// Leads the hero: to where a finger comes or stays down on the ground, or where the stick and the keys point. Not while a dialog lies over the layer.
/// To somebody whom one can ask about he goes only when the finger is lifted again soon.
/// </summary>
public sealed class HeroGuide : Component
{
    const float HeldSeconds = .15f; // a finger that stays down leads him so often

    /// <summary>So long one looks at somebody until one is told of him.</summary>
    public const float LookSeconds = .45f;

    float _held;
    double _pressed;
    bool _leads, _asks;

    /// <summary>The finger may want to ask about what is below it.</summary>
    public Func<bool>? Asks { get; init; }

    /// <summary>The stick or the keys led him last.</summary>
    public bool Steered { get; private set; }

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
        _leads = !_asks;
        if (_leads)
            Lead();
    }

    void Release()
    {
        if (_asks && Scene.Clock.RealNow - _pressed < LookSeconds)
            Lead();
        (_leads, _asks) = (false, false);
    }

    void Lead()
    {
        _held = 0;
        if (Game.Run is { Fight: null, View: { } view } run && view.At(Game.Canvas.Pointer) is var (x, y) && run.Go(x, y))
            view.Mark(x, y);
    }
}
