using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>One of the <see cref="FloatingTexts"/>. What you set on it holds until it has faded; then it is used for another text.</summary>
public sealed class FloatingText : Widget
{
    const float SwellTime = .12f;
    const float FadeTime = .3f;
    const float Margin = 8; // to the edge of the window

    Vector3 _spot;
    Camera? _camera;
    float _raised;

    internal FloatingText(Node parent) : base("text", parent) => (FitsWidth, FitsHeight) = (true, true);

    /// <summary>Canvas units a second.</summary>
    public Vector2 Drift { get; set; }

    /// <summary>Seconds from its first sight to its last.</summary>
    public float Life { get; set; }

    /// <summary>How much larger it is when it appears, from where it lands.</summary>
    public float Swell { get; set; }

    /// <summary>It keeps over its node; otherwise it stays where that was.</summary>
    public bool Follows { get; set; }

    public Node? Over { get; private set; }

    internal Vector3 Offset { get; private set; }

    internal bool InTurn { get; private set; }

    /// <summary>Seconds since it can be seen; below 0 it waits.</summary>
    internal float Age { get; private set; }

    internal void Begin(string text, string style, Node over, Vector3 offset, bool inTurn, float age, float raised)
    {
        (Text, Style, TextColour) = (text, style, null);
        (Drift, Life, Swell, Follows, Angles) = (new(0, 150), 1, .5f, true, default);
        (Over, Offset, InTurn, Age, _raised) = (over, offset, inTurn, age, raised);
        _camera = over is Widget ? null : CameraOf(over);
        if (_camera is null && over is not Widget)
            Life = 0; // nobody could see it
        Index = int.MaxValue;
        Active = true;
        Step(0);
    }

    internal void Step(float seconds)
    {
        Age += seconds;
        if (Age >= Life)
        {
            (Active, Over) = (false, null);
            return;
        }
        if (Over && (Follows || Age <= 0))
            _spot = (Over is Widget widget ? new(widget.Box.Centre, 0) : Over.WorldPosition) + Offset;
        var point = _camera?.ToScreen(_spot) ?? _spot;
        bool seen = Age >= 0 && point.Z >= 0;
        Alpha = seen ? MathF.Min(1, (Life - Age) / FadeTime) : 0;
        Scale = new(1 + Swell * MathF.Max(0, 1 - Age / SwellTime));
        var place = new Vector2(point.X, point.Y + _raised) + Drift * MathF.Max(0, Age);
        float half = Box.Width / 2 + Margin;
        if (point.X > -half && point.X < Canvas.Whole.Width + half && half * 2 < Canvas.Whole.Width)
            place.X = Math.Clamp(place.X, half, Canvas.Whole.Width - half); // who sees some of it can read all of it
        WorldPosition = new(place, 0);
    }

    Camera? CameraOf(Node node)
    {
        for (int i = Scene.Cameras.Count - 1; i >= 0; i--)
            if (Scene.Cameras[i] is { Framed: false } camera && camera.Sees(node.Layer))
                return camera;
        return null;
    }
}
