namespace Gloamhold;

/// <summary>Shows the death of a monster: dust when it falls, and then it dissolves into light.</summary>
public sealed class DeathEffect : Component
{
    const float DissolveSeconds = .5f, MinSeconds = 1.5f; // seconds; the rules remove a dead monster after the same minimum
    const float MaxEffectSize = 1.6f;

    Figure _figure = null!;
    float _secondsLeft;
    bool _isDissolving;

    protected override void OnCreated()
    {
        _figure = Node.Get<Figure>()!;
        _secondsLeft = MathF.Max(MinSeconds, _figure.Animator.Clip?.Length ?? 0);
        Answer<string>("OnSound", _ => Play("fall-dust")); // the clip makes its sound when the monster hits the ground
    }

    protected override void OnFrame()
    {
        _secondsLeft -= Scene.Clock.Delta;
        if (_secondsLeft > DissolveSeconds)
            return;
        if (!_isDissolving)
            Play("fallen");
        _isDissolving = true;
        _figure.PutOn("passing", new() { Dissolve = Math.Clamp(1 - _secondsLeft / DissolveSeconds, 0, 1), Rim = Colour.Of(0xFFE7A0, .8f) });
    }

    // Plays the effect beside the monster, because the monster's own node is removed before the effect ends.
    void Play(string effect) =>
        GameApplication.Instance.Library.Effects.Play(effect, Node.Parent!, Node.Position, MathF.Min(MaxEffectSize, _figure.Size.Y * Node.Scale.Y));
}
