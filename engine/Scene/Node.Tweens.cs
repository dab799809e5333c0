using System.Numerics;

namespace Gloamhold.Engine;

public partial class Node
{
    /// <summary>Moves the node to a position in its parent's space.</summary>
    public Tween MoveTo(Vector3 place, float seconds) => Tween(() => Position, place, seconds, Vector3.Lerp, v => Position = v, TweenedProperty.Position);

    /// <summary>Moves the node to a position in the world, even if its parent moves meanwhile.</summary>
    public Tween MoveToWorld(Vector3 place, float seconds) => Tween(() => WorldPosition, place, seconds, Vector3.Lerp, v => WorldPosition = v, TweenedProperty.Position);

    public Tween ScaleTo(Vector3 scale, float seconds) => Tween(() => Scale, scale, seconds, Vector3.Lerp, v => Scale = v, TweenedProperty.Scale);

    public Tween ScaleTo(float scale, float seconds) => ScaleTo(new Vector3(scale), seconds);

    /// <summary>Turns the node to the given angles, each the short way round.</summary>
    public Tween TurnTo(Vector3 angles, float seconds) => Tween(() => Angles, angles, seconds, Rotations.Between, v => Angles = v, TweenedProperty.Angles);

    /// <summary>Turns the node by the given degrees, which may be several full turns.</summary>
    public Tween TurnBy(Vector3 angles, float seconds)
    {
        var from = Vector3.Zero;
        return Tween(() => from = Angles, Vector3.Zero, seconds, (_, _, part) => from + angles * part, v => Angles = v, TweenedProperty.Angles); // has no fixed target: the end depends on the angles at the start
    }

    /// <summary>Shakes the node's position by up to <paramref name="reach"/>, less and less, and then restores it.</summary>
    public Tween Shake(Vector3 reach, float seconds) => Start(new ShakeTween(this, seconds, reach, () => Position, v => Position = v) { Property = TweenedProperty.ShakenPosition });

    /// <summary>Shakes the node's angles by up to <paramref name="degrees"/>, less and less, and then restores them.</summary>
    public Tween ShakeTurn(Vector3 degrees, float seconds) => Start(new ShakeTween(this, seconds, degrees, () => Angles, v => Angles = v) { Property = TweenedProperty.ShakenAngles });

    /// <summary>Changes the opacity of the node, or of its first component that has one.</summary>
    public Tween FadeTo(float alpha, float seconds)
    {
        var picture = this as IHasAlpha ?? Get<IHasAlpha>() ?? throw new InvalidOperationException($"\"{Path}\" has nothing that fades.");
        return Tween(() => picture.Alpha, alpha, seconds, float.Lerp, v => picture.Alpha = v, TweenedProperty.Alpha);
    }
}
