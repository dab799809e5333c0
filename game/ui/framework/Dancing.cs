using System.Numerics;

namespace Gloamhold;

/// <summary>Makes the figure in a picture dance when it is tapped, and by itself after a while.</summary>
/// <param name="patience">Seconds until the figure dances by itself; with infinity it only dances when tapped.</param>
public sealed class Dancing(CameraPicture picture, float patience = 18) : Component
{
    const float Still = 12; // units; a longer drag turns the figure instead

    static readonly string[] _joy = ["DANCE", "HAPPY", "IDLE2"]; // of heroes, pets and rides

    float _stood;
    Vector2 _touched;

    public void Dance()
    {
        _stood = 0;
        if (picture.Figure is { Gone: false, Animator: var animator } && Array.Find(_joy, animator.Has) is { } joy)
            animator.Play(joy);
    }

    protected override void OnCreated()
    {
        picture.Pressed = at => _touched = at; // not a click handler: the arrow keys would stop at this widget
        picture.Released = at =>
        {
            if (Vector2.Distance(at, _touched) < Still)
                Dance();
        };
    }

    protected override void OnShown() => _stood = 0;

    protected override void OnFrame()
    {
        _stood += Scene.Clock.RealDelta;
        if (_stood >= patience)
            Dance();
    }
}
