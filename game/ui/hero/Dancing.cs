using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Lets the figure in a picture dance: when it is tapped, and by itself once it has stood long enough.</summary>
public sealed class Dancing(CameraPicture picture) : Component
{
    const float Patience = 18, Still = 12; // seconds; how far a finger may slip that doesn't turn the figure

    float _stood;
    Vector2 _touched;

    public void Dance()
    {
        _stood = 0;
        picture.Turned?.Get<Figure>()?.Animator.Play("DANCE");
    }

    protected override void OnCreated()
    {
        picture.Pressed = at => _touched = at; // a click would make it a stop on the keys' way through the window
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
        if (_stood >= Patience)
            Dance();
    }
}
