namespace Gloamhold;

/// <summary>Shows the death of a monster: dust when it falls, and then it dissolves into light.</summary>
public sealed class Passing : Component
{
    const float Crumbling = .5f, LeastSeconds = 1.5f; // seconds; the rules remove a dead monster after the same minimum
    const float MostSize = 1.6f;

    Figure _figure = null!;
    float _left;
    bool _crumbles;

    protected override void OnCreated()
    {
        _figure = Node.Get<Figure>()!;
        _left = MathF.Max(LeastSeconds, _figure.Animator.Clip?.Length ?? 0);
        Answer<string>("OnSound", _ => Play("fall-dust"));
    }

    protected override void OnFrame()
    {
        _left -= Scene.Clock.Delta;
        if (_left > Crumbling)
            return;
        if (!_crumbles)
            Play("fallen");
        _crumbles = true;
        _figure.PutOn("passing", new() { Dissolve = Math.Clamp(1 - _left / Crumbling, 0, 1), Rim = Colour.Of(0xFFE7A0, .8f) });
    }

    // Plays the effect beside the monster, because the monster's own node is removed before the effect ends.
    void Play(string effect) =>
        GameApplication.Instance.Library.Effects.Play(effect, Node.Parent!, Node.Position, MathF.Min(MostSize, _figure.Size.Y * Node.Scale.Y));
}
