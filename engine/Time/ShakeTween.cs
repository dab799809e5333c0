using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shakes a position or angles around their value, less and less, and then restores it.</summary>
sealed class ShakeTween(SceneObject owner, float seconds, Vector3 reach, Func<Vector3> get, Action<Vector3> set) : Tween(owner, seconds)
{
    // Swings per second for x, y and z. Three unrelated rates look random, but are the same at any frame rate.
    static readonly Vector3 _swings = new(11, 13, 9);

    readonly float _seconds = seconds;
    Vector3 _restValue, _last;

    protected override void ReadStart() => _restValue = _last = get();

    protected override void SetProgress(float part)
    {
        if (get() != _last) // something else has moved the node meanwhile
            _restValue = get();
        var swing = _swings * part * MathF.Max(_seconds, .1f) * 2 * MathF.PI;
        _last = _restValue + reach * (1 - part) * new Vector3(MathF.Sin(swing.X), MathF.Sin(swing.Y), MathF.Sin(swing.Z));
        set(_last);
    }

    protected override void OnStopped()
    {
        if (get() == _last)
            set(_restValue);
    }
}
