using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shakes a position or angles around their value, less and less, and then restores it.</summary>
sealed class ShakeTween(Living owner, float seconds, Vector3 reach, Func<Vector3> get, Action<Vector3> set) : Tween(owner, seconds)
{
    // Swings per second for x, y and z. Three unrelated rates look random, but are the same at any frame rate.
    static readonly Vector3 _swings = new(11, 13, 9);

    readonly float _seconds = seconds;
    Vector3 _home, _last;

    protected override void Start() => _home = _last = get();

    protected override void Show(float part)
    {
        if (get() != _last) // something else has moved the node meanwhile
            _home = get();
        var swing = _swings * part * MathF.Max(_seconds, .1f) * 2 * MathF.PI;
        _last = _home + reach * (1 - part) * new Vector3(MathF.Sin(swing.X), MathF.Sin(swing.Y), MathF.Sin(swing.Z));
        set(_last);
    }

    protected override void Leave()
    {
        if (get() == _last)
            set(_home);
    }
}
