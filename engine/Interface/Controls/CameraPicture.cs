using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shows what a camera of its own sees, such as a figure in a window; <see cref="Show"/> sets up all of that for one model.</summary>
public sealed class CameraPicture(string name, Node parent) : Widget(name, parent)
{
    const float DegreesPerUnit = .6f, Friction = 5;

    PreviewStage? _stage;
    int? _number; // among all pictures that have shown a model
    float _spin; // degrees a second

    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            if (value)
                value.Framed = true;
        }
    }

    /// <summary>What turns when the finger pulls over the picture, and goes on for a moment after that.</summary>
    public Node? Turned
    {
        get;
        set
        {
            field = value;
            Solid = value is not null;
        }
    }

    /// <summary>Who was last shown.</summary>
    public Figure? Figure { get; private set; }

    /// <summary>
    /// Shows a model, in place of the one before, in a light of its own. The finger turns it, it moves also while the game stands still,
    /// and it is gone when the picture is.
    /// </summary>
    /// <param name="size">1 fills the picture with the bare model; wings and long weapons want less.</param>
    public Figure Show(ModelLibrary models, string model, float size = 1)
    {
        _stage?.DestroyNow();
        _stage = new(this, _number ??= Canvas.Previews++);
        Figure = _stage.Stand(models, model);
        (Camera, Turned, _spin) = (_stage.LookAt(models.Look(model), size), Figure.Node, 0);
        return Figure;
    }

    protected internal override bool TakesDrag(Vector2 way) => Turned || base.TakesDrag(way);

    protected internal override void OnPressed(Vector2 at)
    {
        _spin = 0;
        base.OnPressed(at);
    }

    protected internal override void OnDragged(Vector2 by) => Turn(by.X * DegreesPerUnit);

    protected internal override void OnDragEnded(Vector2 speed)
    {
        _spin = speed.X * DegreesPerUnit;
        Canvas.Move(this);
    }

    protected internal override bool OnMotion(float seconds)
    {
        Turn(_spin * seconds);
        _spin *= MathF.Exp(-Friction * seconds);
        return MathF.Abs(_spin) > 1 && Turned;
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        base.OnDraw(pen, brush);
        if (Camera is not { Shown: true } camera || Canvas.DrawCamera is not { } draw)
            return;
        camera.Area = Box;
        pen.Flush(); // the camera draws over what is behind the picture, and under what is on it
        draw(camera, brush.Place);
    }

    // What is near the eye follows the finger.
    void Turn(float degrees)
    {
        if (Turned)
            Turned.Angles -= new Vector3(0, degrees, 0);
    }
}
