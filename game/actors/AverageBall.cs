namespace Gloamhold;

/// <summary>Balls that circle around a fighter. Each hit removes one, and when all are gone a skill turns into another one.</summary>
public sealed class AverageBall : Component
{
    const float Speed = 2.4f; // radians per second
    const float Radius = .8f, Height = .9f;
    const float SpreadRate = 6; // how quickly the remaining balls close a gap

    readonly List<Effect> _balls = [];
    float _angle, _spacing;

    public int _showCount
    {
        get => _balls.Count;
        set
        {
            for (; _balls.Count > value; _balls.RemoveAt(_balls.Count - 1))
                _balls[^1].Stop();
            while (_balls.Count < value)
                _balls.Add(GameApplication.Instance.Library.Effects.Play("skillball", Node));
        }
    }

    protected override void OnFrame()
    {
        float seconds = Scene.Clock.Delta;
        _angle += Speed * seconds;
        _spacing += (MathF.Tau / Math.Max(1, _balls.Count) - _spacing) * Math.Min(1, SpreadRate * seconds);
        for (int i = 0; i < _balls.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(_angle + _spacing * i);
            _balls[i].Node.Position = new(Radius * sin, Height, Radius * cos);
        }
    }
}
