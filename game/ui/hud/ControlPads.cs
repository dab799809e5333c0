using System.Numerics;

namespace Gloamhold;

/// <summary>The pads on the screen that steer the hero on a layer: a floating one and a fixed one.</summary>
sealed class ControlPads
{
    const float KnobLimit = 67, DeadZone = 18; // units from the middle: the limit of the knob, and the dead zone
    const float FadeDelay = 1, FadeSeconds = .5f; // seconds

    readonly Widget _floating, _knob, _fixed;
    readonly Widget[] _directionButtons;

    Widget? _held;

    public ControlPads(Widget ground)
    {
        var pads = Game.Canvas.Layouts.Add(ground, "pads");
        (_floating, _knob, _fixed) = (pads["floating"], pads["floating/knob"], pads["fixed"]);
        _directionButtons = [.. _fixed.Children.OfType<Widget>()];
        _fixed.Pressed = _ => _held = _fixed;
        _fixed.Released = _ => _held = null;
    }

    /// <summary>The direction in which the finger points, with length 1; zero if no finger is on a pad.</summary>
    public Vector2 Stick { get; private set; }

    static GameApplication Game => GameApplication.Instance;

    /// <summary>Called when a finger touches the ground. The floating pad moves there, unless it is still visible below the finger.</summary>
    public void Press()
    {
        var at = Game.Canvas.Pointer;
        if (Game.GetPlayer()!.Control != HeroControl.FloatingPad)
            return;
        if (!_floating.Active || !_floating.Box.Has(at))
            _floating.WorldPosition = new(at, 0);
        _held = _floating;
        _floating.StopTweens(); // the pad may be fading out
        _floating.Active = true;
        _floating.FadeTo(.75f, .05f).Real(); // not quite solid: the hero walks below the pad
    }

    public void Release()
    {
        if (_held != _floating)
            return;
        _held = null;
        _floating.FadeTo(0, FadeSeconds).Delay(FadeDelay).Real().Then(() => _floating.Active = false);
    }

    /// <summary>Shows the pad that the player has chosen, and updates the direction. In a fight there is no pad.</summary>
    public void Update()
    {
        bool walks = Game.Run is { Fight: null };
        _fixed.Active = walks && Game.GetPlayer()!.Control == HeroControl.FixedPad;
        if (!walks)
            (_held, _floating.Active) = (null, false);
        var way = _held is null ? default : Game.Canvas.Pointer - _held.Box.Centre;
        Stick = way.Length() < DeadZone ? default : Vector2.Normalize(_held == _fixed ? new(MathF.CopySign(1, way.X), MathF.CopySign(1, way.Y)) : way); // the fixed pad has only the diagonals, in which the blocks lie
        _knob.Position = new(Stick * MathF.Min(way.Length(), KnobLimit), 0);
        _knob.Angles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(-Stick.X, Stick.Y)));
        foreach (var button in _directionButtons)
            button.Skin = Stick != default && _held == _fixed && Vector2.Dot(button.Box.Centre - _fixed.Box.Centre, Stick) > KnobLimit ? "sq-gold" : "sq-slate";
    }
}
