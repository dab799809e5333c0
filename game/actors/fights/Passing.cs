namespace Gloamhold;

/// <summary>How a beaten monster goes: dust when it falls, and once it lies there it crumbles into light.</summary>
public sealed class Passing : Component
{
    const float Crumbling = .5f, LeastSeconds = 1.5f; // the same in which the rules take it away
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

    // Beside the monster, for its own node goes before the last spark.
    void Play(string effect) =>
        GameApplication.Instance.Library.Effects.Play(effect, Node.Parent!, Node.Position, MathF.Min(MostSize, _figure.Size.Y * Node.Scale.Y));
}
