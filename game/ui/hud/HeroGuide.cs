using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Leads the hero: to where a finger taps or stays down on the ground, or where the stick and the keys point. Not while a dialog lies over the layer.</summary>
public sealed class HeroGuide : Component
{
    const float HeldSeconds = .15f; // a finger that stays down leads him so often

    float _held;
    bool _leads;

    static GameApplication Game => GameApplication.Instance;

    protected override void OnCreated()
    {
        var ground = (Widget)Node;
        ground.Pressed = _ =>
        {
            _leads = true;
            Lead();
        };
        ground.Released = _ => _leads = false;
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
            Game.Run?.Steer(stick);
        else if ((_held += Scene.Clock.RealDelta) > HeldSeconds)
            Lead();
    }

    void Lead()
    {
        _held = 0;
        if (Game.Run is { Fight: null, View: { } view } run && view.At(Game.Canvas.Pointer) is var (x, y) && run.Go(x, y))
            view.Mark(x, y);
    }
}
