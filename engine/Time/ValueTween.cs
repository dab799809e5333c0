namespace Gloamhold.Engine;

/// <summary>A tween of a single value. The start value is read when the tween begins.</summary>
sealed class ValueTween<T>(SceneObject owner, float seconds, Func<T> from, T to, Func<T, T, float, T> between, Action<T> set) : Tween(owner, seconds)
{
    T _from = default!;

    protected override void ReadStart() => _from = from();

    protected override void SetProgress(float part) => set(between(_from, to, part));
}
