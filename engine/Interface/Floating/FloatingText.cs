using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A text shown by <see cref="FloatingTexts"/>. Once it has faded, it is reset and used for another text.</summary>
public sealed class FloatingText : Widget
{
    const float SwellTime = .12f;
    const float FadeTime = .3f;
    const float Margin = 8; // units to the canvas's edge

    Vector3 _spot; // where the text begins: on the canvas if it is over a widget, otherwise in the world
    Camera? _camera;
    float _stackOffset;

    internal FloatingText(Node parent) : base("text", parent) => (FitsWidth, FitsHeight) = (true, true);

    /// <summary>The speed of the text in canvas units per second.</summary>
    public Vector2 Drift { get; set; }

    /// <summary>The time in seconds for which the text is visible.</summary>
    public float Life { get; set; }

    /// <summary>How much larger the text appears at first: 1 is twice its normal size.</summary>
    public float Swell { get; set; }

    /// <summary>True if the text follows its node; false if it stays where the node was when the text appeared.</summary>
    public bool Follows { get; set; }

    public Node? Over { get; private set; }

    internal Vector3 Offset { get; private set; }

    internal bool Queued { get; private set; }

    /// <summary>The seconds since the text appeared; below 0 it still waits.</summary>
    internal float Age { get; private set; }

    internal void Begin(string text, string style, Node over, Vector3 offset, bool queued, float age, float stackOffset)
    {
        (Text, Style, TextColour) = (text, style, null);
        (Drift, Life, Swell, Follows, Angles) = (new(0, 150), 1, .5f, true, default);
        (Over, Offset, Queued, Age, _stackOffset) = (over, offset, queued, age, stackOffset);
        _camera = over is Widget ? null : CameraOf(over);
        if (_camera is null && over is not Widget)
            Life = 0; // no camera shows the node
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
        var place = new Vector2(point.X, point.Y + _stackOffset) + Drift * MathF.Max(0, Age);
        float half = Box.Width / 2 + Margin;
        if (point.X > -half && point.X < Canvas.Bounds.Width + half && half * 2 < Canvas.Bounds.Width)
            place.X = Math.Clamp(place.X, half, Canvas.Bounds.Width - half); // a text at the edge is moved inwards until all of it is visible
        WorldPosition = new(place, 0);
    }

    Camera? CameraOf(Node node)
    {
        for (int i = Scene.Cameras.Count - 1; i >= 0; i--)
            if (Scene.Cameras[i] is { IsPreview: false } camera && camera.Sees(node.Layer))
                return camera;
        return null;
    }
}
