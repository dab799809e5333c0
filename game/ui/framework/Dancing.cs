using System.Numerics;

namespace Gloamhold;

/// <summary>Makes the figure in a picture dance when it is tapped, and by itself after a while.</summary>
/// <param name="patience">Seconds until the figure dances by itself; with infinity it only dances when tapped.</param>
public sealed class Dancing(CameraPicture picture, float patience = 18) : Component
{
    const float MaxTapDistance = 12; // units; a longer drag turns the figure instead

    static readonly string[] _danceClips = ["DANCE", "HAPPY", "IDLE2"]; // of heroes, pets and rides

    float _idleSeconds;
    Vector2 _pressedAt;

    public void Dance()
    {
        _idleSeconds = 0;
        if (picture.Figure is { Gone: false, Animator: var animator } && Array.Find(_danceClips, animator.Has) is { } clip)
            animator.Play(clip);
    }

    protected override void OnCreated()
    {
        picture.Pressed = at => _pressedAt = at; // not a click handler: the arrow keys would stop at this widget
        picture.Released = at =>
        {
            if (Vector2.Distance(at, _pressedAt) < MaxTapDistance)
                Dance();
        };
    }

    protected override void OnShown() => _idleSeconds = 0;

    protected override void OnFrame()
    {
        _idleSeconds += Scene.Clock.RealDelta;
        if (_idleSeconds >= patience)
            Dance();
    }
}
