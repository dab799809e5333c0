using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Swings a place or a turn around where it is, less and less, and leaves it there.</summary>
sealed class ShakeTween(Living owner, float seconds, Vector3 reach, Func<Vector3> get, Action<Vector3> set) : Tween(owner, seconds)
{
    // Three tones that never meet look like chance, and are the same on every screen.
    static readonly Vector3 _swings = new(11, 13, 9);

    readonly float _seconds = seconds;
    Vector3 _home, _last;

    protected override void Start() => _home = _last = get();

    protected override void Show(float part)
    {
        if (get() != _last) // somebody moved it meanwhile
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
