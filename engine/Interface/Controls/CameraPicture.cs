using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shows the view of its own camera in a window. <see cref="Show"/> sets up everything to show a model, such as a hero.</summary>
public sealed class CameraPicture(string name, Node parent) : Widget(name, parent)
{
    const float DegreesPerUnit = .6f, Friction = 5;

    PreviewStage? _stage;
    int? _stageNumber;
    float _spin; // degrees per second

    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            if (value)
                value.IsPreview = true;
        }
    }

    /// <summary>The node that the player turns by dragging over the picture; null for none.</summary>
    public Node? TurnedNode
    {
        get;
        set
        {
            field = value;
            Solid = value is not null;
        }
    }

    /// <summary>The model that <see cref="Show"/> has shown last.</summary>
    public Figure? Figure { get; private set; }

    /// <summary>Shows a model in place of the one before. The player can turn it, and it moves even while the game is paused.</summary>
    /// <param name="size">1 fills the picture with the bare model; use less for wings and long weapons.</param>
    public Figure Show(ModelLibrary models, string model, float size = 1)
    {
        _stage?.DestroyNow();
        _stage = new(this, _stageNumber ??= Canvas.PreviewCount++);
        Figure = _stage.AddModel(models, model);
        (Camera, TurnedNode, _spin) = (_stage.LookAt(models.GetLook(model), size), Figure.Node, 0);
        return Figure;
    }

    protected internal override bool TakesDrag(Vector2 way) => TurnedNode || base.TakesDrag(way);

    protected internal override void OnPressed(Vector2 at)
    {
        _spin = 0;
        base.OnPressed(at);
    }

    protected internal override void OnDragged(Vector2 by) => Turn(by.X * DegreesPerUnit);

    protected internal override void OnDragEnded(Vector2 speed)
    {
        _spin = speed.X * DegreesPerUnit;
        Canvas.StartMotion(this);
    }

    protected internal override bool OnMotion(float seconds)
    {
        Turn(_spin * seconds);
        _spin *= MathF.Exp(-Friction * seconds);
        return MathF.Abs(_spin) > 1 && TurnedNode;
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        base.OnDraw(pen, brush);
        if (Camera is not { Shown: true } camera || Canvas.DrawCamera is not { } draw)
            return;
        camera.Area = Box;
        pen.Flush(); // so that the camera's view lies over what is behind the picture, and under what is on it
        draw(camera, brush.Place);
    }

    // The near side of the model follows the pointer.
    void Turn(float degrees)
    {
        if (TurnedNode)
            TurnedNode.Angles -= new Vector3(0, degrees, 0);
    }
}
